using Raylib_cs;

namespace Varno.Engine;

/// <summary>How many frames a second the game draws.</summary>
public static class FramePace
{
    private const int Usual = 60;

    static FramePace() => Statics.OnReset(() => (TargetFrameRate, VSyncCount) = (Usual, 0));

    /// <summary>Frames a second; -1 takes the screen's own rate.</summary>
    public static int TargetFrameRate { get; set { field = value; Apply(); } } = Usual;

    /// <summary>Above 0 every so many pictures of the screen show a new frame, and the target doesn't count.</summary>
    public static int VSyncCount { get; set { field = value; Apply(); } }

    /// <summary>Pictures a second that the screen shows.</summary>
    public static int RefreshRate => GameWindow.IsOpen && Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor()) is > 0 and int rate ? rate : Usual;

    internal static void Apply()
    {
        if (GameWindow.IsOpen && EngineHost.Options.FrameTime == 0) Raylib.SetTargetFPS(VSyncCount > 0 ? RefreshRate / VSyncCount : TargetFrameRate > 0 ? TargetFrameRate : RefreshRate);
    }
}
