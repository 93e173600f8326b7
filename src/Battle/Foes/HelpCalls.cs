namespace Varno.Battle;

/// <summary>Calls for help that come once in a while, from a Warden or from one of his.</summary>
public sealed class HelpCalls
{
    private readonly VarnoTimer _since = VarnoTimerManager.GetTimer(TimerMode.FRAME);

    /// <summary>A new life: it begins to count with the next call.</summary>
    public void Forget() => _since.TimerStop();

    /// <summary>Lets the stage send help, if the last call is more than so many milliseconds ago; the first time it only begins to count. True when somebody comes.</summary>
    public bool Call(Transform caller, int every, int calls = EnemyControllerBase.Summons)
    {
        bool isDue = _since.IsStarted() && _since.GetMillisecond() > every;
        if (isDue || !_since.IsStarted()) _since.TimerStart();
        if (isDue) VarnoBattleUtility.CallSummonEnemyEvent(caller, calls);
        return isDue;
    }
}
