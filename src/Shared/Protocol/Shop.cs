namespace Varno.Shared;

/// <summary>Asks: retrieve shop record.</summary>
public class RetrieveShopRecordReq : VarnoGameRequest<RetrieveShopRecordRes>;

/// <summary>Answers: retrieve shop record.</summary>
public class RetrieveShopRecordRes : VarnoGameResponse
{
    public List<NetShopRecord> ShopRecordList = [];
}

/// <summary>Asks: retrieve ex shop setting.</summary>
public class RetrieveExShopSettingReq : VarnoGameRequest<RetrieveExShopSettingRes>;

/// <summary>Answers: retrieve ex shop setting.</summary>
public class RetrieveExShopSettingRes : VarnoGameResponse
{
    public List<NetShopInfoEx> ExShopInfoList = [];
}

/// <summary>Asks: purchase item.</summary>
public class PurchaseItemReq : VarnoGameRequest<PurchaseItemRes>
{
    public int ShopItemID;
    public short Count;
}

/// <summary>Answers: purchase item.</summary>
public class PurchaseItemRes : VarnoGameResponse
{
    public NetShopRecord? ShopRecord;
    public List<NetItemInfo> ItemList = [];
    public short Count;
    public NetRewardsEntity? RewardEntities;
}
