using static Varno.Content.Mobs.MirrorPage.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A mirror that glides to its post and waits for orders there: it turns to where its lady points, and sends a light. Nobody can hurt it.</summary>
public class MirrorPage : PhasedEnemy, ITakesAim
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Move, Skill0 }

    private const int Light = 0, UsualSpeed = 5000;
    /// <summary>It gathers its light before its lady can lose her shutter.</summary>
    private const float Gathers = 0.9f, ShootTime = 2, Fade = 0.5f, Beyond = 1;

    [Part("Beam")] private readonly LightBeam _beam = null!;
    [Part("Gather")] private readonly ParticleSystem _gather = null!;

    private Vector3 _way;
    private Vector3? _post;
    private int _speed = UsualSpeed;

    public MirrorPage() => AimPoint = new(0, 0.55f, 0);

    /// <summary>Its post is where its way ends.</summary>
    public override void SetPatrolPath(bool loop, int speed, Vector3[] points) => (_post, _speed) = (points[^1], speed > 0 ? speed : UsualSpeed);

    /// <summary>The order. A new one begins anew, and before it is at its post it hears none. Its light ends a little behind the place to which she points: whoever goes on gets away.</summary>
    public void SetAtkPos(Vector3 atkpos)
    {
        if (Is(Move)) return;
        Vector3 way = (atkpos - AimPosition) with { Z = 0 };
        _way = way == Vector3.Zero ? Ahead : way + Vector3.Normalize(way) * Beyond;
        Go(Skill0);
    }

    protected override void OnSpawned()
    {
        Motion.IgnoreGravity = true;
        TakePart(false);
        Go(_post is null ? Idle : Move);
    }

    protected override void OnGone()
    {
        base.OnGone();
        _beam.Off();
        (_post, _speed) = (null, UsualSpeed);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(() => { Stop(); _beam.Off(); });
        On(Move, "run_loop").Enter(() => MoveTo(_post!.Value, _speed)).Until(Arrived).Then(Idle);
        On(Skill0, "skill_01_start").Sounds("page_gleam").With(_gather).Enter(Announce).PointsAlong(() => _way).For(Gathers).Then(1);
        On(Skill0, 1, "skill_01_loop").Enter(Shine).PointsAlong(() => _way).For(ShootTime).Then(2);
        On(Skill0, 2, "skill_01_end").Enter(_beam.Off).PointsAlong(() => _way).For(Fade).Then(Idle);
    }

    private void Announce()
    {
        _beam.Off();
        Warn(AimPosition, AimPosition + _way, Gathers);
    }

    private void Shine()
    {
        Arm(_beam.Box, Light);
        _beam.Shine(_way, _way.Length());
    }

    public override int Hurt(HurtPassParam hit) => Hp > 0 && hit.IsPlayer ? Hp : base.Hurt(hit);
}
