using static Varno.Content.Mobs.MirrorPage.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>EM163. A mirror that flies to its post and then waits for orders: it sends a light where its lady points. Nobody can hurt it.</summary>
public class MirrorPage : PhasedEnemy, ITakesAim
{
    public enum MainStatus { Idle, Move, Skill0 }

    private const int Light = 0;
    /// <summary>It gathers its light before its lady can lose her shutter.</summary>
    private const float Gathers = 0.9f, ShootTime = 2, Fade = 0.5f, Beyond = 1;

    [Part("ShootPoint")] private readonly Transform _glass = null!;
    [Part("Beam")] private readonly LightBeam _beam = null!;
    [Part("Gather")] private readonly ParticleSystem _gather = null!;

    private Vector3? _post;
    private Vector3 _from, _aim;
    private bool _canAttack;

    /// <summary>Thousandths a second.</summary>
    protected int MoveSpeed = 5000;

    public MirrorPage() => AimPoint = new(0, 0.55f, 0);

    /// <summary>Its post is the second point.</summary>
    public override void SetPatrolPath(bool loop, int speed, Vector3[] points)
    {
        if (speed > 0) MoveSpeed = speed;
        if (points.Length > 1) _post = points[1];
    }

    /// <summary>The order. Until it stands at its post it hears none; a new one begins anew.</summary>
    public void SetAtkPos(Vector3 atkpos)
    {
        if (!_canAttack) return;
        _aim = atkpos;
        Go(Skill0);
    }

    protected override void OnSpawned()
    {
        (Motion.IgnoreGravity, _canAttack) = (true, false);
        TakePart(false);
        Go(Idle);
    }

    protected override void OnGone()
    {
        base.OnGone();
        _beam.Off();
        _post = null;
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(() => { Stop(); _beam.Off(); }).Until(() => !_canAttack).Then(Move);
        On(Move, "run_loop").Enter(FlyToPost).Until(() => _post is not { } post || Vector3.Distance(NowPos, _from) >= Vector3.Distance(post, _from)).Then(() => { _canAttack = true; Go(Idle); });
        On(Skill0, "skill_01_start").Sounds("page_gleam").With(_gather).Enter(Point).For(Gathers).Then(1);
        On(Skill0, 1, "skill_01_loop").Enter(Shine).For(ShootTime).Then(2);
        On(Skill0, 2, "skill_01_end").Enter(_beam.Off).For(Fade).Then(Idle);
    }

    private void FlyToPost()
    {
        _from = NowPos;
        if (_post is { } post && post != NowPos) Motion.Velocity = new(Vector3.Normalize(post - NowPos) * (MoveSpeed * 0.001f));
    }

    /// <summary>Its light ends a little behind the place to which she pointed: whoever goes on gets away.</summary>
    private Vector3 Way => (_aim - _glass.Position) with { Z = 0 } is var way && way != Vector3.Zero ? way + Vector3.Normalize(way) * Beyond : Ahead;

    private void Point()
    {
        _beam.Off();
        UpdateDirection(_aim.X < NowPos.X ? -1 : 1);
        BossController.Warn(_glass.Position, _glass.Position + Way, Gathers);
    }

    private void Shine()
    {
        Arm(_beam.Box, Light);
        _beam.Shine(Way, Way.Length());
    }

    public override int Hurt(HurtPassParam hit) => Hp > 0 && hit.IsPlayer ? Hp : base.Hurt(hit);
}
