namespace Varno.Game;

/// <summary>An effect that its hero holds still during a hit stop, and that lasts as much longer.</summary>
public class FxController : FxBase
{
    /// <summary>Seconds that hits have held it, added up by its owner.</summary>
    public float SumHSTime { get; set; }

    public override void Active(params object[] p_params)
    {
        Show();
        BackIn(SecondsOf(p_params));
    }

    protected override void TimeIsUp()
    {
        if (SumHSTime <= 0) BackToPool();
        else BackIn(SumHSTime);
        SumHSTime = 0;
    }

    public override void BackToPool()
    {
        base.BackToPool();
        SumHSTime = 0;
    }

    public void PauseAll() => Freeze(true);
    public void PlayAll() => Freeze(false);
    public void StopAll() => ps?.Stop();
}
