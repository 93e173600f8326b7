namespace Varno.Shared;

/// <summary>Asks: compose labo event.</summary>
public class ComposeLaboEventReq : VarnoGameRequest<ComposeLaboEventRes>
{
    public int LaboEventItemType;
    public List<int> LaboEventItemCountList = [];
}

/// <summary>Answers: compose labo event.</summary>
public class ComposeLaboEventRes : VarnoGameResponse
{
    public int ReturnCode;
    public List<NetItemInfo> ItemList = [];
    public NetRewardsEntity? RewardEntities;
}

/// <summary>Asks: get personnel labo event ranking.</summary>
public class GetPersonnelLaboEventRankingReq : VarnoGameRequest<GetPersonnelLaboEventRankingRes>
{
    public int LaboEventID;
}

/// <summary>Answers: get personnel labo event ranking.</summary>
public class GetPersonnelLaboEventRankingRes : VarnoGameResponse
{
    public EventRankingInfo? EventRanking;
}

/// <summary>Asks: get labo event ranking.</summary>
public class GetLaboEventRankingReq : VarnoGameRequest<GetLaboEventRankingRes>
{
    public int LaboEventID;
    public int RankingStart;
    public int RankingStop;
}

/// <summary>Answers: get labo event ranking.</summary>
public class GetLaboEventRankingRes : VarnoGameResponse
{
    public int ReturnCode;
    public List<EventRankingInfo> EventRankingList = [];
    public EventRankingInfo? EventRanking;
}

/// <summary>Asks: retrieve event ranking.</summary>
public class RetrieveEventRankingReq : VarnoGameRequest<RetrieveEventRankingRes>
{
    public int EventID;
    public int StartRanking;
    public int StopRanking;
}

/// <summary>Answers: retrieve event ranking.</summary>
public class RetrieveEventRankingRes : VarnoGameResponse
{
    public List<EventRankingInfo> EventRankingList = [];
}

/// <summary>Asks: retrieve personnel event ranking.</summary>
public class RetrievePersonnelEventRankingReq : VarnoGameRequest<RetrievePersonnelEventRankingRes>
{
    public int EventID;
}

/// <summary>Answers: retrieve personnel event ranking.</summary>
public class RetrievePersonnelEventRankingRes : VarnoGameResponse
{
    public EventRankingInfo? EventRanking;
}
