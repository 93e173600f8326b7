namespace Varno.Engine;

/// <summary>Steps that a component runs over many frames, up to one wait at a time.</summary>
public sealed class Routine
{
    internal static readonly Routine Finished = new(null, null) { IsRunning = false };

    private readonly Component? _owner;
    private readonly Stack<IEnumerator<Wait?>> _steps = new(1);
    private Wait? _wait;
    private double _due;
    private int _waitingSince;
    private bool _inStep;

    internal Routine(Component? owner, IEnumerator<Wait?>? steps)
    {
        _owner = owner;
        if (steps is not null) _steps.Push(steps);
    }

    /// <summary>False once the steps have ended, were stopped, or the owner's object was hidden or removed.</summary>
    public bool IsRunning { get; private set; } = true;

    /// <summary>Ends it for good. A step that is running now still runs to its next wait.</summary>
    internal void End()
    {
        if (!IsRunning) return;
        IsRunning = false;
        if (!_inStep) Release();
    }

    /// <summary>Goes on if its wait is over. Tells whether it did.</summary>
    internal bool Resume(bool afterDrawing)
    {
        if (!IsRunning || _inStep || !IsDue(afterDrawing)) return false;
        RunToNextWait();
        return true;
    }

    internal void RunToNextWait()
    {
        _inStep = true;
        try
        {
            while (_steps.TryPeek(out IEnumerator<Wait?>? steps))
            {
                if (!steps.MoveNext())
                {
                    _steps.Pop().Dispose();
                    if (!IsRunning) break;
                    continue;
                }
                if (!IsRunning) break;
                if (steps.Current is Wait.Inner inner)
                {
                    _steps.Push(inner.Steps);
                    continue;
                }
                Begin(steps.Current);
                return;
            }
            IsRunning = false;
        }
        catch (Exception e)
        {
            IsRunning = false;
            Log.Error($"a routine of {_owner?.GetType().Name}", e);
        }
        finally
        {
            _inStep = false;
            if (!IsRunning)
            {
                Release();
                _owner?.Forget(this);
            }
        }
    }

    private void Begin(Wait? wait)
    {
        _wait = wait;
        _waitingSince = Routines.Turn;
        if (wait is Wait.Time time) _due = (time.Real ? GameTime.RealNow : GameTime.Now) + time.Length;
    }

    /// <summary>A wait never ends in the turn in which it began, so every wait gives at least one frame.</summary>
    private bool IsDue(bool afterDrawing)
    {
        if (_waitingSince == Routines.Turn || afterDrawing != _wait is Wait.AfterDrawing) return false;
        return _wait switch
        {
            Wait.Time time => (time.Real ? GameTime.RealNow : GameTime.Now) >= _due,
            Wait.Condition condition => condition.Done(),
            _ => true,
        };
    }

    private void Release()
    {
        while (_steps.TryPop(out IEnumerator<Wait?>? steps)) steps.Dispose();
        _wait = null;
    }
}

/// <summary>All running routines, in the order they were started.</summary>
internal static class Routines
{
    private static readonly List<Routine> Running = [];

    static Routines() => Statics.OnReset(Running.Clear);

    /// <summary>Counts the moments at which routines go on: twice a frame.</summary>
    public static int Turn { get; private set; }

    public static void Begin(Routine routine)
    {
        routine.RunToNextWait();
        if (routine.IsRunning) Running.Add(routine);
    }

    /// <summary>Resumes what is due; <paramref name="afterDrawing"/> for those that wait for the end of the frame.</summary>
    public static void Step(bool afterDrawing)
    {
        Turn++;
        int count = Running.Count, kept = 0;
        bool progress = false;
        for (int i = 0; i < count; i++)
            progress |= Running[i].Resume(afterDrawing);
        // A routine that waited for one started after it goes on in the same frame.
        while (progress && !afterDrawing)
        {
            progress = false;
            for (int i = 0; i < count; i++) progress |= Running[i].Resume(false);
        }
        for (int i = 0; i < Running.Count; i++)
            if (Running[i].IsRunning) Running[kept++] = Running[i];
        Running.RemoveRange(kept, Running.Count - kept);
    }
}
