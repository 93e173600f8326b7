namespace Varno.Shared;

/// <summary>The kinds of mission and of tiered reward.</summary>
public enum MissionType
{
    Daily = 1, Weekly = 2, Achievement = 3, Activity = 4, MultiPlayer = 5, MonthActivity = 6, LevelingService = 7, EventRankingReward = 101,
    EventScoreReward = 102, LoginBouns = 103, PVPSeasonReward = 104, LaboEventReward = 105, BossRushReward = 106, TAStageRanking = 107,
    TAStageRankingUpgrade = 108, RaidBossStepClear = 109, RaidBossRanking = 110, CrusadeRanking = 111, CrusadeStepClear = 112,
    TotalWarRanking = 113, RecordGridRanking = 114,
}
