namespace Varno.Shared;

/// <summary>Asks: retrieve operation delivery item.</summary>
public class RetrieveOperationDeliveryItemReq : VarnoGameRequest<RetrieveOperationDeliveryItemRes>;

/// <summary>Answers: retrieve operation delivery item.</summary>
public class RetrieveOperationDeliveryItemRes : VarnoGameResponse
{
    public NetRewardsEntity? RewardEntities;
}

/// <summary>Asks: item use.</summary>
public class ItemUseReq : VarnoGameRequest<ItemUseRes>
{
    public int ItemID;
    public int Amount;
    public int ChosenGachaID;
}

/// <summary>Answers: item use.</summary>
public class ItemUseRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

/// <summary>Asks: item sell.</summary>
public class ItemSellReq : VarnoGameRequest<ItemSellRes>
{
    public int ItemID;
    public int Amount;
}

/// <summary>Answers: item sell.</summary>
public class ItemSellRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

/// <summary>Asks: transfer backup item.</summary>
public class TransferBackupItemReq : VarnoGameRequest<TransferBackupItemRes>;

/// <summary>Answers: transfer backup item.</summary>
public class TransferBackupItemRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

/// <summary>Asks: retrieve use chat item.</summary>
public class RetrieveUseChatItemReq : VarnoGameRequest<RetrieveUseChatItemRes>
{
    public int Channel = 1;
}

/// <summary>Answers: retrieve use chat item.</summary>
public class RetrieveUseChatItemRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public string Token = "";
}
