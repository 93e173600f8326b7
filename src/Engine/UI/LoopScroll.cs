using System.Numerics;

namespace Varno.Engine;

/// <summary>A cell that a recycling list fills by index.</summary>
public interface ILoopCell
{
    /// <summary>Forgets what it showed.</summary>
    void ResetStatus();
    /// <summary>Shows a row.</summary>
    void ScrollCellIndex(int index);
    /// <summary>Shows its row again.</summary>
    void RefreshCell();
    /// <summary>Goes back to where cells wait.</summary>
    void BackToPool();
}

/// <summary>Where recycling lists get their cells from.</summary>
public interface ICellPool
{
    /// <summary>A cell of that kind, new or used.</summary>
    SceneObject Take(SceneObject template);
}

/// <summary>A list that shows any number of rows with the few cells that fit. Cells may have different sizes; several may stand beside each other.</summary>
public sealed class LoopScroll : ScrollView
{
    private readonly List<RectTransform> _cells = [];
    private readonly Stack<SceneObject> _spare = [];
    private SceneObject? _template;
    private float _first, _gap, _usual = 100;
    private int _visible, _total, _start;
    private Action? _arrived;
    private int _goal = -1;
    private float _speed;
    private bool _snaps;
    private float _snapOffset, _snapSpeed;
    private Action<RectTransform>? _snapBegins, _snapEnds;
    private bool _settled = true;

    /// <summary>Gives and takes cells; without one the list keeps its own.</summary>
    public static ICellPool? Pool { get; set; }

    static LoopScroll() => Statics.OnReset(() => Pool = null);

    /// <summary>How many stand beside each other.</summary>
    [TemplateField] public int Columns { get; set; } = 1;
    /// <summary>Between two rows.</summary>
    [TemplateField] public float Gap { get => _gap; set => _gap = value; }
    /// <summary>Between two cells of a row.</summary>
    [TemplateField] public float ColumnGap { get; set; }
    /// <summary>Builds cells this far outside the window.</summary>
    [TemplateField] public float ExtraMargin { get; set; }

    /// <summary>How many rows there are. Rows past the end go at once.</summary>
    public int Total
    {
        get => _total;
        set
        {
            _total = Math.Max(0, value);
            while (ItemEnd > _total && _cells.Count > 0) DropLast();
            if (_start > _total) _start = Math.Max(0, _total);
            Build();
        }
    }

    /// <summary>The first row that has a cell.</summary>
    public int ItemStart { get => _start; set => _start = value; }
    /// <summary>One past the last row that has a cell.</summary>
    public int ItemEnd { get => _start + _cells.Count; set { while (ItemEnd > value && _cells.Count > 0) DropLast(); } }
    /// <summary>How many cells wait.</summary>
    public int PoolSize => _visible + 2;

    private float Length => Vertical ? View.Rect.Height : View.Rect.Width;

    /// <summary>Shows rows with copies of a cell, beginning with one of them; one past the end begins with the first.</summary>
    public void Fill(SceneObject cell, int visible, int total, int first = 0)
    {
        if (!ReferenceEquals(_template, cell))
        {
            Clear();
            while (_spare.TryPop(out SceneObject? old)) Remove(old);
        }
        (_template, _visible, _total) = (cell, visible, Math.Max(0, total));
        if (cell.Rect is { } r) _usual = Vertical ? r.Rect.Height : r.Rect.Width;
        Refill(first >= total ? 0 : first);
    }

    /// <summary>Begins again with a row at the top.</summary>
    public void Refill(int first = 0)
    {
        Stop();
        Clear();
        _start = Math.Clamp(first, 0, Math.Max(0, _total - 1)) / Math.Max(1, Columns) * Math.Max(1, Columns);
        _first = 0;
        Build();
        // A beginning near the end would leave a hole below the last row.
        if (ItemEnd >= _total && _start > 0) ToEnd();
    }

    /// <summary>Begins again with the last row at the bottom.</summary>
    public void RefillFromEnd()
    {
        Refill(0);
        if (_total == 0) return;
        Clear();
        _start = (_total - 1) / Math.Max(1, Columns) * Math.Max(1, Columns);
        _first = 0;
        Build();
        ToEnd();
    }

    private void ToEnd()
    {
        float last = End;
        if (last < Length && (_start > 0 || _first < 0)) MoveBy(Along(Length - last));
        Build();
        if (_start == 0 && _first > 0) _first = 0;
        Place();
    }

    /// <summary>Gives the shown cells their rows again.</summary>
    public void Refresh()
    {
        for (int i = 0; i < _cells.Count; i++) Tell(_cells[i], c => c.ScrollCellIndex(_start + i));
        Build();
    }

    /// <summary>Lets the shown cells draw themselves again.</summary>
    public void RedrawCells()
    {
        foreach (RectTransform cell in _cells.ToArray()) Tell(cell, static c => c.RefreshCell());
    }

    /// <summary>Puts all cells away.</summary>
    public void Clear()
    {
        while (_cells.Count > 0) DropLast();
    }

    /// <summary>Moves to a row at a speed in points a second. A row that doesn't exist is told, and nobody is called.</summary>
    public bool ScrollTo(int row, float speed, Action? done = null)
    {
        if (row < 0 || row >= _total || speed <= 0)
        {
            Log.Warn($"invalid index {row}");
            return false;
        }
        (_goal, _speed, _arrived, Velocity) = (row, speed, done, default);
        return true;
    }

    /// <summary>Lets the list come to rest with a cell at a place of the window.</summary>
    public void Snap(bool on, float offset, int row, float speed, Action<RectTransform>? begin, Action<RectTransform>? end)
    {
        (_snaps, _snapOffset, _snapSpeed, _snapBegins, _snapEnds, _settled) = (on, offset, Math.Max(1, speed), begin, end, false);
        if (on && row >= 0 && row < _total) ScrollTo(row, float.MaxValue);
    }

    /// <summary>Moves a shown cell to the snapping place.</summary>
    public void TweenTo(RectTransform cell)
    {
        int i = _cells.IndexOf(cell);
        if (i >= 0) ScrollTo(_start + i, Math.Max(_snapSpeed, 1500), () => _snapEnds?.Invoke(cell));
    }

    /// <inheritdoc/>
    public override void Stop()
    {
        base.Stop();
        (_goal, _arrived) = (-1, null);
    }

    /// <inheritdoc/>
    public override Vector2 Normalized
    {
        get
        {
            (float value, _) = BarPlace();
            return Vertical ? new(0, 1 - value) : new(value, 1);
        }
        set
        {
            float part = Math.Clamp(Vertical ? 1 - value.Y : value.X, 0, 1);
            if (part >= 1) RefillFromEnd();
            else
            {
                float rows = MathF.Max(0, Rows(_total) - Length / (_usual + _gap)), at = rows * part;
                Refill((int)at * Math.Max(1, Columns));
                MoveBy(Along(-(at - MathF.Floor(at)) * (_usual + _gap)));
            }
        }
    }

    private int Rows(int cells) => (cells + Math.Max(1, Columns) - 1) / Math.Max(1, Columns);

    private Vector2 Along(float by) => Vertical ? new(0, -by) : new(by, 0);

    private float SizeOf(RectTransform cell) => Vertical ? cell.Rect.Height : cell.Rect.Width;

    /// <summary>The height of one row: its tallest cell.</summary>
    private float RowSize(int firstCell)
    {
        float size = 0;
        for (int i = firstCell; i < Math.Min(firstCell + Math.Max(1, Columns), _cells.Count); i++) size = MathF.Max(size, SizeOf(_cells[i]));
        return size;
    }

    /// <summary>Where the last row ends, from the start of the window.</summary>
    private float End
    {
        get
        {
            float at = _first;
            for (int i = 0; i < _cells.Count; i += Math.Max(1, Columns)) at += RowSize(i) + _gap;
            return _cells.Count > 0 ? at - _gap : at;
        }
    }

    private protected override void MoveBy(Vector2 by)
    {
        float way = Vertical ? -by.Y : by.X;
        if (way == 0) return;
        _first += way;
        Build();
    }

    private protected override Vector2 Excess()
    {
        if (_cells.Count == 0) return default;
        if (_start == 0 && _first > 0) return Along(_first);
        float end = End;
        if (ItemEnd < _total || end >= Length) return default;
        // Fewer rows than the window holds rest at the start.
        float past = _start == 0 ? MathF.Max(end - Length, _first) : end - Length;
        return past < 0 ? Along(past) : default;
    }

    private protected override (float Value, float Size) BarPlace()
    {
        if (_total == 0 || _cells.Count == 0) return (0, 1);
        float row = _usual + _gap, all = Rows(_total) * row - _gap, before = Rows(_start) * row - _first;
        if (_start == 0 && ItemEnd >= _total) all = End - _first;
        return (all <= Length ? 0 : Math.Clamp(before / (all - Length), 0, 1), all > 0 ? Math.Min(1, Length / all) : 1);
    }

    /// <summary>Adds rows where there is room and puts those away that have left.</summary>
    private void Build()
    {
        if (_template is null || !SceneObject.IsOnInHierarchy) return;
        int columns = Math.Max(1, Columns);
        float from = -ExtraMargin - 1, to = Length + ExtraMargin + 1;
        for (int guard = 0; guard < 10000; guard++)
        {
            if (_cells.Count > 0 && _first > from && _start > 0)
            {
                for (int i = 0; i < columns && _start > 0; i++) AddCell(--_start, atStart: true);
                _first -= RowSize(0) + _gap;
            }
            else if (ItemEnd < _total && End < to)
            {
                for (int i = 0; i < columns && ItemEnd < _total; i++) AddCell(ItemEnd, atStart: false);
            }
            else break;
        }
        while (_cells.Count > columns && _first + RowSize(0) < from)
        {
            _first += RowSize(0) + _gap;
            for (int i = 0; i < columns; i++) DropFirst();
        }
        while (_cells.Count > columns)
        {
            int last = (_cells.Count - 1) / columns * columns;
            if (End - RowSize(last) <= to) break;
            while (_cells.Count > last) DropLast();
        }
        Place();
    }

    private void AddCell(int index, bool atStart)
    {
        SceneObject o = Pool is { } pool ? pool.Take(_template!) : _spare.TryPop(out SceneObject? used) && Exists(used) ? used : _template!.Copy(Content);
        if (!ReferenceEquals(o.Transform.Parent, Content)) o.Transform.SetParent(Content, keepWorld: false);
        o.Transform.LocalScale = Vector3.One;
        RectTransform cell = o.Rect!;
        cell.SiblingIndex = atStart ? 0 : int.MaxValue;
        if (atStart) _cells.Insert(0, cell);
        else _cells.Add(cell);
        o.IsOn = true;
        Tell(cell, c => c.ScrollCellIndex(index));
    }

    private static void Tell(RectTransform cell, Action<ILoopCell> call)
    {
        foreach (ILoopCell c in cell.SceneObject.GetAll<ILoopCell>())
            try { call(c); }
            catch (Exception e) { Log.Error($"{c.GetType().Name}, a cell", e); }
    }

    private void DropFirst()
    {
        RectTransform cell = _cells[0];
        _cells.RemoveAt(0);
        _start++;
        PutAway(cell);
    }

    private void DropLast()
    {
        RectTransform cell = _cells[^1];
        _cells.RemoveAt(_cells.Count - 1);
        PutAway(cell);
    }

    private void PutAway(RectTransform cell)
    {
        if (!Exists(cell)) return;
        Tell(cell, static c => c.ResetStatus());
        if (Pool is not null && cell.SceneObject.Get<ILoopCell>() is { } own)
        {
            own.BackToPool();
            return;
        }
        cell.SceneObject.IsOn = false;
        _spare.Push(cell.SceneObject);
    }

    private void Place()
    {
        float at = _first;
        int columns = Math.Max(1, Columns);
        for (int i = 0; i < _cells.Count; i += columns)
        {
            float side = 0;
            for (int k = i; k < Math.Min(i + columns, _cells.Count); k++)
            {
                RectTransform c = _cells[k];
                // A cell that fills the width keeps its insets; its place along the list is ours.
                Vector2 min = c.AnchorMin, max = c.AnchorMax, pivot = c.Pivot;
                Rect own = c.Rect;
                if (Vertical)
                {
                    (c.AnchorMin, c.AnchorMax) = (new(min.X == max.X ? 0 : min.X, 1), new(min.X == max.X ? 0 : max.X, 1));
                    if (min.Y != max.Y) c.SizeDelta = new(c.SizeDelta.X, own.Height);
                    float x = min.X == max.X ? side + own.Width * pivot.X : c.AnchoredPosition.X;
                    c.AnchoredPosition = new(x, -at - own.Height * (1 - pivot.Y));
                    side += own.Width + ColumnGap;
                }
                else
                {
                    (c.AnchorMin, c.AnchorMax) = (new(0, min.Y == max.Y ? 1 : min.Y), new(0, min.Y == max.Y ? 1 : max.Y));
                    if (min.X != max.X) c.SizeDelta = new(own.Width, c.SizeDelta.Y);
                    float y = min.Y == max.Y ? -side - own.Height * (1 - pivot.Y) : c.AnchoredPosition.Y;
                    c.AnchoredPosition = new(at + own.Width * pivot.X, y);
                    side += own.Height + ColumnGap;
                }
            }
            at += RowSize(i) + _gap;
        }
    }

    protected override void OnEnabled() => Build();

    protected override void OnLateFrame()
    {
        if (_goal >= 0) Approach(GameTime.RealDelta);
        else if (_snaps && !IsDragging && Velocity.LengthSquared() < 250 * 250) Settle();
        if (IsDragging) _settled = false;
        base.OnLateFrame();
    }

    private void Approach(float seconds)
    {
        float offset = _snaps ? _snapOffset : 0, step = _speed >= float.MaxValue ? float.MaxValue : _speed * Math.Max(seconds, 1e-4f);
        for (int guard = 0; guard < 100000 && step > 0; guard++)
        {
            float way = _goal >= _start && _goal < ItemEnd ? PlaceOf(_goal) - offset : (_goal < _start ? -1 : 1) * Length;
            float by = Math.Clamp(way, -Math.Min(step, Length), Math.Min(step, Length));
            Vector2 before = new(_start, _first);
            MoveBy(Along(-by));
            if (!_snaps) MoveBy(-Excess());
            step -= MathF.Abs(by);
            bool there = _goal >= _start && _goal < ItemEnd && MathF.Abs(PlaceOf(_goal) - offset) < 0.5f;
            // At the end of the list the row can't come to the top: then this is as far as it goes.
            if (!there && before != new Vector2(_start, _first)) continue;
            Action? arrived = _arrived;
            (_goal, _arrived) = (-1, null);
            arrived?.Invoke();
            return;
        }
    }

    private float PlaceOf(int row)
    {
        float at = _first;
        for (int i = 0; i + Math.Max(1, Columns) <= row - _start; i += Math.Max(1, Columns)) at += RowSize(i) + _gap;
        return at;
    }

    private void Settle()
    {
        if (_settled || _cells.Count == 0) return;
        int nearest = _start;
        for (int i = _start; i < ItemEnd; i++)
            if (MathF.Abs(PlaceOf(i) - _snapOffset) < MathF.Abs(PlaceOf(nearest) - _snapOffset)) nearest = i;
        RectTransform cell = _cells[nearest - _start];
        _settled = true;
        _snapBegins?.Invoke(cell);
        ScrollTo(nearest, _snapSpeed, () => _snapEnds?.Invoke(cell));
    }
}
