using static Varno.Content.Mobs.SpyglassGull.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Flies its round, or sways where it hangs; when it sees somebody it stops, turns round to him, lowers its nose at him, holds still, and shoots where he was. Its nose follows him from there.</summary>
public class SpyglassGull : TouchingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Fly, Skill_0 = 3 }

    private const int Gun = 1, UsualSpeed = 1500, Sideways = 50, Turns = 3;
    private const float Hold = 0.3f, Lowers = 0.2f, Follows = 0.4f, TurnTime = 0.8f, Sway = 0.5f, Wave = 1.5f;
    private static readonly Vector3 Hip = new(0, 0.8f, 0);

    [Part("Nose")] private readonly AimSolver _nose = null!;
    [Part("Muzzle")] private readonly Transform _muzzle = null!;
    [Part("Sight")] private readonly Transform _sight = null!;
    [Part("Wake")] private readonly ParticleSystem _wake = null!;
    [Part("Draught")] private readonly ParticleSystem _draught = null!;

    private readonly Patrol _round = new();
    private readonly Bobbing _sway = new(0.5f);
    /// <summary>How fast it rises or sinks on its way, in units a second.</summary>
    private readonly Bobbing _wave = new(2 * Wave);
    /// <summary>Where its nose will point.</summary>
    private Vector3 _aim;

    public SpyglassGull() => AimPoint = new(0, 0.6f, 0);

    public override void SetPatrolPath(bool loop, int speed, Vector3[] points) => _round.Set(loop, speed > 0 ? speed : UsualSpeed, points);

    protected override int? SeesBy => Gun;

    protected override void OnSpawned()
    {
        (Motion.IgnoreGravity, _nose.Target, _nose.Weight) = (true, _sight, 0);
        HangHere();
        _wave.Between(Wave, -Wave);
        base.OnSpawned();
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
        On(Fly, Turns, "idle_loop").Enter(Stop).TurnsRound(TurnTime).Then(Fly);
        On(Skill_0, Turns, "idle_loop").Enter(Stop).Each(() => Lower(-Lowers)).TurnsRound(TurnTime).Then(Skill_0);
        On(Skill_0, "spot").Sounds("gull_spot").Enter(Lock).Each(Point).Then(1);
        On(Skill_0, 1).Enter(() => _sight.Position = _aim).For(Hold).Then(2);
        On(Skill_0, 2, "shot").Enter(() => Fire(Gun, _muzzle, _sight.Position - _muzzle.Position)).Until(() => AiTimer.GetMillisecond() > EnemyWeapons[Gun].BulletData!.n_RELOAD).Then(Choose);
    }

    private void Choose()
    {
        Seek();
        Decide(Target is null ? Fly : Skill_0);
    }

    protected override void Begin(int status) => Go((MainStatus)status, status == (int)Skill_0 && TargetSide != Side ? Turns : 0);

    private void Lock()
    {
        Stop();
        // A friend's game may have been in the middle of its turn.
        Face(Side);
        _aim = TargetPos.vec3 + Hip;
        if (_nose.Weight == 0) _sight.Position = _aim;
    }

    private void Point()
    {
        Lower(Lowers);
        _sight.Position = Vector3.Lerp(_sight.Position, _aim, Follows);
    }

    private void Lower(float share) => _nose.Weight = Math.Clamp(_nose.Weight + share, 0, 1);

    /// <summary>Air trails behind it on its way, and is pressed down where it hangs.</summary>
    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (!InGame) return;
        bool isOnItsWay = Motion.Velocity.x != 0;
        (isOnItsWay ? _wake : _draught).Play();
        (isOnItsWay ? _draught : _wake).Stop();
    }

    private void HangHere() => _sway.Between(NowPos.Y + Sway, NowPos.Y - Sway);

    private void FlyOn()
    {
        Lower(-Lowers);
        if (Seek())
        {
            Stop();
            Decide(Skill_0);
            return;
        }
        if (_round.Speed == 0 || _round.IsOver)
        {
            Motion.Velocity = new(0, _sway.SpeedFrom(NowPos.Y), 0);
            return;
        }
        Motion.Velocity = _round.Velocity(Controller);
        if (_round.IsOver) HangHere();
        if (Math.Abs(Motion.Velocity.x) <= Sideways) return;
        if (Math.Sign(Motion.Velocity.x) != Side) Go(Fly, Turns);
        else Motion.Velocity.y += (int)(_wave.Next() * 1000);
    }
}
