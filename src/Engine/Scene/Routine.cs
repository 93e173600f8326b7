namespace Varno.Engine;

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
    internal void Resume(bool afterDrawing)
    {
        if (IsRunning && !_inStep && IsDue(afterDrawing)) RunToNextWait();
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
        _waitingSince = wait is Wait.AfterDrawing ? Routines.DrawnFrames : GameTime.Frame;
        if (wait is Wait.Time time) _due = (time.Real ? GameTime.RealNow : GameTime.Now) + time.Length;
    }

    /// <summary>Every wait gives at least one frame; only the end of the frame may come in the same one.</summary>
    private bool IsDue(bool afterDrawing)
    {
        if (afterDrawing) return _wait is Wait.AfterDrawing && _waitingSince != Routines.DrawnFrames;
        if (_waitingSince == GameTime.Frame) return false;
        return _wait switch
        {
            Wait.AfterDrawing => false,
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
        DrawnFrames = 0;
        SomeEnded = false;
    });

    /// <summary>How often the routines that wait for the end of a frame have been asked.</summary>
    public static int DrawnFrames { get; private set; }

    public static bool SomeEnded { get; set; }

    public static void Begin(Routine routine)
    {
        // Listed first, so that one which it starts itself comes later.
        Running.Add(routine);
        routine.RunToNextWait();
    }

    /// <summary>Resumes what is due; <paramref name="afterDrawing"/> for those that wait for the end of the frame.</summary>
    public static void Step(bool afterDrawing)
    {
        if (afterDrawing) DrawnFrames++;
        // What is started meanwhile has had its first part already.
        int count = Running.Count;
        for (int i = 0; i < count; i++) Running[i].Resume(afterDrawing);
        // A routine that waited for one started after it goes on in the same frame.
        while (SomeEnded && !afterDrawing)
        {
            SomeEnded = false;
            for (int i = 0; i < count; i++)
                if (Running[i].WaitsForRoutine) Running[i].Resume(false);
        }
        Running.RemoveAll(static r => !r.IsRunning);
    }
}
