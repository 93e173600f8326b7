namespace Varno.Battle.Tests;

public class FlashTests : HudFixture
{
    [Fact]
    public void Bosses_go_in_the_light_and_end_the_stage_once()
    {
        int ends = 0;
        GenericEventManager.Instance.AttachEvent(EventManager.ID.STAGE_END_REPORT, () => ends++);
        SceneObject first = new("first"), second = new("second");
        _hud.ShowExplodeBG(first, true);
        Frames(20);
        _hud.ShowExplodeBG(second, true);
        Assert.Equal((true, true), (first.IsOn, Part("flash").IsOn));
        Frames(26);
        Assert.Equal((false, true), (first.IsOn, second.IsOn));
        Frames(20);
        Assert.Equal((false, 0), (second.IsOn, ends));
        Frames(80);
        Assert.Equal((1, false), (ends, Part("flash").IsOn));
    }

    [Fact]
    public void A_script_covers_the_fight_until_it_clears_it()
    {
        Assert.False(_hud.PlayFade("fx_smoke"));
        Assert.True(_hud.PlayFade("ShowExplodeBlack"));
        Frames(200);
        Assert.Equal(1, Part("cover").Get<Image>()!.Color.A);
        _hud.PlayFade("CloseExplodeBlack");
        Frames(130);
        Assert.False(Part("flash").IsOn);
    }
}
