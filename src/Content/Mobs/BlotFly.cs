using static Varno.Content.Mobs.BlotFly.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Comes out of a wet door, glides a little, and shoots at whoever is near. On a round it stops for that and then flies on.</summary>
public class BlotFly : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Move, Shoot }

    private const int Gun = 1;
    private const float IdleWaitTime = 1;
    /// <summary>Thousandths a second.</summary>
    private const int MoveSpeed = 3000;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("ShootPoint")] private readonly Transform _muzzle = null!;

    private readonly Patrol _round = new();
    private Vector3? _next;
    private Vector3 _goal;

    public BlotFly() => (AimPoint, Entrance) = (new(0, 0.55f, 0), (DoorOfLight, 1));

    /// <summary>Where it glides first.</summary>
    public void SetNextPos(Vector3 nextpos) => _next = nextpos;

    protected override int? SeesBy => Gun;
    /// <summary>On its round it gets there by itself.</summary>
    protected override bool Snipes => _round.Speed == 0;

    public override void SetPatrolPath(bool loop, int speed, Vector3[] points) => _round.Set(loop, speed > 0 ? speed : MoveSpeed, points, stays: true);

    protected override void OnSpawned()
    {
        Motion.IgnoreGravity = true;
        Arm(_body, 0);
        (_goal, _next) = (_next ?? NowPos, null);
        Go(Move, 2);
    }

    protected override void OnGone()
    {
        base.OnGone();
        _round.Clear();
    }

    protected override void Statuses()
    {
        On(Move, 2, "run_loop").Enter(Glide).Until(Arrived).Then(Idle);
        On(Idle, "idle_loop").Each(FlyOn);
        On(Shoot, "skill_01_start").Sounds("blot_gulp").Enter(Stop).Each(() => { if (Seek()) UpdateDirection(); }).Then(1);
        On(Shoot, 1, "skill_01_end").Enter(Spit).Then(2);
        On(Shoot, 2, "idle_loop").For(IdleWaitTime).Then(Idle);
    }

    private void Glide()
    {
        if (_goal != NowPos) UpdateDirection(_goal.X < NowPos.X ? -1 : 1);
        MoveTo(_goal, MoveSpeed);
    }

    private void FlyOn()
    {
        if (Seek())
        {
            Stop();
            Decide(Shoot);
            return;
        }
        UpdateDirection(_round.Side(Controller, Side));
        Motion.Velocity = _round.Velocity(Controller);
    }

    private void Spit()
    {
        if (Seek()) Fire(Gun, _muzzle, Middle(Target!) - _muzzle.Position);
    }
}
