namespace Varno.Engine.Tests;

public class LoopScrollTests
{
    private const float Window = 500;
    private readonly Page _page = new();
    private readonly LoopScroll _list;
    private readonly List<string> _told = [];

    /// <summary>A row of a height that follows from its index.</summary>
    private sealed class Row : Component, ILoopCell
    {
        public static Func<int, float> Height = _ => 100;
        public int Index = -1, Shown;
        public void ResetStatus() => Index = -1;
        public void BackToPool() { }
        public void ScrollCellIndex(int index)
        {
            Index = index;
            Shown++;
            SceneObject.Rect!.SizeDelta = new(400, Height(index));
        }
    }

    public LoopScrollTests()
    {
        Row.Height = _ => 100;
        _list = _page.Put<LoopScroll>(0, 0, 400, Window);
        RectTransform view = Page.Box("View", _list.SceneObject.Rect, 0, 0, 400, Window);
        view.SceneObject.Add<Mask>();
        _list.Content = Page.Box("Content", view, 0, 0, 1, 1);
        _list.Content.Stretch();
    }

    private SceneObject Template()
    {
        SceneObject cell = Page.Box("cell", _page.Canvas, 0, 0, 400, 100).SceneObject;
        cell.Add<Row>();
        cell.IsOn = false;
        return cell;
    }

    private IEnumerable<Row> Rows => _list.Content!.SceneObject.GetAllBelow<Row>();

    /// <summary>The shown rows with the distance of their upper edge from that of the window.</summary>
    private string Shown()
    {
        var rows = Rows.OrderBy(r => r.Index).Select(r => (r.Index, Top: Window - UiSpace.ToScreen(r.SceneObject.Rect!.ToWorld(new(0, r.SceneObject.Rect.Rect.Top, 0))).Y)).ToList();
        Assert.Equal(Enumerable.Range(_list.ItemStart, _list.ItemEnd - _list.ItemStart), rows.Select(r => r.Index));
        return rows.Count == 0 ? "" : $"{rows[0].Index}@{MathF.Round(rows[0].Top)} to {rows[^1].Index}@{MathF.Round(rows[^1].Top)}";
    }

    [Theory]
    [InlineData(1000, 0, "0@0 to 4@400")]
    [InlineData(1000, 20, "20@0 to 24@400")]
    [InlineData(1000, 998, "995@0 to 999@400")]                // no hole below the last row
    [InlineData(1000, 1000, "0@0 to 4@400")]                   // past the end begins with the first
    [InlineData(3, 1, "0@0 to 2@200")]
    [InlineData(0, 0, "")]
    public void Shows_only_what_fits(int total, int first, string shown)
    {
        // Whoever turns the wheel over an empty list moves nothing.
        _list.Fill(Template(), 0);
        _list.OnWheel(-1);
        _list.Fill(Template(), total, first);
        Assert.Equal(shown, Shown());
        Page.Frame(30);
        Assert.Equal(shown, Shown());
    }

    [Fact]
    public void Scrolls_its_content_and_uses_few_cells()
    {
        _list.Fill(Template(), 1000);
        float before = _list.Content!.LocalPosition.Y;
        Page.Drag(100, 100, 100, 460, 20);
        _list.Velocity = default;
        Page.Frame();
        float moved = _list.Content.LocalPosition.Y - before;
        Assert.InRange(moved, 340, 460);
        Assert.Equal(-(int)MathF.Round(moved) % 100, int.Parse(Shown().Split('@', ' ')[1]));
        for (int i = 0; i < 50; i++) Page.Drag(100, 20, 100, 480, 3);
        Assert.True(_list.ItemStart > 150);
        Assert.InRange(_list.Content.SceneObject.GetAllBelow<Row>(includeOff: true).Length, 5, 8);
    }

    /// <summary>Puts the list into something that ends with its last row, and tells how high that is with so many.</summary>
    private (RectTransform Around, Func<int, float> High) PutInto<T>(float height) where T : Component, new()
    {
        RectTransform around = Page.Box("around", _page.Canvas, 0, 0, 400, height);
        _list.Transform.SetParent(around, keepWorld: false);
        _list.SceneObject.Rect!.Stretch(new(0, 20, 0, 30));
        _list.Content!.Parent!.SceneObject.Rect!.Stretch();
        around.SceneObject.Add<T>();
        return (around, rows =>
        {
            _list.Fill(Template(), rows);
            Page.Frame(30);
            return MathF.Round(around.Rect.Height);
        });
    }

    [Fact]
    public void A_row_keeps_its_cell_while_the_list_is_as_long()
    {
        SceneObject cell = Template();
        _list.Fill(cell, 12);
        _list.OnWheel(-3);
        Page.Frame(30);
        Row[] before = [.. Rows.OrderBy(row => row.Index)];
        _list.Renew(cell, 12);
        Page.Frame(2);
        Assert.Equal(before, Rows.OrderBy(row => row.Index));
    }

    [Fact]
    public void A_dialog_ends_with_its_last_row_and_grows_when_there_are_more()
    {
        (_, Func<int, float> high) = PutInto<WindowFit>(700);
        Assert.Equal((450, 350, 700, 450, 700), (high(4), high(1), high(40), high(4), high(0)));
    }

    [Fact]
    public void A_dish_ends_with_its_last_row_and_grows_when_there_are_more()
    {
        (RectTransform dish, Func<int, float> high) = PutInto<DishFit>(Window);
        Assert.Equal((Window, 350, Window, 350, Window), (high(4), high(1), high(40), high(2), high(0)));        // beside others, less than a row is left alone
        Assert.Equal(Window, MathF.Round(UiSpace.ToScreen(dish.ToWorld(new(0, dish.Rect.Top, 0))).Y));   // its head stays where it was
    }

    [Fact]
    public void A_chat_stays_at_its_last_message()
    {
        Row.Height = i => 60 + i % 4 * 50;
        _list.Fill(Template(), 0);
        _list.Total = 40;
        _list.RefillFromEnd();
        Assert.EndsWith($"39@{Window - 210}", Shown());

        // One more arrives; the screen counts both ends down by one, as it does when the log is full.
        (_list.ItemStart, _list.ItemEnd) = (_list.ItemStart - 1, _list.ItemEnd - 1);
        _list.Total = 41;
        _list.RefillFromEnd();
        Assert.EndsWith($"40@{Window - 60}", Shown());
        Page.Frame(20);
        Assert.EndsWith($"40@{Window - 60}", Shown());

        _list.Clear();                                         // another channel, whose log is still on its way
        _list.Total = 2;
        Page.Frame(5);
        Assert.Equal("", Shown());
        _list.RefillFromEnd();
        Assert.Equal("0@0 to 1@60", Shown());
    }

    [Fact]
    public void A_ranking_goes_to_rows_that_exist()
    {
        _list.Fill(Template(), 100);
        Assert.False(_list.ScrollTo(100, 3000, () => _told.Add("past the end")));
        Assert.False(_list.ScrollTo(-1, 3000, () => _told.Add("before the start")));
        Assert.True(_list.ScrollTo(10, 5000, () => _told.Add("10")));
        Page.Frame(6);
        Assert.Empty(_told);
        Page.Frame(10);
        Assert.Equal("10@0 to 14@400", Shown());
        _list.ScrollTo(98, 3000, () => _told.Add("98"));       // as far as it goes
        Page.Frame(200);
        Assert.Equal("95@0 to 99@400", Shown());
        _list.ScrollTo(0, 300000, () => _told.Add("0"));
        Page.Frame(2);
        Assert.Equal("0@0 to 4@400", Shown());
        Assert.Equal(["10", "98", "0"], _told);
    }

    [Fact]
    public void A_tower_rests_with_a_floor_in_the_middle()
    {
        void Snap(int floor, float speed) => _list.Snap(true, 0, floor, speed, c => _told.Add($"leaves {c.SceneObject.Get<Row>()!.Index}"), c =>
        {
            _told.Add($"comes {c.SceneObject.Get<Row>()!.Index}");
            c.SizeDelta = new(400, 180);                       // the chosen one is drawn larger
        });
        _list.ExtraMargin = 200;
        _list.Fill(Template(), 60);
        Snap(0, 300000);
        Page.Frame(3);
        Assert.Equal("comes 0", Told());
        Assert.StartsWith("0@160 ", Shown());

        Snap(59, 300000);
        Page.Frame(3);
        Assert.Equal("comes 59", Told());
        Assert.EndsWith(" 59@160", Shown());

        Page.Drag(100, 250, 100, 90, 8);                       // pulls the floors above into the window
        Page.Frame(60);
        string[] told = Told().Split(' ');
        Assert.Equal(["leaves", "59", "comes"], told[..3]);
        Assert.Equal(4, told.Length);
        int floor = int.Parse(told[3]);
        Assert.InRange(floor, 50, 58);
        RectTransform cell = Rows.Single(r => r.Index == floor).SceneObject.Rect!;
        Assert.Equal(250, UiSpace.ToScreen(cell.ToWorld(new(cell.Rect.Center, 0))).Y, 0);

        _list.TweenTo(Rows.Single(r => r.Index == floor - 1).SceneObject.Rect!);
        Page.Frame(60);
        Assert.Equal($"comes {floor - 1}", Told());
        Page.Frame(60);
        Assert.Equal("", Told());
    }

    private string Told()
    {
        string all = string.Join(" ", _told);
        _told.Clear();
        return all;
    }

    [Fact]
    public void A_bar_counts_from_the_first_row_and_moves_both_ways()
    {
        var bar = _page.Put<ScrollBar>(450, 0, 20, Window);
        bar.Handle = Page.Box("Handle", bar.SceneObject.Rect, 0, 0, 20, 10);
        _list.Bar = bar;
        bar.Changed.Add(v => _told.Add($"{v:0.00}"));
        _list.Fill(Template(), 12);
        Page.Frame();
        Assert.Equal((0f, 5 / 12f), (bar.Value, bar.Size));
        Assert.Equal(1, bar.Handle.AnchorMax.Y);

        bar.Value = 11 / 11.1f;
        Page.Frame(2);
        Assert.Equal("6@-94 to 11@406", Shown());
        Assert.Equal("0.99", Told());
        _list.Refill();
        Page.Frame();
        Assert.Equal(("0.00", 0f), (Told(), _list.Normalized.Y));
        _list.Total = 3;
        Page.Frame(2);
        Assert.False(bar.SceneObject.IsOn);

        // A plain view has its start at the top, where its bar says 1.
        var plain = _page.Put<ScrollView>(600, 0, 100, 100);
        plain.Content = Page.Box("content", plain.SceneObject.Rect, 0, -300, 100, 400);
        plain.Bar = _page.Put<ScrollBar>(700, 0, 20, 100);
        Page.Frame();
        Assert.Equal((1f, 0.25f), (plain.Bar.Value, plain.Bar.Size));
    }

    [Fact]
    public void Stays_upright_while_the_player_may_not_scroll()
    {
        _list.Vertical = false;
        _list.Fill(Template(), 50);
        Page.Drag(100, 100, 100, 400);
        Pointers.FeedWheel(-1);
        Page.Frame(2);
        Assert.Equal("0@0 to 4@400", Shown());
        _list.ScrollTo(7, 100000);
        Page.Frame();
        Assert.Equal("7@0 to 11@400", Shown());
    }

    [Fact]
    public void Follows_a_grid_and_a_changed_total_and_waits_while_it_is_off()
    {
        var grid = _list.Content!.SceneObject.Add<GridLayout>();
        (grid.CellSize, grid.Spacing, grid.Limit, grid.LimitCount) = (new(120, 90), new(10, 10), GridLimit.Columns, 3);
        _list.SceneObject.IsOn = false;
        _list.Fill(Template(), 100, 31);
        Assert.Empty(Rows);
        _list.SceneObject.IsOn = true;
        Assert.Equal("30@0 to 44@400", Shown());
        Assert.Equal([0, 130, 260], Rows.Where(r => r.Index < 33).OrderBy(r => r.Index).Select(r => (int)MathF.Round(r.SceneObject.Rect!.OffsetMin.X)));

        _list.Total = 17;                                      // all that was shown is gone
        Page.Frame();
        Assert.Equal("0@-90 to 16@410", Shown());
        grid.LimitCount = 2;
        _list.Refill(6);
        Assert.Equal("6@0 to 15@400", Shown());

        foreach (Row r in Rows) r.Shown = 0;
        _list.Refresh();
        Assert.All(Rows, r => Assert.Equal(1, r.Shown));
    }

    [Theory]
    [InlineData(1920, true, 3)]
    [InlineData(2560, true, 7)]
    [InlineData(2560, false, 3)]                               // the window that it stands in is as wide as ever
    public void A_wide_screen_has_room_for_more_in_a_row(int width, bool stretches, int beside)
    {
        var grid = _list.Content!.SceneObject.Add<GridLayout>();
        (grid.CellSize, grid.Spacing, grid.Limit, grid.LimitCount) = (new(140, 90), new(10, 10), GridLimit.Columns, 3);
        var view = (RectTransform)_list.Content.Parent!;
        view.Stretch();
        if (stretches) _list.SceneObject.Rect!.Stretch();
        Screen.SetSize(width, 1080);
        _list.Fill(Template(), 100);
        Assert.Equal(beside, Beside());
        Screen.SetSize(1920, 1080);
        Page.Frame();
        Assert.Equal(3, Beside());                                  // also where it is open meanwhile
        Screen.SetSize(width, 1080);
        Page.Frame();
        Assert.Equal(beside, Beside());

        int Beside() => Rows.GroupBy(r => MathF.Round(r.SceneObject.Rect!.AnchoredPosition.Y)).Max(row => row.Count());
    }

    [Fact]
    public void Ticks_while_the_player_moves_it_but_for_the_first_stretch()
    {
        int ticks = 0;
        LoopScroll.Passing = _ => ticks++;
        _list.Fill(Template(), 100);
        Page.Frame(3);
        _list.Normalized = new(0, 0.5f);
        Page.Frame(3);
        Assert.Equal(0, ticks);                                     // nobody has touched it
        _list.Refill();
        Page.Frame();
        for (int i = 0; i < 6; i++)
        {
            _list.OnWheel(-1);
            Page.Frame(1);
        }
        Assert.Equal(5, ticks);
        Page.Frame(30);
        Assert.Equal(5, ticks);
    }
}
