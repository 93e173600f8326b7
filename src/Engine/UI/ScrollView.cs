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
public class ScrollView : Component, IPointerDown, IBeginDrag, IDrag, IEndDrag, IWheel
{
    private const float Slowing = 0.135f, Back = 0.1f, WheelStep = 120;
    private protected bool IsDragging;
    private Vector2 _told = new(-1);

    /// <summary>What moves.</summary>
    [TemplateField] public RectTransform? Content { get; set; }
    /// <summary>What happens at the end.</summary>
    [TemplateField] public Movement Movement { get; set; } = Movement.Elastic;
    /// <summary>Moves sideways.</summary>
    [TemplateField] public bool Horizontal { get; set; }
    /// <summary>Moves up and down.</summary>
    [TemplateField] public bool Vertical { get; set; } = true;
    /// <summary>Shows and sets the place.</summary>
    [TemplateField] public ScrollBar? Bar { get; set; }
    /// <summary>Hides the bar when everything fits.</summary>
    [TemplateField] public bool HidesBar { get; set; } = true;

    /// <summary>Points a second.</summary>
    public Vector2 Velocity { get; set; }
    /// <summary>Raised with the new place when it has moved.</summary>
    public UiEvent<Vector2> Changed { get; } = new();
    /// <summary>Raised when the player takes hold of it.</summary>
    public UiEvent DragBegan { get; } = new();
    /// <summary>Raised when the player lets go.</summary>
    public UiEvent DragEnded { get; } = new();

    private protected RectTransform View => SceneObject.Rect!;

    /// <summary>From (0, 0), left and bottom, to (1, 1), right and top.</summary>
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
            Content.AnchoredPosition = new(Horizontal ? high.X - (high.X - low.X) * value.X : Content.AnchoredPosition.X, Vertical ? low.Y + (high.Y - low.Y) * (1 - value.Y) : Content.AnchoredPosition.Y);
            Velocity = default;
        }
    }

    /// <summary>Stands still.</summary>
    public virtual void Stop() => (Velocity, IsDragging) = (default, false);

    /// <summary>The places between which the content may stand: its upper left corner is the start.</summary>
    private (Vector2 Low, Vector2 High) Room()
    {
        Rect view = View.Rect, content = Content!.Rect;
        // Where the content stands now against the window, turned into places of its pivot.
        Vector2 at = Content.AnchoredPosition;
        Vector3 local = Content.LocalPosition;
        float left = local.X + content.X, top = local.Y + content.Top;
        float start = at.X + (view.X - left), end = start - Math.Max(0, content.Width - view.Width);
        float first = at.Y + (view.Top - top), last = first + Math.Max(0, content.Height - view.Height);
        return (new(end, first), new(start, last));
    }

    /// <summary>Moves the content; the base keeps it in its room.</summary>
    private protected virtual void MoveBy(Vector2 by) => Content!.AnchoredPosition += by;

    /// <summary>How far it stands past its room.</summary>
    private protected virtual Vector2 Excess()
    {
        (Vector2 low, Vector2 high) = Room();
        Vector2 at = Content!.AnchoredPosition;
        return at - Vector2.Clamp(at, low, high);
    }

    private protected virtual (float Value, float Size) BarPlace()
    {
        Rect view = View.Rect, content = Content!.Rect;
        return Vertical ? (1 - Normalized.Y, content.Height > 0 ? view.Height / content.Height : 1) : (Normalized.X, content.Width > 0 ? view.Width / content.Width : 1);
    }

    /// <inheritdoc/>
    public void OnPointerDown(PointerEvent e) => Velocity = default;

    /// <inheritdoc/>
    public void OnBeginDrag(PointerEvent e)
    {
        if (!ComponentEnabled) return;
        IsDragging = true;
        DragBegan.Invoke();
    }

    /// <inheritdoc/>
    public void OnDrag(PointerEvent e)
    {
        if (!IsDragging || Content is null) return;
        Vector2 by = e.Delta / UiSpace.PixelsPerPoint * new Vector2(Horizontal ? 1 : 0, Vertical ? 1 : 0);
        Vector2 past = Excess();
        if (Movement == Movement.Elastic)
            by *= new Vector2(Pull(past.X, View.Rect.Width), Pull(past.Y, View.Rect.Height));
        MoveBy(by);
        if (Movement == Movement.Clamped) MoveBy(-Excess());
        if (GameTime.RealDelta > 0) Velocity = Vector2.Lerp(Velocity, by / GameTime.RealDelta, 0.4f);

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
    public void OnWheel(float turn)
    {
        if (!ComponentEnabled || Content is null) return;
        Velocity = default;
        MoveBy(Vertical ? new(0, -turn * WheelStep) : new(turn * WheelStep, 0));
        MoveBy(-Excess());
    }

    protected override void OnCreated()
    {
        Bar?.Changed.Add(v =>
        {
            if (Vertical) Normalized = new(Normalized.X, 1 - v);
            else Normalized = new(v, Normalized.Y);
        });
    }

    protected override void OnLateFrame()
    {
        if (Content is null) return;
        if (!IsDragging) Glide(GameTime.RealDelta);
        (float value, float size) = BarPlace();
        if (Bar is { } bar)
        {
            if (HidesBar) bar.SceneObject.IsOn = size < 0.999f;
            bar.Follow(value, size);
        }
        Vector2 now = Normalized;
        if (now == _told) return;
        bool first = _told.X < 0;
        _told = now;
        if (!first) Changed.Invoke(now);
    }

    private void Glide(float seconds)
    {
        if (seconds <= 0) return;
        Vector2 past = Excess();
        if (past != default)
        {
            // Comes back quickly, ever slower toward the end.
            Vector2 by = Movement == Movement.Clamped ? past : past * (1 - MathF.Pow(0.5f, seconds / Back * 1.6f));
            if (MathF.Abs(past.X - by.X) < 0.5f && MathF.Abs(past.Y - by.Y) < 0.5f) by = past;
            if (Movement != Movement.Unrestricted)
            {
                MoveBy(-by);
                Velocity = default;
                return;
            }
        }
        if (Velocity == default) return;
        MoveBy(Velocity * seconds);
        Velocity *= MathF.Pow(Slowing, seconds);
        if (Velocity.LengthSquared() < 100) Velocity = default;
        if (Movement == Movement.Clamped) MoveBy(-Excess());
    }
}
