namespace Varno.Content.Heroes;

/// <summary>Sends a storm of leaves ahead, and soon after it a stronger one. Comes down like rain, from the air or with a stamp.</summary>
public class Sienna : HeroController
{
    private const float Cuts = 0.35f, CutsAgain = 0.18f;

    private bool _fell;

    protected override void Skills()
    {
        Transform chest = ShootPoint(0, 0, 0.8f), feet = ShootPoint(1, 0, 0.3f);

        Skill(0).Aims().Pays(Cost.ByHand).Holds("Sickle").Starts(() => Sweep("fxuse_leafslash_000")).At(Cuts, () => ShootStep(chest));
        Skill(0, step: 1).Aims().Plays("second_storm").Holds("Sickle").Starts(() => Sweep("fxuse_leafslash_001")).At(CutsAgain, () => ShootStep(chest)).KeysEndItAfter(0, BreakBy.OtherKeys);

        Skill(1).KeepsFacing().KeepsFalling().Pays(Cost.AtStart).Holds("Sickle").Starts(() =>
        {
            _fell = !Grounded;
            Hero.SetSpeed(0, 0);
            Says(0);
            if (!_fell) Effect("fxuse_skylord_000", Hero.Transform.Position);
        }).Trails("rains_sienna").Until(() => _fell ? Grounded : Hero.CurrentFrame > 1).Next("rain_end").Starts(() =>
        {
            Effect("fxuse_skylord_001", Hero.Transform.Position);
            Shoot(feet, Vector3.UnitY);
        }).KeysEndItAfter(0, BreakBy.OtherKeys);
    }

    private void Sweep(string leaves)
    {
        Effect(leaves, Hero.Transform);
        Says(1);
    }
}
