namespace Varno.Game;

/// <summary>The calls of the Lab and of items.</summary>
public sealed partial class PlayerNetManager
{
    private void Keep(NetResearchInfo? research)
    {
        if (research is not null) researchInfo.dicResearch[research.Slot] = research;
    }

    public void UnlockResearchSlotReq(ResearchSlot slot, Callback? p_cb = null, Action<bool>? completed = null) => Ask<UnlockResearchSlotRes>(new UnlockResearchSlotReq { Slot = (int)slot }, res =>
    {
        if (res.Code != (int)Code.RESEARCH_UNLOCK_SUCCESS) return;
        Keep(res.ResearchInfo);
        Paid(res.ItemList, p_cb);
    }, completed);

    public void RetrieveFreeResearch(int researchID, Action<List<NetRewardInfo>>? p_cb = null, Action<bool>? completed = null) =>
        Ask<ReceiveFreeResearchRes>(new ReceiveFreeResearchReq { ResearchID = researchID }, res =>
        {
            if (res.Code != (int)Code.RESEARCH_FREE_RECEIVE_SUCCESS) return;
            UpdateItemInfoList(res.ItemList);
            UpdatePlayerInfo(res.PlayerInfo);
            if (res.FreeResearchInfo is { } free)
            {
                researchInfo.listFreeResearch ??= [];
                researchInfo.listFreeResearch.RemoveAll(f => f.ResearchID == free.ResearchID);
                researchInfo.listFreeResearch.Add(free);
            }
            if (Rewards(res.RewardEntities) is { } list) p_cb.CheckTargetToInvoke(list);
        }, completed);

    public void ResearchStart(int researchID, ResearchSlot slot, Callback? p_cb = null, Action<bool>? completed = null) =>
        Ask<ResearchStartRes>(new ResearchStartReq { ResearchID = researchID, Slot = (sbyte)slot }, res =>
        {
            if (res.Code != (int)Code.RESEARCH_START_SUCCESS) return;
            UpdateItemInfoList(res.ItemList);
            Keep(res.ResearchInfo);
            if (res.ResearchRecord is { } record)
            {
                researchInfo.listResearchRecord ??= [];
                researchInfo.listResearchRecord.RemoveAll(r => r.ResearchID == record.ResearchID);
                researchInfo.listResearchRecord.Add(record);
            }
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void ReceiveResearch(ResearchSlot slot, bool isBoost, Action<List<NetRewardInfo>>? p_cb = null, Action<bool>? completed = null) =>
        Ask<ReceiveResearchRes>(new ReceiveResearchReq { Slot = (int)slot, IsBoost = Flag(isBoost) }, res =>
        {
            if (res.Code != (int)Code.RESEARCH_FINISH_SUCCESS) return;
            UpdateItemInfoList(res.ItemList);
            Keep(res.ResearchInfo);
            if (Rewards(res.RewardEntities) is { } list) p_cb.CheckTargetToInvoke(list);
        }, completed);

    private void ItemsGave(List<NetItemInfo>? items, NetRewardsEntity? rewards, Action<List<NetRewardInfo>>? p_cb)
    {
        UpdateItemInfoList(items);
        if (Rewards(rewards) is { } list) p_cb.CheckTargetToInvoke(list);
    }

    public void ItemUseReq(int p_itemID, int p_amount, int p_chosenGachaID, Action<List<NetRewardInfo>>? p_cb = null, Action<bool>? completed = null) =>
        Ask<ItemUseRes>(new ItemUseReq { ItemID = p_itemID, Amount = p_amount, ChosenGachaID = p_chosenGachaID }, res => ItemsGave(res.ItemList, res.RewardEntities, p_cb), completed);

    public void ItemSellReq(int p_itemID, int p_amount, Action<List<NetRewardInfo>>? p_cb = null, Action<bool>? completed = null) =>
        Ask<ItemSellRes>(new ItemSellReq { ItemID = p_itemID, Amount = p_amount }, res => ItemsGave(res.ItemList, res.RewardEntities, p_cb), completed);

    public void TransferBackupItemReq(Action<List<NetRewardInfo>>? p_cb = null, Action<bool>? completed = null) =>
        Ask<TransferBackupItemRes>(new TransferBackupItemReq(), res =>
        {
            if (res.ItemList is not null) ItemsGave(res.ItemList, res.RewardEntities, p_cb);
        }, completed);

    /// <summary>Things that the operators sent; called back also when there are none.</summary>
    public void RetrieveOperationDeliveryItemReq(Action<List<NetRewardInfo>?> p_cb, Action<bool>? completed = null) =>
        Ask<RetrieveOperationDeliveryItemRes>(new RetrieveOperationDeliveryItemReq(), res => p_cb(Rewards(res.RewardEntities)), completed);

    public void RetrieveUseChatItemReq(int ChannelType, Action<RetrieveUseChatItemRes>? p_cb = null, Action<bool>? completed = null) =>
        Ask<RetrieveUseChatItemRes>(new RetrieveUseChatItemReq { Channel = ChannelType }, res =>
        {
            UpdateItemInfoList(res.ItemList);
            p_cb.CheckTargetToInvoke(res);
        }, completed);
}
