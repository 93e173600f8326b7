using System.Numerics;

namespace Varno.Engine;

/// <summary>A rectangle of the UI, placed by anchors in the rectangle above it; y points up. It is laid out when somebody reads it, never before.</summary>
public sealed class RectTransform : Transform
{
    private Vector2 _anchorMin = new(0.5f), _anchorMax = new(0.5f), _pivot = new(0.5f), _position, _size = new(100);
    private Vector2 _found, _hang;
    private bool _stale = true, _resolving;
    private float _depth;

    // The parts of its object that layout, drawing and hits ask for all the time; a removed one counts as none.
    internal LayoutGroup? Group { get => Living(field); set; }
    internal SizeFitter? Fitter { get => Living(field); set; }
    internal AspectFitter? Aspect { get => Living(field); set; }
    internal Canvas? Canvas { get => Living(field); set; }
    internal CanvasGroup? CanvasGroup { get => Living(field); set; }
    internal Mask? Mask { get => Living(field); set; }
    internal Graphic? Graphic { get => Living(field); set; }
    /// <summary>The first of its effects; each knows the next.</summary>
    internal GraphicEffect? Effect;
    /// <summary>Where it stood when it was last drawn: scale and place.</summary>
    internal Vector4 DrawnAt;
    /// <summary>The place that a layout group above has given it, relative to that group's upper left corner.</summary>
    internal Rect? Given;

    /// <summary>Where in the parent its lower left corner hangs, from 0 to 1.</summary>
    [TemplateField] public Vector2 AnchorMin { get => _anchorMin; set => Change(ref _anchorMin, value); }
    /// <summary>Where in the parent its upper right corner hangs, from 0 to 1.</summary>
    [TemplateField] public Vector2 AnchorMax { get => _anchorMax; set => Change(ref _anchorMax, value); }
    /// <summary>The point of itself that it turns and scales about, from 0 to 1.</summary>
    [TemplateField] public Vector2 Pivot { get => _pivot; set => Change(ref _pivot, value); }
    /// <summary>From the anchors to the pivot. A layout group above sets it anew whenever it lays out.</summary>
    [TemplateField]
    public Vector2 AnchoredPosition
    {
        get
        {
            if (Parent is RectTransform { Group: not null }) Resolve();
            return _position;
        }
        set
        {
            if (AnchoredPosition == value) return;
            _position = value;
            // Nothing changes its size: a list that scrolls lays out and builds nothing again.
            if (!_stale) PlaceAt(new(_hang + value, _depth));
        }
    }
    /// <summary>How much larger it is than the space between its anchors.</summary>
    [TemplateField] public Vector2 SizeDelta { get => _size; set => Change(ref _size, value); }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - _size * _pivot;
        set
        {
            Vector2 by = value - OffsetMin;
            SizeDelta -= by;
            AnchoredPosition += by * (Vector2.One - _pivot);
        }
    }

    /// <summary>From the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + _size * (Vector2.One - _pivot);
        set
        {
            Vector2 by = value - OffsetMax;
            SizeDelta += by;
            AnchoredPosition += by * _pivot;
        }
    }

    /// <summary>In its own space, where the pivot is the origin.</summary>
    public Rect Rect
    {
        get
        {
            Resolve();
            return new(-_pivot.X * _found.X, -_pivot.Y * _found.Y, _found.X, _found.Y);
        }
    }

    /// <summary>Gives it a size, whatever its anchors are.</summary>
    public void SetSize(Vector2 size) => SizeDelta = size - AboveSize * (_anchorMax - _anchorMin);

    /// <summary>Fills the parent but for the insets.</summary>
    public void Stretch(Insets insets = default)
    {
        (AnchorMin, AnchorMax) = (Vector2.Zero, Vector2.One);
        OffsetMin = new(insets.Left, insets.Bottom);
        OffsetMax = new(-insets.Right, -insets.Top);
    }

    /// <summary>A point of the screen in its own space.</summary>
    public Vector2 ScreenToLocal(Vector2 screen)
    {
        Vector3 local = ToLocal(UiSpace.FromScreen(screen));
        return new(local.X, local.Y);
    }

    /// <summary>Lays out at once; reading does the same.</summary>
    public void RebuildNow()
    {
        MarkLayout();
        Resolve();
    }

    /// <summary>Its size or content changed: everything that follows from it is laid out again when it is next read.</summary>
    public void MarkLayout()
    {
        RectTransform top = this;
        while (top.Parent is RectTransform { } above && (above.Group is not null || above.Fitter is not null)) top = above;
        top.Forget();
    }

    private void Forget()
    {
        if (_stale) return;
        _stale = true;
        MarkStale();
        Group?.Forget();
        for (int i = 0; i < ChildCount; i++)
            if (Child(i) is RectTransform r) r.Forget();
    }

    private void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        MarkLayout();
    }

    private static T? Living<T>(T? part) where T : Component => part is { IsRemoved: false } ? part : null;

    private Vector2 AboveSize => Parent is RectTransform above ? above.Rect.Size : Vector2.Zero;

    internal void Resolve()
    {
        if (!_stale || _resolving) return;
        _resolving = true;
        try
        {
            Vector3 place = Find();
            _stale = false;
            PlaceAt(place);
        }
        finally { _resolving = false; }
    }

    private Vector3 Find()
    {
        if (Canvas is { IsRoot: true, Space: CanvasSpace.Screen })
        {
            _found = UiSpace.CanvasSize;
            _pivot = new(0.5f);
            return default;
        }
        if (Parent is not RectTransform above)
        {
            (_found, _hang) = (_size, default);
            return new(_position, _depth);
        }
        Rect space = above.Rect;
        above.Group?.Arrange();
        _hang = space.Min + space.Size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot);
        if (Given is { } given && above.Group is { ComponentEnabled: true })
        {
            _found = given.Size;
            // Given places count from the upper left corner downward.
            _position = new Vector2(space.X + given.X + given.Width * _pivot.X, space.Top - given.Y - given.Height * (1 - _pivot.Y)) - _hang;
        }
        else
        {
            _found = space.Size * (_anchorMax - _anchorMin) + _size;
            Fitter?.Fit(ref _found);
            Aspect?.Fit(ref _found, space.Size);
        }
        return new(_hang + _position, _depth);
    }

    protected override void BeforeRead() => Resolve();

    protected override bool TakePlace(Vector3 value)
    {
        Vector3 now = LocalPosition;
        if (now == value) return true;
        (_depth, _position) = (value.Z, _position + new Vector2(value.X - now.X, value.Y - now.Y));
        PlaceAt(value);
        return true;
    }

    protected internal override Transform NewOfKind() => new RectTransform();

    protected internal override void TakePlaceOf(Transform other)
    {
        base.TakePlaceOf(other);
        if (other is not RectTransform r) return;
        (_anchorMin, _anchorMax, _pivot, _position, _size, _depth) = (r._anchorMin, r._anchorMax, r._pivot, r._position, r._size, r._depth);
        _stale = true;
    }

    protected internal override void OnChildrenChanged()
    {
        if (Group is not null || Fitter is not null) MarkLayout();
        if (Group is not null) Group.Changed();
    }

    protected internal override void OnParentChanged()
    {
        Given = null;
        _stale = false;                                    // so that all below hears of it
        Forget();
        Canvas?.FindRoot();
    }
}
