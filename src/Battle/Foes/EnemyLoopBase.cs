namespace Varno.Battle;

/// <summary>A foe that can be heard as long as it is there.</summary>
public abstract class EnemyLoopBase : PhasedEnemy
{
    /// <summary>Milliseconds from one sound to the next.</summary>
    [TemplateField] public int IdleSETime;
    /// <summary>Cues of the sheets EnemySE and EnemySE02.</summary>
    [TemplateField] public string IdleSE = "", IdleSE02 = "";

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
        if (IdleSE02.Length > 0) PlaySE("EnemySE02", IdleSE02);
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
