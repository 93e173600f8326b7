namespace Varno.Content.Heroes;

/// <summary>A blade with a round end and great plans. Whoever her lunge meets gets a cut, and three more fly on.</summary>
public class Butira : HeroController
{
    private const float Swings = 0.38f, SwingRests = 0.48f, CutRests = 0.6f;
    private const float Cuts = 0.18f, ArmsLength = 1.1f;
    private static readonly float[] Waves = [0.22f, 0.4f, 0.6f];

    protected override void Skills()
    {
        Brings("Knife", Occasion.Wins);
        Skill(0).Aims().KeepsFacing().AimsAnew().Plays("hews").Holds("Knife").Speaks().At(Swings, () =>
        {
            Effect("fxuse_butira_000", Hero.Transform);
            EnableColliderBullet();
        }).KeysEndItAfter(SwingRests, BreakBy.OtherKeys).Finally(DisableColliderBullet);
        SkillPhase slices = Skill(1, onRelease: true).Aims().KeepsFacing().Plays("crouched").Holds("Knife").Speaks()
            .Next("flies").Shows("fxuse_butira_001").Rushes().Finally(GlideOn)
            .Next("slices").OnlyIf(() => HasMet).Starts(() => StepBack(ArmsLength)).At(Cuts, () => ShootLink(Caught)).KeysEndItAfter(CutRests, BreakBy.OtherKeys);
        for (int i = 0; i < Waves.Length; i++)
        {
            // The last one is the largest.
            int behind = i < Waves.Length - 1 ? 1 : 2;
            string cut = i == 0 ? "" : behind == 1 ? "fxuse_butira_002" : "fxuse_butira_003";
            slices.At(Waves[i], () =>
            {
                if (cut.Length > 0) Effect(cut, Hero.Transform);
                ShootLink(CaughtAt(Middle.Y), Ahead, behind);
            });
        }
    }
}
