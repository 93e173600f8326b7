namespace Varno.Content.Heroes;

/// <summary>Leaves small lights in the air, which are mines, and sends one that seeks.</summary>
public class Lustra : HeroController
{
    private const float Half = 0.5f, Above = 2.5f;

    protected override void Skills()
    {
        Transform chest = ShootPoint(1, 0.3f, 1);
        Skill(0).KeepsFacing().Starts(() => Says(0)).ActsAt(Half, () => Summon(Here + Above * Vector3.UnitY)).Breaks(Half, BreakBy.AnyKey);
        Skill(1).Aims().KeepsFacing().Starts(() => Says(1)).ActsAt(Half, () => Shoot(chest, Hero.ShootDirection));
    }
}
