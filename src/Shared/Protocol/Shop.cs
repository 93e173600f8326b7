/*
 * Reads a player's shop records and buys an item in a given count.
 */
namespace Varno.Shared;

public class RetrieveShopRecordReq : VarnoGameRequest<RetrieveShopRecordRes>;

public class RetrieveShopRecordRes : VarnoGameResponse
{
    public List<NetShopRecord> ShopRecordList = [];
}

public class PurchaseItemReq : VarnoGameRequest<PurchaseItemRes>
{
    public int ShopItemID;
    public short Count;
}

public class PurchaseItemRes : VarnoGameResponse
{
    /// <summary>
    /// One record, of the type listed in RetrieveShopRecordRes, so a kept list can be updated by
    /// ShopID instead of being fetched again.
    /// </summary>
    public NetShopRecord? ShopRecord;
    public List<NetItemInfo> ItemList = [];
    public short Count;
    public NetRewardsEntity? RewardEntities;
    public List<NetPlayerServiceInfo> PlayerServiceInfoList = [];
}
