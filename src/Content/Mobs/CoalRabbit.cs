namespace Varno.Content.Mobs;

/// <summary>Rolls or flies, burning, until it meets a wall or a hero. Those that fly go their stage's way, or down at a slant.</summary>
public class CoalRabbit : PhasedEnemy
{
    private enum MainStatus { Burn }

    private const int UsualSpeed = 5950, DownAhead = -45, DownBack = 225;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("Fire")] private readonly ParticleSystem _fire = null!;

    private readonly Patrol _round = new();
    private int _speed = UsualSpeed;
    private int? _angle;
    private bool _hasMet;

    public CoalRabbit() => AimPoint = new(0, 0.4f, 0);

    private bool Flies => AiState == AI_STATE.mob_002;

    protected override void OnCreated()
    {
        base.OnCreated();
        _body.HitCallback = part => _hasMet |= Flies || part is Collider2D hit && VarnoBattleUtility.GetHitTargetVarnoCharacter(hit) is not null;
    }

    /// <summary>One point alone tells only where to: it flies on behind it.</summary>
    public override void SetPatrolPath(bool loop, int speed, Vector3[] points)
    {
        if (speed > 0 && points.Length > 0) _speed = speed;
        if (points.Length > 1) _round.Set(loop, _speed, points);
        else if (points is [var goal]) _angle = (int)(SteadyMath.Atan2(goal.Y - NowPos.Y, goal.X - NowPos.X) * (180 / MathF.PI));
    }

    protected override void OnSpawned()
    {
        (_hasMet, AllowAutoAim, Motion.IgnoreGravity) = (false, false, Flies);
        Arm(_body, 0);
        Go(MainStatus.Burn);
    }

    protected override void OnGone()
    {
        base.OnGone();
        _round.Clear();
        (_speed, _angle) = (UsualSpeed, null);
    }

    protected override void Statuses() => On(MainStatus.Burn, "run_loop").Sounds("rabbit_fire").With(_fire).Each(Burn);

    private void Burn()
    {
        if (_hasMet || (Flies ? Controller.Collisions is { left: true } or { right: true } or { above: true } or { below: true } : AtWall)) Kill();
        else if (!Flies) Advance(_speed);
        else if (_round.Speed > 0) Motion.Velocity = _round.Velocity(Controller) is var way && way != VInt3.zero ? way : Motion.Velocity;
        else
        {
            (float sin, float cos) = SteadyMath.SinCos((_angle ?? (Side > 0 ? DownAhead : DownBack)) * (MathF.PI / 180));
            Motion.Velocity = new((int)(cos * _speed), (int)(sin * _speed), 0);
        }
    }
}
