namespace Varno.Content.Heroes;

/// <summary>Three cuts with two of his sails, and then the wind takes all of him. Seeds stay in the air, and one of them waits for somebody.</summary>
public class Talco : HeroController
{
    private const float WindsUp = 0.5f, Whirls = 0.417f, Faster = 2.5f, Rests = 0.2f, Sheds = 0.1f;

    protected override void Skills()
    {
        foreach (string sail in (string[])["Left sail", "Right sail"])
        {
            Brings(sail, Occasion.Arrives, to: 0.9f);
            Brings(sail, Occasion.Wins);
            Brings(sail, Occasion.Leaves, to: 0.3f);
        }
        Transform chest = ShootPoint(0, 0.3f, 0.8f);
        Cut(0, "hews", 0.365f, 0.433f, chest);
        Cut(1, "strike", 0.109f, 0.167f, chest);
        Cut(2, "slices", 0.334f, 0.467f, chest);
        Skill(1).KeepsFacing().Plays("winds").Speaks().Shows("fxuse_talco_002").Ends(WindsUp)
            .Next("spins").Hits().Starts(() =>
            {
                // The wind has him, also where the floor ends.
                Hero.IgnoreGravity = true;
                Effect("fxuse_talco_001", Hero.Transform);
            }).Each(() => Hero.SetHorizontalSpeed((int)(Faster * (int)Hero.direction * Motion.DashSpeed)))
            .After(Sheds, () => SummonLink(chest.Position)).After(2 * Sheds, Seed).After(3 * Sheds, Seed).Ends(Whirls).Finally(() => Hero.SetHorizontalSpeed(0))
            .Next("slows").KeysEndItAfter(Rests, BreakBy.AnyKey);

        void Seed() => ShootLink(chest.Position);
    }

    private void Cut(int step, string clip, float at, float rests, Transform from) => Skill(0, step, onRelease: true).Aims().Pays(step < 2 ? Cost.ByHand : Cost.AtShot).Plays(clip).Holds("Left sail", "Right sail").Speaks().After(at, () =>
    {
        Effect("fxuse_talco_000", Hero.Transform);
        ShootStep(from);
    }).KeysEndItAfter(rests, BreakBy.AnyKey);
}
