namespace Varno.Battle.Tests;

public class FlagTests : HudFixture
{
    private float Share => Part("leftBar").Rect!.AnchorMax.X;
    private string Points => Part("leftValue").Get<Text>()!.Value + ":" + Part("rightValue").Get<Text>()!.Value;

    private static void Gain(int team, int points) => GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_PLAYER_INFLAG_RANGE, team, points);

    [Fact]
    public void What_one_team_wins_the_other_loses()
    {
        _hud.ShowFlagModeUI(500);
        Gain(2, 100);
        Gain(0, 100);                           // nobody holds the flag
        Assert.Equal((0.4f, "0:100"), (Share, Points));
        _hud.ShowFlagModeUI(500);               // the fight goes on as it stands
        Assert.Equal(0.4f, Share);
        _hud.NetSetFlagScore(700, 300, 500);    // the host's word counts
        Assert.Equal((0.7f, "200:0"), (Share, Points));
    }
}
