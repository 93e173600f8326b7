namespace Varno.Game;

/// <summary>The calls that change weapons.</summary>
public sealed partial class PlayerNetManager
{
    private void Keep(NetWeaponInfo? weapon)
    {
        if (weapon is not null) dicWeapon.Value(weapon.WeaponID).netInfo = weapon;
    }

    private void Keep(NetWeaponExpertInfo? expert)
    {
        if (expert is not null) dicWeapon.Value(expert.WeaponID).AddNetWeaponExpertInfo(expert);
    }

    private void Keep(NetWeaponSkillInfo? skill)
    {
        if (skill is not null) dicWeapon.Value(skill.WeaponID).AddNetWeaponSkillInfo(skill);
    }

    private void Keep(NetBenchInfo? bench)
    {
        if (bench is not null) dicBenchWeaponInfo.Value(bench.BenchSlot).netBenchInfo = bench;
    }

    private void WeaponChanged(NetWeaponInfo? weapon, List<NetItemInfo>? items, Callback? p_cb)
    {
        Keep(weapon);
        UpdateItemInfoList(items);
        p_cb.CheckTargetToInvoke();
    }

    public void RetrieveWeaponListReq(Callback? p_cb, Action<bool>? completed = null) => Ask<RetrieveWeaponListRes>(new RetrieveWeaponListReq(), res =>
    {
        res.WeaponList.ForEach(Keep);
        res.WeaponExpertList.ForEach(Keep);
        res.WeaponSkillList.ForEach(Keep);
        p_cb.CheckTargetToInvoke();
    }, completed);

    public void WeaponWieldReq(int p_weaponID, WeaponWieldType p_wieldPart, Action<WeaponWieldRes>? p_cb, Action<bool>? completed = null) =>
        Ask<WeaponWieldRes>(new WeaponWieldReq { WeaponID = p_weaponID, WieldPart = (sbyte)p_wieldPart }, res =>
        {
            UpdatePlayerInfo(res.PlayerInfo);
            res.BenchWeaponInfoList.ForEach(Keep);
            p_cb?.Invoke(res);
        }, completed);

    public void WeaponUnlockReq(int p_weaponID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<WeaponUnlockRes>(new WeaponUnlockReq { WeaponID = p_weaponID }, res =>
        {
            Keep(res.WeaponInfo);
            res.WeaponExpertList.ForEach(Keep);
            UpdateItemInfoList(res.ItemList);
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void WeaponAddExpReq(int p_weaponID, List<ItemConsumptionInfo> p_itemConsumptionList, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<WeaponAddExpRes>(new WeaponAddExpReq { WeaponID = p_weaponID, ItemConsumptionList = p_itemConsumptionList }, res => WeaponChanged(res.WeaponInfo, res.ItemList, p_cb), completed);

    public void WeaponUpgradeStarReq(int p_weaponID, int p_upgradeId, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<WeaponUpgradeStarRes>(new WeaponUpgradeStarReq { WeaponID = p_weaponID, UpgradeId = p_upgradeId }, res => WeaponChanged(res.WeaponInfo, res.ItemList, p_cb), completed);

    public void WeaponUnlockSkillSlotReq(int p_weaponID, WeaponSkillSlot p_weaponSkillSlot, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<WeaponUnlockSkillSlotRes>(new WeaponUnlockSkillSlotReq { WeaponID = p_weaponID, SkillSlot = (sbyte)p_weaponSkillSlot }, res =>
        {
            Keep(res.WeaponSkillInfo);
            WeaponChanged(null, res.ItemList, p_cb);
        }, completed);

    public void WeaponSkillUpReq(int p_weaponID, WeaponSkillSlot p_weaponSkillSlot, int targetSkillLevel, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<WeaponSkillUpRes>(new WeaponSkillUpReq { WeaponID = p_weaponID, SkillSlot = (sbyte)p_weaponSkillSlot, TargetSkillLevel = (sbyte)targetSkillLevel }, res =>
        {
            Keep(res.WeaponSkillInfo);
            WeaponChanged(null, res.ItemList, p_cb);
        }, completed);

    public void WeaponExpertUpReq(int p_weaponID, WeaponExpertType p_weaponExpertType, List<int> listupgradeId, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<WeaponExpertUpRes>(new WeaponExpertUpReq { WeaponID = p_weaponID, ExpertType = (sbyte)p_weaponExpertType, UpgradeIDList = listupgradeId }, res =>
        {
            if (res is { WeaponInfo: { } weapon, WeaponExpertInfo: { } expert })
            {
                Keep(weapon);
                dicWeapon.Value(weapon.WeaponID).AddNetWeaponExpertInfo(expert);
            }
            WeaponChanged(null, res.ItemList, p_cb);
        }, completed);

    public void WeaponExpertTransferReq(int p_weaponID, int p_transferAmount, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<WeaponExpertTransferRes>(new WeaponExpertTransferReq { WeaponID = p_weaponID, TransferAmount = p_transferAmount }, res => WeaponChanged(res.WeaponInfo, res.ItemList, p_cb), completed);

    // The number travels whole: its field has room for it, and a cut one would name another chip.
    public void WeaponChipSetReq(int p_weaponID, int p_chipID, ChipSetState nSetState, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<WeaponChipSetRes>(new WeaponChipSetReq { WeaponID = p_weaponID, ChipID = p_chipID, SetState = (sbyte)nSetState }, res => WeaponChanged(res.WeaponInfo, null, p_cb), completed);

    public void WeaponChipSetReqs(int[] parray_AddWeaponID, int p_chipID, int[] parray_RemoveWeaponID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<EquipChipRes>(new EquipChipReq
        {
            ChipID = p_chipID, AddWeaponIDList = [.. parray_AddWeaponID.Select(id => new NetWeaponIDInfo { WeaponID = id })],
            RemoveWeaponIDList = [.. parray_RemoveWeaponID.Select(id => new NetWeaponIDInfo { WeaponID = id })],
        }, res =>
        {
            res.WeaponList.ForEach(Keep);
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void WeaponResetReq(int p_weaponID, WeaponResetType wrType, Action<List<NetRewardInfo>>? p_cb, Action<bool>? completed = null) =>
        Ask<WeaponResetRes>(new WeaponResetReq { WeaponID = p_weaponID, ResetType = (sbyte)wrType }, res =>
        {
            Keep(res.WeaponInfo);
            res.WeaponExpertList.ForEach(Keep);
            res.WeaponSkillList.ForEach(Keep);
            UpdateItemInfoList(res.ItemList);
            p_cb.CheckTargetToInvoke(Rewards(res.RewardEntities) ?? []);
        }, completed);

    public void WeaponRandomRSkill(int p_weaponID, bool bUseSpecialItem, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<PullWeaponLiRKSkillRes>(new PullWeaponLiRKSkillReq { WeaponID = p_weaponID, UseSpecialItem = Flag(bUseSpecialItem) }, res => ExtraSkillChanged(res.LiRKSkillInfo, res.ItemList, p_cb), completed);

    public void WeaponChangeRSkill(int p_weaponID, bool newSkill, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<ConfirmWeaponLiRKSkillRes>(new ConfirmWeaponLiRKSkillReq { WeaponID = p_weaponID, ConfirmUseNewSkill = Flag(newSkill) }, res => ExtraSkillChanged(res.LiRKSkillInfo, null, p_cb), completed);

    private void ExtraSkillChanged(NetWeaponLiRKSkillInfo? skill, List<NetItemInfo>? items, Callback? p_cb)
    {
        if (skill is not null) dicWeapon.Value(skill.WeaponID).netLirkSkillInfo = skill;
        WeaponChanged(null, items, p_cb);
    }

    public void WeaponFavoriteChange(int p_weaponID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<FavoriteWeaponRes>(new FavoriteWeaponReq { WeaponID = p_weaponID }, res => WeaponChanged(res.WeaponInfo, null, p_cb), completed);

    /// <summary>Takes a reward over; the list is what the player gets to see.</summary>
    private List<NetRewardInfo>? Rewards(NetRewardsEntity? entities)
    {
        if (entities is null) return null;
        ComposeRewardEntities(entities);
        return entities.RewardList;
    }
}
