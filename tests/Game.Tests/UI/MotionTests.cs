namespace Varno.Game.Tests;

/// <summary>A floating panel of a fixed size.</summary>
internal sealed class FloatingPanel : CommonFloatUIBase
{
    public RectTransform Content => _content;
}

public class MotionTests : EngineFixture
{
    private static (VarnoUIAnimation Animation, RectTransform[] Parts) Build(string entries)
    {
        Layouts.Add("MotionTest.layout", $"<screen><VarnoUIAnimation><listAnimation>{entries}</listAnimation></VarnoUIAnimation>" +
            "<image id='a' w='10' h='10' x='0' y='0'/><image id='b' w='10' h='10' x='20' y='0'/><image id='c' w='10' h='10' x='40' y='0'/></screen>");
        var stage = new SceneObject("stage", new RectTransform());
        stage.Add<Canvas>();
        VarnoUIAnimation made = Layouts.Create<VarnoUIAnimation>("MotionTest", stage.Transform)!;
        return (made, [.. "abc".Select(n => (RectTransform)made.Transform.Find(n.ToString())!)]);
    }

    private const string Move = "mAnimationOpt='move' animationVal='0 100 0'", Grow = "mAnimationOpt='scale' animationVal='0 0 1'";

    [Fact]
    public void Entries_start_together_or_wait_and_the_last_one_calls_back()
    {
        (VarnoUIAnimation animation, RectTransform[] parts) = Build($"<e {Move} Rt='#a' PlayTime='5'/><e {Move} Rt='#b' PlayTime='1'/><e {Grow} Rt='#c' PlayTime='1' waitLast='true'/>");
        int ended = 0;
        float home = parts[0].AnchoredPosition.Y;
        animation.PlayAnimation(() => ended++);
        Assert.Equal([true, true, false], parts.Select(p => p.SceneObject.IsOn));
        Assert.Equal(home + 100, parts[0].AnchoredPosition.Y, 3);
        Frames(65);
        Assert.True(parts[2].SceneObject.IsOn);                          // the second has ended, the first has not
        Frames(65);
        Assert.Equal((1, Vector3.One, 1f), (ended, parts[2].LocalScale, parts[2].SceneObject.Get<Image>()!.Color.A));
    }

    [Fact]
    public void A_new_play_takes_over_and_everything_ends_where_it_belongs()
    {
        (VarnoUIAnimation animation, RectTransform[] parts) = Build($"<e {Grow} Rt='#a' PlayTime='1'/><e {Move} Rt='#b' PlayTime='1' waitLast='true'/><e {Move} Rt='#c' PlayTime='1'/>");
        var ended = new List<string>();
        parts[2].SceneObject.IsOn = false;
        animation.PlayAnimation(() => ended.Add("first"));
        Frames(30);                                                      // the second is still hidden
        animation.PlayRevertAnimation(() => ended.Add("away"));
        Assert.Equal(["first"], ended);
        Frames(150);
        Assert.Equal(Vector3.UnitZ, parts[0].LocalScale);
        animation.PlayAnimation(() => ended.Add("back"));
        Frames(150);
        Assert.Equal(["first", "away", "back"], ended);
        Assert.Equal([true, true, false], parts.Select(p => p.SceneObject.IsOn));
        Assert.Equal((Vector3.One, 1f), (parts[0].LocalScale, parts[0].SceneObject.Get<Image>()!.Color.A));
    }

    [Fact]
    public void A_group_calls_back_for_each_that_plays_by_itself()
    {
        int ended = 0;
        UIAnimationHelper.PlayGroup([], false, () => ended++);
        Assert.Equal(1, ended);
        VarnoUIAnimation[] group = [Build("").Animation, Build("").Animation, Build("").Animation];
        group[0].PlayAtStart = group[2].PlayAtStart = true;
        UIAnimationHelper.PlayGroup(group, false, () => ended++);
        Assert.Equal(3, ended);
    }

    [Theory]
    [InlineData(0, 0, 400, 0, 0)]
    [InlineData(900, -600, 400, 750, -430)]                              // ten points stay free at the edge
    [InlineData(0, 0, 1940, 20, 0)]                                      // too wide: its left side stays in view
    public void A_floating_panel_stays_on_the_screen(float x, float y, float width, float atX, float atY)
    {
        Layouts.Add("UI_FloatTest.layout", $"<screen class='FloatingPanel'><box id='_content' at='center' w='{width}' h='200'/></screen>");
        UI.Open(new ScreenId<FloatingPanel>("UI_FloatTest"), panel => panel.Setup(new Vector3(x, y, 0) * UiSpace.UnitsPerPoint));
        Frames(60);
        FloatingPanel shown = UI.Find(new ScreenId<FloatingPanel>("UI_FloatTest"))!;
        Assert.Equal(new Vector2(atX, atY), Vector2.Round(shown.Content.AnchoredPosition));
        Assert.True(shown.Content.SceneObject.Get<Canvas>()!.ComponentEnabled);
        shown.OnClickBackground();
        Frames(60);
        Assert.False(UI.IsOpen(new ScreenId("UI_FloatTest")));
    }
}
