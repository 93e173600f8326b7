namespace Varno.Engine;

/// <summary>The native window; absent in tests.</summary>
internal static class GameWindow
{
    public static bool IsOpen => false;
    public static bool WantsToClose => false;
    public static void Open(EngineOptions options) { }
    public static void Close() { }
    /// <summary>Draws what all cameras and the UI show.</summary>
    public static void Draw() { }
}
