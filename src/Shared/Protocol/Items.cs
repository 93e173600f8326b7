/*
 * Requests to use, sell and collect items, each tied to its answer by the type argument. ItemList
 * carries item records directly, while RewardEntities can hold weapons, characters and more, and
 * is null until set. A caller has to take in both.
 */
namespace Varno.Shared;

public class RetrieveOperationDeliveryItemReq : VarnoGameRequest<RetrieveOperationDeliveryItemRes>;

public class RetrieveOperationDeliveryItemRes : VarnoGameResponse
{
    public NetRewardsEntity? RewardEntities;
}

public class ItemUseReq : VarnoGameRequest<ItemUseRes>
{
    public int ItemID;
    public int Amount;
    public int ChosenGachaID;
}

public class ItemUseRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
    /// <summary>Parcels can hold energy and experience.</summary>
    public NetPlayerInfo? PlayerInfo;
}

public class ItemSellReq : VarnoGameRequest<ItemSellRes>
{
    public int ItemID;
    public int Amount;
}

public class ItemSellRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

public class TransferBackupItemReq : VarnoGameRequest<TransferBackupItemRes>;

public class TransferBackupItemRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

public class RetrieveUseChatItemReq : VarnoGameRequest<RetrieveUseChatItemRes>
{
    /// <summary>
    /// Starts at 1, so a caller that leaves it alone sends 1 and not 0. Defaults aren't part of
    /// ApiCommon.Fingerprint, which won't show a change here.
    /// </summary>
    public int Channel = 1;
}

public class RetrieveUseChatItemRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public string Token = "";
}
