namespace Varno.Engine;

/// <summary>Whether the screen goes dark while nobody touches anything.</summary>
public static class ScreenSleep
{
    /// <summary>The desktop decides.</summary>
    public const int BySystem = -2;
    /// <summary>It stays lit.</summary>
    public const int Never = -1;

    private const double Reminder = 30;
    private static double _last;

    static ScreenSleep() => Statics.OnReset(() => (Timeout, _last) = (BySystem, double.NegativeInfinity));

    /// <summary><see cref="BySystem"/> or <see cref="Never"/>.</summary>
    public static int Timeout { get; set; } = BySystem;

    /// <summary>Desktops count the seconds since the last touch; now and then they are told of one.</summary>
    internal static void Step()
    {
        if (Timeout != Never || GameTime.RealNow - _last < Reminder) return;
        _last = GameTime.RealNow;
        DesktopProgram.Run("xdg-screensaver", "reset");
    }
}
