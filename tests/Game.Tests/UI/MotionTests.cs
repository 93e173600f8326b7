namespace Varno.Game.Tests;

/// <summary>A floating panel of a fixed size.</summary>
internal sealed class FloatingPanel : CommonFloatUIBase
{
    public RectTransform Content => _content;
}

public class MotionTests : EngineFixture
{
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
