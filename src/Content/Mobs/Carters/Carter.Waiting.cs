using static Varno.Content.Mobs.Carter.MainStatus;

namespace Varno.Content.Mobs;

// Standing in line. Nobody can hurt or aim at those who wait, until the stage calls what wakes them: then they are angry, and fight.
public partial class Carter
{
    protected const int Nobody = -1, Angry = 2;
    protected const string Anger = "fxuse_lineup_angry_frame", Love = "fxuse_lineup_heart_frame";
    private const float OverHead = 2.1f;

    private int _wakes = Nobody;
    private FxBase? _mood;

    protected virtual bool Waits => false;
    /// <summary>Ticks from his first angry look to his first step.</summary>
    protected virtual int AngryTicks => 80;

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (string mood in (ReadOnlySpan<string>)[Anger, Love]) FxManager.Instance.PreloadFx(mood, 2);
        this.HearAlways<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, call => { if (InGame && _wakes != Nobody && call.nID == _wakes) Wake(); });
    }

    /// <summary>The stage event that wakes him.</summary>
    public override void SetEventCtrlID(int id) => _wakes = id;

    private void Waiting()
    {
        On(EventIdle, "stand_loop").Enter(StandInLine).Each(Fidget);
        On(EventIdle, Angry, "stand_loop").Enter(GetAngry).Ticks(AngryTicks).Then(() => { TakePart(true); JoinFight(); Go(Idle); });
    }

    /// <summary>Something has called him.</summary>
    protected virtual void Wake()
    {
        if (Is(EventIdle)) Go(EventIdle, Angry);
    }

    /// <summary>Some can't keep still, and are in love with what they wait for.</summary>
    private void StandInLine()
    {
        Stop();
        TakePart(false);
        if (AiState == AI_STATE.mob_001 && (_mood = FxManager.Instance.PlayReturn<FxBase>(Love, Transform, Quaternion.Identity)) is { } sign) sign.Transform.LocalPosition = new(0, OverHead, 0);
    }

    /// <summary>Nobody stands like the one before him.</summary>
    private void Fidget()
    {
        if (AiState <= AI_STATE.mob_002 && Played > 1) Animator!.Play(NameHash.Of($"queue_{OwnRandom.Range(0, 3)}"), 0, 0);
    }

    private void GetAngry()
    {
        _mood?.BackToPool();
        _mood = null;
        if (Seek()) UpdateDirection();
        PlaySE("EnemySE", "carter_angry");
        FxManager.Instance.Play(Anger, NowPos + new Vector3(0, OverHead, 0), Quaternion.Identity);
    }
}
