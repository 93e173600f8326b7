using static SDL.SDL3;

namespace Varno.Engine;

/// <summary>How many frames a second the window shows. Tours and games without a window run as fast as they can.</summary>
public static class FramePace
{
    private const int Usual = 60;
    private const double Hurry = 1.02;

    private static ulong _due;

    static FramePace() => Statics.OnReset(() => (TargetFrameRate, WaitsForScreen, _due) = (Usual, true, 0));

    /// <summary>Frames a second.</summary>
    public static int TargetFrameRate { get; set; } = Usual;

    /// <summary>Whether each picture waits until the screen begins anew. Otherwise it shows at once, and may be torn.</summary>
    public static bool WaitsForScreen { get; set { field = value; GameWindow.KeepStep(); } } = true;

    /// <summary>Pictures a second that the screen shows.</summary>
    public static int RefreshRate => GameWindow.RefreshRate is > 0 and int rate ? rate : Usual;

    /// <summary>Waits until the next frame is due. Where the graphics card has waited for the screen, little is left.</summary>
    internal static void Wait()
    {
        // At the screen's own rate the card keeps the time: two clocks that differ by a hair would leave a picture out now and then.
        double rate = WaitsForScreen && TargetFrameRate >= RefreshRate ? TargetFrameRate * Hurry : TargetFrameRate;
        ulong now = SDL_GetTicksNS();
        if (now < _due) SDL_DelayNS(_due - now);
        _due = Math.Max(_due, now) + (ulong)(1e9 / Math.Max(1, rate));
    }
}
