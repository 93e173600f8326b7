namespace Varno.Battle;

/// <summary>Keeps heroes from jumping off walls for a while. Its beginning and its end call the stage's events of one number.</summary>
public sealed class WallJumpLock : SceneSingleton<WallJumpLock>
{
    private const int EventId = 991;

    private readonly VarnoTimer _timer = VarnoTimerManager.GetStaticTimer(TimerMode.FRAME);
    private readonly StageEventCall _call = new() { nID = EventId };
    private int _length;
    private object? _by;
    private bool _runs;

    public static bool IsOn => HasInstance && Instance._runs;

    /// <summary>One that runs already begins anew with the new length, and is for whoever has asked last.</summary>
    public void Begin(int milliseconds, object? by = null)
    {
        (_length, _by) = (milliseconds, by);
        _timer.TimerStart();
        if (_runs) return;
        _runs = true;
        Tell();
    }

    /// <summary>For how many milliseconds it still runs because of him.</summary>
    internal static int LeftFor(object by) => IsOn && Instance._by == by ? Math.Max(0, Instance._length - (int)Instance._timer.GetMillisecond()) : 0;

    /// <summary>Whoever has asked for it is gone.</summary>
    internal void End(object by)
    {
        if (!_runs || _by != by) return;
        Forget();
        Tell();
    }

    /// <summary>Ends without a word: whoever would hear it is gone.</summary>
    internal void Forget()
    {
        _timer.TimerReset();
        (_runs, _by) = (false, null);
    }

    protected override void OnFrame()
    {
        if (!_runs || _timer.GetMillisecond() < _length) return;
        Forget();
        Tell();
    }

    private void Tell() => GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, _call);
}
