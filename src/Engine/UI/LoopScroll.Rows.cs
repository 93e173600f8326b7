using System.Numerics;

namespace Varno.Engine;

/// <summary>Builds and places the rows around the window.</summary>
public sealed partial class LoopScroll
{
    /// <summary>Less than anybody sees.</summary>
    private const float Nothing = 0.01f;
    /// <summary>A row that takes so much of the list's width is as wide as the list.</summary>
    private const float NearlyAll = 0.85f;

    /// <summary>The size that a grid gives to all cells.</summary>
    private Vector2? _cellSize;

    private float Length => Across ? View.Rect.Width : View.Rect.Height;
    private float EdgePadding => Across ? Padding.Left : Padding.Top;

    /// <summary>What a wide screen adds to the width that the layout gives the list.</summary>
    private float Wider
    {
        get
        {
            float more = UiSpace.CanvasSize.X - UiSpace.Reference.X;
            for (RectTransform place = View; more > 0 && place.Parent is RectTransform around; place = around) more *= place.AnchorMax.X - place.AnchorMin.X;
            return MathF.Max(0, more);
        }
    }

    private int Rows(int cells) => (cells + _columns - 1) / _columns;
    private Vector2 Along(float by) => Across ? new(by, 0) : new(0, -by);
    private float SizeOf(RectTransform cell) => Across ? cell.Rect.Width : cell.Rect.Height;

    /// <summary>A row is as large as its largest cell; one without a size would never fill the window.</summary>
    private float RowSize(int cell)
    {
        float size = 1;
        for (int i = cell / _columns * _columns, end = Math.Min(i + _columns, _cells.Count); i < end; i++) size = MathF.Max(size, SizeOf(_cells[i]));
        return size;
    }

    /// <summary>Where the first built row begins, from the start of the window.</summary>
    private float First
    {
        get
        {
            Vector2 moved = Content!.AnchoredPosition - (_home ?? Content.AnchoredPosition);
            return _origin + (Across ? moved.X : -moved.Y);
        }
    }

    /// <summary>Where the last built row ends.</summary>
    private float End => PlaceOf(ItemEnd - 1) + (_cells.Count > 0 ? RowSize(_cells.Count - 1) : 0);

    /// <summary>Where the row of a built cell begins.</summary>
    private float PlaceOf(int index)
    {
        float at = First;
        for (int i = 0; i + _columns <= index - _start; i += _columns) at += RowSize(i) + Gap;
        return at;
    }

    /// <summary>How much longer the window is than the rows, of which thin ones count as three at least. Nothing while some of them are out of sight.</summary>
    internal float? Spare
    {
        get
        {
            const int Least = 3;
            if (_cells.Count == 0 || _start > 0 || ItemEnd < _total) return null;
            int missing = _columns > 1 ? 0 : Math.Max(0, Least - _total);
            return Length - Extent() - missing * (RowSize(0) + Gap);
        }
    }

    private protected override void MoveBy(Vector2 by)
    {
        // What comes into an empty list later would stand beside its place.
        if (by == default || _cells.Count == 0) return;
        base.MoveBy(by);
        Build();
    }

    /// <summary>The first row may begin no later than here.</summary>
    private float Lead => _snaps ? Middle - RowSize(0) / 2 : EdgePadding;
    /// <summary>The last row may end no sooner than here.</summary>
    private float Trail => _snaps ? Middle + RowSize(_cells.Count - 1) / 2 : Length - EdgePadding;

    private protected override Vector2 Excess()
    {
        if (_cells.Count == 0) return default;
        float past = 0, before = First - Lead;
        if (_start == 0 && before > 0) past = before;
        else if (ItemEnd >= _total)
        {
            past = Math.Min(0, End - Trail);
            if (_start == 0) past = MathF.Max(past, before);   // fewer rows than the window holds rest at the start
        }
        return MathF.Abs(past) < Nothing ? default : Along(past);
    }

    /// <summary>Adds rows where there is room, puts those away that have left, and follows changed sizes.</summary>
    private void Build()
    {
        if (_source.Template is null || !SceneObject.IsOnInHierarchy) return;
        float from = Nothing - ExtraMargin, to = Length + ExtraMargin - Nothing;
        while (_start > 0 && _cells.Count > 0 && First > from) AddRowBefore();
        while (_cells.Count > 0 && ItemEnd < _total && End + Gap < to) AddRowAfter();
        while (_cells.Count > _columns && First + RowSize(0) + Gap <= from)
        {
            _origin += RowSize(0) + Gap;
            for (int i = 0; i < _columns; i++) DropFirst();
        }
        while (_cells.Count > _columns && PlaceOf(ItemEnd - 1) >= to)
            for (int keep = (_cells.Count - 1) / _columns * _columns; _cells.Count > keep;) DropLast();
        Place();
    }

    private RectTransform Take(int index, bool first)
    {
        RectTransform cell = _source.Take(Content!, index, first);
        if (_cellSize is { } size) (cell.AnchorMin, cell.AnchorMax, cell.SizeDelta) = (new(0, 1), new(0, 1), size);
        else if (!Across && _columns == 1 && cell.AnchorMin.X == cell.AnchorMax.X && cell.Rect.Width >= NearlyAll * (View.Rect.Width - Wider))
        {
            (cell.AnchorMin, cell.AnchorMax) = (cell.AnchorMin with { X = 0 }, cell.AnchorMax with { X = 1 });
            (cell.OffsetMin, cell.OffsetMax) = (cell.OffsetMin with { X = Padding.Left }, cell.OffsetMax with { X = -Padding.Right });
        }
        return cell;
    }

    /// <summary>Where a row of several cells begins: what they leave free is shared by both sides.</summary>
    private float Side
    {
        get
        {
            if (Across) return Padding.Top;
            if (_columns == 1 || _cellSize is not null || _cells.Count == 0) return Padding.Left;
            float free = View.Rect.Width - Padding.Left - Padding.Right - _columns * (_cells[0].Rect.Width + ColumnGap) + ColumnGap;
            return Padding.Left + (free > 0 && free < _cells[0].Rect.Width ? free / 2 : 0);
        }
    }

    private void AddRowAfter()
    {
        // An unfinished last row is filled up first.
        do _cells.Add(Take(ItemEnd, first: false));
        while (_cells.Count % _columns != 0 && ItemEnd < _total);
    }

    private void AddRowBefore()
    {
        for (int i = 0; i < _columns; i++) _cells.Insert(0, Take(--_start, first: true));
        _origin -= RowSize(0) + Gap;
    }

    private void DropFirst()
    {
        RectTransform cell = _cells[0];
        _cells.RemoveAt(0);
        _start++;
        _source.PutAway(cell);
    }

    private void DropLast()
    {
        RectTransform cell = _cells[^1];
        _cells.RemoveAt(_cells.Count - 1);
        _source.PutAway(cell);
    }

    private void Place()
    {
        float at = _origin;
        for (int i = 0; i < _cells.Count; i += _columns)
        {
            float side = Side;
            for (int k = i; k < Math.Min(i + _columns, _cells.Count); k++) side += Place(_cells[k], at, side) + ColumnGap;
            at += RowSize(i) + Gap;
        }
    }

    /// <summary>A cell that fills the list's width keeps its insets; its place along the list is ours. Gives the room that it takes beside others.</summary>
    private float Place(RectTransform c, float at, float side)
    {
        Vector2 min = c.AnchorMin, max = c.AnchorMax, pivot = c.Pivot, own = c.Rect.Size;
        if (Across)
        {
            bool fills = min.Y != max.Y;
            if (min.X != max.X) c.SizeDelta = c.SizeDelta with { X = own.X };
            (c.AnchorMin, c.AnchorMax) = (new(0, fills ? min.Y : 1), new(0, fills ? max.Y : 1));
            c.AnchoredPosition = new(at + own.X * pivot.X, fills ? c.AnchoredPosition.Y : -side - own.Y * (1 - pivot.Y));
            return own.Y;
        }
        bool wide = min.X != max.X;
        if (min.Y != max.Y) c.SizeDelta = c.SizeDelta with { Y = own.Y };
        (c.AnchorMin, c.AnchorMax) = (new(wide ? min.X : 0, 1), new(wide ? max.X : 0, 1));
        c.AnchoredPosition = new(wide ? c.AnchoredPosition.X : side + own.X * pivot.X, -at - own.Y * (1 - pivot.Y));
        return own.X;
    }

    protected override void OnEnabled()
    {
        if (_pending is { } p) Begin(p.Cell, p.AtEnd);
    }
}
