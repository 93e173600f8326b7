namespace Varno.Battle;

/// <summary>Calls for help that come once in a while, from a Warden or from one of his.</summary>
public sealed class HelpCalls
{
    private readonly VarnoTimer _since = VarnoTimerManager.GetTimer(TimerMode.FRAME);

    /// <summary>A new life: it begins to count with the next call.</summary>
    public void Forget() => _since.TimerStop();

    /// <summary>Lets the stage send help, if the last call is more than so many milliseconds ago. True when somebody comes.</summary>
    /// <param name="first">The first time somebody comes at once; else it only begins to count then.</param>
    public bool Call(Transform caller, int every, int calls = EnemyControllerBase.Summons, bool first = false)
    {
        bool hasCalled = _since.IsStarted(), isDue = hasCalled ? _since.GetMillisecond() > every : first;
        if (isDue || !hasCalled) _since.TimerStart();
        if (isDue) VarnoBattleUtility.CallSummonEnemyEvent(caller, calls);
        return isDue;
    }
}
