namespace Varno.Content.Heroes;

/// <summary>A wave from afar, and then he is there.</summary>
public class Sprigo : HeroController
{
    private const float ThrowsAt = 0.1f, ThrowTime = 0.6f, Sinks = 0.06f, HitTime = 0.5f, Rests = 0.27f;

    protected override void Skills()
    {
        Brings("Fist", Occasion.Arrives, to: 0.8f);
        Transform chest = ShootPoint(0, 0.3f, 0.9f);
        Skill(0, onRelease: true).Aims().Holds("Fist").Speaks().After(ThrowsAt, () => Shoot(chest)).Ends(ThrowTime).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Skill(1).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("crouched").Starts(() =>
        {
            Says(1);
            Effect("fxuse_sprigo_000", Hero.Transform.Position);
        }).Ends(Sinks)
            .Next("flies").ClosesIn(anywhere: true)
            .Next("thrust").Holds("Fist").Hits().Starts(() => Effect("fxuse_sprigo_001", Here)).Ends(HitTime).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
