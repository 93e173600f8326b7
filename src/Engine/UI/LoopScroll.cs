using System.Numerics;

namespace Varno.Engine;

/// <summary>
/// A list that shows any number of rows with the few cells that fit. Cells may have different sizes, which may change; several may stand
/// beside each other. The content moves and the cells stay where they are on it; a grid on the content tells how they stand.
/// </summary>
public sealed partial class LoopScroll : ScrollView
{
    private readonly List<RectTransform> _cells = [];
    private readonly LoopCells _source = new();
    private int _total, _start;
    /// <summary>How many stand beside each other on this screen.</summary>
    private int _columns = 1;
    /// <summary>Where on the content the first built row begins.</summary>
    private float _origin;
    private float _usual = 100;
    private Vector2? _home;
    /// <summary>What is still to be begun with, because the list was off.</summary>
    private (int Cell, bool AtEnd)? _pending;
    private bool _isFilled;

    /// <summary>Gives and takes cells that are an <see cref="ILoopCell"/>; without one each list keeps its own.</summary>
    public static ICellPool? Pool { get; set; }

    static LoopScroll() => Statics.OnReset(() => (Pool, Passing) = (null, null));

    /// <summary>Runs from left to right instead of downward.</summary>
    [TemplateField] public bool Across { get; set; }
    /// <summary>How many stand beside each other. A screen wider than the layout has room for more.</summary>
    [TemplateField] public int Columns { get; set => field = Math.Max(1, value); } = 1;
    /// <summary>Between two rows.</summary>
    [TemplateField] public float Gap { get; set; }
    /// <summary>Between two cells of a row.</summary>
    [TemplateField] public float ColumnGap { get; set; }
    /// <summary>What stays free around the cells; it scrolls with them, so that marks which stick out are not cut.</summary>
    [TemplateField] public Insets Padding { get; set; }
    /// <summary>Builds cells this far outside the window.</summary>
    [TemplateField] public float ExtraMargin { get; set; }

    /// <summary>How many cells the whole list has. Those past the end go at once, new ones come with the next frame.</summary>
    public int Total
    {
        get => _total;
        set
        {
            _total = Math.Max(0, value);
            while (_cells.Count > 0 && ItemEnd > _total) DropLast();
        }
    }

    /// <summary>The first index that has a cell.</summary>
    public int ItemStart { get => _start; set => _start = Math.Max(0, value); }

    /// <summary>One past the last index that has a cell.</summary>
    public int ItemEnd
    {
        get => _start + _cells.Count;
        set { while (_cells.Count > 0 && ItemEnd > value) DropLast(); }
    }

    /// <summary>How many stand beside each other now. With another window the same thing has another cell.</summary>
    public int InRow => _columns;

    /// <summary>Which thing the cell around a control shows, or -1.</summary>
    public int IndexOf(Transform control)
    {
        for (int i = 0; i < _cells.Count; i++)
            if (ReferenceEquals(_cells[i], control) || control.IsBelow(_cells[i])) return _start + i;
        return -1;
    }

    /// <summary>Brings a thing into the window, and gives its cell.</summary>
    public RectTransform? Bring(int index)
    {
        if (index < 0 || index >= _total) return null;
        if (index < _start || index >= ItemEnd) Refill(index);
        if (index >= ItemEnd) return null;
        RectTransform cell = _cells[index - _start];
        base.Reveal(cell);
        return cell;
    }

    /// <summary>What the cells show, in their order.</summary>
    public object? Things { get; set; }

    private protected override void Own(ScrollBar bar)
    {
        base.Own(bar);
        bar.Downward = true;
    }

    /// <summary>Shows copies of a cell, beginning with one of them; one past the end begins with the first.</summary>
    public void Fill(SceneObject cell, int total, int first = 0)
    {
        Clear();
        (_source.Template, _total) = (cell, Math.Max(0, total));
        if (cell.Rect is { } r) _usual = Math.Max(1, SizeOf(r));
        Refill(first >= total ? 0 : first);
    }

    /// <summary>Shows what has become of a list, where the player left it.</summary>
    public void Renew(SceneObject cell, int total)
    {
        // Whoever has come to a cell with the arrows finds the same thing there.
        if (_cells.Count > 0 && total == _total && ReferenceEquals(cell, _source.Template))
        {
            Refresh();
            return;
        }
        float way = _cells.Count == 0 ? 0 : Before();
        Fill(cell, total);
        float part = way / Math.Max(1, Extent() - Length);
        if (part > 0) Normalized = Across ? new(part, 0) : new(0, part);
    }

    /// <summary>Begins again with a cell at the top.</summary>
    public void Refill(int first = 0) => Begin(first, atEnd: false);

    /// <summary>Begins again with the last cell at the bottom.</summary>
    public void RefillFromEnd() => Begin(_total - 1, atEnd: true);

    /// <summary>Shows the same rows again.</summary>
    public void Refresh()
    {
        for (int i = 0; i < _cells.Count; i++) LoopCells.Fill(_cells[i], _start + i);
    }

    /// <summary>Puts all cells away, until somebody fills the list again.</summary>
    public void Clear()
    {
        while (_cells.Count > 0) DropLast();
        (_pending, _isFilled) = (null, false);
    }

    private void Begin(int cell, bool atEnd)
    {
        Stop();
        Clear();
        (_isFilled, _isLed, _passed) = (true, false, -Tick);
        ReadGrid();
        _columns = Beside;
        _start = Math.Clamp(cell, 0, Math.Max(0, _total - 1)) / _columns * _columns;
        if (_source.Template is null || _total == 0 || Content is null) return;
        if (!SceneObject.IsOnInHierarchy)
        {
            _pending = (cell, atEnd);
            return;
        }
        Content.AnchoredPosition = _home ??= Content.AnchoredPosition;
        _origin = 0;
        AddRowAfter();
        _origin = atEnd ? Trail - RowSize(_cells.Count - 1) : Lead;
        Build();
        KeepInRoom();                                      // no hole below the last row
    }

    private int Beside => Columns == 1 || Across || _source.Template?.Rect is not { } one ? Columns : Columns + (int)(Wider / ((_cellSize?.X ?? one.Rect.Width) + ColumnGap));

    /// <summary>The window may change its shape while somebody reads; he stays where he is in the list.</summary>
    private void FollowWindow()
    {
        if (_cells.Count == 0 || Beside == _columns) return;
        Vector2 at = Normalized;
        Refill();
        Normalized = at;
    }

    /// <summary>A grid on the content only says how the cells stand; the list places them itself.</summary>
    private void ReadGrid()
    {
        if (Content?.SceneObject.Get<GridLayout>() is not { } grid) return;
        grid.ComponentEnabled = false;
        Padding = grid.Padding;
        (Gap, ColumnGap) = Across ? (grid.Spacing.X, grid.Spacing.Y) : (grid.Spacing.Y, grid.Spacing.X);
        float room = Across ? View.Rect.Height - Padding.Top - Padding.Bottom : View.Rect.Width - Padding.Left - Padding.Right;
        Columns = grid.Limit != GridLimit.None ? grid.LimitCount : (int)((room + ColumnGap + 0.01f) / Math.Max(1, (Across ? grid.CellSize.Y : grid.CellSize.X) + ColumnGap));
        _cellSize = grid.CellSize;
        _usual = Math.Max(1, Across ? grid.CellSize.X : grid.CellSize.Y);
    }

    /// <inheritdoc/>
    public override Vector2 Normalized
    {
        get
        {
            float all = Extent() - Length, at = all > 0.5f && _cells.Count > 0 ? Math.Clamp(Before() / all, 0, 1) : 0;
            return Across ? new(at, 0) : new(0, at);
        }
        set
        {
            if (_cells.Count == 0) return;
            Velocity = default;
            float part = Math.Clamp(Across ? value.X : value.Y, 0, 1), way = part * Math.Max(0, Extent() - Length) - Before();
            if (part == 0) Refill();
            else if (part == 1) RefillFromEnd();
            else if (MathF.Abs(way) < 2 * Length) MoveBy(Along(-way));
            else
            {
                // Too far to build everything on the way.
                float row = _usual + Gap, to = way + Before();
                Refill((int)(to / row) * _columns);
                MoveBy(Along(-(to % row)));
            }
            KeepInRoom();
        }
    }

    private protected override Vector2 Seen()
    {
        float part = _cells.Count == 0 ? 1 : Math.Min(1, Length / Math.Max(1, Extent()));
        return new(part, part);
    }

    /// <summary>The length of the whole list, as far as it can be known from the rows that are built.</summary>
    private float Extent() => _start == 0 && ItemEnd >= _total ? End - First + 2 * EdgePadding : Rows(_total) * (_usual + Gap) - Gap + 2 * EdgePadding;

    /// <summary>How much of it has left the window.</summary>
    private float Before()
    {
        if (ItemEnd < _total || _start == 0) return Rows(_start) * (_usual + Gap) + EdgePadding - First;
        return Extent() - (End + EdgePadding);             // exact at the end, where it is seen
    }
}
