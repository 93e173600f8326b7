using static Varno.Content.Mobs.MirrorPage.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A mirror that waits for orders: it sends a light where its lady points. Nobody can hurt it.</summary>
public class MirrorPage : PhasedEnemy, ITakesAim
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Skill0 = 2 }

    private const int Light = 0;
    /// <summary>It gathers its light before its lady can lose her shutter.</summary>
    private const float Gathers = 0.9f, ShootTime = 2, Fade = 0.5f, Beyond = 1;

    [Part("ShootPoint")] private readonly Transform _glass = null!;
    [Part("Beam")] private readonly LightBeam _beam = null!;
    [Part("Gather")] private readonly ParticleSystem _gather = null!;

    private Vector3 _aim;

    public MirrorPage() => AimPoint = new(0, 0.55f, 0);

    /// <summary>The order. A new one begins anew.</summary>
    public void SetAtkPos(Vector3 atkpos)
    {
        _aim = atkpos;
        Go(Skill0);
    }

    protected override void OnSpawned()
    {
        Motion.IgnoreGravity = true;
        TakePart(false);
        Go(Idle);
    }

    protected override void OnGone()
    {
        base.OnGone();
        _beam.Off();
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(() => { Stop(); _beam.Off(); });
        On(Skill0, "skill_01_start").Sounds("page_gleam").With(_gather).Enter(Point).For(Gathers).Then(1);
        On(Skill0, 1, "skill_01_loop").Enter(Shine).For(ShootTime).Then(2);
        On(Skill0, 2, "skill_01_end").Enter(_beam.Off).For(Fade).Then(Idle);
    }

    /// <summary>Its light ends a little behind the place to which she pointed: whoever goes on gets away.</summary>
    private Vector3 Way => (_aim - _glass.Position) with { Z = 0 } is var way && way != Vector3.Zero ? way + Vector3.Normalize(way) * Beyond : Ahead;

    private void Point()
    {
        _beam.Off();
        UpdateDirection(_aim.X < NowPos.X ? -1 : 1);
        Warn(_glass.Position, _glass.Position + Way, Gathers);
    }

    private void Shine()
    {
        Arm(_beam.Box, Light);
        _beam.Shine(Way, Way.Length());
    }

    public override int Hurt(HurtPassParam hit) => Hp > 0 && hit.IsPlayer ? Hp : base.Hurt(hit);
}
