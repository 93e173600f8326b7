namespace Varno.Game;

/// <summary>The game's log: only errors are kept.</summary>
public static class Debug
{
    public static void LogError(object? message) => Varno.Engine.Log.Error(message?.ToString() ?? "");

    [System.Diagnostics.Conditional("DEBUG")]
    public static void Log(object? message) => Varno.Engine.Log.Info(message?.ToString() ?? "");

    [System.Diagnostics.Conditional("DEBUG")]
    public static void LogWarning(object? message) => Varno.Engine.Log.Warn(message?.ToString() ?? "");
}
