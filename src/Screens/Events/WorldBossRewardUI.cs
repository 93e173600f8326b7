namespace Varno.Screens.Events;

/// <summary>What the Walking Hill brings: for damage, for its steps, for places in the ranking, and after each fight.</summary>
public sealed class WorldBossRewardUI : VarnoUIBase
{
    public static readonly ScreenId<WorldBossRewardUI> Id = new("UI_WorldBossReward");

    [Bound] private PrizePage page = null!;

    private EVENT_TABLE tET = new();
    private STAGE_TABLE tNowStage = new();
    private int nNowScore, nNowStep, nNowRank, _tab;

    /// <summary>The player stays where he is when they change.</summary>
    public void Setup(int nEventID, int nScore, int nStep, STAGE_TABLE tStage, int nRank)
    {
        tET = Data.EVENT_TABLE_DICT.GetValueOrDefault(nEventID, tET);
        (nNowScore, nNowStep, tNowStage, nNowRank) = (nScore, nStep, tStage, nRank);
        OnTab(_tab);
    }

    public void OnTab(int tab)
    {
        _tab = tab;
        switch (tab)
        {
            case 0: page.ShowSteps("RAID_CONTRIBUTION", nNowScore, "HILL_DAMAGE", EventRewards.Of(MissionType.EventScoreReward, tET.n_POINT)); break;
            case 1:
                MISSION_TABLE[] steps = [.. EventRewards.Of(MissionType.RaidBossStepClear, tET.n_RANKING).OrderBy(m => m.n_CONDITION_Y)];
                page.ShowPrizes("EVENT_HILL", Texts.GetStr("HILL_STEP", nNowStep), steps.Select(m => (Texts.GetStr("HILL_STEP", m.n_CONDITION_Y), EventRewards.Rewards(m))), "HILL_STEPS_NOTE",
                    received: nNowScore > 0 ? steps.Count(m => m.n_CONDITION_Y < nNowStep) : 0);
                break;
            case 2: page.ShowPlaces(EventRewards.Place(nNowRank), EventRewards.OfPlaces(MissionType.RaidBossRanking, tET.n_RANKING)); break;
            default: page.ShowPrizes("", "", EventRewards.Finds(tNowStage)); break;
        }
    }
}

/// <summary>What the Three Fronts bring: for the points of each, and for places in the ranking.</summary>
public sealed class TotalWarRewardUI : VarnoUIBase
{
    public static readonly ScreenId<TotalWarRewardUI> Id = new("UI_TotalWarReward");

    private const int Ranking = 3;

    [Bound] private PrizePage page = null!;
    [Bound] private Toggle[] fronts = [];

    private EVENT_TABLE tET = new();
    private int[] nNowScore = [0, 0, 0];
    private int nNowRank, _tab = -1;
    private bool bCanGet;

    /// <param name="inbCanGet">Whether the fights are over: before that only the ranking moves.</param>
    public void Setup(int nEventID, int[] nScore, int nRank, bool inbCanGet)
    {
        tET = Data.EVENT_TABLE_DICT.GetValueOrDefault(nEventID, tET);
        (nNowScore, nNowRank, bCanGet) = (nScore, nRank, inbCanGet);
        OnTab(_tab < 0 ? First() : _tab);
    }

    /// <summary>Whoever follows the mark of a prize comes to the front that has it.</summary>
    private int First()
    {
        int first = bCanGet ? Math.Max(0, Array.FindIndex([0, 1, 2], front => Steps(front).Exists(EventRewards.CanClaim))) : 0;
        for (int i = 0; i < fronts.Length; i++) fronts[i].SetQuietly(i == first);
        return first;
    }

    private List<MISSION_TABLE> Steps(int front) => EventRewards.Of(MissionType.EventScoreReward, tET.n_POINT).FindAll(m => m.n_CONDITION == (int)MissionCondition.TWSuppressScoreReached + front);

    public void OnTab(int tab)
    {
        _tab = tab;
        if (tab == Ranking) page.ShowPlaces(EventRewards.Place(nNowRank), EventRewards.OfPlaces(MissionType.TotalWarRanking, tET.n_RANKING));
        else page.ShowSteps("TOTALWAR_RANK_POINT", nNowScore[tab], "FRONTS_POINTS", Steps(tab), bCanGet ? "" : "FRONTS_LATER");
    }
}
