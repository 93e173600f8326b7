namespace Varno.Engine.Tests;

public class PointerTests
{
    private readonly Page _page = new();

    [Theory]
    [InlineData("as it is", true)]
    [InlineData("turned a little", true)]
    [InlineData("mirrored", true)]
    [InlineData("of no size", false)]
    [InlineData("object off", false)]
    [InlineData("canvas off", false)]
    [InlineData("component off", false)]
    [InlineData("alpha 0", true)]
    [InlineData("group lets pointers through", false)]
    [InlineData("group below that ignores it", true)]
    [InlineData("outside a mask", false)]
    public void Hits_what_can_be_used(string how, bool hit)
    {
        RectTransform screen = Page.Box("screen", _page.Canvas, 400, 400, 600, 200);
        RectTransform inner = Page.Box("inner", screen, 0, 0, 600, 200);
        var area = _page.Put<HitArea>(500, 80, 40, 40, inner);
        var group = screen.SceneObject.Add<CanvasGroup>();
        switch (how)
        {
            case "turned a little": screen.LocalEuler = new(0, 0, 0.4f); break;
            case "mirrored": (screen.LocalScale, area.RectTransform.AnchoredPosition) = (new(-1, 1, 1), new(80, 100)); break;
            case "of no size": screen.LocalScale = Vector3.Zero; break;
            case "object off": screen.SceneObject.IsOn = false; break;
            case "canvas off": screen.SceneObject.Add<Canvas>().ComponentEnabled = false; break;
            case "component off": area.ComponentEnabled = false; break;
            case "alpha 0": group.Alpha = 0; break;
            case "group lets pointers through": group.BlocksRaycasts = false; break;
            case "group below that ignores it":
                group.BlocksRaycasts = false;
                inner.SceneObject.Add<CanvasGroup>().IgnoreParents = true;
                break;
            case "outside a mask":
                inner.SizeDelta = new(300, 200);
                inner.AnchoredPosition = new(150, 100);
                inner.SceneObject.Add<Mask>();
                break;
        }
        Assert.Equal(hit ? area.SceneObject : null, UiInput.HitTest(new(920, 500)));
    }

    private sealed class Cell : Component, IPointerClick
    {
        public int Clicks;
        public void OnPointerClick(PointerEvent e) => Clicks++;
    }

    private (ScrollView List, Cell Cell, Button Button) List()
    {
        var list = _page.Put<ScrollView>(0, 0, 400, 400);
        list.Content = Page.Box("content", list.SceneObject.Rect, 0, -600, 400, 1000);
        var cell = _page.Put<Cell>(0, 600, 400, 200, list.Content);
        return (list, cell, _page.Put<Button>(20, 20, 200, 100, cell.SceneObject.Rect));
    }

    [Fact]
    public void A_list_is_dragged_by_its_buttons_and_stops_under_a_finger()
    {
        (ScrollView list, Cell cell, Button button) = List();
        int clicks = 0;
        button.Clicked.Add(() => clicks++);
        Page.Click(50, 50);
        Assert.Equal((1, 0), (clicks, cell.Clicks));
        Page.Click(300, 50);
        Assert.Equal((1, 1), (clicks, cell.Clicks));

        float before = list.Content!.AnchoredPosition.Y;
        Page.Drag(50, 50, 50, 130);
        Assert.Equal((1, 1), (clicks, cell.Clicks));
        Assert.NotEqual(ControlState.Pressed, button.State);
        Assert.True(list.Content.AnchoredPosition.Y > before + 50);
        Assert.True(list.Velocity.Y > 0);
        Page.Touch(50, 150);
        float held = list.Content.AnchoredPosition.Y;
        Page.Frame(10);
        Assert.Equal(held, list.Content.AnchoredPosition.Y);
    }

    [Fact]
    public void A_hand_that_rests_before_it_lets_go_throws_nothing()
    {
        (ScrollView list, _, _) = List();
        Page.Touch(300, 50);
        for (int y = 60; y <= 200; y += 20) Page.Touch(300, y);
        Page.Frame(60);
        Page.Touch(300, 200, down: false);
        float at = list.Content!.AnchoredPosition.Y;
        Page.Frame(30);
        Assert.Equal(at, list.Content.AnchoredPosition.Y, 1);
    }

    [Fact]
    public void A_hand_that_slips_on_a_lone_button_still_clicks()
    {
        var button = _page.Put<Button>(100, 100, 300, 100);
        int clicks = 0;
        button.Clicked.Add(() => clicks++);
        Page.Drag(120, 150, 300, 160);
        Assert.Equal(1, clicks);
        Page.Drag(120, 150, 700, 160);                         // let go elsewhere
        Assert.Equal((1, ControlState.Normal), (clicks, button.State));
    }

    [Theory]
    [InlineData("a cover goes again", 1)]
    [InlineData("a cover stays", 0)]
    [InlineData("something loads", 1)]
    [InlineData("the player presses something else", 0)]
    [InlineData("the player presses once more", 1)]
    [InlineData("the button goes", 0)]
    [InlineData("a list uses the button again", 0)]
    [InlineData("a key was faster", 1)]
    public void What_comes_over_a_pressed_button_takes_no_click_away(string what, int expected)
    {
        var button = _page.Put<Button>(100, 100, 300, 100);
        int clicks = 0;
        button.Clicked.Add(() => clicks++);
        Page.Touch(200, 150);
        HitArea? cover = what is "something loads" or "a key was faster" ? null : _page.Put<HitArea>(0, 0, 1920, 1080);
        UiInput.HoldsClicks = cover is null;
        Page.Touch(200, 150, down: false);
        Page.Frame(what == "a cover stays" ? 90 : 5);
        Assert.Equal(0, clicks);
        if (what == "the player presses something else") Page.Click(800, 800);
        if (what == "the player presses once more") Page.Click(210, 150);
        if (what == "the button goes") EngineObject.Remove(button.SceneObject);
        if (what == "a list uses the button again") foreach (bool on in new[] { false, true }) button.SceneObject.IsOn = on;
        if (cover is not null) EngineObject.Remove(cover.SceneObject);
        UiInput.HoldsClicks = false;
        if (what == "a key was faster") UiInput.Click(button);
        Page.Frame(5);
        Assert.Equal(expected, clicks);
    }

    [Fact]
    public void Two_fingers_use_two_things_and_switching_off_lets_go()
    {
        var pad = _page.Put<Slider>(0, 0, 200, 100);
        var button = _page.Put<Button>(500, 0, 200, 100);
        Page.Touch(50, 50, finger: 1);
        Page.Touch(600, 50, finger: 2);
        Page.Touch(150, 50, finger: 1);
        Assert.Equal(0.75f, pad.Value, 2);
        Assert.Equal(ControlState.Pressed, button.State);

        UiInput.Enabled = false;
        Page.Frame();
        Assert.Equal(ControlState.Normal, button.State);
    }

    [Fact]
    public void A_key_presses_only_what_a_pointer_could()
    {
        var page = new Page();
        Button yes = page.Put<Button>(100, 100, 200, 60);
        int clicks = 0;
        yes.Clicked.Add(() => clicks++);
        Assert.True(UiInput.Click(yes));
        Assert.Equal(1, clicks);

        yes.Interactable = false;
        Assert.False(UiInput.Click(yes));
        yes.Interactable = true;
        // The rest of the page is dark; the light is on something else, and then on the button.
        Surround shade = page.Put<Surround>(0, 0, 1920, 1080);
        shade.Hole = Rect.Between(new(-900, -500), new(-870, -470));
        Assert.False(UiInput.Click(yes));
        shade.Hole = Rect.Between(new(-870, -450), new(-650, -370));
        Assert.True(UiInput.Click(yes));
        Assert.Equal(2, clicks);
        Assert.False(UiInput.CanClick(page.Put<Button>(2000, 100, 200, 60)), "it has left the screen");
    }
}
