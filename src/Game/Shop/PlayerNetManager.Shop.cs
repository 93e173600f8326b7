namespace Varno.Game;

/// <summary>The calls of the kiln and the shop.</summary>
public sealed partial class PlayerNetManager
{
    private void Keep(NetGachaEventRecord? record)
    {
        if (record is not null) dicGacha.Value(record.GachaEventID).netGachaEventRecord = record;
    }

    public void RetrieveGachaRecordReq(Callback? p_cb = null, Action<bool>? completed = null) =>
        Ask<RetrieveGachaRecordRes>(new RetrieveGachaRecordReq(), res =>
        {
            res.GachaEventRecordList.ForEach(Keep);
            foreach (NetGachaGuaranteeRecord record in res.GachaGuaranteeRecordList) dicGachaGuaranteeRecord[record.GroupID] = record.Value;
            dicGachaSwitchInfo.Clear();
            foreach (NetFunctionSwitch row in res.FunctionSwitch) dicGachaSwitchInfo.Value(row.switchID).netFunctionSwitch = row;
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void RetrieveExGachaSettingReq(Action<List<NetGachaEventInfoEx>>? p_cb = null, Action<bool>? completed = null) =>
        Ask<RetrieveExGachaSettingRes>(new RetrieveExGachaSettingReq(), res =>
        {
            foreach (NetGachaInfoEx row in res.ExGachaInfoList) dicGachaEx.Value(row.n_ID).netGachaExInfo = row;
            p_cb.CheckTargetToInvoke(res.ExGachaEventInfoList);
        }, completed);

    public void GachaReq(int p_gachaEventID, Action<GachaRes>? p_cb = null, Action<bool>? completed = null) => Ask<GachaRes>(new GachaReq { GachaEventID = p_gachaEventID }, res =>
    {
        if (res.Code != (int)Code.GACHA_DRAW_SUCCESS) return;
        UpdateItemInfoList(res.ItemList);
        Keep(res.GachaEventRecord);
        Rewards(res.RewardEntities);
        p_cb.CheckTargetToInvoke(res);
    }, completed);

    public void SetupGachaReq(int p_gachaEventID, int p_gachaID, Action<SetupGachaRes>? p_cb = null, Action<bool>? completed = null) =>
        Ask<SetupGachaRes>(new SetupGachaReq { GachaEventID = p_gachaEventID, GachaID = p_gachaID }, res =>
        {
            if (res.Code != (int)Code.GACHA_SELECTDRAW_SUCCESS) return;
            Keep(res.GachaEventRecord);
            Rewards(res.RewardEntities);
            p_cb.CheckTargetToInvoke(res);
        }, completed);

    public void RetrieveMultiPlayGachaRecordReq(MultiPlayGachaType p_multiPlayGachaType, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<RetrieveMultiPlayGachaRecordRes>(new RetrieveMultiPlayGachaRecordReq { MultiPlayGachaType = (sbyte)p_multiPlayGachaType }, res =>
        {
            if (res.MultiPlayGachaRecordList is [var first, ..]) mmapMultiPlayGachaRecord.Replace((MultiPlayGachaType)first.MultiPlayGachaType, res.MultiPlayGachaRecordList);
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void MultiPlayGachaReq(sbyte p_multiPlayGachaType, int p_gachaCount, Action<int, List<NetMultiPlayerGachaInfo>, List<NetRewardInfo>?>? p_cb, Action<bool>? completed = null) =>
        Ask<MultiPlayGachaRes>(new MultiPlayGachaReq { MultiPlayGachaType = p_multiPlayGachaType, GachaCount = (sbyte)p_gachaCount },
            res => p_cb.CheckTargetToInvoke(res.Code, res.MultiPlayGachaRecord, Rewards(res.RewardEntities)), completed);

    public void RetrieveBoxGachaRecordReq(int eventID, int currentBoxGachaID, Action<int, List<NetBoxGachaRecord>>? p_cb, Action<bool>? completed = null) =>
        Ask<RetrieveBoxGachaRecordRes>(new RetrieveBoxGachaRecordReq { EventID = eventID, CurrentBoxGachaID = currentBoxGachaID }, res => p_cb.CheckTargetToInvoke(res.Code, res.BoxGachaRecordList), completed);

    public void BoxGachaReq(int count, int boxGachaID, int eventID, Action<int, NetRewardsEntity?>? p_cb, Action<bool>? completed = null) =>
        Ask<BoxGachaRes>(new BoxGachaReq { Count = count, CurrentBoxGachaID = boxGachaID, EventID = eventID }, res =>
        {
            Rewards(res.RewardEntities);
            UpdateItemInfoList(res.ItemList);
            p_cb.CheckTargetToInvoke(res.Code, res.RewardEntities);
        }, completed);

    public void ResetBoxGachaStatusReq(int eventID, Action<int>? p_cb, Action<bool>? completed = null) =>
        Ask<ResetBoxGachaStatusRes>(new ResetBoxGachaStatusReq { EventID = eventID }, res =>
        {
            if (res.BoxGachaStatus is { } status) dicBoxGachaStatus.Value(status.EventID).netBoxGachaStatus = status;
            p_cb.CheckTargetToInvoke(res.Code);
        }, completed);

    public void RetrieveShopRecordReq(Callback? p_cb = null, Action<bool>? completed = null) => Ask<RetrieveShopRecordRes>(new RetrieveShopRecordReq(), res =>
    {
        foreach (NetShopRecord record in res.ShopRecordList) dicShop.Value(record.ShopID).netShopRecord = record;
        p_cb.CheckTargetToInvoke();
    }, completed);

    public void RetrieveExShopSettingReq(Callback? p_cb = null, Action<bool>? completed = null) =>
        Ask<RetrieveExShopSettingRes>(new RetrieveExShopSettingReq(), res =>
        {
            foreach (NetShopInfoEx row in res.ExShopInfoList) dicShop.Value(row.n_ID).netShopInfoEx = row;
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void PurchaseItemReq(int p_shopItemID, int p_count, Action<List<NetRewardInfo>, NetShopRecord?, short>? p_cb = null, Action<bool>? completed = null) =>
        Ask<PurchaseItemRes>(new PurchaseItemReq { ShopItemID = p_shopItemID, Count = (short)p_count }, res =>
        {
            if (res.ShopRecord is { } record) dicShop.Value(record.ShopID).netShopRecord = record;
            UpdateItemInfoList(res.ItemList);
            if (Rewards(res.RewardEntities) is { } list) p_cb.CheckTargetToInvoke(list, res.ShopRecord, res.Count);
        }, completed);
}
