namespace Varno.Shared;

/// <summary>Asks: retrieve new mail count.</summary>
public class RetrieveNewMailCountReq : VarnoGameRequest<RetrieveNewMailCountRes>;

/// <summary>Answers: retrieve new mail count.</summary>
public class RetrieveNewMailCountRes : VarnoGameResponse
{
    public int Count;
}

/// <summary>Asks: retrieve mail list.</summary>
public class RetrieveMailListReq : VarnoGameRequest<RetrieveMailListRes>;

/// <summary>Answers: retrieve mail list.</summary>
public class RetrieveMailListRes : VarnoGameResponse
{
    public List<NetMailInfo> MailList = [];
    public List<NetExtraSystemContext> SystemContextList = [];
}

/// <summary>Asks: retrieve mail item.</summary>
public class RetrieveMailItemReq : VarnoGameRequest<RetrieveMailItemRes>
{
    public List<int> MailIDList = [];
}

/// <summary>Answers: retrieve mail item.</summary>
public class RetrieveMailItemRes : VarnoGameResponse
{
    public List<int> MailIDList = [];
    public int ReservedTime;
    public NetRewardsEntity? RewardEntities;
    public NetPlayerInfo? PlayerInfo;
}

/// <summary>Asks: gift bag code use.</summary>
public class GiftBagCodeUseReq : VarnoGameRequest<GiftBagCodeUseRes>
{
    public string CodeKey = "";
}

/// <summary>Answers: gift bag code use.</summary>
public class GiftBagCodeUseRes : VarnoGameResponse
{
    public NetRewardsEntity? RewardEntities;
    public int ErrorCode;
}
