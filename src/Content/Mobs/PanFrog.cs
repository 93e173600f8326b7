using static Varno.Content.Mobs.PanFrog.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Walks up to a hero and throws at him, jumps, or slides into him; then it rests. One kind only calls others.</summary>
public class PanFrog : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Walk, Jump, Skill_01, Skill_02, Skill_03, CDTime }

    private const int WalkSpeed = 700, JumpSpeed = 4500, JumpPower = 12000, SlideSpeed = 4000;
    private const int Patience = 3000, Pan = 1, Slide = 2, Throws = 1;
    private const float TooNear = 1.5f, Far = 8, SightAngle = 70;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("ShootPoint")] private readonly Transform _hand = null!;
    /// <summary>Who only calls others has left it at home.</summary>
    [Part("Lid")] private readonly Transform _pan = null!;

    private int _rest;

    public PanFrog() => AimPoint = new(0, 0.8f, 0);

    private int Reload => EnemyWeapons[Pan].BulletData!.n_RELOAD;
    private bool Calls => AiState == AI_STATE.mob_002;
    private long Waited => AiTimer.GetMillisecond();

    protected override void OnSpawned()
    {
        _pan.SceneObject.IsOn = !Calls;
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Rest).Until(() => Waited > EnemyData!.n_AI_TIMER).Then(() => Decide(Calls ? Skill_03 : Walk));
        On(Walk, "run_loop").Each(() => { if (Looks()) Choose(); else Forward(WalkSpeed); });
        On(Jump, "jump_start").Sounds("frog_leap").Enter(StopX).Then(1);
        On(Jump, 1, "jump_loop").Enter(() => Motion.Velocity = new(Side * JumpSpeed, JumpPower, 0))
            .Until(() => Motion.Velocity.y <= 0 && Grounded).Then(2);
        On(Jump, 2, "landing").Enter(StopX).Then(() => Decide(Skill_02));
        On(Skill_01, "idle_loop").Enter(StopX).Each(Aim);
        On(Skill_01, Throws, "skill_01_start").Then(2);
        On(Skill_01, 2, "thrown").At(0.04f, () => (Fire(Pan, _hand, Ahead) as CrossBullet)?.Lob(TargetPos.vec3)).Then(() => Tire(Reload));
        On(Skill_02, "slide").Sounds("frog_slide", 0.4f).Enter(() => Arm(_body, Slide)).Each(() => Forward(SlideSpeed)).Until(() => Played > 3).Then(() => Tire(Reload));
        On(Skill_03, "skill_01_start").Enter(StopX).Then(1);
        On(Skill_03, 1, "skill_01_end").Enter(() => VarnoBattleUtility.CallSummonEnemyEvent(Transform, SummonEventID))
            .Then(() => Tire(OwnRandom.Range(0, 100) switch { < 40 => 1000, < 80 => 2000, _ => 3000 }));
        On(CDTime, "idle_loop").Enter(Rest).Until(() => Waited > _rest).Then(Choose);
    }

    private void Rest()
    {
        StopX();
        Arm(_body, 0);
    }

    private void Tire(int milliseconds)
    {
        _rest = milliseconds;
        Go(CDTime);
    }

    private void Forward(int speed)
    {
        Advance(speed);
        if (LedgeAhead()) StopX();
    }

    private bool Looks()
    {
        bool sees = Seek();
        UpdateDirection();
        return sees;
    }

    private void Choose()
    {
        if (CheckHost()) Decide(Calls ? Skill_03 : Looks() ? Attack() : Walk);
    }

    private MainStatus Attack() =>
        DistanceX(Target!) < TooNear ? Skill_02 : DisableMoveFall || VarnoBattleUtility.Random(0, 100) >= 50 ? Skill_01 : Jump;

    /// <summary>Waits until nothing stands between them, but not for ever. After whoever has got away it only slides.</summary>
    private void Aim()
    {
        if (!Seek()) Decide(Skill_02);
        else if (Waited > Patience) Decide(DisableMoveFall ? Skill_02 : Jump);
        else if (CheckHost() && Notices(Far, SightAngle) && !HasWallBefore(Target!)) Decide(Skill_01, Throws);
    }

    /// <summary>The host alone sees whom it attacks, and when the way is free for a throw.</summary>
    protected override void Begin(int status)
    {
        if (status != (int)Walk) UpdateDirection(TargetSide);
        Go((MainStatus)status, Heard?.nParam0 ?? 0);
    }

    private bool HasWallBefore(VarnoCharacter hero) =>
        VarnoBattleUtility.RaycastIgnoreSelf(new(NowPos.X, NowPos.Y + 2), new(Side, 0), DistanceX(hero), Layers.Mask("Block"), Transform).Found;
}
