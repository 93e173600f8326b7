using static Varno.Content.Mobs.FlatironRam.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Punches whoever is close, rams or walks up to whoever is farther away. Before it rams it lowers its head for a while.</summary>
public class FlatironRam : TouchingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Walk, Punch, DashAttack }

    private const int WalkSpeed = 1500, DashSpeed = 20_000, Fist = 1;
    private const float PunchDistance = 1.8f, DashDistance = 6, Level = 1.5f, Pause = 0.5f;

    [Part("Horns")] private readonly CollideBullet _horns = null!;
    [Part("Steam")] private readonly ParticleSystem _steam = null!;

    private int _walks;
    private float _from;

    public FlatironRam() => (AimPoint, FallDownSE) = (new(0, 0.6f, 0), ["EnemySE02", "em036_ride02"]);

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(StopX).Each(Choose);
        On(Walk, "run_loop").Enter(() => _walks = Heard?.nParam0 ?? 0).Each(Approach);
        On(Punch, "skill_01").Sounds("ram_punch").Enter(StopX).At(0.15f, () => Arm(_horns, Fist)).At(0.65f, _horns.BackToPool).Then(1);
        On(Punch, 1, "idle_loop").Enter(_horns.BackToPool).For(Pause).Then(Idle);
        On(DashAttack, "skill_02_start").Enter(Paw).Then(1);
        On(DashAttack, 1).For(Pause).Then(2);
        On(DashAttack, 2, "skill_02_loop").With(_steam).Strikes(Fist, _horns).Enter(Ram)
            .Until(() => MathF.Abs(NowPos.X - _from) >= DashDistance || AtWall || LedgeAhead()).Then(3);
        On(DashAttack, 3, "skill_02_end").Enter(StopX).For(Pause).Then(Idle);
    }

    protected override void Begin(int status)
    {
        UpdateDirection(TargetSide);
        base.Begin(status);
    }

    private void Choose()
    {
        if (!Seek()) return;
        UpdateDirection();
        if (!CheckHost()) return;
        float way = DistanceX(Target!);
        if (way < PunchDistance && IsLevel) Decide(Punch);
        else if (way < DashDistance && IsLevel && GetsOn(DashSpeed) && VarnoBattleUtility.Random(0, 2) == 0) Decide(DashAttack);
        else if (GetsNearer(Target!, WalkSpeed)) Decide(Walk, VarnoBattleUtility.Random(1000, 3000));
    }

    private void Paw()
    {
        StopX();
        PlaySE("EnemySE02", "em036_ride03");
    }

    private void Ram()
    {
        _from = NowPos.X;
        Advance(DashSpeed);
        if (LedgeAhead()) Go(DashAttack, 3);
    }

    private void Approach()
    {
        if (!Seek() || AiTimer.GetMillisecond() > _walks)
        {
            Go(Idle);
            return;
        }
        UpdateDirection();
        Advance(WalkSpeed);
        if (IsStopped || IsAt(Target!, WalkSpeed)) Go(Idle);
        else if (DistanceX(Target!) < PunchDistance && IsLevel) StopFor(Punch);
    }

    /// <summary>It fights only on its own street, and comes down to whoever stands below.</summary>
    private bool IsLevel => MathF.Abs(HeightOf(Target!)) < Level;
}
