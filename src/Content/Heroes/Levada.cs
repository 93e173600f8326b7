namespace Varno.Content.Heroes;

/// <summary>Throws a loaf, spins three times, and kneads whoever her rush finds.</summary>
public class Levada : HeroController
{
    private const float ThrowRests = 0.15f, Turns = 0.05f, InVain = 0.3f, Spins = 0.6f, Kneaded = 0.1f, Enough = 0.35f, ArmsLength = 0.9f;
    private static readonly float[] Kneads = [0.05f, 0.17f, 0.29f, 0.41f, 0.53f, 0.65f, 0.77f, 0.89f];

    protected override void Skills()
    {
        Transform hand = ShootPoint(0, 0.5f, 1);
        Skill(0, onRelease: true).Aims().Pays(Cost.ByHand).Speaks().After(0, () =>
        {
            // It carries her only to rivals: nobody else wears a mark for nothing.
            if (IsDuel) ThrowMark(hand);
            else Shoot(hand);
            OpenNextStep();
        }).KeysEndItAfter(ThrowRests, BreakBy.AnyKey);
        Skill(0, step: 1).Aims().KeepsFacing().Plays("spins").Hits().PausesOnHit(Kneaded).Trails("fxuse_levada_000").Starts(() =>
        {
            if (IsDuel) GoToMarked();
            PlayVoiceSE(Voice.SKILL3);
            OpenNextStep();
        }).Ends(Spins).Next("slows").KeysEndItAfter(0, BreakBy.AnyKey);
        SkillPhase kneads = Skill(1, onRelease: true).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("crouched").Speaks().Ends(Turns)
            .Next("flies").Trails("rush_levada").Rushes()
            .Next("slices").OnlyIf(() => HasMet).Starts(() => StepBack(ArmsLength));
        foreach (float part in Kneads) kneads.At(part, () => ShootLink(Caught));
        kneads.KeysEndItAfter(Enough, BreakBy.AnyKey).OnceAlone();
        // With nobody there she kneads the air.
        kneads.Next("slices").OnlyIf(() => !HasMet).KeysEndItAfter(InVain, BreakBy.AnyKey);
    }
}
