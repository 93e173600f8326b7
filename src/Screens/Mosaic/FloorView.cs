namespace Varno.Screens.Mosaic;

/// <summary>The window on the floor: it can be dragged once the floor is drawn larger than it. The wheel and two fingers make the floor larger and smaller.</summary>
public sealed class FloorView : ScrollView
{
    public override void OnWheel(float turn) => SceneObject.GetAbove<FloorFrame>()?.OnWheel(turn);
    public override void OnArrow(Vector2 way) => SceneObject.GetAbove<FloorFrame>()?.Move(way);
}

/// <summary>What lies around that window. Arrows tell where there is more of the floor, and one leads back to the crew once it is out of sight.</summary>
public sealed class FloorFrame : Component, IWheel
{
    /// <summary>How much larger than a whole tile the floor gets, and what a turn of the wheel does.</summary>
    private const float Most = 1.9f, WheelStep = 1.16f;
    /// <summary>What stays free around the floor, in points, while all of it is in view.</summary>
    private const float Margin = 12;
    private const float GlideTime = 0.45f, NearEdge = 60;

    [Bound] private FloorView view = null!;
    [Bound] private RectTransform ground = null!, tiles = null!;
    /// <summary>Left, right, above and below.</summary>
    [Bound] private SceneObject[] more = [];
    [Bound] private RectTransform crewWay = null!;

    private Vector2 _floor;
    private float _all = 1;

    private RectTransform Window => view.SceneObject.Rect!;
    private float Scale => tiles.LocalScale.X;
    /// <summary>How far the middle of the floor can go from the middle of the window.</summary>
    private Vector2 Room => (ground.Rect.Size - Window.Rect.Size) / 2;

    /// <summary>Two fingers are making it larger: they mean no tile.</summary>
    internal bool IsPinched { get; private set; }

    /// <summary>Where the crew stands on the floor.</summary>
    internal Func<Vector2> Crew { private get; set; } = () => default;

    protected override void OnCreated()
    {
        view.Content = ground;
        view.DragBegan.Add(() => Tweens.CancelOwner(this));
    }

    /// <summary>Shows all of a floor. One that is larger than the window is drawn smaller.</summary>
    internal void Begin(Vector2 floor)
    {
        _floor = floor;
        Vector2 room = Window.Rect.Size - new Vector2(Margin);
        _all = Math.Min(1, Math.Min(room.X / floor.X, room.Y / floor.Y));
        Resize(_all);
        ground.AnchoredPosition = default;
    }

    private void Resize(float scale)
    {
        tiles.LocalScale = new(scale, scale, 1);
        ground.SizeDelta = Vector2.Max(Window.Rect.Size, _floor * scale);
        // A hand that slips on a tile still means that tile where nothing can be moved.
        view.ComponentEnabled = scale > _all;
    }

    public void OnWheel(float turn) => Zoom(MathF.Pow(WheelStep, turn), Pointers.All[0].Position);

    /// <summary>Shows more of a floor that is larger than the window.</summary>
    internal void Move(Vector2 way)
    {
        Tweens.CancelOwner(this);
        view.Stop();
        ground.AnchoredPosition = Vector2.Clamp(ground.AnchoredPosition - way * Window.Rect.Size / 3, -Room, Room);
    }

    /// <summary>Whatever lies below the pointer stays there.</summary>
    private void Zoom(float by, Vector2 pointer)
    {
        float scale = Math.Clamp(Scale * by, _all, Most);
        if (scale == Scale) return;
        Tweens.CancelOwner(this);
        view.Stop();
        Vector2 held = tiles.ScreenToLocal(pointer), at = Window.ScreenToLocal(pointer) - Window.Rect.Center;
        Resize(scale);
        ground.AnchoredPosition = Place(held, at);
    }

    /// <summary>How the ground has to stand so that a point of the floor is at a place of the window, or as near as the edges let it.</summary>
    private Vector2 Place(Vector2 point, Vector2 at) => Vector2.Clamp(at - point * Scale, -Room, Room);

    /// <summary>Brings the crew back into view.</summary>
    public void GoToCrew()
    {
        view.Stop();
        Tweens.CancelOwner(this);
        Vector2 from = ground.AnchoredPosition, to = Place(Crew(), default);
        if (from != to) Tweens.Value(this, 0, 1, GlideTime, part => ground.AnchoredPosition = Vector2.Lerp(from, to, part)).With(Ease.CubicOut);
    }

    /// <summary>The crew has moved: the view follows if it comes near the edge.</summary>
    internal void Follow()
    {
        if (Beyond(NearEdge * Scale) != default) GoToCrew();
    }

    /// <summary>How far the crew stands past the window, or past so much less of it.</summary>
    private Vector2 Beyond(float margin)
    {
        Vector2 half = Vector2.Max(Window.Rect.Size / 2 - new Vector2(margin), default), at = ground.AnchoredPosition + Crew() * Scale;
        return at - Vector2.Clamp(at, -half, half);
    }

    protected override void OnFrame()
    {
        Pinch();
        Vector2 at = ground.AnchoredPosition, room = Room;
        (more[0].IsOn, more[1].IsOn, more[2].IsOn, more[3].IsOn) = (at.X < room.X - 1, at.X > 1 - room.X, at.Y > 1 - room.Y, at.Y < room.Y - 1);
        bool isAway = Beyond(0) != default;
        crewWay.SceneObject.IsOn = isAway;
        if (!isAway) return;
        Vector2 way = at + Crew() * Scale, edge = Window.Rect.Size / 2 - crewWay.Rect.Size;
        crewWay.AnchoredPosition = Vector2.Clamp(way, -edge, edge);
        crewWay.LocalEuler = new(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
    }

    private void Pinch()
    {
        int down = 0;
        for (int i = 0; i < Pointers.All.Count; i++)
            if (Pointers.All[i].Down) down++;
        if (down == 0) IsPinched = false;
        if (down != 2 || SceneObject.GetAbove<VarnoUIBase>() is not { IsVisible: true, IsLock: false }) return;
        Pointer[] fingers = [.. Pointers.All.Where(finger => finger.Down)];
        if (!fingers.All(IsInside)) return;
        IsPinched = true;
        float before = Vector2.Distance(fingers[0].Position - fingers[0].Delta, fingers[1].Position - fingers[1].Delta);
        if (before > 0) Zoom(Vector2.Distance(fingers[0].Position, fingers[1].Position) / before, (fingers[0].Position + fingers[1].Position) / 2);
    }

    private bool IsInside(Pointer finger) => Window.Rect.Contains(Window.ScreenToLocal(finger.Position));
}
