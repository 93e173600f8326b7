using System.Diagnostics;

namespace Varno.Engine;

/// <summary>Loads share the frames out among themselves, so that none stands still for a moment. Only where somebody watches: tours and tests see the same frames each time.</summary>
public static class FrameShare
{
    private const double MostMs = 5;

    private static long _began;

    static FrameShare() => Statics.OnReset(() => (IsKept, _began) = (false, 0));

    /// <summary>Makes loads take turns also without a window.</summary>
    public static bool IsKept { get; set; }

    /// <summary>Whether this frame has done enough: what can wait goes on in the next one.</summary>
    public static bool IsSpent => (IsKept || GameWindow.IsPlayed) && Stopwatch.GetElapsedTime(_began).TotalMilliseconds > MostMs;

    internal static void Begin() => _began = Stopwatch.GetTimestamp();
}
