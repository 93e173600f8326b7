using static Varno.Content.Mobs.Carter.MainStatus;

namespace Varno.Content.Mobs;

// Standing in line. Nobody can hurt or aim at those who wait, until the stage calls what wakes them: then they are angry, and fight.
public partial class Carter
{
    protected const int Nobody = -1, Angry = 2;
    /// <summary>So many ticks as he shakes his fist.</summary>
    protected const int OneThreat = -1;
    protected const string Anger = "fxuse_lineup_angry_frame", Love = "fxuse_lineup_heart_frame";
    private const float OverHead = 2.1f;
    /// <summary>Seconds: longer than any queue.</summary>
    private const float Endless = 3600;
    /// <summary>The motions of a queue: the first keeps still, those before this one are in love.</summary>
    private const int Loving = 6, Motions = 10;

    private int _wakes = Nobody;
    private FxBase? _mood;
    /// <summary>Sticks that glow, in the hands of whoever waits for music.</summary>
    private SceneObject[] _sticks = [];

    protected virtual bool Waits => false;
    /// <summary>Ticks from his first angry look to his first step.</summary>
    protected virtual int AngryTicks => 80;

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (string mood in (ReadOnlySpan<string>)[Anger, Love]) FxManager.Instance.PreloadFx(mood, 2);
        _sticks = [.. new[] { "L Stick", "R Stick" }.Select(name => ModelTransform!.FindDeep(name)).OfType<Transform>().Select(static stick => stick.SceneObject)];
        this.HearAlways<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, Hear);
    }

    /// <summary>The stage event that wakes him.</summary>
    public override void SetEventCtrlID(int id) => _wakes = id;

    private void Waiting()
    {
        On(EventIdle).Enter(StandInLine).Enter(Fidget).Each(() => { if (Played > 1) Fidget(); });
        On(EventIdle, Angry, "queue_angry").Enter(GetAngry).Ticks(AngryTicks).Then(() => { TakePart(true); JoinFight(); Go(Idle); });
    }

    /// <summary>Whatever the stage calls, all put their sticks down to listen.</summary>
    private void Hear(StageEventCall call)
    {
        if (!InGame || _wakes == Nobody) return;
        LiftSticks(false);
        if (call.nID == _wakes) Wake();
    }

    protected void LiftSticks(bool on)
    {
        foreach (SceneObject stick in _sticks) stick.IsOn = on;
    }

    /// <summary>Something has called him. Who plays minds it also in the middle of a fight.</summary>
    protected virtual void Wake()
    {
        if (Is(EventIdle) || Loud > 0 && Hp > 0) Go(EventIdle, Angry);
    }

    /// <summary>By his row he is in love with what he waits for, only wants it to go on, or keeps still.</summary>
    private void StandInLine()
    {
        Stop();
        CalmDown();
        TakePart(false);
        HoldUp(false);
        LiftSticks(AiState != AI_STATE.mob_002);
        FallInLove();
    }

    protected void FallInLove()
    {
        if (AiState == AI_STATE.mob_001 && (_mood = FxManager.Instance.PlayReturn<FxBase>(Love, Transform, Quaternion.Identity, new StageFXParam { fPlayTime = Endless })) is { } sign) sign.Transform.LocalPosition = new(0, OverHead, 0);
    }

    /// <summary>Nobody stands like the one before him.</summary>
    private void Fidget()
    {
        int next = AiState switch { AI_STATE.mob_001 => OwnRandom.Range(1, Loving), AI_STATE.mob_002 => OwnRandom.Range(Loving, Motions), _ => 0 };
        Animator!.Play(NameHash.Of($"queue_{next}"), 0, 0);
    }

    public override void Pass(StateText state)
    {
        base.Pass(state);
        // Whoever comes back has seen him in line for a moment.
        if (state.IsTold && Waits && !Is(EventIdle)) CalmDown();
    }

    /// <summary>Nothing shows any more what he feels.</summary>
    private void CalmDown()
    {
        _mood?.BackToPool();
        _mood = null;
    }

    private void GetAngry()
    {
        CalmDown();
        HoldUp(true);
        if (Seek()) UpdateDirection();
        PlaySE("EnemySE", "carter_angry");
        FxManager.Instance.Play(Anger, NowPos + new Vector3(0, OverHead, 0), Quaternion.Identity);
    }
}
