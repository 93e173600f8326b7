using static Varno.Content.Bosses.Kluk.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>An egg whisk with a hen's ideas: hovers, and empties one of three bowls after the other: shells at somebody, whites from both sides, and eggs that hatch. Beaten, she comes down, through whatever floors can fall.</summary>
public class Kluk : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Explode0, Mgun, Egg, Missile, Debut = 6 }

    private const int Touch = 0, Shell = 1, White = 2, Yolk = 3, Drifts = 3000;
    /// <summary>Low enough that whites also meet whoever stands right before her.</summary>
    private const float Height = 1;
    private const float Bobs = 0.25f, Pace = 2.4f, Widest = 45, Drift = 5, Girth = 3;
    private static readonly Vector3 Beak = new(1.4f, 0.9f, 0), Pods = new(0.1f, 1.5f, 0), Nest = new(-1.4f, 0.6f, 0);

    [Part("Mouth")] private readonly Transform _beak = null!;

    private readonly Deck<MainStatus> _bowls = new(Mgun, Missile, Egg);
    private readonly HeavyFall _fall = new();
    private float _home, _height;
    private int _time;
    private bool _other;

    public Kluk() => BodySlot = Touch;

    /// <summary>Above the floor in a room of her own, elsewhere where the stage has her.</summary>
    protected virtual float Hovers => Room.Min.Y + Height;

    /// <summary>In one of her forms she has brought one bowl.</summary>
    private bool OnlySpits => AiState == AI_STATE.mob_003;

    protected override int Pause => EnemyData!.n_AI_TIMER;

    protected override void OnSpawned()
    {
        _bowls.Shuffle();
        _time = 0;
        _other = false;
        Look?.UpdateTex(-1);
        base.OnSpawned();
        (_home, _height) = (NowPos.X, Hovers);
    }

    protected override void Statuses()
    {
        Enters(Debut);
        CallsCompany(5);
        Floats(Debut, Height);
        Readies("kluk_ready");
        Rests(Idle).Enter(() => Sound("kluk_whirr_lp"));
        Move(Mgun, "skill_01").Empties(Shell, Peck);
        Move(Missile, "skill_03").Empties(White, Spit);
        Move(Egg, "skill_02").Empties(Yolk, Lay);
        if (OnlySpits) Omits(Mgun, Egg);
        Dies(Explode0).Enter(Fall).Each(() => HeavyFall.Crush(this)).Until(() => Grounded && _fall.IsOver(this) || Seconds > 3).Then(1);
        On(Explode0, 1, "dead").Enter(() => { StopX(); Look?.UpdateTex(0); Effect("fxuse_boss_landing", NowPos); Sound("kluk_crash"); }).At(0.5f, Ends);
    }

    protected override Enum NextMove() => OnlySpits ? Missile : _bowls.Draw();

    /// <summary>Up and down, and with every wound a little further away.</summary>
    public override void LogicUpdate()
    {
        if (Activate && Hp > 0 && !Is(Debut))
        {
            float wave = Bobs * SteadyMath.Sin(++_time * GameLogicUpdateManager.m_fFrameLen * Pace), goal = Inside(_home - Drift * (1 - (float)Hp / MaxHp), Girth);
            Motion.Velocity = new(NowPos.X > goal + 0.2f ? -Drifts : 0, (int)((_height + wave - NowPos.Y) * 4000), 0);
        }
        base.LogicUpdate();
    }

    /// <summary>While she spits shells her beak follows whoever they are for.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (InGame && Is(Mgun) && !IsBehindHer) Nods(_beak, Toward(At(Beak)));
    }

    private bool IsBehindHer => (Quarry.X - NowPos.X) * Side <= 0;

    /// <summary>Her beak also turns down to whoever stands right below it. Whoever is behind her is safe until the bowl is empty.</summary>
    private void Peck()
    {
        Sound("kluk_shell");
        Shoot(Shell, At(Beak), !IsBehindHer);
    }

    private void Shoot(int slot, Vector3 from, bool aims)
    {
        if (aims) FireAt(slot, from);
        else Fire(slot, from, Ahead);
    }

    /// <summary>From one side, then from the other, at whoever is nearest by then, and never far from straight ahead.</summary>
    private void Spit()
    {
        Target = NearestOfAll;
        _other = !_other;
        Sound("kluk_white");
        Vector3 pod = NowPos + Pods with { X = _other ? Pods.X : -Pods.X }, way = Toward(pod);
        Shoot(White, pod, MathF.Abs(SteadyMath.Atan2(way.Y, way.X * Side)) < Widest * (MathF.PI / 180));
    }

    private void Lay()
    {
        EnemyWeapons[Yolk].LastUseTimer.TimerStart();
        Sound("kluk_egg");
        Effect("fxuse_kluk_egg", At(Nest));
        Summon(Yolk, At(Nest));
    }

    private void Fall()
    {
        _fall.Begin();
        Sound("kluk_whirr_stop");
        Motion.IgnoreGravity = false;
        DestroyAllSpawnedMob();
        Effect("FX_BOSS_EXPLODE1", NowPos + 1.5f * Vector3.UnitY);
    }

    protected virtual void Ends() => Explode();
}
