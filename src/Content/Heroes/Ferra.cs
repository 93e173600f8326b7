namespace Varno.Content.Heroes;

/// <summary>Irons whoever lies in her way, slides on for a while, and may spray them afterwards. Then she lets off steam.</summary>
public class Ferra : HeroController
{
    private const float Starts = 0.15f, Slides = 0.4f, Steams = 0.2f, Sprays = 0.25f, Rests = 0.3f;

    protected override void Skills()
    {
        Brings("Blade");
        Transform spout = ShootPoint(1, 0.5f, 0.9f);
        Skill(0).KeepsFacing().Pays(Cost.ByHand).Plays("winds").Holds("Blade").Speaks().Ends(Starts)
            .Next("flies").Starts(() =>
            {
                Effect("fxuse_ferra_000", Hero.Transform);
                OpenNextStep();
            }).Rushes(through: true, isLevel: true)
            .Next("slows").SlidesOut(Slides).KeysEndItAfter(0, BreakBy.AnyKey);
        Skill(0, step: 1, onRelease: true).Aims().Speaks().At(Steams, () => ShootStep(spout)).KeysEndItAfter(Sprays, BreakBy.AnyKey);
        Skill(1).Aims().Holds("Blade").Speaks().At(Steams, () => Shoot(spout)).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
