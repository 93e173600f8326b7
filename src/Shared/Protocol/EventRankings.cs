/*
 * Carries event rankings, and the composing of items for the labo event. Rankings come in two
 * forms: a personnel request returns a single entry, and the others take a start and a stop and
 * return a list. The labo messages are keyed by LaboEventID and the general ones by EventID.
 */
namespace Varno.Shared;

public class ComposeLaboEventReq : VarnoGameRequest<ComposeLaboEventRes>
{
    public int LaboEventItemType;
    /// <summary>
    /// Holds counts without item ids, so a count has meaning only by its position; do not sort the
    /// list or drop zeros from it.
    /// </summary>
    public List<int> LaboEventItemCountList = [];
}

public class ComposeLaboEventRes : VarnoGameResponse
{
    public int ReturnCode;
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

public class GetPersonnelLaboEventRankingReq : VarnoGameRequest<GetPersonnelLaboEventRankingRes>
{
    public int LaboEventID;
}

public class GetPersonnelLaboEventRankingRes : VarnoGameResponse
{
    public EventRankingInfo? EventRanking;
}

public class GetLaboEventRankingReq : VarnoGameRequest<GetLaboEventRankingRes>
{
    public int LaboEventID;
    public int RankingStart;
    public int RankingStop;
}

public class GetLaboEventRankingRes : VarnoGameResponse
{
    public int ReturnCode;
    public List<EventRankingInfo> EventRankingList = [];
    /// <summary>
    /// A single entry beside the list, so it can be given even when that player is outside the
    /// requested range. Null until set.
    /// </summary>
    public EventRankingInfo? EventRanking;
}

public class RetrieveEventRankingReq : VarnoGameRequest<RetrieveEventRankingRes>
{
    public int EventID;
    /// <summary>
    /// The same kind of bound is called RankingStart in the labo request, so the two requests are
    /// not interchangeable by field name.
    /// </summary>
    public int StartRanking;
    public int StopRanking;
}

public class RetrieveEventRankingRes : VarnoGameResponse
{
    public List<EventRankingInfo> EventRankingList = [];
}

public class RetrievePersonnelEventRankingReq : VarnoGameRequest<RetrievePersonnelEventRankingRes>
{
    public int EventID;
}

public class RetrievePersonnelEventRankingRes : VarnoGameResponse
{
    public EventRankingInfo? EventRanking;
}
