namespace Varno.Content.Heroes;

/// <summary>The bee swims, and flies to whoever is rude. She throws a plate.</summary>
public class OchraHarbour : HeroController
{
    private const float Comes = 0.2f, Lasts = 0.6f, Rests = 0.3f;

    protected override void Skills()
    {
        Brings("Bee", Occasion.Arrives);
        // The old bee goes when the new one is there.
        Skill(0).KeepsFacing().Starts(() => Says(0)).Acts(Comes, () =>
        {
            Dismiss(Pets<PetControllerBase>());
            Summon(Here);
        }).Ends(Lasts).Breaks(Rests, BreakBy.AnyKey);
        Throws(1, 0.2f, 0.6f, 0.35f);
    }
}
