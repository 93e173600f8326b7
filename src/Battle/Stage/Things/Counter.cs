namespace Varno.Battle;

/// <summary>Counts seconds on the screen, down to nothing or upward, and calls events when their time has come. Whoever sets it off once more ends it.</summary>
internal sealed class Counter(MapObjEvent map) : MapThing(map)
{
    /// <summary>Seconds for which the nothing is still seen.</summary>
    private const float Lingers = 5;

    private float _time;

    private bool CountsDown => Data.mapEvent == (int)MapEventEnum.COUNTDOWN_EVENT;
    private static BattleInfoUI? Hud => BattleInfoUI.Instance;
    public override bool AnswersAlways => true;

    public override void Pass(StateText state)
    {
        _time = state.Pass(_time);
        if (state.IsTold && Map.IsRunning) Hud?.ShowCountDown(MathF.Max(0, _time));
    }

    public override void Begin(Transform? cause)
    {
        if (Map.IsRunning)
        {
            End();
            return;
        }
        (Map.IsRunning, Map.bCheckAble) = (true, false);
        if (CountsDown) _time = Data.fMoveTime;
        Hud?.ShowCountDown(_time);
    }

    public override void Run()
    {
        if (StageUpdate.Running is { gbAddStageUseTime: false }) return;
        float before = _time;
        _time += CountsDown ? -Step : Step;
        if (_time <= -Lingers)
        {
            End();
            return;
        }
        Hud?.ShowCountDown(MathF.Max(0, _time));
        if (CountsDown && before > 0 && _time <= 0) Call(Data.nType, StageUpdate.GetMainPlayerTrans());
        if (CountsDown) return;
        foreach (MutliAni mark in Map.Lists.listMutliAni)
            if (mark.nIntParam1 > 0 && before <= mark.nIntParam1 && _time > mark.nIntParam1) Call(mark.nIntParam2, StageUpdate.GetMainPlayerTrans());
    }

    /// <summary>More time for the player, while any is left.</summary>
    public void Give(float seconds)
    {
        if (CountsDown && Map.IsRunning && _time > 0) _time += seconds;
    }

    private void End()
    {
        Map.IsRunning = false;
        Hud?.CloseShowCountDown();
    }
}
