using static Varno.Content.Bosses.Puddle.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A puddle that Ula has left. Whoever steps into it takes it along; where she lands, all that still lie there shoot up.</summary>
public class Puddle : PhasedEnemy
{
    public enum MainStatus { Idle, Boil, Spout }

    private const int Wet = 0, Jet = 1;
    /// <summary>Seconds that it lies there, threatens, and shoots up.</summary>
    private const float Lifetime = 15, Warning = 0.3f, Height = 0.7f;

    [Part("CollideBullet")] private readonly CollideBullet _water = null!;
    [Part("FireCollide")] private readonly CollideBullet _pillar = null!;
    [Part("Puddle")] private readonly ParticleSystem _puddle = null!;
    [Part("Bubbles")] private readonly ParticleSystem _bubbles = null!;
    [Part("Column")] private readonly ParticleSystem _column = null!;

    private bool _isTrodden;

    protected override void OnCreated()
    {
        base.OnCreated();
        _water.HitCallback = _ => _isTrodden = true;
    }

    protected override void OnSpawned()
    {
        (AllowAutoAim, bDeadShock, _isTrodden) = (false, false, false);
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle).With(_puddle).Strikes(Wet, _water).Until(() => _isTrodden || AiTimer.GetMillisecond() > Lifetime * 1000).Then(BackToPool);
        On(Boil).With(_puddle, _bubbles).For(Warning).Then(Spout);
        On(Spout).With(_column).Strikes(Jet, _pillar).Enter(() => PlaySE("BossSE", "ula_spout")).For(Height).Then(BackToPool);
    }

    /// <summary>It is about to shoot up.</summary>
    public void StartBurn()
    {
        if (Is(Idle)) Go(Boil);
    }

    /// <summary>It is gone with her: water doesn't burst.</summary>
    public override void DeadBehavior(HurtPassParam hit) => BackToPool();

    /// <summary>Nobody can shoot a puddle away.</summary>
    public override int Hurt(HurtPassParam hit) => Hp > 0 ? Hp : base.Hurt(hit);
}
