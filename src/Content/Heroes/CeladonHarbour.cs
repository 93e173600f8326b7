namespace Varno.Content.Heroes;

/// <summary>Rises with his fan, and throws a swallow's curve.</summary>
public class CeladonHarbour : HeroController
{
    private const float Lift = 12, Rises = 0.35f, Held = 0.19f;

    protected override void Skills()
    {
        Brings("Fan", Occasion.Wins | Occasion.Leaves);
        Skill(0).OnGround().KeepsFacing().Plays("winds").Holds("Fan").Starts(() => Says(0))
            .Next("flies").Hits().PausesOnHit(Held).Starts(() => Effect("fxuse_fan_000", Hero.Transform)).Flies(0, Lift, Rises);
        Throws(1, 0.2f, 0.6f, 0.35f).Holds("Fan");
    }
}
