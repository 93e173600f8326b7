namespace Varno.Engine.Tests;

/// <summary>What makes controls feel finished: sharp lines, one size in a group, an answer to every touch.</summary>
public class FinishTests
{
    private readonly Page _page = new();

    public FinishTests() => Theme.Read("theme", """
        <theme><colour name="ink" value="#170F2B"/><colour name="gold" value="#F6C34E"/><colour name="text" value="ink"/><colour name="focus" value="gold"/>
        <button name="loud" part="button" normal="#111111" hover="#222222" pressed="#333333" text="ink" sound="BOOM"/><sound name="tab" cue="CLICK"/></theme>
        """);

    [Fact]
    public void What_rests_stands_on_whole_pixels_and_what_moves_does_not_tremble()
    {
        Image image = _page.Put<Image>(10.3f, 20.6f, 30.4f, 12.2f);
        RectTransform r = image.RectTransform;
        Assert.False(new PixelGrid(r).Counts);              // it has just come
        var grid = new PixelGrid(r);
        Assert.True(grid.Counts);
        Vector2 low = At(grid, r, r.Rect.Min), high = At(grid, r, r.Rect.Max);
        Assert.Equal((10, 30), (low.X, high.X - low.X));
        Assert.Equal(12, high.Y - low.Y);
        Assert.Equal(MathF.Round(low.Y), low.Y, 0.01f);
        r.AnchoredPosition += new Vector2(0.3f, 0);
        Assert.False(new PixelGrid(r).Counts);

        static Vector2 At(PixelGrid grid, RectTransform r, Vector2 corner)
        {
            Vector2 pixel = UiSpace.ToScreen(grid.Move(new(corner, 0), r.World));
            return new(MathF.Round(pixel.X, 2), MathF.Round(pixel.Y, 2));
        }
    }

    [Fact]
    public void Names_beside_each_other_shrink_together()
    {
        RectTransform row = Page.Box("Row", _page.Canvas, 0, 0, 300, 60);
        Text[] names = [.. new[] { "Blades", "An endlessly long name" }.Select((name, i) =>
        {
            var text = _page.Put<Text>(0, 0, 200, 60, Page.Box("Tab", row, i * 150, 0, 150, 60));
            (text.Value, text.Overflow, text.SharesSize) = (name, Overflow.Shrink, true);
            text.ComponentEnabled = false;
            text.ComponentEnabled = true;
            return text;
        })];
        float Width() => names[0].RangeBoxes(0, names[0].Value.Length)[0].Width;
        float shrunk = Width(), full = names[0].PreferredSize.X;
        Assert.InRange(shrunk, full * 0.7f, full * 0.95f);
        names[1].SceneObject.IsOn = false;
        Assert.InRange(Width(), full * 0.97f, full);
    }

    [Fact]
    public void A_control_without_a_face_sinks_under_the_finger_and_sounds_by_the_theme()
    {
        var heard = new List<string>();
        Selectable.Sounding = (cue, work) => { heard.Add(cue); work(); };
        Button icon = _page.Put<Button>(100, 100, 80, 80);
        RectTransform body = Page.Box("Body", icon.SceneObject.Rect, 0, 0, 80, 80);
        (icon.Body, icon.Sound) = (body, "tab");
        float rest = body.AnchoredPosition.Y;
        Page.Touch(140, 140);
        Assert.Equal(rest - 4, body.AnchoredPosition.Y);
        Page.Touch(140, 140, down: false);
        Assert.Equal(rest, body.AnchoredPosition.Y);

        var face = _page.Put<Face>(300, 100, 80, 80);
        face.Look = "loud";
        face.SceneObject.Add<Button>();
        Page.Click(340, 140);
        Toggle only = _page.Put<Toggle>(500, 100, 80, 80);
        (only.Sound, only.Group, only.IsOn) = ("tab", _page.Canvas.SceneObject.GetOrAdd<ToggleGroup>(), true);
        Page.Click(540, 140);                              // chosen already: nothing happens, nothing sounds
        Assert.Equal(["CLICK", "BOOM"], heard);
    }
}
