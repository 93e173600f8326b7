namespace Varno.Content.Heroes;

/// <summary>Leaves small lights in the air, which are mines, and sends one that seeks.</summary>
public class Lustra : HeroController
{
    private const float Half = 0.5f, Above = 2.5f;

    protected override void Skills()
    {
        Transform chest = ShootPoint(1, 0.3f, 1);
        Skill(0).KeepsFacing().Starts(() => Begin(0, "fxuse_lustra_000")).At(Half, () => Summon(Here + Above * Vector3.UnitY)).KeysEndItAfter(Half, BreakBy.AnyKey);
        Skill(1).Aims().KeepsFacing().Starts(() => Begin(1, "fxuse_lustra_001")).At(Half, () => Shoot(chest, Hero.ShootDirection));
    }

    /// <summary>It gathers while she still folds her hands.</summary>
    private void Begin(int slot, string light)
    {
        Says(slot);
        FxManager.Instance.Play(light, Here, Facing);
    }
}
