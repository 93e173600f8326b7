namespace Varno.Game;

/// <summary>The calls that change chips, gear and moonstrikes.</summary>
public sealed partial class PlayerNetManager
{
    private void Keep(NetChipInfo? chip)
    {
        if (chip is not null) dicChip.Value(chip.ChipID).netChipInfo = chip;
    }

    private void Keep(NetEquipmentInfo? piece)
    {
        if (piece is not null) dicEquip.Value(piece.EquipmentID).netEquipmentInfo = piece;
    }

    private void Keep(NetPlayerEquipInfo? part)
    {
        if (part is not null) dicEquipEnhance.Value((EquipPartType)part.Slot).netPlayerEquipInfo = part;
    }

    private void Keep(NetFinalStrikeInfo? strike)
    {
        if (strike is not null) dicFinalStrike.Value(strike.FinalStrikeID).netFinalStrikeInfo = strike;
    }

    private void Paid(List<NetItemInfo>? items, Callback? p_cb)
    {
        UpdateItemInfoList(items);
        p_cb.CheckTargetToInvoke();
    }

    public void RetrieveChipListReq(Callback? p_cb, Action<bool>? completed = null) =>
        Ask<RetrieveChipListRes>(new RetrieveChipListReq(), res => { res.ChipList.ForEach(Keep); p_cb.CheckTargetToInvoke(); }, completed);
    public void UnlockChipReq(int p_chipID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<UnlockChipRes>(new UnlockChipReq { ChipID = p_chipID }, res => { Keep(res.ChipInfo); Paid(res.ItemList, p_cb); }, completed);
    public void UpgradeLevelChipReq(int p_chipID, List<ItemConsumptionInfo> p_itemConsumptionList, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<UpgradeLevelChipRes>(new UpgradeLevelChipReq { ChipID = p_chipID, ItemConsumptionList = p_itemConsumptionList }, res => { Keep(res.ChipInfo); Paid(res.ItemList, p_cb); }, completed);
    public void UpgradeStarChipReq(int p_chipID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<UpgradeStarChipRes>(new UpgradeStarChipReq { ChipID = p_chipID }, res => { Keep(res.ChipInfo); Paid(res.ItemList, p_cb); }, completed);
    public void ChipAnalyseReq(int p_chipID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<AnalyseChipRes>(new AnalyseChipReq { ChipID = p_chipID }, res => { Keep(res.ChipInfo); Paid(res.ItemList, p_cb); }, completed);

    public void RetrievePlayerEquipInfoReq(Callback? p_cb, Action<bool>? completed = null) =>
        Ask<RetrievePlayerEquipInfoRes>(new RetrievePlayerEquipInfoReq(), res => { res.PlayerEquipList.ForEach(Keep); p_cb.CheckTargetToInvoke(); }, completed);
    public void EquipmentListReq(Callback? p_cb, Action<bool>? completed = null) =>
        Ask<EquipmentListRes>(new EquipmentListReq(), res => { res.EquipmentList.ForEach(Keep); p_cb.CheckTargetToInvoke(); }, completed);
    public void EquipEquipmentReq(int p_equipmentID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<EquipEquipmentRes>(new EquipEquipmentReq { EquipmentID = p_equipmentID }, res => { res.EquipmentList.ForEach(Keep); p_cb.CheckTargetToInvoke(); }, completed);
    public void PowerUpEquipmentReq(int p_equipmentID, short enhanceLv, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<PowerUpEquipmentRes>(new PowerUpEquipmentReq { EquipmentID = p_equipmentID, EnhanceLv = enhanceLv }, res => { res.PlayerEquipList.ForEach(Keep); Paid(res.ItemList, p_cb); }, completed);

    public void ComposeEquipmentReq(int p_equipItemID, Action<NetEquipmentInfo?>? p_cb, Action<bool>? completed = null) =>
        Ask<ComposeEquipmentRes>(new ComposeEquipmentReq { EquipItemID = p_equipItemID }, res =>
        {
            Keep(res.EquipmentInfo);
            UpdateItemInfoList(res.ItemList);
            p_cb.CheckTargetToInvoke(res.EquipmentInfo);
        }, completed);

    public void DecomposeEquipmentReq(List<int> p_equipmentIDList, Action<NetRewardsEntity>? p_cb, Action<bool>? completed = null) =>
        Ask<DecomposeEquipmentRes>(new DecomposeEquipmentReq { EquipmentIDList = p_equipmentIDList }, res =>
        {
            foreach (NetEquipmentInfo piece in res.EquipmentList) dicEquip.Remove(piece.EquipmentID);
            if (Rewards(res.RewardEntities) is not null) p_cb.CheckTargetToInvoke(res.RewardEntities!);
        }, completed);

    public void RetrieveFSListReq(Callback? p_cb, Action<bool>? completed = null) =>
        Ask<RetrieveFSListRes>(new RetrieveFSListReq(), res => { res.FSList.ForEach(Keep); p_cb.CheckTargetToInvoke(); }, completed);
    public void FSSetupReq(int p_finalStrikeID, WeaponWieldType p_wieldPart, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<FSSetupRes>(new FSSetupReq { FinalStrikeID = p_finalStrikeID, WieldPart = (sbyte)p_wieldPart }, res => { UpdatePlayerInfo(res.PlayerInfo); p_cb.CheckTargetToInvoke(); }, completed);
    public void FSUnlockReq(int p_tableDataID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<FSUnlockRes>(new FSUnlockReq { TableDataID = p_tableDataID }, res => { Keep(res.FinalStrikeInfo); Paid(res.ItemList, p_cb); }, completed);
    public void FSUpgradeStarReq(int p_finalStrikeID, int p_upgradeId, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<FSUpgradeStarRes>(new FSUpgradeStarReq { FinalStrikeID = p_finalStrikeID, UpgradeId = p_upgradeId }, res => { Keep(res.FinalStrikeInfo); Paid(res.ItemList, p_cb); }, completed);
    public void FSLevelUpReq(int p_tableDataID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<FSLevelUpRes>(new FSLevelUpReq { TableDataID = p_tableDataID }, res => { Keep(res.FinalStrikeInfo); Paid(res.ItemList, p_cb); }, completed);
}
