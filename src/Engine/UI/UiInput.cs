using System.Numerics;

namespace Varno.Engine;

/// <summary>Brings pointers to the UI: finds what lies under them and tells the nearest object above it that listens.</summary>
public static class UiInput
{
    /// <summary>A press that moves farther than this, in points, is a drag.</summary>
    private const float DragFrom = 12;
    /// <summary>So many seconds a click waits for something to go that came over its control after the press.</summary>
    private const double Patience = 1;

    /// <summary>What one pointer is doing.</summary>
    private sealed class Press
    {
        public Pointer Pointer;
        public Vector2 Start;
        /// <summary>What lies under it now.</summary>
        public SceneObject? Hit;
        /// <summary>Who was told of the press, who would get the click, and who the drag.</summary>
        public SceneObject? Pressed, Clicked, Dragged;
        public bool IsDown, IsDragging, IsLed;
        public readonly List<SceneObject> Over = [];
    }

    private static readonly Dictionary<int, Press> Presses = [];
    private static readonly List<SceneObject> Chain = [];
    private static SceneObject? _selected;
    private static (SceneObject Clicked, Press Press, double Until)? _late;

    static UiInput() => Statics.OnReset(() => { Presses.Clear(); Chain.Clear(); _selected = null; _late = null; (Enabled, HoldsClicks) = (true, false); });

    /// <summary>Off, pointers do nothing at all, and what they held is let go.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>While it is on, clicks wait: something loads that comes in a blink.</summary>
    public static bool HoldsClicks { get; set; }

    /// <summary>The control that was used last; it gets what is typed.</summary>
    public static SceneObject? Selected
    {
        get => EngineObject.Exists(_selected) ? _selected : null;
        set
        {
            if (ReferenceEquals(_selected, value)) return;
            SceneObject? before = Selected;
            _selected = value;
            before?.Get<Selectable>()?.TellSelected(false);
            value?.Get<Selectable>()?.TellSelected(true);
        }
    }

    /// <summary>The topmost thing of the UI at a point of the screen.</summary>
    public static SceneObject? HitTest(Vector2 screen)
    {
        Vector3 world = UiSpace.FromScreen(screen);
        for (int i = Canvas.Roots.Count - 1; i >= 0; i--)
            if (Canvas.Roots[i] is { Space: CanvasSpace.Screen } c && Find(c.SceneObject.Rect!, world, true) is { } hit) return hit;
        return null;
    }

    private static SceneObject? Find(RectTransform r, Vector3 world, bool open)
    {
        if (r.Canvas is { ComponentEnabled: false }) return null;
        if (r.CanvasGroup is { ComponentEnabled: true } g) open = g.BlocksRaycasts && (open || g.IgnoreParents);
        if (r.Mask is { ComponentEnabled: true } && !Contains(r, world, out _)) return null;
        for (int i = r.ChildCount - 1; i >= 0; i--)
            if (r.Child(i) is RectTransform { SceneObject.IsOn: true, IsRemoved: false } child && Find(child, world, open) is { } hit) return hit;
        return open && r.Graphic is { IsWorking: true, RaycastTarget: true } graphic && Contains(r, world, out Vector2 local) && graphic.IsHit(local) ? r.SceneObject : null;
    }

    private static bool Contains(RectTransform r, Vector3 world, out Vector2 local)
    {
        local = default;
        Vector3 scale = r.WorldScale;
        if (scale.X == 0 || scale.Y == 0) return false;               // screens open from nothing
        Vector3 p = r.ToLocal(world);
        local = new(p.X, p.Y);
        return r.Rect.Contains(local);
    }

    internal static void Step()
    {
        if (!Enabled)
        {
            foreach (Press press in Presses.Values) LetGo(press);
            Presses.Clear();
            _late = null;
            return;
        }
        if (_late is { } late)
        {
            if (GameTime.RealNow > late.Until) _late = null;
            else if (TakesClick(late.Clicked, HitTest(late.Press.Pointer.Position)))
            {
                _late = null;
                TellClick(late.Clicked, late.Press);
            }
        }
        for (int i = 0; i < Pointers.All.Count; i++) Step(Pointers.All[i]);
    }

    private static void Step(in Pointer p)
    {
        if (!Presses.TryGetValue(p.Id, out Press? press)) Presses[p.Id] = press = new();
        press.Pointer = p;
        // A finger that has left the screen is nowhere; the mouse always is somewhere.
        press.Hit = p.Id == 0 || p.Down || p.Released ? HitTest(p.Position) : null;
        Hover(press);
        if (p.Pressed) Begin(press);
        if (press.IsDown && !press.IsDragging && Vector2.Distance(p.Position, press.Start) > DragFrom * UiSpace.PixelsPerPoint) BeginDrag(press);
        if (press.IsDragging && p.Delta != Vector2.Zero) Tell<IDrag>(press.Dragged, press, static (h, e) => h.OnDrag(e));
        if (p.Released && press.IsDown)
        {
            SceneObject? clicked = press.Clicked;
            Release(press);
            if (clicked is not null) Click(clicked, press);
        }
        if (p.Id == 0 && Pointers.Wheel != 0) Turn(Nearest<IWheel>(press.Hit));
    }

    private static bool TakesClick(SceneObject clicked, SceneObject? hit) => !HoldsClicks && ReferenceEquals(Nearest<IPointerClick>(hit), clicked);

    private static void TellClick(SceneObject clicked, Press press) => Tell<IPointerClick>(clicked, press, static (h, e) => h.OnPointerClick(e));

    /// <summary>A cover that came since the press takes no click away: it arrives as soon as that has gone, unless the player presses something else first.</summary>
    private static void Click(SceneObject clicked, Press press)
    {
        _late = null;
        if (TakesClick(clicked, press.Hit)) TellClick(clicked, press);
        else if (EngineObject.Exists(clicked) && Contains(clicked.Rect!, UiSpace.FromScreen(press.Pointer.Position), out _))
            _late = (clicked, new() { Pointer = press.Pointer, Start = press.Start, Hit = clicked }, GameTime.RealNow + Patience);
    }

    /// <summary>A control that goes off may come back as something else: a list uses its cells again.</summary>
    internal static void ForgetLate(SceneObject control)
    {
        if (ReferenceEquals(_late?.Clicked, control)) _late = null;
    }

    /// <summary>Whether a pointer has come to a control and not left it.</summary>
    internal static bool IsOver(SceneObject control)
    {
        foreach (Press press in Presses.Values)
            if (press.Over.Contains(control)) return true;
        return false;
    }

    private static void Begin(Press press)
    {
        (press.Start, press.IsDown, press.IsDragging) = (press.Pointer.Position, true, false);
        press.Clicked = Nearest<IPointerClick>(press.Hit);
        // Whoever presses the cover because nothing happens yet still means what lies below.
        if (press.Clicked is not null || _late is { } late && !(EngineObject.Exists(late.Clicked) && Contains(late.Clicked.Rect!, UiSpace.FromScreen(press.Start), out _))) _late = null;
        press.Pressed = Nearest<IPointerDown>(press.Hit) ?? press.Clicked;
        press.Dragged = Nearest<IDrag>(press.Hit) ?? Nearest<IBeginDrag>(press.Hit);
        press.Dragged?.Get<ScrollView>()?.Hold();
        Selected = Nearest<Selectable>(press.Hit);
        Tell<IPointerDown>(press.Pressed, press, static (h, e) => h.OnPointerDown(e));
    }

    private static void BeginDrag(Press press)
    {
        // With nobody to follow the pointer, a hand that slips on a button still clicks it.
        if (press.Dragged is null) return;
        press.IsDragging = true;
        // A list that is dragged by one of its buttons scrolls, and the button is not clicked.
        if (!ReferenceEquals(press.Dragged, press.Pressed))
        {
            Tell<IPointerUp>(press.Pressed, press, static (h, e) => h.OnPointerUp(e));
            (press.Pressed, press.Clicked) = (null, null);
        }
        Tell<IBeginDrag>(press.Dragged, press, static (h, e) => h.OnBeginDrag(e));
    }

    private static void Release(Press press)
    {
        (SceneObject? pressed, SceneObject? dragged, bool dragging) = (press.Pressed, press.Dragged, press.IsDragging);
        (press.Pressed, press.Clicked, press.Dragged, press.IsDown, press.IsDragging) = (null, null, null, false, false);
        Tell<IPointerUp>(pressed, press, static (h, e) => h.OnPointerUp(e));
        if (dragging) Tell<IEndDrag>(dragged, press, static (h, e) => h.OnEndDrag(e));
    }

    private static void LetGo(Press press)
    {
        if (press.IsDown) Release(press);
        press.Hit = null;
        Hover(press);
    }

    private static void Hover(Press press)
    {
        Chain.Clear();
        for (Transform? t = press.Hit?.Transform; t is not null; t = t.Parent) Chain.Add(t.SceneObject);
        for (int i = press.Over.Count - 1; i >= 0; i--)
        {
            SceneObject o = press.Over[i];
            if (Chain.Contains(o)) continue;
            press.Over.RemoveAt(i);
            Tell<IPointerExit>(o, press, static (h, e) => h.OnPointerExit(e));
        }
        // A hand has taken the mouse, or let go of it: the ring tells.
        if (press.IsLed != Pointers.IsLed)
        {
            press.IsLed = Pointers.IsLed;
            foreach (SceneObject o in press.Over) o.Get<Selectable>()?.Refresh();
        }
        for (int i = 0; i < Chain.Count; i++)
        {
            SceneObject o = Chain[i];
            if (press.Over.Contains(o)) continue;
            press.Over.Add(o);
            Tell<IPointerEnter>(o, press, static (h, e) => h.OnPointerEnter(e));
        }
    }

    /// <summary>Clicks a control without a pointer. Nothing happens where no pointer could reach it, because something lies over it or input rests.</summary>
    public static bool Click(Selectable control)
    {
        if (Free(control) is not { } at) return false;
        Click(control.SceneObject, new() { Pointer = new() { Position = at }, Start = at, Hit = control.SceneObject });
        return true;
    }

    /// <summary>Whether a pointer could press it now.</summary>
    public static bool CanClick(Selectable control) => Free(control) is not null;

    /// <summary>A place where nothing lies over a control, also over one that is moved and not clicked.</summary>
    public static Vector2? PlaceOf(Selectable control) => Free<Selectable>(control);

    /// <summary>Where a control or a list stands on the screen.</summary>
    public static Rect BoxOf(Component control) => BoxOf(control.SceneObject.Rect!);

    /// <summary>Where a part of a layout stands on the screen.</summary>
    public static Rect BoxOf(RectTransform part) => UiSystem.ScreenBox(part);

    private static Vector2? Free(Selectable control) => Free<IPointerClick>(control);

    private static Vector2? Free<T>(Selectable control) where T : class
    {
        if (!Enabled || !control.IsInteractable || control.SceneObject.Rect is not { } r) return null;
        Rect box = UiSystem.ScreenBox(r);
        // Something may stand on a large one that isn't part of it.
        foreach (Vector2 part in (ReadOnlySpan<Vector2>)[new(0.5f), new(0.5f, 0.04f), new(0.04f, 0.5f), new(0.96f, 0.5f)])
        {
            // Nothing covers what has left the screen, and yet no pointer comes there.
            Vector2 at = box.Min + box.Size * part;
            if (new Rect(0, 0, Screen.Width, Screen.Height).Contains(at) && ReferenceEquals(Nearest<T>(HitTest(at)), control.SceneObject)) return at;
        }
        return null;
    }

    /// <summary>Whether a click on a node would do something, where that is what the pointer hits. What waits behind a list isn't meant by a click on what stands in it.</summary>
    internal static bool Listens(SceneObject hit, Transform node)
    {
        if ((Nearest<IPointerClick>(hit) ?? Nearest<IPointerDown>(hit)) is not { } listener) return false;
        if (listener.Transform.IsBelow(node)) return true;
        for (Transform? t = node; t is not null && t != listener.Transform; t = t.Parent)
            if (t.SceneObject.Get<ScrollView>() is not null) return false;
        return true;
    }

    private static void Turn(SceneObject? o)
    {
        for (int i = 0; o is not null && i < o.Components.Count; i++)
            if (o.Components[i] is IWheel wheel && o.Components[i].IsWorking) wheel.OnWheel(Pointers.Wheel);
    }

    /// <summary>The first object from there upward with a component that listens; one that is switched off doesn't.</summary>
    private static SceneObject? Nearest<T>(SceneObject? from) where T : class
    {
        for (Transform? t = EngineObject.Exists(from) ? from.Transform : null; t is not null; t = t.Parent)
            foreach (Component c in t.SceneObject.Components)
                if (c is T && c.IsWorking) return t.SceneObject;
        return null;
    }

    private static void Tell<T>(SceneObject? o, Press press, Action<T, PointerEvent> call) where T : class
    {
        if (!EngineObject.Exists(o)) return;
        PointerEvent? e = null;
        for (int i = 0; i < o.Components.Count; i++)
        {
            if (o.Components[i] is not T handler || !o.Components[i].IsWorking) continue;
            e ??= new(press.Pointer.Id, press.Pointer.Position, press.Pointer.Delta, press.Start, press.Hit);
            try { call(handler, e); }
            catch (Exception x) { Log.Error($"{handler.GetType().Name}, a pointer event", x); }
        }
    }
}
