using static Varno.Content.Bosses.CastOfChamot.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A clay copy of Chamot who carries somebody's pipe. He does six things in the same order: three shots, a punch along the whole street, two thistle flies, a slow walk and a punch,
/// a leap to the wall, and one great shot with another punch behind it. Whoever is hit by the three shots is fetched first.
/// </summary>
public sealed class CastOfChamot : ClayCast
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill3 = 5, Skill4, Skill5, Skill6, Skill7, Skill8, Die, Chase, HighPunch }

    private const int Great = 1, Fist = 2, Shot = 3, Blow = 4, Punch = 5, Fly = 6;
    private const int Shots = 3, Flies = 2, DashSpeed = 10_000, WalkSpeed = 1500, ThrowSpeed = 9000, JumpRise = 16_000, WallLock = 2000, BlowTime = 400;
    private const float ShotEvery = 1, Waits = 3, WalkTime = 3, PunchDis = 2.4f, Stroll = 7, Level = 1.5f, Short = -1, Reach = 2.6f, BlowEvery = 0.9f, ThrowTime = 2, HoldTime = 5, Crash = 0.5f, AimTime = 0.6f;
    private static readonly Vector3 Upward = new(1, 0.3f, 0);
    private static readonly MainStatus[] Order = [Skill4, Skill0, Skill3, Skill7, Skill8, Skill1];
    /// <summary>How far each fly turns before it begins, and how far from somebody it then goes.</summary>
    private static readonly (int Angle, int Rank)[] FlyWays = [(160, 6), (130, 2)];

    [Part("Fist")] private readonly CollideBullet _fist = null!;
    [Part("Impact")] private readonly CollideBullet _impact = null!;
    [Part("L Fist")] private readonly CatchPlayerTool _hand = null!;

    private int _step;
    private float _goal;
    private bool _hasHit;

    protected override void OnCreated()
    {
        base.OnCreated();
        _hand.CatchTime = HoldTime;
    }

    protected override void OnSpawned()
    {
        (_step, _hasHit) = (0, false);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Rests(Idle);

        Move(Skill4, "skill_01", warns: Aim).Repeats(Shots, ShotEvery, _ => ShootFromPipe());

        On(Skill0, "run_start").Enter(() => ShowRush()).Then(1);
        PunchesAlong(Skill0, 1);
        Hangs(HighPunch, "run_start", () => Leap(0, JumpRise), falls: fall => fall.Enter(Recover)).Enter(() => ShowRush(float.MaxValue, AimTime)).For(AimTime).Then(5);
        PunchesAlong(HighPunch, 5);

        Move(Skill3, "skill_03", warns: () => UpdateDirection(NowPos.X > Room.Center.X ? -1 : 1)).Repeats(Flies, ShotEvery, CallFly);

        On(Skill7, "run_loop").Enter(() => { UpdateDirection(); Advance(WalkSpeed); }).Until(() => IsNear || AtWall || Seconds > WalkTime).Then(() => { StopX(); Go(IsNear ? Skill6 : Idle); });
        Move(Skill6, "left_jab", warns: LoadBlade).Strikes(Punch, _fist).Enter(Cut);

        Lands(Skill8, Move(Skill8, "jump", "landing").Enter(() => { LeapTo(Room.NearEnd(Quarry.X), JumpRise); Sound("cast_hop"); }));

        Move(Skill1, "skill_01", warns: Aim).At(0.1f, () => ShootAt(Great, "cast_great_shot"));
        On(Skill1, 2, "idle_loop").For(Waits).Then(() => Go(MathF.Abs(Quarry.Y - NowPos.Y) < Level ? Skill0 : HighPunch));

        // Whoever is near he walks up to.
        On(Chase, "run_start").Enter(() => { if (ToQuarry > Stroll) ShowRush(Short); else Go(Chase, 3); }).Then(1);
        On(Chase, 3, "run_loop").Enter(() => { UpdateDirection(); _goal = Quarry.X + Side * Short; Advance(WalkSpeed); }).Until(() => AtWall || (NowPos.X - _goal) * Side >= 0).Then(Skill5);
        Rushes(Chase, 1, Touch, DashSpeed).Trails("clay").Enter(() => Sound("cast_slide")).Then(Skill5);
        On(Skill5, "skill_02_start").Enter(() => { StopX(); UpdateDirection(); }).Each(Grab).Then(() => Go(Skill5, _hand.IsCatching ? 3 : 2));
        foreach (int blow in (ReadOnlySpan<int>)[3, 5]) On(Skill5, blow, "knead_loop").Enter(() => { Arm(_fist, Blow); _fist.SetDuration(BlowTime); Cut(); }).For(BlowEvery).Then(blow == 3 ? 5 : 4);
        On(Skill5, 4, "skill_01_loop").Enter(() => { _fist.BackToPool(); ShootAlong(Great, Upward with { X = Side }, "cast_great_shot"); }).Until(() => Hurls(_hand, new(Side * ThrowSpeed, 800, 0)) || Seconds > ThrowTime)
            .Then(() => { LetsFly(_hand, _impact, Punch); Go(Skill5, 2); });
        // Shots that still flew when he went after somebody have had their answer.
        On(Skill5, 2, "skill_02_end").Enter(() => { Recover(); _hasHit = false; }).Then(Idle);

        Dies(Die).Enter(StayThere).At(0.4f, Explode);
    }

    protected override bool IsAiming => Is(Skill4) || Is(Skill1) && !CheckActStatus((int)Skill1, 2) || CheckActStatus((int)Skill5, 4);

    private bool IsNear => ToQuarry < PunchDis;

    protected override Enum NextMove()
    {
        if (!_hasHit) return Order[_step++ % Order.Length];
        _hasHit = false;
        return Chase;
    }

    /// <summary>To the wall, which is too shaken then to kick off.</summary>
    private void PunchesAlong(MainStatus status, int phase)
    {
        Rushes(status, phase, Fist, DashSpeed).Trails("clay").Enter(() => Sound("cast_slide")).Then(() =>
        {
            Sound("cast_knock");
            Shake(Crash);
            LockWalls(WallLock);
            Go(status, status == Skill0 ? 2 : 4);
        });
        if (status == Skill0) On(status, 2, "run_end").Enter(Recover).Then(Idle);
    }

    private void Grab()
    {
        if (!_hand.IsCatching && Catches(_hand, Reach)) Sound("cast_catch");
    }

    private void ShootFromPipe()
    {
        if (ShootAt(Shot) is { } shot) shot.HitCallback = col => _hasHit |= VarnoBattleUtility.GetHitTargetVarnoCharacter(col as Collider2D) is not null;
    }

    private void CallFly(int number)
    {
        Sound("cast_whistle");
        (Summon(Fly, NowPos + Heart, -Side) as ThistleFly)?.Begins(FlyWays[number].Angle, FlyWays[number].Rank);
    }
}
