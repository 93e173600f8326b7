namespace Varno.Content.Heroes;

/// <summary>One comet on the way, and then up the chimney in a blaze.</summary>
public class VermilSweep : HeroController
{
    private const float Along = 3, Lift = 11, Rises = 0.4f;

    protected override void Skills()
    {
        Transform hand = ShootPoint(0, 0.5f, 1);
        Release(0, () => ShootNow(0, hand));
        Skill(1).OnGround().Aims().KeepsFacing().Plays("winds").Starts(() => Says(1))
            .Next("flies").Hits().Starts(() => Effect("fxuse_sweep_000", Hero.Transform)).Flies(Along, Lift, Rises);
    }
}
