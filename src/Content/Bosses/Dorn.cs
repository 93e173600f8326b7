using static Varno.Content.Bosses.Dorn.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Demands silence. He leaps out of sight and comes down on whoever spoke last, charges from wall to wall, and rings, the last time loudest.</summary>
public class Dorn : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Leap = 4, Run, Ring, Die }

    private const int Touch = 0, Press = 1, Rush = 2, Wave = 3, Great = 4, Rings = 4;
    private const int WallLock = 2000, Dazed = 3;
    /// <summary>Clips from one ring to the next: time to land and jump again.</summary>
    private const float Beat = 1.5f;
    private const float Above = 13, LineTime = 1, FallTime = 0.7f, Girth = 1.6f, Crash = 1;
    /// <summary>Thousandths a second.</summary>
    private const int RunSpeed = 10_000, JumpSpeed = 26_000;
    private static readonly Vector3 Rim = new(1.5f, 0.8f, 0);

    [Part("Press")] private readonly CollideBullet _press = null!;
    [Part("Rush")] private readonly CollideBullet _rush = null!;

    public Dorn() => BodySlot = Touch;

    /// <summary>He always complains to somebody.</summary>
    protected override bool HasCompany => true;

    protected override void Statuses()
    {
        Enters(Debut);
        CallsCompany(AiState == AI_STATE.mob_002 ? 15 : 25);
        Readies("dorn_swing");
        Rests(Idle);
        Move(Run, "run").Strikes(Rush, _rush).Trails("bronze").Enter(() => { Advance(RunSpeed); Sound("dorn_charge"); }).Until(() => AtWall).Then(Bump);
        // His head rings.
        On(Run, 2, "hurt_loop").Enter(StopX).Times(Dazed, 1, () => Sound("dorn_daze"), 0.1f).Until(() => Played > Dazed).Then(Idle);
        Move(Ring, "skill_03").Times(Rings, Beat, () => Toll(Wave), 0.5f).At(Rings * Beat + 0.5f, () => Toll(Great)).Until(() => Played > Rings * Beat + 1);
        Move(Leap, "jump", "landing").Enter(Rise).Until(() => NowPos.Y > Room.Min.Y + Above || Motion.Velocity.y <= 0).Then(3);
        On(Leap, 3, "jump_loop").IsLarge().Enter(Hang).For(LineTime).Then(4);
        Lands(Leap, On(Leap, 4, "fall_loop").IsLarge().Strikes(Press, _press).Enter(() => Motion.IgnoreGravity = false));
        Dies(Die).Enter(() => Motion.IgnoreGravity = false).At(0.4f, Explode);
    }

    protected override Enum NextMove() => AnyFrom(Leap, Die);

    private void Rise()
    {
        Motion.Velocity = new(0, JumpSpeed, 0);
        Sound("osk_leap");
    }

    /// <summary>Nobody sees him, but everybody sees where he will come down, until he does.</summary>
    private void Hang()
    {
        (Motion.Velocity, Motion.IgnoreGravity) = (VInt3.zero, true);
        var over = new Vector3(Math.Clamp(Quarry.X, Room.Min.X + Girth, Room.Max.X - Girth), Room.Min.Y + Above, 0);
        Controller.SetLogicPosition(new VInt3(over));
        Vector3 spot = over with { Y = Room.Min.Y };
        Warn(over, spot, LineTime + FallTime);
        FxManager.Instance.Play("fxuse_dorn_spot", spot, Quaternion.Identity, new StageFXParam { By = this });
        Sound("dorn_hush");
    }

    /// <summary>Against the wall: it rings in all ears, and the walls are too shaken to kick off.</summary>
    private void Bump()
    {
        Go(Run, 2);
        Sound("dorn_bump");
        Shake(Crash);
        LockWalls(WallLock);
    }

    private void Toll(int slot)
    {
        Sound(slot == Great ? "dorn_toll" : "dorn_ring");
        Fire(slot, NowPos + Rim with { X = Side * Rim.X }, Ahead);
    }
}
