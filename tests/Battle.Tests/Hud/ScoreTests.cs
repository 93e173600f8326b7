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
    [InlineData(200, 60, "30.0%")]
    [InlineData(50, 60, "100.0%")]
    [InlineData(0, 60, "0.0%")]
    public void A_task_shows_how_much_of_it_is_done(int total, int score, string shown)
    {
        ScoreUIBase? widget = null;
        _hud.ShowKillScoreUI(total, 1, made => widget = made);
        _hud.UpdateKillScoreUI(score);
        Frames();
        Assert.Equal(shown, widget!.Transform.FindDeep("KillScoreText")!.SceneObject.Get<Text>()!.Value);
        _hud.RemoveKillScoreUI(1);
        Assert.Empty(_hud.SceneObject.GetAllBelow<KillActivityUI>());
    }
}
