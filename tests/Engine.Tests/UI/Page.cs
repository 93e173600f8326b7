namespace Varno.Engine.Tests;

/// <summary>An empty canvas with a finger and a few words to fill it, in points from its lower left corner.</summary>
internal sealed class Page
{
    public Page()
    {
        Statics.Reset();
        Canvas = Box("Page", null, 0, 0, 100, 100);
        Canvas.SceneObject.Add<Canvas>();
        Frame();
    }

    public RectTransform Canvas { get; }

    /// <summary>A rectangle by its lower left corner and size.</summary>
    public static RectTransform Box(string name, RectTransform? parent, float x, float y, float width, float height)
    {
        var r = new RectTransform();
        var o = new SceneObject(name, r);
        if (parent is not null) r.SetParent(parent, keepWorld: false);
        (r.AnchorMin, r.AnchorMax, r.SizeDelta) = (Vector2.Zero, Vector2.Zero, new(width, height));
        r.AnchoredPosition = new(x + width / 2, y + height / 2);
        return o.Rect!;
    }

    public T Put<T>(float x, float y, float width, float height, RectTransform? parent = null, string name = "") where T : Component, new()
    {
        SceneObject o = Box(name.Length > 0 ? name : typeof(T).Name, parent ?? Canvas, x, y, width, height).SceneObject;
        if (!typeof(T).IsAssignableTo(typeof(Graphic))) o.Add<HitArea>();
        return o.Add<T>();
    }

    public static void Frame(int count = 1)
    {
        for (int i = 0; i < count; i++) EngineHost.RunFrame(1 / 60f);
    }

    /// <summary>Moves a finger; the screen has as many pixels as the canvas has points.</summary>
    public static void Touch(float x, float y, bool down = true, int finger = 0)
    {
        Pointers.Feed(finger, new(x, y), down);
        Frame();
    }

    public static void Click(float x, float y)
    {
        Touch(x, y);
        Touch(x, y, down: false);
    }

    public static void Drag(float x, float y, float x2, float y2, int steps = 8)
    {
        Touch(x, y);
        for (int i = 1; i <= steps; i++) Touch(x + (x2 - x) * i / steps, y + (y2 - y) * i / steps);
        Touch(x2, y2, down: false);
    }
}
