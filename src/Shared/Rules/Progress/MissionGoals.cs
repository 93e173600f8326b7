namespace Varno.Shared;

/// <summary>How far a mission is and when it is done. The client shows by these rules, the server pays by them.</summary>
public static class MissionGoals
{
    /// <summary>The target of a mission that nothing but its counter can complete.</summary>
    public const int NoTarget = 255;

    /// <summary>Whether what must come first has been done.</summary>
    public static bool IsOpen(Belongings of, MISSION_TABLE mission) => (MissionOpenCondition)mission.n_OPEN_CONDITION switch
    {
        MissionOpenCondition.PassStage => of.Stage(mission.n_OPEN_CONDITION_X) is not null,
        MissionOpenCondition.LevelReach => of.Level >= mission.n_OPEN_CONDITION_X,
        MissionOpenCondition.MissionComplete => of.Mission(mission.n_OPEN_CONDITION_X) is { Received: 1 },
        _ => true,
    };

    /// <summary>Whether the mission is open and its target reached; says nothing about the reward.</summary>
    public static bool IsComplete(Belongings of, MISSION_TABLE mission) => IsOpen(of, mission) && Progress(of, mission) >= Target(mission);

    /// <summary>Points that the received missions of a kind have given; a sub-kind narrows them.</summary>
    public static int ActivityPoints(Belongings of, MissionType type, int? subType = null)
    {
        int sum = 0;
        foreach (NetMissionInfo info in of.Missions)
            if (info.Received == 1 && of.MissionRows.TryGetValue(info.MissionID, out MISSION_TABLE? row) && row.n_TYPE == (int)type &&
                (subType is null || row.n_SUB_TYPE == subType)) sum += row.n_ACTIVITY;
        return sum;
    }

    /// <summary>How far the player is. A counter, where there is one, counts before anything else.</summary>
    public static int Progress(Belongings of, MISSION_TABLE mission)
    {
        if (mission.n_COUNTER >= 1) return of.Counter(mission.n_COUNTER);
        var condition = (MissionCondition)mission.n_CONDITION;
        (int x, int y, int z) = (mission.n_CONDITION_X, mission.n_CONDITION_Y, mission.n_CONDITION_Z);
        return condition switch
        {
            MissionCondition.SpecificStageCompleted => of.Stage(x) is null ? 0 : 1,
            MissionCondition.PlayerLevelReached => of.Level,
            MissionCondition.BattlePowerReached => of.BattlePower,
            MissionCondition.ArenaRankingReached or MissionCondition.EnhanceWeaponCountReached => CollectionCounts.GetWeaponEnhanceCount(of, y),
            MissionCondition.EnhanceWeaponExpertCountReached => CollectionCounts.GetWeaponExpertCount(of, y),
            MissionCondition.ChipLevelReached => CollectionCounts.GetChipEnhanceCount(of, y),
            MissionCondition.ChipAnalysisLevelReached => CollectionCounts.GetChipAnalyzeCount(of, y),
            MissionCondition.WeaponTypeCollectionReached => CollectionCounts.GetWeaponTypeCount(of, y),
            MissionCondition.CharacterCollectionReached => of.Heroes.Count(),
            MissionCondition.ChipCollectionReached => of.Chips.Count(),
            MissionCondition.SecretStageStartCollectionReached => of.Secrets,
            MissionCondition.CharacterStarReached => CollectionCounts.GetCharaterStar(of, x),
            MissionCondition.StageClearStarReached => CollectionCounts.GetStagePassedAndStar(of, x, y) ? 1 : 0,
            MissionCondition.WeaponTypeRarityTotalStarReached => CollectionCounts.GetWeaponTypeRarityTotalStar(of, x, y),
            MissionCondition.CardRarityStarReached => CollectionCounts.GetCardRarityStar(of, x, y, z),
            MissionCondition.CardRarityLevelReached => CollectionCounts.GetCardRarityLevel(of, x, y, z),
            MissionCondition.CardTypeReached => CollectionCounts.GetCardType(of, x, y),
            MissionCondition.SkillResearchLevelReached => of.MoonstrikeLevels,
            MissionCondition.BenchLevelReached => of.RackLevels,
            MissionCondition.WeaponStarAndExpertReached => CollectionCounts.GetWeaponStarAndExpert(of, x, y),
            MissionCondition.CharacterAndWeaponAndCardGalleryLevelReached => CollectionCounts.CheckCharacterAndWeaponAndCardGalleryLevel(of, x, y, z) ? 1 : 0,
            MissionCondition.ActivityReached => ActivityPoints(of, MissionType.Daily),
            MissionCondition.ScenarioStageStarReached or MissionCondition.BossChallengeStageStarReached or MissionCondition.TeamUpStageStarReached =>
                CollectionCounts.GetSeriesStageTotalStar(of, x, z),
            MissionCondition.StageClearDifficultyAccumulated or MissionCondition.ActivityAccumulated or MissionCondition.TAStageRankReached =>
                of.Counter(mission.n_COUNTER),
            MissionCondition.BossRushScoreReached or MissionCondition.RaidBossScoreReached or MissionCondition.CrusadeScoreReached or MissionCondition.TWSuppressScoreReached or
                MissionCondition.TWLightningScoreReached or MissionCondition.TWCrusadeScoreReached => of.Score(condition, x),
            _ => 0,
        };
    }

    /// <summary>What the progress has to reach.</summary>
    public static int Target(MISSION_TABLE mission) => (MissionCondition)mission.n_CONDITION switch
    {
        MissionCondition.SpecificStageCompleted or MissionCondition.StageClearStarReached or MissionCondition.CharacterAndWeaponAndCardGalleryLevelReached or
            MissionCondition.TAStageRankReached => 1,
        >= MissionCondition.PlayerLevelReached and <= MissionCondition.ArenaRankingReached or
            >= MissionCondition.TotalPlayDaysAccumulated and <= MissionCondition.ConstantlyLoginAccumulated or
            >= MissionCondition.EnhanceWeaponCountReached and <= MissionCondition.SecretStageStartCollectionReached or
            MissionCondition.CardRarityStarReached or MissionCondition.CardRarityLevelReached or
            MissionCondition.SkillResearchLevelReached or MissionCondition.BenchLevelReached or
            >= MissionCondition.ResearchAccumulated and <= MissionCondition.ConsumeJewelAccumulated or
            MissionCondition.CompletedDailyMissionAccumulated or MissionCondition.KillEnemyAccumulated => mission.n_CONDITION_X,
        MissionCondition.WeaponTypeStageClearAccumulated or MissionCondition.CharacterStarReached or MissionCondition.CardTypeReached or
            MissionCondition.StageClearAccumulated or MissionCondition.StageClearDifficultyAccumulated or MissionCondition.ActivityReached or
            >= MissionCondition.GainItemAccumulated and <= MissionCondition.ActivityAccumulated or MissionCondition.MainStageClearReached or
            MissionCondition.SpecificGachaId or MissionCondition.SpecificGachaGroup or >= MissionCondition.BossRushScoreReached and <= MissionCondition.TWCrusadeScoreReached or
            >= MissionCondition.ScenarioStageStarReached and <= MissionCondition.TeamUpStageStarReached => mission.n_CONDITION_Y,
        MissionCondition.WeaponTypeRarityTotalStarReached or MissionCondition.WeaponStarAndExpertReached or MissionCondition.RankAchievementReached or
            MissionCondition.GachaCountRankingReached => mission.n_CONDITION_Z,
        _ => NoTarget,
    };
}
