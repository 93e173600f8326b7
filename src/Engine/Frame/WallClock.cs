namespace Varno.Engine;

/// <summary>Date and time of day. With frame times given by the caller it runs with them; tests may set it.</summary>
public static class WallClock
{
    private static DateTime _start;
    private static double _startSeconds;

    static WallClock()
    {
        // The frame clock begins at 0 again too, sooner or later than this.
        Statics.OnReset(() => (_start, _startSeconds) = (DateTime.UtcNow, 0));
        Set(DateTime.UtcNow);
    }

    /// <summary>Universal time.</summary>
    public static DateTime UtcNow => _start.AddSeconds(GameTime.RealNow - _startSeconds);
    /// <summary>Time in the zone of this machine.</summary>
    public static DateTime Now => UtcNow.ToLocalTime();
    /// <summary>Seconds since 1970.</summary>
    public static long UnixSeconds => new DateTimeOffset(UtcNow).ToUnixTimeSeconds();

    /// <summary>A running count for measuring short times, also on other threads; it moves within a frame.</summary>
    public static double Milliseconds => System.Diagnostics.Stopwatch.GetTimestamp() * 1000.0 / System.Diagnostics.Stopwatch.Frequency;

    /// <summary>Sets universal time from this frame on.</summary>
    public static void Set(DateTime utc)
    {
        _start = DateTime.SpecifyKind(utc, DateTimeKind.Utc);
        _startSeconds = GameTime.RealNow;
    }
}
