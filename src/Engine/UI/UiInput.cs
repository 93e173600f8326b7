using System.Numerics;

namespace Varno.Engine;

/// <summary>Brings pointers to the UI: finds what lies under them and tells the nearest object above it that listens.</summary>
public static class UiInput
{
    /// <summary>A press that moves farther than this, in points, is a drag.</summary>
    private const float DragFrom = 12;

    private sealed class Press
    {
        public Vector2 Start;
        public SceneObject? Hit, Pressed, Dragged;
        public bool IsDown, IsDragging;
        public readonly List<SceneObject> Over = [];
    }

    private static readonly Dictionary<int, Press> Presses = [];
    private static readonly List<SceneObject> Chain = [];
    private static SceneObject? _selected;

    static UiInput() => Statics.OnReset(() => { Presses.Clear(); _selected = null; Enabled = true; });

    /// <summary>Off, pointers do nothing at all.</summary>
    public static bool Enabled { get; set; } = true;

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

    /// <summary>Whether a pointer is over the UI.</summary>
    public static bool IsOverUi(int pointer) => Presses.TryGetValue(pointer, out Press? p) && p.Hit is not null;

    /// <summary>The topmost thing of the UI at a point of the screen.</summary>
    public static SceneObject? HitTest(Vector2 screen)
    {
        for (int i = Canvas.Roots.Count - 1; i >= 0; i--)
            if (Canvas.Roots[i] is { Space: CanvasSpace.Screen } c && Find(c.SceneObject.Rect!, screen, UiSpace.FromScreen(screen)) is { } hit) return hit;
        return null;
    }

    private static SceneObject? Find(RectTransform r, Vector2 screen, Vector3 world)
    {
        if (r.Canvas is { ComponentEnabled: false } || r.CanvasGroup is { ComponentEnabled: true, BlocksRaycasts: false }) return null;
        if (r.Mask is { ComponentEnabled: true } && !Contains(r, world, out _)) return null;
        for (int i = r.ChildCount - 1; i >= 0; i--)
            if (r.Child(i) is RectTransform { SceneObject.IsOn: true, IsRemoved: false } child && Find(child, screen, world) is { } hit) return hit;
        return r.Graphic is { IsWorking: true, RaycastTarget: true } g && Contains(r, world, out Vector2 local) && g.IsHit(local) ? r.SceneObject : null;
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
            if (Presses.Count > 0) Presses.Clear();
            return;
        }
        foreach (Pointer p in Pointers.All) Step(p);
    }

    private static void Step(in Pointer p)
    {
        if (!Presses.TryGetValue(p.Id, out Press? press)) Presses[p.Id] = press = new();
        press.Hit = HitTest(p.Position);
        Hover(press, p);
        if (p.Pressed)
        {
            (press.Start, press.IsDown, press.IsDragging, press.Dragged) = (p.Position, true, false, null);
            press.Pressed = Nearest<IPointerDown>(press.Hit) ?? Nearest<IPointerClick>(press.Hit);
            Selected = Nearest<Selectable>(press.Hit);
            Tell<IPointerDown>(press.Pressed, p, press, static (h, e) => h.OnPointerDown(e));
        }
        if (press.IsDown && !press.IsDragging && Vector2.Distance(p.Position, press.Start) > DragFrom * UiSpace.PixelsPerPoint) BeginDrag(press, p);
        if (press.IsDragging && p.Delta != Vector2.Zero) Tell<IDrag>(press.Dragged, p, press, static (h, e) => h.OnDrag(e));
        if (p.Released && press.IsDown)
        {
            press.IsDown = false;
            SceneObject? pressed = press.Pressed;
            press.Pressed = null;
            Tell<IPointerUp>(pressed, p, press, static (h, e) => h.OnPointerUp(e));
            if (press.IsDragging) Tell<IEndDrag>(press.Dragged, p, press, static (h, e) => h.OnEndDrag(e));
            else if (Nearest<IPointerClick>(press.Hit) is { } clicked && (ReferenceEquals(clicked, pressed) || pressed is null))
                Tell<IPointerClick>(clicked, p, press, static (h, e) => h.OnPointerClick(e));
            (press.IsDragging, press.Dragged) = (false, null);
        }
        if (p.Id == 0 && Pointers.Wheel != 0 && Nearest<IWheel>(press.Hit) is { } turned)
            foreach (Component c in turned.Components.ToArray())
                if (c is IWheel wheel) wheel.OnWheel(Pointers.Wheel);
    }

    private static void BeginDrag(Press press, in Pointer p)
    {
        press.Dragged = Nearest<IDrag>(press.Hit ?? press.Pressed) ?? Nearest<IBeginDrag>(press.Hit ?? press.Pressed);
        press.Dragged ??= Nearest<IDrag>(press.Pressed);
        press.IsDragging = true;
        // A list that is dragged by one of its buttons scrolls, and the button is not clicked.
        if (press.Dragged is not null && !ReferenceEquals(press.Dragged, press.Pressed))
        {
            Tell<IPointerUp>(press.Pressed, p, press, static (h, e) => h.OnPointerUp(e));
            press.Pressed = null;
        }
        Tell<IBeginDrag>(press.Dragged, p, press, static (h, e) => h.OnBeginDrag(e));
    }

    private static void Hover(Press press, in Pointer p)
    {
        Chain.Clear();
        for (Transform? t = press.Hit?.Transform; t is not null; t = t.Parent) Chain.Add(t.SceneObject);
        for (int i = press.Over.Count - 1; i >= 0; i--)
        {
            SceneObject o = press.Over[i];
            if (Chain.Contains(o)) continue;
            press.Over.RemoveAt(i);
            Tell<IPointerExit>(o, p, press, static (h, e) => h.OnPointerExit(e));
        }
        for (int i = 0; i < Chain.Count; i++)
        {
            SceneObject o = Chain[i];
            if (press.Over.Contains(o)) continue;
            press.Over.Add(o);
            Tell<IPointerEnter>(o, p, press, static (h, e) => h.OnPointerEnter(e));
        }
    }

    private static SceneObject? Nearest<T>(SceneObject? from) where T : class
    {
        for (Transform? t = EngineObject.Exists(from) ? from.Transform : null; t is not null; t = t.Parent)
            if (t.SceneObject.Get<T>() is not null) return t.SceneObject;
        return null;
    }

    private static void Tell<T>(SceneObject? o, in Pointer p, Press press, Action<T, PointerEvent> call) where T : class
    {
        if (!EngineObject.Exists(o)) return;
        PointerEvent? e = null;
        for (int i = 0; i < o.Components.Count; i++)
        {
            if (o.Components[i] is not T handler || !o.Components[i].IsWorking) continue;
            e ??= new(p.Id, p.Position, p.Delta, press.Start, press.Hit);
            try { call(handler, e); }
            catch (Exception x) { Log.Error($"{handler.GetType().Name}, a pointer event", x); }
        }
    }
}
