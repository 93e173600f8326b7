using static Varno.Content.Mobs.EM044_Controller.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Flies its round; when it sees somebody it stops, lowers its nose at him, holds still, and shoots where he was.</summary>
public class EM044_Controller : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Fly, Hurt, Skill_0 }

    private const int Gun = 1, UsualSpeed = 1500, Near = 60;
    private const float Hold = 0.3f, Turning = 0.2f;
    private static readonly Vector3 Hip = new(0, 0.8f, 0);

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("Nose")] private readonly AimSolver _nose = null!;
    [Part("Muzzle")] private readonly Transform _muzzle = null!;
    [Part("Sight")] private readonly Transform _sight = null!;

    private Vector3[] _path = [];
    private bool _loops;
    private int _speed = UsualSpeed, _next, _step = 1;

    public EM044_Controller() => AimPoint = new(0, 0.6f, 0);

    public override void SetPatrolPath(bool loop, int speed, Vector3[] points) => (_loops, _speed, _path) = (loop, speed > 0 ? speed : UsualSpeed, points);

    protected override void OnSpawned()
    {
        (_next, _step, Motion.IgnoreGravity, _nose.Target, _nose.Weight) = (0, 1, true, _sight, 0);
        Arm(_body, 0);
        Go(Idle);
    }

    protected override void OnGone()
    {
        base.OnGone();
        _path = [];
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop).Until(() => AiTimer.GetMillisecond() > EnemyData!.n_AI_TIMER).Then(Choose);
        On(Fly, "idle_loop").Each(Patrol);
        On(Skill_0, "spot").Enter(Lock).Each(() => Lower(Turning)).Then(1);
        On(Skill_0, 1).For(Hold).Then(2);
        On(Skill_0, 2, "shot").Enter(() => Fire(Gun, _muzzle, _sight.Position - _muzzle.Position))
            .Each(() => Lower(-Turning)).Until(() => AiTimer.GetMillisecond() > EnemyWeapons[Gun].BulletData!.n_RELOAD).Then(Choose);
    }

    private void Choose()
    {
        Seek();
        Decide(Target is null ? Fly : Skill_0);
    }

    private void Lock()
    {
        Stop();
        UpdateDirection(TargetPos.x > Controller.LogicPosition.x ? 1 : -1);
        _sight.Position = TargetPos.vec3 + Hip;
    }

    private void Lower(float share) => _nose.Weight = Math.Clamp(_nose.Weight + share, 0, 1);

    private void Patrol()
    {
        Lower(-Turning);
        if (Seek())
        {
            Stop();
            Decide(Skill_0);
        }
        else if (_path.Length > 0) FlyTo(_path[_next]);
    }

    private void FlyTo(Vector3 goal)
    {
        VInt3 way = new VInt3(goal) - Controller.LogicPosition;
        if (way.vec3.Length() * 1000 < Near + _speed * GameLogicUpdateManager.m_fFrameLen)
        {
            Stop();
            if (_path.Length < 2) return;
            if (_loops) _next = (_next + 1) % _path.Length;
            else
            {
                if (_next + _step < 0 || _next + _step >= _path.Length) _step = -_step;
                _next += _step;
            }
            return;
        }
        Motion.Velocity = new(Vector3.Normalize(way.vec3) * (_speed * 0.001f));
        if (Math.Abs(way.x) > Near) UpdateDirection(way.x);
    }
}
