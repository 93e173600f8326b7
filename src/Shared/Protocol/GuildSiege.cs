/*
 * Carries the guild crusade: its full state, a lighter check, starting a stage, resetting the
 * limit, and the rankings. A client can load everything with the retrieve message and then use the
 * check, which repeats only the boss and the guards. Rankings are asked for by EventID, either for
 * one player or for a range.
 */
namespace Varno.Shared;

public class RetrieveCrusadeInfoReq : VarnoGameRequest<RetrieveCrusadeInfoRes>;

public class RetrieveCrusadeInfoRes : VarnoGameResponse
{
    public int EventID;
    public int StartTime;
    public int EndTime;
    /// <summary>
    /// Null until set, as are the boss and the rewards; the record lists start empty instead.
    /// </summary>
    public NetCrusadePlayerInfo? CrusadePlayerInfo;
    public NetCrusadeBossInfo? CrusadeBossInfo;
    public List<NetCrusadeBattleRecord> CrusadeBattleRecordList = [];
    public List<NetCrusadeOnTimeRecord> CrusadeOnTimeRecordList = [];
    public NetRewardsEntity? RewardEntities;
    public List<NetCrusadeGuardInfo> CrusadeGuardInfoList = [];
    /// <summary>
    /// Kept apart from the player's current guild, so compare the two before assuming that they are
    /// the same.
    /// </summary>
    public int RegisterGuildID;
}

public class CheckCrusadeInfoReq : VarnoGameRequest<CheckCrusadeInfoRes>;

public class CheckCrusadeInfoRes : VarnoGameResponse
{
    public NetCrusadeBossInfo? CrusadeBossInfo;
    public List<NetCrusadeGuardInfo> CrusadeGuardInfoList = [];
}

public class CrusadeStartReq : VarnoGameRequest<CrusadeStartRes>
{
    public int StageID;
}

/// <summary>
/// Adds no data of its own, so nothing about the boss or the player can be read from it.
/// </summary>
public class CrusadeStartRes : VarnoGameResponse;

public class CrusadeLimitResetReq : VarnoGameRequest<CrusadeLimitResetRes>;

public class CrusadeLimitResetRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    /// <summary>
    /// Stands beside ItemList, so a client has to apply both, with a null test for this one.
    /// </summary>
    public NetChargeInfo? ChargeInfo;
    public NetCrusadePlayerInfo? CrusadePlayerInfo;
}

public class RetrievePersonalCrusadeEventRankingReq : VarnoGameRequest<RetrievePersonalCrusadeEventRankingRes>
{
    public int EventID;
}

public class RetrievePersonalCrusadeEventRankingRes : VarnoGameResponse
{
    /// <summary>
    /// Repeats the event asked for, so a late reply can be matched to the right event. The general
    /// event rankings do not do this.
    /// </summary>
    public int EventID;
    public CrusadeEventRankingInfo? CrusadeEventRanking;
}

public class RetrieveCrusadeEventRankingReq : VarnoGameRequest<RetrieveCrusadeEventRankingRes>
{
    public int EventID;
    public int StartRanking;
    public int StopRanking;
}

public class RetrieveCrusadeEventRankingRes : VarnoGameResponse
{
    public int EventID;
    public List<CrusadeEventRankingInfo> CrusadeEventRankingList = [];
}
