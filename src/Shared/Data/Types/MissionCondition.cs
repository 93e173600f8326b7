namespace Varno.Shared;

/// <summary>What a mission asks for.</summary>
public enum MissionCondition : short
{
    SpecificStageCompleted = 1, PlayerLevelReached = 2, BattlePowerReached = 3, ArenaRankingReached = 4, TotalPlayDaysAccumulated = 6,
    ConstantlyLoginAccumulated = 7, WeaponTypeStageClearAccumulated = 8, EnhanceWeaponCountReached = 9, EnhanceWeaponExpertCountReached = 10,
    ChipLevelReached = 11, ChipAnalysisLevelReached = 12, WeaponTypeCollectionReached = 13, CharacterCollectionReached = 14,
    ChipCollectionReached = 15, SecretStageStartCollectionReached = 16, CharacterStarReached = 17, StageClearStarReached = 18,
    WeaponTypeRarityTotalStarReached = 19, CardRarityStarReached = 20, CardRarityLevelReached = 21, CardTypeReached = 22,
    SkillResearchLevelReached = 23, BenchLevelReached = 24, WeaponStarAndExpertReached = 25, RankAchievementReached = 26,
    CharacterAndWeaponAndCardGalleryLevelReached = 27, RecordGridRankingReached = 28,
    StageClearAccumulated = 101, StageClearDifficultyAccumulated = 102, ResearchAccumulated = 106, ArenaAccumulated = 107, PVPAccumulated = 108,
    PVPWinAccumulated = 109, GachaAccumulated = 110, GiveActionPointAccumulated = 111, ConsumeJewelAccumulated = 112, ActivityReached = 113,
    CompletedDailyMissionAccumulated = 114, GainItemAccumulated = 115, SpecificStageCompletedAccumulated = 116, SpecificStageWinAccumulated = 117,
    ActivityAccumulated = 118, KillEnemyAccumulated = 119, BossRushScoreReached = 120, RaidBossScoreReached = 121, TAStageRankReached = 122,
    CrusadeScoreReached = 123, SpecificGachaId = 124, SpecificGachaGroup = 125, MainStageClearReached = 126, TWSuppressScoreReached = 127,
    TWLightningScoreReached = 128, TWCrusadeScoreReached = 129,
    ScenarioStageStarReached = 1001, BossChallengeStageStarReached = 1002, TeamUpStageStarReached = 1003,
    TeamUpWithFriendAccumulated = 2001, TeamUpWithGuildMemberAccumulated = 2002, TeamUpLevelGapPlayerAccumulated = 2003,
    TeamUpWithNearbyPlayerAccumulated = 2004, TeamUpInAssignedPlaceAccumulated = 2005, TeamStartWithMultiPlayer = 2006,
    TeamUpWithAssignedCharacterAccumulated = 2051, TeamUpWithAssignedWeaponAccumulated = 2052, TeamUpWithAssignedWeaponTypeAccumulated = 2053,
    GachaCountRankingReached = 3001,
}

/// <summary>What must come first before a mission is offered.</summary>
public enum MissionOpenCondition : short
{
    None = 0, MissionComplete = 1, LevelReach = 2, PassStage = 3,
}
