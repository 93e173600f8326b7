using System.Numerics;

namespace Varno.Engine;

/// <summary>What happens at the end of a list.</summary>
public enum Movement
{
    /// <summary>Nothing stops it.</summary>
    Unrestricted,
    /// <summary>It gives way and comes back.</summary>
    Elastic,
    /// <summary>It stops.</summary>
    Clamped,
}

/// <summary>Moves a large content behind a small window.</summary>
public class ScrollView : Component, IBeginDrag, IDrag, IEndDrag, IWheel
{
    /// <summary>What is left of the speed after a second.</summary>
    private const float Slowing = 0.135f;
    /// <summary>Seconds until half of the way back from beyond the end is done.</summary>
    private const float HalfBack = 0.0625f;
    /// <summary>Slower than this, in points a second, it stands.</summary>
    private const float Standstill = 10;
    private const float WheelStep = 120;

    private Vector2 _dragged;
    private Vector2? _told;

    /// <summary>Whether the player holds it.</summary>
    public bool IsDragging { get; private set; }

    /// <summary>What moves.</summary>
    [TemplateField] public RectTransform? Content { get; set; }
    /// <summary>What happens at the end.</summary>
    [TemplateField] public Movement Movement { get; set; } = Movement.Elastic;
    /// <summary>Lets the player move it sideways.</summary>
    [TemplateField] public bool Horizontal { get; set; }
    /// <summary>Lets the player move it up and down.</summary>
    [TemplateField] public bool Vertical { get; set; } = true;
    /// <summary>Hides the bar when everything fits.</summary>
    [TemplateField] public bool HidesBar { get; set; } = true;
    /// <summary>What an upright bar takes from the window, in points.</summary>
    [TemplateField] public float BarRoom { get; set; }

    /// <summary>Shows and sets the place.</summary>
    [TemplateField]
    public ScrollBar? Bar
    {
        get;
        set
        {
            if (field is not null) field.List = null;
            field = value;
            if (value is not null) Own(value);
        }
    }

    /// <summary>Points a second.</summary>
    public Vector2 Velocity { get; set; }
    /// <summary>Raised with the new place when it has moved.</summary>
    public UiEvent<Vector2> Changed { get; } = new();
    /// <summary>Raised when the player takes hold of it.</summary>
    public UiEvent DragBegan { get; } = new();
    /// <summary>Raised when the player lets go.</summary>
    public UiEvent DragEnded { get; } = new();

    /// <summary>The window that the content moves behind.</summary>
    private protected RectTransform View => Content?.Parent as RectTransform ?? SceneObject.Rect!;
    private Vector2 Ways => new(Horizontal ? 1 : 0, Vertical ? 1 : 0);

    private protected virtual void Own(ScrollBar bar) => bar.List = this;

    /// <summary>From (0, 0), left and bottom, to (1, 1), right and top. Recycling lists count from their first row instead.</summary>
    public virtual Vector2 Normalized
    {
        get
        {
            if (Content is null) return new(0, 1);
            (Vector2 low, Vector2 high) = Room();
            Vector2 at = Content.AnchoredPosition;
            return new(high.X > low.X ? (high.X - at.X) / (high.X - low.X) : 0, high.Y > low.Y ? 1 - (at.Y - low.Y) / (high.Y - low.Y) : 1);
        }
        set
        {
            if (Content is null) return;
            (Vector2 low, Vector2 high) = Room();
            Vector2 at = Content.AnchoredPosition;
            Content.AnchoredPosition = new(high.X > low.X ? high.X - (high.X - low.X) * value.X : at.X, high.Y > low.Y ? low.Y + (high.Y - low.Y) * (1 - value.Y) : at.Y);
            Velocity = default;
        }
    }

    /// <summary>Stands still.</summary>
    public virtual void Stop() => (Velocity, IsDragging) = (default, false);

    /// <summary>Moves until a part of its content stands in the window, and a little of what is beyond.</summary>
    public virtual void Reveal(RectTransform part)
    {
        const float Beyond = 80;
        Rect window = View.Rect;
        Vector3 low = View.ToLocal(part.ToWorld(new(part.Rect.Min, 0))), high = View.ToLocal(part.ToWorld(new(part.Rect.Max, 0)));
        Vector2 by = new Vector2(Way(low.X, high.X, window.X, window.Right), Way(low.Y, high.Y, window.Y, window.Top)) * Ways;
        if (by == default) return;
        Velocity = default;
        MoveBy(by);
        if (Movement != Movement.Unrestricted) KeepInRoom();

        static float Way(float low, float high, float from, float to) => low < from + Beyond ? from + Beyond - low : high > to - Beyond ? to - Beyond - high : 0;
    }

    /// <summary>A pointer was pressed somewhere on it, if only on a button of a row.</summary>
    internal void Hold() => Velocity = default;

    /// <summary>Its bar was moved.</summary>
    internal void Follow(float value, bool horizontal) => Normalized = horizontal ? Normalized with { X = value } : Normalized with { Y = value };

    /// <summary>The places between which the content may stand: its upper left corner is the start.</summary>
    private (Vector2 Low, Vector2 High) Room()
    {
        Rect view = View.Rect, content = Content!.Rect;
        // Where the content stands now against the window, turned into places of its pivot.
        Vector2 at = Content.AnchoredPosition;
        Vector3 local = Content.LocalPosition;
        float start = at.X + view.X - local.X - content.X, end = start - Math.Max(0, content.Width - view.Width);
        float first = at.Y + view.Top - local.Y - content.Top, last = first + Math.Max(0, content.Height - view.Height);
        return (new(end, first), new(start, last));
    }

    private protected virtual void MoveBy(Vector2 by) => Content!.AnchoredPosition += by;

    /// <summary>Brings it back into its room. A list may learn on the way that it is shorter than it seemed.</summary>
    private protected void KeepInRoom()
    {
        for (int i = 0; i < 4 && Excess() is var past && past != default; i++) MoveBy(-past);
    }

    /// <summary>How far it stands past its room.</summary>
    private protected virtual Vector2 Excess()
    {
        (Vector2 low, Vector2 high) = Room();
        Vector2 at = Content!.AnchoredPosition;
        return (at - Vector2.Clamp(at, low, high)) * Ways;
    }

    /// <summary>How much of the content the window shows.</summary>
    private protected virtual Vector2 Seen()
    {
        Vector2 view = View.Rect.Size, content = Content!.Rect.Size;
        return new(content.X > view.X ? view.X / content.X : 1, content.Y > view.Y ? view.Y / content.Y : 1);
    }

    /// <inheritdoc/>
    public virtual void OnBeginDrag(PointerEvent e)
    {
        (IsDragging, _dragged) = (true, default);
        DragBegan.Invoke();
    }

    /// <inheritdoc/>
    public void OnDrag(PointerEvent e)
    {
        if (!IsDragging || Content is null) return;
        Vector2 by = e.Delta / UiSpace.PixelsPerPoint * Ways;
        if (Movement == Movement.Elastic)
        {
            Vector2 past = Excess(), room = View.Rect.Size;
            by *= new Vector2(Pull(past.X, room.X), Pull(past.Y, room.Y));
        }
        MoveBy(by);
        if (Movement == Movement.Clamped) KeepInRoom();
        _dragged += by;

        // The farther out, the heavier.
        static float Pull(float past, float room) => past == 0 ? 1 : MathF.Max(0.1f, 0.55f * (1 - MathF.Min(1, MathF.Abs(past) / Math.Max(1, room))));
    }

    /// <inheritdoc/>
    public void OnEndDrag(PointerEvent e)
    {
        if (!IsDragging) return;
        IsDragging = false;
        DragEnded.Invoke();
    }

    /// <inheritdoc/>
    public virtual void OnWheel(float turn)
    {
        if (Content is null || Ways == default) return;
        Velocity = default;
        MoveBy(Vertical ? new(0, -turn * WheelStep) : new(turn * WheelStep, 0));
        if (Movement != Movement.Unrestricted) KeepInRoom();
    }

    /// <summary>Arrows have come to the last thing in sight, and lead on that way.</summary>
    public virtual void OnArrow(Vector2 way) => OnWheel(way.Y - way.X);

    protected override void OnDisabled() => Stop();

    protected override void OnLateFrame()
    {
        if (Content is null) return;
        float seconds = GameTime.RealDelta;
        if (!IsDragging) Glide(seconds);
        else if (seconds > 0)
        {
            // A hand that rests before it lets go throws nothing.
            Velocity = Vector2.Lerp(Velocity, _dragged / seconds, MathF.Min(1, seconds * 10));
            _dragged = default;
        }
        Vector2 now = Normalized;
        if (Bar is { } bar) Show(bar, now);
        if (now == _told) return;
        bool first = _told is null;
        _told = now;
        if (!first) Changed.Invoke(now);
    }

    private void Show(ScrollBar bar, Vector2 now)
    {
        Vector2 seen = Seen();
        float size = bar.Horizontal ? seen.X : seen.Y;
        if (HidesBar && bar.SceneObject.IsOn != size < 0.999f)
        {
            bar.SceneObject.IsOn = !bar.SceneObject.IsOn;
            MakeRoom(bar.SceneObject.IsOn ? BarRoom : 0);
        }
        bar.Follow(bar.Horizontal ? now.X : now.Y, size);
    }

    /// <summary>Without its bar a list has the same margin at both sides.</summary>
    private void MakeRoom(float bar)
    {
        if (BarRoom == 0) return;
        RectTransform own = SceneObject.Rect!;
        float even = own.AnchorMin.X == own.AnchorMax.X ? 0 : own.OffsetMin.X + own.OffsetMax.X;
        View.OffsetMax = View.OffsetMax with { X = -Math.Max(bar, Math.Clamp(even, 0, BarRoom)) };
    }

    private void Glide(float seconds)
    {
        if (seconds <= 0) return;
        if (Movement != Movement.Unrestricted && Excess() is var past && past != default)
        {
            Vector2 by = past * (1 - MathF.Pow(0.5f, seconds / HalfBack));
            MoveBy(-(Movement == Movement.Clamped || (past - by).LengthSquared() < 0.25f ? past : by));
            Velocity = default;
            return;
        }
        if (Velocity == default) return;
        MoveBy(Velocity * seconds * Ways);
        Velocity *= MathF.Pow(Slowing, seconds);
        if (Velocity.LengthSquared() < Standstill * Standstill) Velocity = default;
        if (Movement == Movement.Clamped) KeepInRoom();
    }
}
