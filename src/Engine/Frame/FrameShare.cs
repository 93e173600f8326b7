using System.Diagnostics;

namespace Varno.Engine;

/// <summary>Loads share the frames out among themselves, so that none stands still for a moment. Only where somebody watches: tours and tests see the same frames each time.</summary>
public static class FrameShare
{
    private const double MostMs = 3;

    private static long _began;
    private static bool _isTaken;

    static FrameShare() => Statics.OnReset(() => (IsKept, _began, _isTaken) = (false, 0, false));

    /// <summary>Makes loads take turns also without a window.</summary>
    public static bool IsKept { get; set; }

    /// <summary>Whether one more piece of a load may go on in this frame. One always may, however slow the machine is.</summary>
    public static bool HasRoom()
    {
        if (!IsKept && !GameWindow.IsPlayed) return true;
        bool isFirst = !_isTaken;
        _isTaken = true;
        return isFirst || Stopwatch.GetElapsedTime(_began).TotalMilliseconds < MostMs;
    }

    internal static void Begin() => (_began, _isTaken) = (Stopwatch.GetTimestamp(), false);
}
