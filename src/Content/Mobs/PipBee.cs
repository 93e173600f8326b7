using static Varno.Content.Mobs.PipBee.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Flies out of its jar, takes a run backward, dives at somebody, and is gone with the dive.</summary>
public class PipBee : EnemyLoopBase
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Move, Atk }

    private const int Dive = 30;
    /// <summary>Thousandths a second.</summary>
    private const int AtkSpeed = 3000;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;

    private VInt3 _from;
    private float _way;

    public PipBee() => AimPoint = new(0, 0.3f, 0);

    public void SetAimRange(float range) => Eyes!.UpdateAimRange(range);

    /// <summary>Its way out of the jar, at a unit a second.</summary>
    public void MoveToPosition(Vector3 place)
    {
        if (Fly(place - NowPos, 1000)) Go(Move);
    }

    private bool Fly(Vector3 way, int speed)
    {
        (_from, _way) = (Controller.LogicPosition, way.Length());
        if (_way > 0) Motion.Velocity = new(way / _way * (speed * 0.001f));
        return _way > 0;
    }

    private bool HasFlown() => (Controller.LogicPosition - _from).vec3.Length() >= _way;

    protected override void OnSpawned()
    {
        (Motion.IgnoreGravity, bDeadShock) = (true, false);
        Arm(_body, 0);
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop).Each(() => { if (Seek()) Decide(Atk); });
        On(Move, "idle_loop").Until(() => HasFlown() || Controller.Collisions.above).Then(Idle);
        On(Atk, "idle_loop").Enter(TakeRun).Each(() => Motion.Velocity += new VInt3(Side * 100, -300, 0)).Until(() => Side * Motion.Velocity.x > 1000).Then(1);
        On(Atk, 1, "run_loop").Enter(Plunge).LeansAlong().Until(() => HasFlown() || AtWall || Grounded).Then(() => Kill());
    }

    private void TakeRun()
    {
        UpdateDirection();
        Motion.Velocity = new(-2000 * Side, 4000, 0);
    }

    private void Plunge()
    {
        Vector3 way = Seek() ? Middle(Target!) - NowPos : Ahead;
        Fly(Vector3.Normalize(way) * Dive, AtkSpeed);
        UpdateDirection(way.X > 0 ? 1 : -1);
    }
}
