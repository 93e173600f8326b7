/*
 * Carries the raid boss calls, where a request's type argument names the reply it is answered
 * with. RetrieveRaidBossInfoRes brings event, player, boss and records together, while
 * CheckRaidBossInfoRes refreshes the boss alone. A run opens with RaidBossStartReq and its result
 * is reported through RaidBossEndReq.
 */
namespace Varno.Shared;

public class RetrieveRaidBossInfoReq : VarnoGameRequest<RetrieveRaidBossInfoRes>;

public class RetrieveRaidBossInfoRes : VarnoGameResponse
{
    public int EventID;
    public int StartTime;
    public int EndTime;
    public NetRBPlayerInfo? RBPlayerInfo;
    public NetRBBossInfo? RBBossInfo;
    public List<NetRBBattleRecord> RBBattleRecordList = [];
    public List<NetRBOnTimeRecord> RBOnTimeRecordList = [];
    public NetRewardsEntity? RewardEntities;
}

public class CheckRaidBossInfoReq : VarnoGameRequest<CheckRaidBossInfoRes>;

public class CheckRaidBossInfoRes : VarnoGameResponse
{
    public NetRBBossInfo? RBBossInfo;
}

public class RaidBossStartReq : VarnoGameRequest<RaidBossStartRes>
{
    public int StageID;
}

/// <summary>
/// Adds no fields of its own, so nothing about player or boss can be read from it.
/// </summary>
public class RaidBossStartRes : VarnoGameResponse;

public class RaidBossLimitResetReq : VarnoGameRequest<RaidBossLimitResetRes>;

public class RaidBossLimitResetRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public NetChargeInfo? ChargeInfo;
    public NetRBPlayerInfo? RBPlayerInfo;
}
