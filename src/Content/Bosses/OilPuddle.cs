using static Varno.Content.Bosses.OilPuddle.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A puddle of lamp oil. It dries up, unless fire comes by: then it burns, and so does every puddle near it.</summary>
public sealed class OilPuddle : PhasedEnemy
{
    public enum MainStatus { Idle, Lit, Burns }

    private const int Wet = 0, Flame = 1;
    /// <summary>Seconds that it lies there, catches fire and burns from then on, and how far its fire reaches.</summary>
    private const float Lifetime = 15, Catches = 0.5f, BurnTime = 10, Near = 1.5f;

    [Part("CollideBullet")] private readonly CollideBullet _oil = null!;
    [Part("FireCollide")] private readonly CollideBullet _pillar = null!;
    [Part("Puddle")] private readonly ParticleSystem _puddle = null!;
    [Part("BlueFire")] private readonly ParticleSystem _fire = null!;

    protected override void OnSpawned()
    {
        (AllowAutoAim, bDeadShock) = (false, false);
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle).With(_puddle).Enter(() => PlaySE("BossSE", "ula_drop")).Strikes(Wet, _oil).For(Lifetime).Then(BackToPool);
        On(Lit).Hums("oil_burns_lp").With(_puddle, _fire).Enter(() => PlaySE("BossSE", "ula_fire")).For(Catches).Then(Burns);
        On(Burns).Hums("oil_burns_lp").With(_fire).Strikes(Flame, _pillar).Each(Spread).For(BurnTime - Catches).Then(BackToPool);
    }

    public void StartBurn()
    {
        if (Is(Idle)) Go(Lit);
    }

    private void Spread() => Fight.Now.Foes.ForEach(foe =>
    {
        if (foe.mEnemy is OilPuddle other && other != this && Vector3.Distance(other.Transform.Position, Transform.Position) < Near) other.StartBurn();
    });

    /// <summary>It has splashed, or is gone with her: oil doesn't burst.</summary>
    public override void DeadBehavior(HurtPassParam hit) => BackToPool();

    /// <summary>Nobody can shoot a puddle away.</summary>
    public override int Hurt(HurtPassParam hit) => Hp > 0 ? Hp : base.Hurt(hit);
}
