namespace Varno.Engine;

/// <summary>Lays out and draws all canvases.</summary>
internal static class UiSystem
{
    /// <summary>The screen's canvases, lowest first; the window calls it after the cameras.</summary>
    public static void Draw() { }

    /// <summary>The canvases that stand in the world, for one camera.</summary>
    public static void DrawWorld(Camera camera) { }
}
