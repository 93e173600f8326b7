using System.Diagnostics;

namespace Varno.Engine;

/// <summary>Counts what the game waits for from outside. With frame times given by the caller, a frame doesn't end while any of it is open, so that tests see the same frames each time.</summary>
public static class OpenWork
{
    private static readonly object Gate = new();
    [OutlivesReset("other threads still end what they began")]
    private static int _open, _round;

    static OpenWork() => Statics.OnReset(() => (Patience, Waited) = (TimeSpan.FromSeconds(20), TimeSpan.Zero));

    /// <summary>What takes longer than this in real time holds no further frame: it is left to the game's own time-outs.</summary>
    internal static TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(20);

    /// <summary>Whether frames wait for open work. Where they don't, other threads keep real time.</summary>
    public static bool HoldsFrames => !GameWindow.IsPlayed;

    /// <summary>How long frames have waited so far: time that isn't their own.</summary>
    public static TimeSpan Waited { get; private set; }

    /// <summary>Begins a piece of work; disposing ends it, on any thread.</summary>
    public static IDisposable Begin()
    {
        lock (Gate)
        {
            _open++;
            return new Piece(_round);
        }
    }

    internal static void WaitUntilDone()
    {
        if (Volatile.Read(ref _open) == 0) return;
        long from = Stopwatch.GetTimestamp();
        lock (Gate)
            for (DateTime end = DateTime.UtcNow + Patience; _open > 0;)
            {
                TimeSpan left = end - DateTime.UtcNow;
                if (left > TimeSpan.Zero && Monitor.Wait(Gate, left)) continue;
                _open = 0;
                _round++;
            }
        Waited += Stopwatch.GetElapsedTime(from);
    }

    private sealed class Piece(int round) : IDisposable
    {
        private int _ended;

        public void Dispose()
        {
            if (Interlocked.Exchange(ref _ended, 1) != 0) return;
            lock (Gate)
            {
                if (round == _round) _open--;
                Monitor.PulseAll(Gate);
            }
        }
    }
}
