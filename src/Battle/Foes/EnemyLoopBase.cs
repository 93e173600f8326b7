namespace Varno.Battle;

/// <summary>A foe that can be heard as long as it is there.</summary>
public abstract class EnemyLoopBase : PhasedEnemy
{
    /// <summary>Milliseconds from one sound to the next.</summary>
    [TemplateField] public int IdleSETime;
    /// <summary>A cue of the sheet EnemySE.</summary>
    [TemplateField] public string IdleSE = "";

    private readonly VarnoTimer _sounds = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    /// <summary>It has just come, and is heard at once.</summary>
    private bool _isNew;

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        _isNew = active;
        if (active) _sounds.TimerStart();
        else _sounds.TimerStop();
    }

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!Activate || !_isNew && _sounds.GetMillisecond() <= IdleSETime) return;
        _isNew = false;
        if (IdleSE.Length > 0) PlaySE("EnemySE", IdleSE);
        _sounds.TimerReset();
        _sounds.TimerStart();
    }

    public void PauseIdleSETime()
    {
        if (!_sounds.IsPaused()) _sounds.TimerPause();
    }

    public void ContinueIdleSETime()
    {
        if (_sounds.IsPaused()) _sounds.TimerResume();
    }

    protected override void OnRemoved()
    {
        VarnoTimerManager.ReturnTimer(_sounds);
        base.OnRemoved();
    }
}
