namespace Varno.Content.Heroes;

/// <summary>Polishes a pan until it throws a ray, and throws the anvil.</summary>
public class Tuffo : HeroController
{
    private const float PolishTime = 0.15f, RayTime = 1, EndTime = 0.1f, ThrowsAt = 0.2f, ThrowTime = 0.45f;
    private static readonly Vector3 Chest = new(0, 0.95f, 0);

    [Part("L WeaponPoint")] private readonly Transform _hand = null!;
    private SKILL_TABLE? _ray;

    protected override void Skills()
    {
        Skill(0).KeepsLooking().Pays(Cost.AtStart).Holds("Pan").Plays("polish_start").Speaks().Shows("fxuse_polish_000").Ends(PolishTime)
            .Next("polish").Starts(() =>
            {
                _ray = Row;
                ShootOne(Here + Chest + Ahead);
            }).Ends(RayTime).Finally(EndRay)
            .Next("polish_end").KeepsFalling().Ends(EndTime);
        Skill(1, onRelease: true).Aims().Pays(Cost.AtStart).Speaks().After(ThrowsAt, () => Shoot(_hand)).Ends(ThrowTime);
    }

    /// <summary>It needs his hand.</summary>
    private void EndRay()
    {
        foreach (BulletBase shot in Fight.Now.Bullets.ToArray())
            if (shot.refPBMShooter == Hero.selfBuffManager && shot.GetBulletData.n_ID == _ray?.n_ID) shot.BackToPool();
    }
}
