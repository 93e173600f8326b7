/*
 * Counting, listing and collecting mail, and redeeming gift codes. Collecting takes the MailID
 * values that the list gave, several at once.
 */
namespace Varno.Shared;

public class RetrieveNewMailCountReq : VarnoGameRequest<RetrieveNewMailCountRes>;

public class RetrieveNewMailCountRes : VarnoGameResponse
{
    public int Count;
}

public class RetrieveMailListReq : VarnoGameRequest<RetrieveMailListRes>;

public class RetrieveMailListRes : VarnoGameResponse
{
    public List<NetMailInfo> MailList = [];
    public List<NetExtraSystemContext> SystemContextList = [];
}

public class RetrieveMailItemReq : VarnoGameRequest<RetrieveMailItemRes>
{
    public List<int> MailIDList = [];
}

public class RetrieveMailItemRes : VarnoGameResponse
{
    /// <summary>
    /// The answer has a list of its own, so go by this one and not by the IDs that were asked for.
    /// </summary>
    public List<int> MailIDList = [];
    public int ReservedTime;
    public NetRewardsEntity? RewardEntities;
    public NetPlayerInfo? PlayerInfo;
}

public class GiftBagCodeUseReq : VarnoGameRequest<GiftBagCodeUseRes>
{
    public string CodeKey = "";
}

public class GiftBagCodeUseRes : VarnoGameResponse
{
    public NetRewardsEntity? RewardEntities;
    /// <summary>
    /// Separate from the inherited Code. IsAccepted reads just Code, so look at both.
    /// </summary>
    public int ErrorCode;
}
