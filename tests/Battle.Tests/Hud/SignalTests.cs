namespace Varno.Battle.Tests;

public class SignalTests : HudFixture
{
    private int _heard;

    private void Warn(int kind) => GenericEventManager.Instance.NotifyEvent<int, NotifyCallBack?>(EventManager.ID.STAGE_EVENT_WARING, kind, new NotifyCallBack { cb = () => _heard++ });

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(2, true)]       // the stage is won meanwhile
    public void A_warning_holds_its_script_until_it_has_flown_by(int kind, bool isWon)
    {
        Warn(kind);
        _hud.IsPlayClearBgm = isWon;
        Frames(60);
        Assert.Equal((true, 0, true), (Part("warning").IsOn, _heard, Part("battle").IsOn));
        Frames(90);
        Assert.Equal((false, 1), (Part("warning").IsOn, _heard));
    }

    [Fact]
    public void A_second_warning_lets_the_first_script_go_on()
    {
        Warn(2);
        Frames(10);
        Warn(1);
        Assert.Equal((true, 1), (Part("warning").IsOn, _heard));
        Frames(150);
        Assert.Equal((false, 2), (Part("warning").IsOn, _heard));
    }
}
