namespace Varno.Shared;

/// <summary>Asks: retrieve raid boss info.</summary>
public class RetrieveRaidBossInfoReq : VarnoGameRequest<RetrieveRaidBossInfoRes>;

/// <summary>Answers: retrieve raid boss info.</summary>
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

/// <summary>Asks: check raid boss info.</summary>
public class CheckRaidBossInfoReq : VarnoGameRequest<CheckRaidBossInfoRes>;

/// <summary>Answers: check raid boss info.</summary>
public class CheckRaidBossInfoRes : VarnoGameResponse
{
    public NetRBBossInfo? RBBossInfo;
}

/// <summary>Asks: raid boss start.</summary>
public class RaidBossStartReq : VarnoGameRequest<RaidBossStartRes>
{
    public int StageID;
}

/// <summary>Answers: raid boss start.</summary>
public class RaidBossStartRes : VarnoGameResponse;

/// <summary>Asks: raid boss limit reset.</summary>
public class RaidBossLimitResetReq : VarnoGameRequest<RaidBossLimitResetRes>;

/// <summary>Answers: raid boss limit reset.</summary>
public class RaidBossLimitResetRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
    public NetChargeInfo? ChargeInfo;
    public NetRBPlayerInfo? RBPlayerInfo;
}
