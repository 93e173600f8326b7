using System.Numerics;

namespace Varno.Engine;

/// <summary>Where a canvas stands.</summary>
public enum CanvasSpace
{
    /// <summary>On the screen.</summary>
    Screen,
    /// <summary>In the world, seen by its cameras.</summary>
    World,
}

/// <summary>A sheet of the UI. Switched off, it is neither drawn nor hit, and goes on working.</summary>
public sealed class Canvas : Component
{
    internal static readonly List<Canvas> Roots = [];
    private static readonly Vector3 OfScreen = new(UiSpace.UnitsPerPoint);

    static Canvas() => Statics.OnReset(Roots.Clear);

    /// <summary>Where it stands.</summary>
    [TemplateField]
    public CanvasSpace Space
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsRoot) TakeScale();
        }
    }

    /// <summary>Higher ones cover lower ones; counts for topmost canvases only.</summary>
    [TemplateField]
    public int Order
    {
        get;
        set
        {
            field = value;
            Sort();
        }
    }

    /// <summary>Whether no canvas stands above it.</summary>
    internal bool IsRoot { get; private set; }

    internal static void Sort() => Roots.Sort(static (a, b) => a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.InstanceId.CompareTo(b.InstanceId));

    protected internal override void OnAttached()
    {
        if (SceneObject.Rect is not { } r) return;
        r.Canvas = this;
    }

    protected override void OnEnabled() => FindRoot();

    protected override void OnDisabled() => Roots.Remove(this);

    /// <summary>Finds out anew whether a canvas stands above it; a screen is often made first and hung up then.</summary>
    internal void FindRoot()
    {
        if (SceneObject.Rect is not { } r) return;
        bool root = r.Parent?.SceneObject.GetAbove<Canvas>(includeOff: true) is null;
        Roots.Remove(this);
        if (root && IsWorking)
        {
            Roots.Add(this);
            Sort();
        }
        if (root == IsRoot) return;
        IsRoot = root;
        TakeScale();
    }

    private void TakeScale()
    {
        RectTransform r = SceneObject.Rect!;
        if (IsRoot && Space == CanvasSpace.Screen) r.LocalScale = OfScreen;
        else if (r.LocalScale == OfScreen) r.LocalScale = Vector3.One;
        r.MarkLayout();
    }
}

/// <summary>Fades and switches everything on and below its object.</summary>
public sealed class CanvasGroup : Component
{
    /// <summary>0 only stops the drawing; hits go on.</summary>
    [TemplateField] public float Alpha { get; set; } = 1;
    /// <summary>Whether controls below it work.</summary>
    [TemplateField] public bool Interactable { get; set; } = true;
    /// <summary>Whether pointers find anything below it.</summary>
    [TemplateField] public bool BlocksRaycasts { get; set; } = true;
    /// <summary>Groups above don't count.</summary>
    [TemplateField] public bool IgnoreParents { get; set; }

    /// <summary>Whether the groups above an object let its controls work.</summary>
    internal static bool Allows(SceneObject o)
    {
        for (Transform? t = o.Transform; t is not null; t = t.Parent)
        {
            if (t is not RectTransform { CanvasGroup: { ComponentEnabled: true } g }) continue;
            if (!g.Interactable) return false;
            if (g.IgnoreParents) break;
        }
        return true;
    }

    protected internal override void OnAttached()
    {
        if (SceneObject.Rect is { } r) r.CanvasGroup = this;
    }
}

/// <summary>Shows only what lies inside its rectangle.</summary>
public sealed class Mask : Component
{
    /// <summary>Fades toward the edges. Of several such masks inside each other the innermost fades.</summary>
    [TemplateField] public bool Soft { get; set; }
    /// <summary>How far from the edge a soft mask begins to fade, in points.</summary>
    [TemplateField] public float Fade { get; set; } = 48;

    protected internal override void OnAttached()
    {
        if (SceneObject.Rect is { } r) r.Mask = this;
    }
}

/// <summary>Between world, screen and canvas. The UI measures 1920 by 1080 points on a 16:9 screen, and 100 units of its own world across.</summary>
public static class UiSpace
{
    /// <summary>Units of the UI's world for each point of a canvas.</summary>
    public const float UnitsPerPoint = 0.052083332f;
    /// <summary>The size that layouts are made for.</summary>
    public static readonly Vector2 Reference = new(1920, 1080);

    /// <summary>Pixels for each point. A screen of another shape shows more to the sides or above, never less.</summary>
    public static float PixelsPerPoint => Math.Min(Screen.Width / Reference.X, Screen.Height / Reference.Y);

    /// <summary>The canvas in points.</summary>
    public static Vector2 CanvasSize => new Vector2(Screen.Width, Screen.Height) / PixelsPerPoint;

    /// <summary>A point of the screen in the UI's world.</summary>
    public static Vector3 FromScreen(Vector2 screen) => new((screen - new Vector2(Screen.Width, Screen.Height) / 2) / PixelsPerPoint * UnitsPerPoint, 0);

    /// <summary>A point of the UI's world in pixels of the screen.</summary>
    public static Vector2 ToScreen(Vector3 ui) => new Vector2(ui.X, ui.Y) / UnitsPerPoint * PixelsPerPoint + new Vector2(Screen.Width, Screen.Height) / 2;

    internal static Matrix4x4 ToClip
    {
        get
        {
            Vector2 half = CanvasSize * UnitsPerPoint / 2;
            return Matrix4x4.CreateScale(1 / half.X, 1 / half.Y, 0);
        }
    }
}
