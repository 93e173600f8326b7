namespace Varno.Content.Heroes;

/// <summary>Ties a ribbon to whoever is in sight. Then she comes to fetch it.</summary>
public class SinopaSweet : HeroController
{
    private const float Ties = 0.5f, Rests = 0.28f, Lasts = 0.35f, Misses = 0.25f, ArmsLength = 1.1f;
    private static readonly float[] Cuts = [0.1f, 0.2f, 0.3f];

    protected override void Skills()
    {
        Throws(0, 0, Ties, Rests, onRelease: false).Aims(inReach: true).OnlyIf(() => SeesTarget(0));
        SkillPhase cuts = Skill(1, onRelease: true).Aims().KeepsFacing().Plays("crouched").GathersLight().Speaks()
            .Next("flies").Trails("rush_sinopasweet").Rushes().Finally(GlideOn)
            .Next("slices").OnlyIf(() => HasMet).KeepsFalling().Starts(() => StepBack(ArmsLength)).Each(Alight).Ends(Lasts);
        cuts.Next("slows").OnlyIf(() => !HasMet).Each(Alight).Ends(Misses);
        foreach (float at in Cuts) cuts.After(at, () => ShootLink(Caught));
    }
}
