namespace Varno.Content.Heroes;

/// <summary>Two parcels and a beam from the stove door; only the beam costs. Or he opens everything at once.</summary>
public class HeavyPost : HeroController
{
    /// <summary>The beam's light gathers as soon as he turns.</summary>
    private const float Gathers = 0.01f, Rests = 0.7f, Opens = 1.5f, Every = 0.3f;

    protected override void Skills()
    {
        Brings("L Cannon", Occasion.Wins);
        Brings("R Cannon", Occasion.Wins);
        Transform hand = ShootPoint(0, 0.5f, 1), chest = ShootPoint(1, 0.5f, 0.9f);
        // He hands out parcels in passing. Only for the beam he stands still.
        for (int step = 0; step < 2; step++)
            Release(0, () => ShootNow(0, hand), step);
        Skill(0, step: 2, onRelease: true).Aims().Starts(() => Says(0)).ActsAt(Gathers, () => ShootStep(chest)).Breaks(Rests, BreakBy.AnyKey);
        SkillPhase bursts = Skill(1).KeepsFacing().Pays(Cost.AtStart).Plays("crouched").Starts(() => Says(1)).Next("bursts").Hits().Ends(Opens - 0.05f);
        for (float at = 0; at < Opens; at += Every) bursts.Acts(at, () => Effect("fxuse_heavypost_000", Hero.Transform));
        bursts.Next("slows").Breaks(0, BreakBy.AnyKey);
    }
}
