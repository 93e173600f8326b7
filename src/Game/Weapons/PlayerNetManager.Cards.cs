namespace Varno.Game;

/// <summary>The calls that change cards and their sets.</summary>
public sealed partial class PlayerNetManager
{
    private void Keep(NetCardInfo? card)
    {
        if (card is not null) dicCard.Value(card.CardSeqID).netCardInfo = card;
    }

    // Slots have records of the cache's own, so the values are taken over and not the answer's record.
    private void Keep(NetCharacterCardSlotInfo slot)
    {
        NetCharacterCardSlotInfo own = dicCharacterCardSlotInfo.Value(slot.CharacterID).Value(slot.CharacterCardSlot);
        (own.CharacterID, own.CharacterCardSlot, own.CardSeqID) = (slot.CharacterID, slot.CharacterCardSlot, slot.CardSeqID);
    }

    private void CardChanged(NetCardInfo? card, Callback? p_cb)
    {
        Keep(card);
        p_cb.CheckTargetToInvoke();
    }

    public void ExpandCardStorageReq(int Amount, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<ExpandCardStorageRes>(new ExpandCardStorageReq { Amount = (sbyte)Amount }, res => Paid(res.ItemList, p_cb), completed);
    public void ExpandCardDeploySlotReq(int Amount, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<ExpandCardDeploySlotRes>(new ExpandCardDeploySlotReq { Amount = (sbyte)Amount }, res => Paid(res.ItemList, p_cb), completed);
    public void ProtectedCardReq(int CardSeqID, int SetStatus, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<ProtectedCardRes>(new ProtectedCardReq { CardSeqID = CardSeqID, SetStatus = (sbyte)SetStatus }, res => CardChanged(res.CardInfo, p_cb), completed);
    public void FavoriteCardReq(int CardSeqID, int SetStatus, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<FavoriteCardRes>(new FavoriteCardReq { CardSeqID = CardSeqID, SetStatus = (sbyte)SetStatus }, res => CardChanged(res.CardInfo, p_cb), completed);

    public void CardSellReq(List<int> CardSeqIDList, Action<List<NetRewardInfo>>? p_cb, Action<bool>? completed = null) => Ask<CardSellRes>(new CardSellReq { CardSeqIDList = CardSeqIDList }, res =>
    {
        foreach (int id in res.CardSeqIDList) dicCard.Remove(id);
        if (res.ItemInfo is not { } money || money.ItemID != VarnoConst.ITEMID_MONEY) return;
        int before = dicItem.GetValueOrDefault(money.ItemID)?.netItemInfo?.Stack ?? 0;
        dicItem.Value(money.ItemID).netItemInfo = money;
        p_cb.CheckTargetToInvoke([new() { RewardType = (sbyte)RewardType.Item, RewardID = money.ItemID, Amount = money.Stack - before }]);
    }, completed);

    public void CardFusionReq(int CardSeqID, List<int> CardSeqIDList, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<CardFusionRes>(new CardFusionReq { CardSeqID = CardSeqID, MaterialCardSeqID = CardSeqIDList }, res =>
        {
            foreach (int id in res.CardSeqIDList) dicCard.Remove(id);
            CardChanged(res.CardInfo, p_cb);
        }, completed);

    public void CardEnhanceByItemReq(int CardSeqID, List<ItemConsumptionInfo> p_itemConsumptionList, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<CardEnhanceByItemRes>(new CardEnhanceByItemReq { CardSeqID = CardSeqID, ItemConsumptionList = p_itemConsumptionList }, res =>
        {
            UpdateItemInfoList(res.ItemList);
            CardChanged(res.CardInfo, p_cb);
        }, completed);

    public void EquipCardReq(int CharacterID, int CharacterCardSlot, int CardSeqID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<EquipCardRes>(new EquipCardReq { CharacterID = CharacterID, CharacterCardSlot = (sbyte)CharacterCardSlot, CardSeqID = CardSeqID }, res =>
        {
            res.CharacterCardSlotInfoList.ForEach(Keep);
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void EquipCardDeployReq(int CharacterID, List<int> CardSeqIDList, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<EquipCardDeployRes>(new EquipCardDeployReq { CharacterID = CharacterID, CardSeqIDList = CardSeqIDList }, res =>
        {
            res.CharacterCardSlotInfoList.ForEach(Keep);
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void SetCardDeployReq(int DeployId, List<int> CardSeqIDList, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<SetCardDeployRes>(new SetCardDeployReq { DeployId = DeployId, CardSeqIDList = CardSeqIDList }, res =>
        {
            foreach (NetCardDeployInfo slot in res.CardDeployInfoList)
            {
                NetCardDeployInfo own = dicCardDeployInfo.Value(slot.DeployId).Value(slot.CardSlot);
                (own.DeployId, own.CardSlot, own.CardSeqID) = (slot.DeployId, slot.CardSlot, slot.CardSeqID);
            }
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void SetCardDeployNameReq(int DeployId, string SlotName, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<SetCardDeployNameRes>(new SetCardDeployNameReq { DeployId = DeployId, SlotName = SlotName }, res =>
        {
            if (res.SlotName is not null) dicCardDeployNameInfo[res.DeployId] = res.SlotName;
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void CardResetReq(List<int> CardSeqIDList, Action<List<NetRewardInfo>>? p_cb, Action<bool>? completed = null) =>
        Ask<CardResetRes>(new CardResetReq { CardSeqIDList = CardSeqIDList }, res =>
        {
            UpdateItemInfoList(res.ItemList);
            res.CardInfoList.ForEach(Keep);
            p_cb.CheckTargetToInvoke(Rewards(res.RewardEntities) ?? []);
        }, completed);
}
