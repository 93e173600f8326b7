namespace Varno.Shared;

/// <summary>Asks: retrieve crusade info.</summary>
public class RetrieveCrusadeInfoReq : VarnoGameRequest<RetrieveCrusadeInfoRes>;

/// <summary>Answers: retrieve crusade info.</summary>
public class RetrieveCrusadeInfoRes : VarnoGameResponse
{
    public int EventID;
    public int StartTime;
    public int EndTime;
    public NetCrusadePlayerInfo? CrusadePlayerInfo;
    public NetCrusadeBossInfo? CrusadeBossInfo;
    public List<NetCrusadeBattleRecord> CrusadeBattleRecordList = [];
    public List<NetCrusadeOnTimeRecord> CrusadeOnTimeRecordList = [];
    public NetRewardsEntity? RewardEntities;
    public List<NetCrusadeGuardInfo> CrusadeGuardInfoList = [];
    public int RegisterGuildID;
}

/// <summary>Asks: check crusade info.</summary>
public class CheckCrusadeInfoReq : VarnoGameRequest<CheckCrusadeInfoRes>;

/// <summary>Answers: check crusade info.</summary>
public class CheckCrusadeInfoRes : VarnoGameResponse
{
    public NetCrusadeBossInfo? CrusadeBossInfo;
    public List<NetCrusadeGuardInfo> CrusadeGuardInfoList = [];
}

/// <summary>Asks: crusade start.</summary>
public class CrusadeStartReq : VarnoGameRequest<CrusadeStartRes>
{
    public int StageID;
}

/// <summary>Answers: crusade start.</summary>
public class CrusadeStartRes : VarnoGameResponse;

/// <summary>Asks: crusade limit reset.</summary>
public class CrusadeLimitResetReq : VarnoGameRequest<CrusadeLimitResetRes>;

/// <summary>Answers: crusade limit reset.</summary>
public class CrusadeLimitResetRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public NetChargeInfo? ChargeInfo;
    public NetCrusadePlayerInfo? CrusadePlayerInfo;
}

/// <summary>Asks: retrieve personal crusade event ranking.</summary>
public class RetrievePersonalCrusadeEventRankingReq : VarnoGameRequest<RetrievePersonalCrusadeEventRankingRes>
{
    public int EventID;
}

/// <summary>Answers: retrieve personal crusade event ranking.</summary>
public class RetrievePersonalCrusadeEventRankingRes : VarnoGameResponse
{
    public int EventID;
    public CrusadeEventRankingInfo? CrusadeEventRanking;
}

/// <summary>Asks: retrieve crusade event ranking.</summary>
public class RetrieveCrusadeEventRankingReq : VarnoGameRequest<RetrieveCrusadeEventRankingRes>
{
    public int EventID;
    public int StartRanking;
    public int StopRanking;
}

/// <summary>Answers: retrieve crusade event ranking.</summary>
public class RetrieveCrusadeEventRankingRes : VarnoGameResponse
{
    public int EventID;
    public List<CrusadeEventRankingInfo> CrusadeEventRankingList = [];
}
