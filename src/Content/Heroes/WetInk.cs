namespace Varno.Content.Heroes;

/// <summary>Draws a dragon, and a small one behind it. He signs in fire, from below.</summary>
public class WetInk : HeroController
{
    private const float Along = 3, Lift = 11, Rises = 0.4f;

    protected override void Skills()
    {
        Throws(0, 0.5f, 0.9f, 0.7f, ahead: 0.8f, height: 1.5f);
        Skill(1).OnGround().Aims().KeepsFacing().Plays("winds").Starts(() => Says(1))
            .Next("flies").Hits().Starts(() => Effect("fxuse_wetink_000", Hero.Transform)).Flies(Along, Lift, Rises)
            .Next("slows").Starts(() => ShootLink(Here - Vector3.UnitY)).Breaks(0, BreakBy.AnyKey);
    }
}
