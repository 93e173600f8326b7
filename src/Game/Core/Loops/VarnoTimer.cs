namespace Varno.Game;

/// <summary>What a timer counts in. A frame is always a sixtieth of a second.</summary>
public enum TimerMode { MILLISECOND, FRAME, TICKS }

/// <summary>A stopwatch that stands still while the game does, and heeds no slow motion. Its pause has levels, because the battle's pause and its owner's may overlap.</summary>
public sealed class VarnoTimer
{
    private const long Frequency = TimeSpan.TicksPerSecond, Millisecond = Frequency / 1000;
    /// <summary>What is lost where a time is cut into whole ticks, also by each pause, must not cost a frame.</summary>
    private const long Lost = 100;
    private const float FPS = 60;

    private long _kept, _since, _offset;
    private int _pause;
    private bool _started, _runs;
    private TimerMode _mode = TimerMode.FRAME;

    private static long Now => (long)(GameTime.Played * Frequency);
    private long Elapsed => _kept + (_runs ? Now - _since : 0);

    /// <summary>The manager lends them: one of its own would go on in a pause.</summary>
    internal VarnoTimer() { }

    public void InitTimer(TimerMode mode)
    {
        TimerReset();
        _mode = mode;
    }

    /// <summary>Counts from 0; a paused timer loses one level of its pause instead, and goes on when it was the last.</summary>
    public void TimerStart()
    {
        if (_pause == 0) TimerStop();
        else if (--_pause > 0) return;
        Run();
    }

    public void TimerPause()
    {
        if (!IsStarted()) return;
        _pause++;
        (_kept, _runs) = (Elapsed, false);
    }

    public void TimerResume()
    {
        if (!IsStarted() || _pause > 0 && --_pause > 0) return;
        Run();
    }

    /// <summary>Back to 0. A pause stays.</summary>
    public void TimerStop() => (_kept, _offset, _started, _runs) = (0, 0, false, false);

    public void TimerReset()
    {
        TimerStop();
        _pause = 0;
    }

    private void Run()
    {
        if (!_runs) (_since, _started, _runs) = (Now, true, true);
    }

    /// <summary>Whether it runs or is paused.</summary>
    public bool IsStarted() => _started;
    public bool IsPaused() => _pause > 0;

    public void SetMillisecondsOffset(long milliseconds) => _offset = milliseconds * Millisecond;

    public long GetMillisecond() => (Elapsed + _offset + Lost) / Millisecond;

    /// <summary>The time in a unit, or else in the timer's own.</summary>
    public long GetTicks(TimerMode? mode = null) => (mode ?? _mode) switch
    {
        TimerMode.MILLISECOND => GetMillisecond(),
        TimerMode.FRAME => (long)((Elapsed + _offset + Lost) / (Frequency / FPS)),
        _ => Elapsed + _offset,
    };
}

/// <summary>Lends timers out, and pauses all of them with the battle.</summary>
public static class VarnoTimerManager
{
    private const int _maxTimerUsed = 400;

    private static readonly List<VarnoTimer> RunningTimerList = [], StaticTimerList = [];
    private static readonly Queue<VarnoTimer> IdleTimerQueue = new(_maxTimerUsed);
    /// <summary>Seconds that pauses have taken, and when the present one began.</summary>
    private static double _paused;
    private static double? _since;

    /// <summary>Seconds of play, at whatever speed: a pause takes none.</summary>
    public static double Now => (_since ?? GameTime.Played) - _paused;

    static VarnoTimerManager()
    {
        Fill();
        Statics.OnReset(() =>
        {
            RunningTimerList.Clear();
            StaticTimerList.Clear();
            IdleTimerQueue.Clear();
            (_paused, _since) = (0, null);
            Fill();
        });
    }

    private static void Fill()
    {
        for (int i = 0; i < _maxTimerUsed; i++) IdleTimerQueue.Enqueue(new());
    }

    /// <summary>One until it is returned, or until the scene changes.</summary>
    public static VarnoTimer GetTimer(TimerMode mode) => Take(IdleTimerQueue.TryDequeue(out VarnoTimer? idle) ? idle : new(), mode, RunningTimerList);

    /// <summary>One that outlives scenes.</summary>
    public static VarnoTimer GetStaticTimer(TimerMode mode) => Take(new(), mode, StaticTimerList);

    private static VarnoTimer Take(VarnoTimer timer, TimerMode mode, List<VarnoTimer> list)
    {
        list.Add(timer);
        timer.InitTimer(mode);
        return timer;
    }

    /// <summary>What a scene change has taken back already may serve somebody else: only a lent timer is returned.</summary>
    public static void ReturnTimer(VarnoTimer timer)
    {
        if (!RunningTimerList.Remove(timer)) return;
        timer.TimerReset();
        IdleTimerQueue.Enqueue(timer);
    }

    public static void ReturnAll()
    {
        foreach (VarnoTimer timer in RunningTimerList)
        {
            timer.TimerReset();
            IdleTimerQueue.Enqueue(timer);
        }
        RunningTimerList.Clear();
    }

    public static void PauseAll()
    {
        _since ??= GameTime.Played;
        foreach (VarnoTimer timer in RunningTimerList) timer.TimerPause();
        foreach (VarnoTimer timer in StaticTimerList) timer.TimerPause();
    }

    public static void ResumeAll()
    {
        _paused += GameTime.Played - (_since ?? GameTime.Played);
        _since = null;
        foreach (VarnoTimer timer in RunningTimerList) timer.TimerResume();
        foreach (VarnoTimer timer in StaticTimerList) timer.TimerResume();
    }
}
