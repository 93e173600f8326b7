using static Varno.Content.Mobs.SpyglassGull.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Flies its round, or sways where it hangs; when it sees somebody it stops, lowers its nose at him, holds still, and shoots where he was.</summary>
public class SpyglassGull : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Fly, Skill_0 = 3 }

    private const int Gun = 1, UsualSpeed = 1500, Sideways = 50;
    private const float Hold = 0.3f, Turning = 0.2f, Sway = 0.5f, Wave = 1.5f;
    private static readonly Vector3 Hip = new(0, 0.8f, 0);

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("Nose")] private readonly AimSolver _nose = null!;
    [Part("Muzzle")] private readonly Transform _muzzle = null!;
    [Part("Sight")] private readonly Transform _sight = null!;

    private readonly Patrol _round = new();
    private readonly Bobbing _sway = new(0.5f);
    /// <summary>How fast it rises or sinks on its way, in units a second.</summary>
    private readonly Bobbing _wave = new(2 * Wave);

    public SpyglassGull() => AimPoint = new(0, 0.6f, 0);

    public override void SetPatrolPath(bool loop, int speed, Vector3[] points) => _round.Set(loop, speed > 0 ? speed : UsualSpeed, points);

    protected override int? SeesBy => Gun;

    protected override void OnSpawned()
    {
        (Motion.IgnoreGravity, _nose.Target, _nose.Weight) = (true, _sight, 0);
        _sway.Between(NowPos.Y + Sway, NowPos.Y - Sway);
        _wave.Between(Wave, -Wave);
        Arm(_body, 0);
        Go(Idle);
    }

    protected override void OnGone()
    {
        base.OnGone();
        _round.Clear();
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop).Until(() => AiTimer.GetMillisecond() > EnemyData!.n_AI_TIMER).Then(Choose);
        On(Fly, "idle_loop").Each(FlyOn);
        On(Skill_0, "spot").Sounds("gull_spot").Enter(Lock).Each(() => Lower(Turning)).Then(1);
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

    private void FlyOn()
    {
        Lower(-Turning);
        if (Seek())
        {
            Stop();
            Decide(Skill_0);
        }
        else
        {
            Motion.Velocity = _round.Speed > 0 ? _round.Velocity(Controller) : new(0, _sway.SpeedFrom(NowPos.Y), 0);
            if (Math.Abs(Motion.Velocity.x) <= Sideways) return;
            Motion.Velocity.y += (int)(_wave.Next() * 1000);
            UpdateDirection(Motion.Velocity.x);
        }
    }
}
