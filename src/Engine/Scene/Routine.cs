namespace Varno.Engine;

/// <summary>When routines go on.</summary>
internal enum Moment { Step, Frame, Drawn }

/// <summary>Steps that a component runs over many frames, up to one wait at a time.</summary>
public sealed class Routine
{
    internal static readonly Routine Finished = new(null, null) { _ended = true };

    private readonly Component? _owner;
    private readonly Stack<IEnumerator<Wait?>> _steps = new(1);
    private Wait? _wait;
    private double _due;
    private int _waitingSince;
    private bool _inStep, _ended;

    internal Routine(Component? owner, IEnumerator<Wait?>? steps)
    {
        _owner = owner;
        if (steps is not null) _steps.Push(steps);
    }

    /// <summary>False once the steps have ended, were stopped, or the owner's object was hidden or removed.</summary>
    public bool IsRunning => !_ended && _owner is { IsRemoved: false };

    /// <summary>Whether it waits for another routine, and so may go on as soon as one has ended.</summary>
    internal bool WaitsForRoutine => _wait is Wait.Ending;

    /// <summary>Ends it for good. A step that is running now still runs to its next wait.</summary>
    internal void End()
    {
        if (_ended) return;
        _ended = true;
        if (!_inStep) Release();
    }

    /// <summary>Goes on if its wait is over.</summary>
    internal void Resume(Moment moment)
    {
        if (IsRunning && !_inStep && IsDue(moment)) RunToNextWait();
    }

    internal void RunToNextWait()
    {
        _inStep = true;
        try
        {
            while (IsRunning && _steps.TryPeek(out IEnumerator<Wait?>? steps))
            {
                if (!steps.MoveNext()) _steps.Pop().Dispose();
                else if (steps.Current is Wait.Inner inner) _steps.Push(inner.Steps);
                else
                {
                    Begin(steps.Current);
                    return;
                }
            }
            _ended = true;
        }
        catch (Exception e)
        {
            _ended = true;
            Log.Error($"a routine of {_owner?.GetType().Name}", e);
        }
        finally
        {
            _inStep = false;
            if (_ended) Release();
        }
    }

    /// <summary>The deadline belongs to the routine, so that many may share one wait.</summary>
    private void Begin(Wait? wait)
    {
        _wait = wait;
        _waitingSince = Routines.Count(MomentOf(wait));
        if (wait is Wait.Time time) _due = (time.Real ? GameTime.RealNow : GameTime.Now) + time.Length;
    }

    private static Moment MomentOf(Wait? wait) => wait switch { Wait.AfterDrawing => Moment.Drawn, Wait.AfterStep => Moment.Step, _ => Moment.Frame };

    /// <summary>Every wait gives at least one frame; only the end of the frame, or a step, may come in the same one.</summary>
    private bool IsDue(Moment moment)
    {
        if (MomentOf(_wait) != moment || _waitingSince == Routines.Count(moment)) return false;
        return _wait switch
        {
            Wait.Time time => (time.Real ? GameTime.RealNow : GameTime.Now) >= _due,
            Wait.Condition condition => IsMet(condition),
            Wait.Ending other => !other.Routine.IsRunning,
            _ => true,
        };
    }

    private bool IsMet(Wait.Condition condition)
    {
        try { return condition.Done(); }
        catch (Exception e)
        {
            Log.Error($"a wait of {_owner?.GetType().Name}", e);
            End();
            return false;
        }
    }

    private void Release()
    {
        _wait = null;
        _owner?.Forget(this);
        Routines.SomeEnded = true;
        while (_steps.TryPop(out IEnumerator<Wait?>? steps))
            try { steps.Dispose(); }
            catch (Exception e) { Log.Error($"the end of a routine of {_owner?.GetType().Name}", e); }
    }
}

/// <summary>All running routines, in the order they were started.</summary>
internal static class Routines
{
    private static readonly List<Routine> Running = [];

    static Routines() => Statics.OnReset(() =>
    {
        Running.Clear();
        (_steps, _drawn) = (0, 0);
        SomeEnded = false;
    });

    private static int _steps, _drawn;

    /// <summary>How often that moment has come.</summary>
    public static int Count(Moment moment) => moment switch { Moment.Step => _steps, Moment.Drawn => _drawn, _ => GameTime.Frame };

    public static bool SomeEnded { get; set; }

    public static void Begin(Routine routine)
    {
        // Listed first, so that one which it starts itself comes later.
        Running.Add(routine);
        routine.RunToNextWait();
    }

    /// <summary>Resumes what is due at that moment.</summary>
    public static void Step(Moment moment)
    {
        if (moment == Moment.Step) _steps++;
        else if (moment == Moment.Drawn) _drawn++;
        // What is started meanwhile has had its first part already.
        int count = Running.Count;
        for (int i = 0; i < count; i++) Running[i].Resume(moment);
        // A routine that waited for one started after it goes on in the same frame.
        while (SomeEnded && moment == Moment.Frame)
        {
            SomeEnded = false;
            for (int i = 0; i < count; i++)
                if (Running[i].WaitsForRoutine) Running[i].Resume(moment);
        }
        Running.RemoveAll(static r => !r.IsRunning);
    }
}
