namespace Varno.Content.Heroes;

/// <summary>Bangs that march along the floor, one a tick, and one large one that takes its time.</summary>
public class Realgar : HeroController
{
    private const float Pops = 0.36f, Glows = 0.1f;

    [Part("L BusterPoint")] private readonly Transform _left = null!;
    [Part("R BusterPoint")] private readonly Transform _right = null!;

    protected override void Skills()
    {
        HidesHealthAtFirst();
        Transform chest = ShootPoint(1, 0.4f, 0.9f);
        Skill(0).KeepsLooking().Starts(() =>
        {
            Says(0);
            Effect("fxuse_popping_000", _left);
            Effect("fxuse_popping_000", _right);
        }).Marches().KeysEndItAfter(Pops, BreakBy.OtherKeys);
        Skill(1, onRelease: true).Aims().Speaks().At(Glows, () => Effect("fxuse_popping_001", chest)).At(Pops, () =>
        {
            Effect("fxuse_popping_002", chest.Position);
            Shoot(chest);
        }).KeysEndItAfter(Pops, BreakBy.OtherKeys);
    }
}
