namespace Varno.Engine.Tests;

public class LayoutTests
{
    private readonly Page _page = new();

    private sealed class Drawn : Graphic
    {
        public int Built;
        protected override void Build(QuadBuffer quads) => Built++;
    }

    [Theory]
    // anchors, offsets of the corners -> rectangle in a parent of 400 by 200
    [InlineData(0, 0, 1, 1, 10, 20, -30, -40, 10, 20, 360, 140)]
    [InlineData(0.5f, 0.5f, 0.5f, 0.5f, -50, -10, 50, 10, 150, 90, 100, 20)]
    [InlineData(0, 1, 1, 1, 0, -64, 0, 0, 0, 136, 400, 64)]
    [InlineData(1, 0, 1, 1, -80, 0, 0, 0, 320, 0, 80, 200)]
    public void Follows_its_parent_as_soon_as_it_is_read(float ax, float ay, float bx, float by, float l, float b, float r, float t, float x, float y, float width, float height)
    {
        RectTransform parent = Page.Box("parent", _page.Canvas, 100, 100, 10, 10), child = Page.Box("child", parent, 0, 0, 1, 1);
        (child.AnchorMin, child.AnchorMax) = (new(ax, ay), new(bx, by));
        (child.OffsetMin, child.OffsetMax) = (new(l, b), new(r, t));
        Assert.Equal(0, child.Rect.Width - (10 * (bx - ax) + r - l), 3);
        parent.SizeDelta = new(400, 200);
        parent.AnchoredPosition = new(300, 200);

        Assert.Equal(new Vector2(width, height), child.Rect.Size);
        Vector2 corner = UiSpace.ToScreen(child.ToWorld(new(child.Rect.Min, 0)));
        Assert.Equal(100 + x, corner.X, 2);
        Assert.Equal(100 + y, corner.Y, 2);
    }

    [Fact]
    public void Moving_builds_nothing_again_and_resizing_does()
    {
        RectTransform content = Page.Box("content", _page.Canvas, 0, 0, 300, 300);
        var fixedSize = _page.Put<Drawn>(0, 0, 50, 50, content);
        var stretched = _page.Put<Drawn>(0, 0, 50, 50, content);
        stretched.RectTransform.Stretch();
        _ = (fixedSize.Shape, stretched.Shape);

        content.AnchoredPosition += new Vector2(0, 40);
        content.LocalPosition += new Vector3(5, 0, 0);
        _ = (fixedSize.Shape, stretched.Shape);
        Assert.Equal((1, 1), (fixedSize.Built, stretched.Built));
        Assert.Equal(new Vector2(5 + 25, 40 + 25), UiSpace.ToScreen(fixedSize.Transform.Position), new Near());

        content.SizeDelta = new(400, 300);
        _ = (fixedSize.Shape, stretched.Shape);
        Assert.Equal((1, 2), (fixedSize.Built, stretched.Built));
    }

    [Fact]
    public void A_column_counts_only_what_is_shown_and_grows_with_it()
    {
        RectTransform box = Page.Box("box", _page.Canvas, 0, 0, 200, 10);
        box.Pivot = new(0.5f, 1);
        var column = box.SceneObject.Add<ColumnLayout>();
        (column.Spacing, column.Padding) = (10, new(5, 20, 5, 20));
        box.SceneObject.Add<SizeFitter>().Vertical = Fit.Preferred;
        RectTransform[] rows = [Page.Box("a", box, 0, 0, 50, 30), Page.Box("b", box, 0, 0, 50, 40), Page.Box("c", box, 0, 0, 50, 50)];
        Assert.Equal(20 + 30 + 10 + 40 + 10 + 50 + 20, box.Rect.Height);

        rows[1].SceneObject.IsOn = false;
        Assert.Equal(20 + 30 + 10 + 50 + 20, box.Rect.Height);
        Assert.Equal(190, rows[2].Rect.Width);
        Assert.Equal(-20 - 30 - 10 - 25, rows[2].LocalPosition.Y, 3);
        // Read from its anchors, in the lower left corner of the box.
        Assert.Equal(20 + 25, rows[2].AnchoredPosition.Y, 3);

        rows[0].SiblingIndex = 99;                             // past the end means last
        Assert.Equal(-20 - 25, rows[2].LocalPosition.Y, 3);
        RectTransform late = Page.Box("d", box, 0, 0, 50, 100);
        Assert.Equal(100, late.Rect.Height);
        Assert.Equal(20 + 50 + 10 + 30 + 10 + 100 + 20, box.Rect.Height);
        EngineObject.Remove(late.SceneObject);
        Assert.Equal(20 + 50 + 10 + 30 + 20, box.Rect.Height);
    }

    [Fact]
    public void A_text_below_its_title_stands_in_the_middle_and_shrinks_when_there_is_too_much_of_it()
    {
        RectTransform box = Page.Box("box", _page.Canvas, 0, 0, 300, 140);
        box.SceneObject.Add<ColumnLayout>().Align = new(0, 0.5f);
        Page.Box("title", box, 0, 0, 50, 40);
        var text = _page.Put<Text>(0, 0, 50, 10, box);
        (text.Overflow, text.BestFit, text.MaxSize, text.Style) = (Overflow.Wrap, true, 26, new(26));
        text.SceneObject.Add<SizeFitter>().Vertical = Fit.Preferred;

        text.Value = "Attack +3";
        RectTransform r = text.RectTransform;
        Assert.Equal((140 - 40 - r.Rect.Height) / 2, r.AnchoredPosition.Y - r.Rect.Height / 2, 3);
        Assert.Equal(1, text.Fits);

        text.Value = string.Join(' ', Enumerable.Repeat("When hurt, you boil over.", 6));
        Assert.Equal(100, r.Rect.Height, 3);
        Assert.InRange(text.Fits, 0.5f, 0.95f);
    }

    [Fact]
    public void Parts_that_were_removed_or_switched_off_no_longer_count()
    {
        RectTransform box = Page.Box("box", _page.Canvas, 100, 100, 200, 200), child = Page.Box("child", box, 150, 150, 100, 100);
        child.SceneObject.Add<HitArea>();
        var row = box.SceneObject.Add<RowLayout>();
        row.Stretch = false;
        Assert.Equal(100, child.OffsetMin.Y);
        row.ComponentEnabled = false;
        (child.OffsetMin, child.OffsetMax) = (new(150, 150), new(250, 250));
        Assert.Equal(200f, child.LocalPosition.X + 100, 3);

        var mask = box.SceneObject.Add<Mask>();
        Assert.Null(UiInput.HitTest(new(340, 340)));
        EngineObject.Remove(mask);
        Assert.Equal(child.SceneObject, UiInput.HitTest(new(340, 340)));
    }

    [Fact]
    public void A_page_at_rest_allocates_nothing()
    {
        var list = _page.Put<ScrollView>(0, 0, 400, 400);
        list.Content = Page.Box("content", list.SceneObject.Rect, 0, -600, 400, 1000);
        list.SceneObject.Add<Mask>();
        list.Bar = _page.Put<ScrollBar>(400, 0, 20, 400);
        list.Content.SceneObject.Add<ColumnLayout>();
        for (int i = 0; i < 20; i++) _page.Put<Button>(0, 0, 100, 50, list.Content).Target = list.Content.SceneObject.GetOrAdd<Image>();
        _page.Put<InputField>(500, 0, 100, 50).Activate();
        Pointers.Feed(0, new(50, 50), false);
        void Rest(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                Page.Frame();
                UiSystem.Walk();
            }
        }
        Rest(10);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Rest(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Theory]
    [InlineData(GridLimit.None, 1, 320, 3, 100)]               // as many as fit
    [InlineData(GridLimit.Columns, 2, 320, 1, 210)]
    [InlineData(GridLimit.Rows, 2, 320, 1, 210)]
    public void A_grid_stands_as_its_limit_says(GridLimit limit, int count, float width, int cell, float right)
    {
        RectTransform box = Page.Box("grid", _page.Canvas, 0, 0, width, 400);
        var grid = box.SceneObject.Add<GridLayout>();
        (grid.CellSize, grid.Spacing, grid.Limit, grid.LimitCount) = (new(100, 50), new(10, 10), limit, count);
        RectTransform[] cells = [.. Enumerable.Range(0, 5).Select(i => Page.Box($"{i}", box, 0, 0, 7, 7))];
        int at = limit == GridLimit.Rows ? cell + 1 : cell;
        Assert.Equal(right - 50, cells[at].LocalPosition.X - box.Rect.X, 3);
        Assert.Equal(new Vector2(100, 50), cells[at].Rect.Size);
    }

    [Fact]
    public void Leaning_cells_stand_where_the_edges_above_go_on()
    {
        RectTransform box = Page.Box("grid", _page.Canvas, 0, 0, 300, 400);
        var grid = box.SceneObject.Add<GridLayout>();
        (grid.CellSize, grid.Spacing, grid.Limit, grid.LimitCount, grid.Leans) = (new(100, 50), new(10, 10), GridLimit.Columns, 1, true);
        RectTransform[] cells = [.. Enumerable.Range(0, 3).Select(i => Page.Box($"{i}", box, 0, 0, 7, 7))];
        box.RebuildNow();
        Assert.Equal([0, -12.76f, -25.51f], cells.Select(c => MathF.Round(c.LocalPosition.X - cells[0].LocalPosition.X, 2)));
    }

    [Fact]
    public void A_screen_keeps_its_measure_wherever_it_is_hung()
    {
        RectTransform screen = Page.Box("screen", null, 0, 0, 1, 1);
        var canvas = screen.SceneObject.Add<Canvas>();
        Assert.Equal(new Vector2(1920, 1080), screen.Rect.Size);
        screen.SetParent(_page.Canvas, keepWorld: false);
        screen.Stretch();
        Assert.Equal(Vector3.One, screen.LocalScale);
        Assert.Equal(100f, new Vector2(screen.WorldScale.X * 1920, 0).X, 2);

        canvas.ComponentEnabled = false;
        Screen.SetSize(1024, 768);
        Assert.Equal(new Vector2(1920, 1440), screen.Rect.Size, new Near());
        canvas.ComponentEnabled = true;
        Assert.Single(Canvas.Roots);
    }

    [Theory]
    [InlineData(FillKind.Horizontal, FillFrom.Left, 0, 0, 25, 40)]
    [InlineData(FillKind.Horizontal, FillFrom.Right, 75, 0, 25, 40)]
    [InlineData(FillKind.Vertical, FillFrom.Bottom, 0, 0, 100, 10)]
    [InlineData(FillKind.Vertical, FillFrom.Top, 0, 30, 100, 10)]
    [InlineData(FillKind.Radial, FillFrom.Left, 50, 20, 50, 20)]
    public void A_gauge_shows_its_part_with_borders_and_without(FillKind fill, FillFrom from, float x, float y, float width, float height)
    {
        Sprite plain = new() { Texture = new(), Size = new(30, 30) }, bordered = new() { Texture = new(), Size = new(30, 30), Border = Insets.All(10) };
        foreach (Sprite? sprite in new[] { null, plain, bordered })
        {
            var image = _page.Put<Image>(0, 0, 100, 40);
            image.RectTransform.Pivot = Vector2.Zero;
            (image.Sprite, image.Kind, image.Fill, image.From, image.FillAmount) = (sprite, ImageKind.Filled, fill, from, 0.25f);
            Vector3[] corners = [.. image.Shape.Corners.Take(image.Shape.Count).Select(c => Vector3.Round(c.Position))];
            Assert.Equal(new Rect(x, y, width, height), Rect.Between(new(corners.Min(c => c.X), corners.Min(c => c.Y)), new(corners.Max(c => c.X), corners.Max(c => c.Y))));
            image.FillAmount = 0;
            Assert.Equal(0, image.Shape.Count);
        }
    }

    private sealed class Near : IEqualityComparer<Vector2>
    {
        public bool Equals(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.01f;
        public int GetHashCode(Vector2 v) => 0;
    }
}
