namespace Varno.Engine.Tests;

public class ControlTests
{
    private readonly Page _page = new();
    private readonly List<string> _told = [];

    private string Told()
    {
        string all = string.Join(" ", _told);
        _told.Clear();
        return all;
    }

    private Toggle Tab(string name, ToggleGroup group, bool on)
    {
        var t = _page.Put<Toggle>(0, 0, 10, 10, name: name);
        (t.IsOn, t.Group) = (on, group);
        t.Changed.Add(v => _told.Add(name + (v ? "+" : "-")));
        return t;
    }

    [Fact]
    public void A_gauge_begins_with_what_it_was_told_and_runs_to_what_comes_later()
    {
        Gauge gauge = _page.Put<Gauge>(0, 0, 90, 10);
        gauge.Bar = _page.Put<Image>(0, 0, 90, 10, gauge.SceneObject.Rect);
        gauge.Amount = 0.5f;
        Page.Frame();
        Assert.Equal(0.5f, gauge.Bar.RectTransform.AnchorMax.X);
        gauge.Amount = 1;
        Page.Frame(2);
        Assert.InRange(gauge.Bar.RectTransform.AnchorMax.X, 0.51f, 0.99f);
    }

    [Fact]
    public void A_group_tells_who_goes_before_who_comes()
    {
        var group = _page.Put<ToggleGroup>(0, 0, 1, 1);
        Toggle a = Tab("a", group, true), b = Tab("b", group, false);
        a.IsOn = true;
        Assert.Equal("", Told());                              // no change, no word
        b.IsOn = true;
        Assert.Equal("a- b+", Told());
        b.IsOn = false;                                        // one must stay
        Assert.Equal(("", true), (Told(), b.IsOn));

        group.AllowNone = true;
        b.IsOn = false;
        Assert.Equal("b-", Told());

        // On a hidden page nobody minds the group; the last to come back wins.
        (a.SceneObject.IsOn, b.SceneObject.IsOn) = (false, false);
        (a.IsOn, b.IsOn) = (true, true);
        Assert.Equal("a+ b+", Told());
        (a.SceneObject.IsOn, b.SceneObject.IsOn) = (true, true);
        Assert.Equal(("a-", b), (Told(), group.Active));
    }

    [Fact]
    public void A_mark_comes_and_goes_within_its_time()
    {
        Theme.Read("test.xml", """<theme><motion name="state" time="120" ease="out-quad"/><colour name="chosen" value="FF0000"/><colour name="others" value="0000FF"/></theme>""");
        Toggle tab = Tab("tab", _page.Put<ToggleGroup>(0, 0, 1, 1), false);
        (tab.Group!.AllowNone, tab.Mark, tab.Rest) = (true, Page.Box("Mark", _page.Canvas, 0, 0, 1, 1).SceneObject, Page.Box("Rest", _page.Canvas, 0, 0, 1, 1).SceneObject);
        var label = tab.SceneObject.Add<TabLabel>();
        (label.Label, label.On, label.Off) = (_page.Put<Text>(0, 0, 1, 1), "chosen", "others");
        (bool, bool, float) Looks() => (tab.Mark.IsOn, tab.Rest.IsOn, tab.Mark.Get<CanvasGroup>()?.Alpha ?? 1);
        Assert.Equal((false, true, 1), Looks());
        tab.IsOn = true;
        Page.Frame(2);
        Assert.True(Looks() is (true, true, > 0 and < 1), $"{Looks()}");
        tab.IsOn = false;                                      // it turns back from where it is
        Assert.True(Looks() is (true, true, > 0 and < 1), $"{Looks()}");
        Page.Frame(60);
        Assert.Equal((false, true, 1), Looks());
        tab.IsOn = true;
        tab.SceneObject.IsOn = false;                          // a page that comes back shows what holds
        tab.SceneObject.IsOn = true;
        Assert.Equal((true, false, 1), Looks());
        Assert.Equal(Theme.Color("chosen"), label.Label.Color);
        tab.SetQuietly(false);
        Assert.Equal((false, true, 1), Looks());
        Assert.Equal(Theme.Color("others"), label.Label.Color);
    }

    [Fact]
    public void The_ring_tells_whether_keys_or_a_hand_have_led_the_pointer()
    {
        Theme.Read("test.xml", """<theme><colour name="led" value="#00FF00"/><colour name="focus" value="#FFFF00"/></theme>""");
        Button icon = _page.Put<Button>(0, 0, 20, 20);
        icon.Body = icon.SceneObject.Rect;
        Pointers.Lead(new(10, 10));
        Page.Frame();
        TouchMark mark = icon.SceneObject.GetBelow<TouchMark>()!;
        Assert.Equal((ControlState.Hover, Theme.Color("led")), (mark.State, mark.Mark));
        Page.Touch(11, 10, down: false);
        Assert.Equal((ControlState.Hover, Theme.Color("focus")), (mark.State, mark.Mark));
        icon.SceneObject.IsOn = false;                         // a list uses its cells again
        icon.SceneObject.IsOn = true;
        Page.Frame();
        Assert.Equal(ControlState.Hover, mark.State);
    }

    /// <summary>The chosen tab has less room for it, beside its ornament.</summary>
    [Fact]
    public void The_name_of_a_tab_keeps_its_size_when_the_tab_is_chosen()
    {
        Toggle tab = Tab("tab", _page.Put<ToggleGroup>(0, 0, 1, 1), false);
        Text name = _page.Put<Text>(0, 0, 1, 1, Page.Box("tab", _page.Canvas, 0, 0, 250, 70));
        name.RectTransform.Stretch(new(28, 0, 28, 0));
        (name.Overflow, name.Value) = (Overflow.Shrink, "Skills");
        name.Style = new(name.Style.Size * 170 / name.PreferredSize.X);
        var label = tab.SceneObject.Add<TabLabel>();
        (label.Label, label.Room) = (name, 72);
        (float Width, float Fits)[] seen = [.. new[] { true, false }.Select(on =>
        {
            tab.SetQuietly(on);
            return (name.RectTransform.Rect.Width, name.Fits);
        })];
        Assert.Equal((150, 194, seen[0].Fits), (seen[0].Width, seen[1].Width, seen[1].Fits));
        Assert.InRange(seen[0].Fits, 0.75f, 0.95f);
    }

    [Fact]
    public void Values_are_told_once_and_only_when_they_change()
    {
        var slider = _page.Put<Slider>(0, 0, 100, 10);
        slider.Changed.AddFixed(v => _told.Add($"layout {v}"));
        slider.Changed.Add(v => _told.Add($"code {v}"));
        (slider.Max, slider.Whole) = (12, true);
        slider.Value = 7.4f;
        slider.Value = 7;
        Assert.Equal("layout 7 code 7", Told());
        slider.Changed.RemoveAll();
        slider.Max = 5;                                        // takes the value along
        Assert.Equal("layout 5", Told());
        slider.Handle = _page.Put<Image>(0, 0, 10, 10).RectTransform;
        slider.Max = 10;                                       // the same value lies elsewhere now
        Assert.Equal(0.5f, slider.Handle.AnchorMin.X);

        var upright = _page.Put<Slider>(0, 0, 20, 100);
        upright.Vertical = true;
        Page.Click(10, 75);
        Assert.Equal(0.75f, upright.Value, 2);
    }

    [Fact]
    public void A_closed_button_shows_it_and_a_closed_group_only_refuses()
    {
        var button = _page.Put<Button>(0, 0, 100, 100);
        button.Target = button.SceneObject.Add<Image>();
        button.Clicked.Add(() => _told.Add("click"));
        button.Interactable = false;
        Assert.Equal(ColorSet.Plain.Disabled, button.Target.Color);
        button.Colors = button.Colors with { Disabled = Color.White };
        Assert.Equal(Color.White, button.Target.Color);
        Page.Click(50, 50);
        button.Interactable = true;
        _page.Canvas.SceneObject.Add<CanvasGroup>().Interactable = false;
        Page.Click(50, 50);
        Assert.Equal("", Told());
        Assert.NotEqual(ControlState.Disabled, button.State);
    }

    [Fact]
    public void A_drop_down_opens_before_everything_and_closes_on_a_press_elsewhere()
    {
        var dropdown = _page.Put<Dropdown>(0, 40, 200, 50);
        dropdown.Changed.Add(v => _told.Add($"{v}"));
        dropdown.Options = ["a", "b", "c"];
        RectTransform list = Page.Box("List", dropdown.SceneObject.Rect, 0, -100, 200, 100);
        list.SceneObject.Add<ColumnLayout>();
        list.SceneObject.Add<SizeFitter>().Vertical = Fit.Preferred;
        (dropdown.Template, dropdown.Item) = (list.SceneObject, _page.Put<Button>(0, 0, 200, 30, list, "Item").SceneObject);
        list.SceneObject.IsOn = false;
        _page.Put<HitArea>(0, 0, 1000, 1000);                  // comes later on the page
        dropdown.SceneObject.Transform.SiblingIndex = 9;
        _page.Put<HitArea>(0, 95, 200, 200);

        Page.Click(100, 60);
        // There is no room below: it opens above, the first entry on top.
        Page.Click(100, 90 + 45);
        Assert.Equal(("1", 1), (Told(), dropdown.Value));
        Page.Click(100, 60);
        Page.Click(700, 700);
        Page.Click(100, 90 + 45);
        Assert.Equal("", Told());
    }

    private InputField Field()
    {
        var field = _page.Put<InputField>(0, 0, 300, 60);
        field.Changed.Add(v => _told.Add($"[{v}]"));
        field.Ended.Add(v => _told.Add($"end {v}"));
        field.Entered.Add(v => _told.Add($"enter {v}"));
        field.Activate();
        return field;
    }

    private static void Press(string key, bool shift = false, bool control = false)
    {
        Keyboard.Feed("LeftShift", shift);
        Keyboard.Feed("LeftControl", control);
        Keyboard.Feed(key, true);
        Page.Frame();
        Keyboard.Feed(key, false);
        Page.Frame();
    }

    private static void Type(string text)
    {
        Keyboard.FeedText(text);
        Page.Frame();
    }

    [Fact]
    public void Typing_passes_validator_and_limit_and_never_splits_a_character()
    {
        InputField field = Field();
        field.Limit = 5;
        field.Validate = (text, at, c) => c == 'x' ? '\0' : at == 0 ? char.ToUpperInvariant(c) : c;
        Type("axb🙂cde");
        Assert.Equal(("[Ab🙂c]", "Ab🙂c"), (Told(), field.Value));
        Press("Left");
        Press("Backspace");
        Assert.Equal("[Abc]", Told());
        field.Value = "Abc";                                   // no change
        field.Value = "1234🙂";                                // half of it would be past the limit
        Assert.Equal("[1234]", Told());
        Type("\n\t\ud83d");
        Keyboard.Feed("LeftAlt", true);
        Press("Enter");                                        // fills the screen
        Keyboard.Feed("LeftAlt", false);
        Assert.Equal("", Told());
        Press("Enter");
        Assert.Equal("end 1234 enter 1234", Told());
        Type("z");
        Assert.Equal("", Told());
    }

    [Theory]
    [InlineData("Tab")]
    [InlineData("Enter")]
    public void A_letter_struck_just_before_the_key_that_leads_on_is_written_once(string key)
    {
        InputField name = Field(), password = _page.Put<InputField>(0, 80, 300, 60);
        Keyboard.FeedText("a");
        Press(key);
        Assert.Equal(("a", "", true), (name.Value, password.Value, password.IsActive));
    }

    [Theory]
    [InlineData("second\tline", "second line")]
    [InlineData("1234\r\n5678\r\n", "1234 5678")]
    public void Pasted_lines_stay_apart_in_a_field_of_one(string pasted, string value)
    {
        InputField field = Field();
        Type(pasted);
        Assert.Equal(value, field.Value);
    }

    [Fact]
    public void What_is_marked_is_replaced_cut_and_copied()
    {
        InputField field = Field();
        Type("one two three");
        Press("Left", control: true);
        Press("Left", shift: true, control: true);
        Type("2 ");
        Assert.Equal("one 2 three", field.Value);
        Press("Home", shift: true);
        Press("X", control: true);
        Assert.Equal("three", field.Value);
        Press("End");
        Press("V", control: true);
        Assert.Equal("threeone 2 ", field.Value);
        Press("A", control: true);
        field.Password = true;
        Press("X", control: true);                             // a password stays where it is
        Assert.Equal("threeone 2 ", field.Value);
        Press("Delete");
        Assert.Equal("", field.Value);
        field.Value = "old";
        field.Offer();
        Type("new");
        Assert.Equal("new", field.Value);
    }

    [Fact]
    public void What_an_input_method_is_still_making_shows_but_does_not_count()
    {
        InputField field = Field();
        field.Display = _page.Put<Text>(0, 0, 300, 60);
        Type("ab");
        Press("Left");
        Keyboard.FeedUnfinished("にほ");
        Press("Backspace");                                    // takes a letter from the unfinished text, not from ours
        Assert.Equal(("aにほb", "ab"), (field.Display.Value, field.Value));
        Keyboard.FeedUnfinished("");
        Type("日本");
        Assert.Equal(("a日本b", "a日本b"), (field.Display.Value, field.Value));
    }
}
