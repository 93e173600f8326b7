namespace Varno.Battle.Tests;

public class ScoreTests : HudFixture
{
    [Fact]
    public void Points_run_up_to_what_beaten_foes_and_finds_brought()
    {
        _hud.ShowBattleScoreUI();
        _hud.UpdateCountScoreUI(0, 40);
        _hud.UpdateKillScoreUI(60);
        var seen = new List<string>();
        for (int i = 0; i < 4; i++)
        {
            Frames();
            seen.Add(Part("ScoreText").Get<Text>()!.Value);
        }
        Assert.Equal(["10", "19", "27", "34"], seen);
        Frames(60);
        Assert.Equal("100", Part("ScoreText").Get<Text>()!.Value);
    }

    [Theory]
    [InlineData(200, 60, 0.3f)]
    [InlineData(50, 60, 1)]
    [InlineData(0, 60, 0)]
    public void A_task_shows_how_much_of_it_is_done(int total, int score, float shown)
    {
        ScoreUIBase? widget = null;
        _hud.ShowKillScoreUI(total, 1, made => widget = made);
        _hud.UpdateKillScoreUI(score);
        Frames();
        Assert.Equal(shown, widget!.Transform.FindDeep("KillScoreBar")!.SceneObject.Get<Gauge>()!.Amount);
        _hud.RemoveKillScoreUI(1);
        Assert.Empty(_hud.SceneObject.GetAllBelow<KillActivityUI>());
    }

    [Fact]
    public void A_quest_for_points_counts_those_that_come_from_now_on()
    {
        _hud.UpdateKillScoreUI(40);
        var quests = new StageQuests();
        quests.Add(7, (int)STAGE_QUEST_TYPE.QUEST_CAMPAIGN_SCORE, [0, 1, 0, 30, 101, 0, 60, 102, 0, 0]);
        _hud.UpdateKillScoreUI(15);
        Frames();
        Assert.Equal(0.25f, Assert.Single(_hud.SceneObject.GetAllBelow<KillActivityUI>()).Transform.FindDeep("KillScoreBar")!.SceneObject.Get<Gauge>()!.Amount);
        quests.Remove(7);
        Assert.Empty(_hud.SceneObject.GetAllBelow<KillActivityUI>());
    }

    /// <summary>What each series of stages counts beside the fight.</summary>
    [Theory]
    [InlineData(StageType.Activity, 15001, 0, "killScore(Clone)")]
    [InlineData(StageType.Activity, 15001, 15, "darkScore(Clone)")]
    [InlineData(StageType.Activity, 15021, 0, "foundThings")]
    [InlineData(StageType.Event, 10002, 0, "foundThings foundGifts")]
    [InlineData(StageType.Event, 10020, 0, "foundThings")]
    [InlineData(StageType.RaidBoss, 7, 0, "contribution")]
    [InlineData(StageType.Scenario, 1, 0, "")]
    public void A_stage_shows_what_it_counts(StageType type, int main, int star, string shown)
    {
        StageRun.Current = new();
        _hud.NowStageTable = new() { n_ID = 1, n_TYPE = (int)type, n_MAIN = main, n_CLEAR3 = star };
        _hud.ShowStageCounter();
        Frames();
        Assert.Equal(shown, string.Join(' ', _hud.SceneObject.GetAllBelow<ScoreUIBase>().Select(score => score.SceneObject.Name)));
    }

    [Fact]
    public void The_last_entry_of_a_series_counts_and_a_stage_with_the_same_file_follows_it()
    {
        Dictionary<int, STAGE_TABLE> rows = Data.STAGE_TABLE_DICT;
        STAGE_TABLE Stage(int id, int main, string file) => rows[id] = new() { n_ID = id, n_TYPE = (int)StageType.Activity, n_MAIN = main, s_STAGE = file };
        STAGE_TABLE own = Stage(1, 15001, "a"), twin = Stage(2, 7, "a"), other = Stage(3, 7, "b");
        var data = new StageUiDataScriptObj();
        Assert.Equal([15001, 15001, null], new[] { own, twin, other }.Select(stage => data.GetStageUiData(stage)?.n_MAIN));
        data.listStageUiDatas.Add(new(StageType.Activity, -1, StageUiData.STAGE_UI_ENUM.ShowGetItemUI, sIgnoreStageID: "3,4"));
        Assert.Equal([-1, -1, null], new[] { own, twin, other }.Select(stage => data.GetStageUiData(stage)?.n_MAIN));
    }
}
