using static Varno.Content.Mobs.ThimbleFly.EmState;

namespace Varno.Content.Mobs;

/// <summary>Always a step beside somebody, as high as his chest, where it shoots three times at a time. Blows hardly move it.</summary>
public class ThimbleFly : EnemyLoopBase
{
    /// <summary>The numbers travel between players.</summary>
    public enum EmState { BORN = 1, IDLE, HURT, SKILL0, RUN_NET = 7 }

    /// <summary>Thousandths: its speed a second, and where it hangs beside its target.</summary>
    private const int SpeedX = 6550, SpeedY = 4100, Beside = 2000, Above = 300, Level = 400, Same = 300, OnHim = 1000;
    private const int Falls = 1500, RunTicks = 40, AimTicks = 14, Shots = 3, EndTicks = 3, Hearing = 2400;
    private const float Firm = 0.1f;

    [Part("ShootPoint")] private readonly Transform _muzzle = null!;

    public ThimbleFly() => AimPoint = new(0, 0.55f, 0);

    protected override void OnSpawned()
    {
        Motion.IgnoreGravity = true;
        Go(BORN);
    }

    protected override void Statuses()
    {
        On(BORN, "idle_loop").Enter(() => Motion.Velocity = new(0, -SpeedY, 0)).Until(() => Grounded || AiTimer.GetMillisecond() > Falls).Then(1);
        On(BORN, 1).Enter(() => Motion.Velocity = new(0, SpeedY, 0)).Ticks(2).Then(IDLE);
        On(IDLE, "idle_loop").Enter(Stop).Each(() => { if (Seek()) Decide(RUN_NET); });
        On(RUN_NET, "run_loop").Each(Follow).Ticks(RunTicks).Then(IDLE);
        On(SKILL0, "skill_01_start").Sounds("thimble_ready").Enter(Stop).Ticks(AimTicks).Then(1);
        On(SKILL0, 1, "skill_01_loop").Each(() => Fire(0, _muzzle, Ahead)).Ticks(Shots).Then(2);
        On(SKILL0, 2, "skill_01_end").Ticks(EndTicks).Then(() => { if (Rest > 0) Go(SKILL0, 3); else Go(IDLE); });
        On(SKILL0, 3, "idle_loop").Until(() => AiTimer.GetMillisecond() > Rest).Then(IDLE);
        On(HURT, "hurt_loop").Enter(Stop);
        Stunned(HURT, IDLE);
    }

    /// <summary>Milliseconds after a burst. Between players it gives everybody time to hear of it.</summary>
    private int Rest => StageUpdate.gbIsNetGame ? Hearing : EnemyWeapons[0].BulletData!.n_RELOAD;

    /// <summary>To the side of its target where it is already; small steps of his it leaves to him. Alone it sees where he goes; with others all fly to where the host saw him.</summary>
    private void Follow()
    {
        if (!StageUpdate.gbIsNetGame && Seek()) TargetPos = new(Target!.Transform.Position);
        VInt3 way = TargetPos - Controller.LogicPosition;
        int side = way.x < 0 ? 1 : -1;
        UpdateDirection(-side);
        // Whoever has run into it is shot from beside him, not from within.
        bool leaves = Math.Abs(way.x) < OnHim && Controller.Collisions is { left: false, right: false };
        if (IsWalled(side) && !IsWalled(-side)) side = -side;
        way += new VInt3(side * Beside, Above, 0);
        if (StageUpdate.gbIsNetGame ? Math.Abs(way.y) < Level && (TargetPos.x - Controller.LogicPosition.x) * Side <= Beside + Level : !leaves && HasSomebodyAhead()) Go(SKILL0);
        else
        {
            Motion.Velocity = new(Math.Abs(way.x) < Same ? 0 : PerSecond(way.x, SpeedX), PerSecond(way.y, SpeedY), 0);
            RiseAtWall(TargetPos.vec3, SpeedY);
        }
    }

    /// <summary>There is no room on that side of its target.</summary>
    private bool IsWalled(int side) => Physics2D.Ray(new(TargetPos.vec3.X, TargetPos.vec3.Y + 0.6f), new(side, 0), Beside * 0.001f + 0.4f, Layers.Mask("Block")).Found;

    /// <summary>Whoever is behind a wall isn't.</summary>
    private bool HasSomebodyAhead()
    {
        Vector2 muzzle = new(_muzzle.Position.X, _muzzle.Position.Y), ahead = new(Side, 0);
        return VarnoBattleUtility.RaycastIgnoreSelf(muzzle, ahead, EnemyWeapons[0].BulletData!.f_DISTANCE, targetMask, Transform) is { Found: true } somebody
            && !Physics2D.Ray(muzzle, ahead, somebody.Distance, Layers.Mask("Block")).Found;
    }

    /// <summary>The speed that is there in a tick, up to the highest.</summary>
    private static int PerSecond(int way, int most) => Math.Clamp((int)(way / GameLogicUpdateManager.m_fFrameLen), -most, most);

    public override void HitBackV3(Vector3 vHitBackNet) => base.HitBackV3(vHitBackNet * Firm);
}
