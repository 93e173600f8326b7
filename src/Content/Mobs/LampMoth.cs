using static Varno.Content.Mobs.LampMoth.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Flies straight at whoever is nearest, again and again. Some spit at their target and rest after it.</summary>
public class LampMoth : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Fly, Hover }

    private const float FlySpeed = 3, Nearest = 3, Farthest = 7.5f;
    private const int Pause = 60, Rest = 10;

    [Part("CollideBullet")] protected readonly CollideBullet Body = null!;
    /// <summary>Tells those who spit from the others.</summary>
    [Part("Mob002FX")] private readonly ParticleSystem _embers = null!;

    [Tick] private int _nextShot, _restsUntil;
    private bool _isFresh;

    public LampMoth() => AimPoint = new(0, 0.55f, 0);

    private static int Frame => GameLogicUpdateManager.GameFrame;

    /// <summary>It dives after whoever is there, and comes up again.</summary>
    public override bool IsImmunityDeadArea() => true;

    protected override void OnSpawned()
    {
        (_nextShot, _restsUntil, _isFresh, Motion.IgnoreGravity) = (0, 0, true, true);
        Arm(Body, 0);
        if (AiState == AI_STATE.mob_002) _embers.Play();
        Go(Hover);
    }

    protected override void OnGone()
    {
        base.OnGone();
        _embers.Stop();
    }

    protected override void Statuses()
    {
        On(Hover, "idle_loop").Enter(Stop).Each(Think);
        On(Fly, "run_loop").Sounds("moth_dive").Enter(Dive).Each(() => RiseAtWall(TargetPos.vec3, (int)(1000 * FlySpeed))).Each(Think);
    }

    private void Think()
    {
        if (AiState == AI_STATE.mob_002 && (TakesForm || Spits() || Frame < _restsUntil)) return;
        if (!_isFresh && AiTimer.GetMillisecond() <= EnemyData!.n_AI_TIMER) return;
        _isFresh = false;
        Choose();
    }

    /// <summary>On the host. With nobody in sight it hovers and looks again in the next tick.</summary>
    private void Choose()
    {
        if (!CheckHost()) return;
        Target = NearestHero();
        if (Target is not null) Decide(Fly);
        else if (Is(Fly)) Decide(Hover);
        _isFresh = Target is null;
    }

    private void Dive()
    {
        Vector3 way = (TargetPos - Controller.LogicPosition).vec3;
        if (way == Vector3.Zero) way = Ahead;
        Motion.Velocity = new(Vector3.Normalize(way) * FlySpeed);
        UpdateDirection(way.X < 0 ? -1 : 1);
    }

    private bool Spits()
    {
        if (Frame <= _nextShot || (Target ??= Eyes!.GetClosestPlayer()) is not { } prey) return false;
        Vector3 way = (Middle(prey) - NowPos) with { Z = 0 };
        if (way.Length() is >= Farthest or <= Nearest) return false;
        (_nextShot, _restsUntil) = (Frame + Pause, Frame + Rest);
        Stop();
        UpdateDirection();
        PlaySE("EnemySE", "moth_spit");
        Fire(1, NowPos + new Vector3(0, 0.45f, 0), way);
        return true;
    }
}
