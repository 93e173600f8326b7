namespace Varno.Shared;

public class RetrieveNewMailCountReq : VarnoGameRequest;

public class RetrieveNewMailCountRes : VarnoGameResponse
{
    public int Count;
}

public class RetrieveMailListReq : VarnoGameRequest;

public class RetrieveMailListRes : VarnoGameResponse
{
    public List<NetMailInfo> MailList = [];
    public List<NetExtraSystemContext> SystemContextList = [];
}

public class RetrieveMailItemReq : VarnoGameRequest
{
    public List<int> MailIDList = [];
}

public class RetrieveMailItemRes : VarnoGameResponse
{
    public List<int> MailIDList = [];
    public int ReservedTime;
    public NetRewardsEntity? RewardEntities;
    public NetPlayerInfo? PlayerInfo;
}

public class GiftBagCodeUseReq : VarnoGameRequest
{
    public string CodeKey = "";
}

public class GiftBagCodeUseRes : VarnoGameResponse
{
    public NetRewardsEntity? RewardEntities;
    public int ErrorCode;
}
