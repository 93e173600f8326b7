/*
 * Runs one-line tour scripts against a small page built by hand and checks how a click step ends,
 * and how Text.Fits follows the room a text has. The script must be in the temporary file before
 * Tour.Begin; the frames after that carry the tour to its end.
 */
namespace Varno.Engine.Tests;

public sealed class TourTests : IDisposable
{
    private readonly string _file = Path.GetTempFileName();
    private readonly Page _page = new();

    public void Dispose() => File.Delete(_file);

    private sealed class Listener : Component, IPointerClick
    {
        public int Clicks;
        public void OnPointerClick(PointerEvent e) => Clicks++;
    }

    /// <summary>A page that closes at a click holds a list with a row that listens and one that doesn't.</summary>
    [Theory]
    [InlineData("door", null)]
    [InlineData("back", null)]
    [InlineData("stone", "nothing there waits for a click")]
    [InlineData("hill", "it did not happen")]
    public void A_click_needs_somebody_who_waits_for_it(string node, string? failure)
    {
        var back = _page.Put<Listener>(0, 0, 800, 800, name: "back");
        var list = _page.Put<ScrollView>(0, 0, 400, 400, back.SceneObject.Rect, "list");
        list.Content = Page.Box("content", list.SceneObject.Rect, 0, 0, 400, 400);
        var door = _page.Put<Listener>(0, 200, 400, 200, list.Content, "door");
        // It doesn't overlap the door, which begins at 200. The listener around the list must not
        // count as somebody who waits here.
        _page.Put<HitArea>(0, 0, 400, 100, list.Content, "stone");
        File.WriteAllText(_file, $"click {node} within 1");
        Tour tour = Tour.Begin(_file, Path.GetTempPath());
        // The cap lets a tour that never ends fail at the next assertion instead of hanging the
        // test.
        for (int i = 0; i < 200 && !tour.IsOver; i++) Page.Frame();
        Assert.True(tour.IsOver);
        if (failure is not null) Assert.Contains($"click {node} within 1: {failure}", tour.Failure);
        else Assert.Equal((null, node == "door" ? 1 : 0, node == "back" ? 1 : 0), (tour.Failure, door.Clicks, back.Clicks));
    }

    [Fact]
    public void A_text_tells_how_much_of_its_size_is_left()
    {
        var text = _page.Put<Text>(0, 0, 300, 40);
        (text.Overflow, text.Value) = (Overflow.Shrink, "Cup");
        Assert.Equal(1, text.Fits);
        text.RectTransform.SizeDelta = new(text.PreferredSize.X * 0.9f, 40);
        Assert.InRange(text.Fits, 0.8f, 0.95f);
        // The box still has nine tenths of the width of "Cup", so this sentence finds far too
        // little room.
        text.Value = "A cup, a pot and a kettle";
        Assert.Equal(0, text.Fits);
    }
}
