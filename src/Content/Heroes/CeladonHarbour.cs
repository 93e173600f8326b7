namespace Varno.Content.Heroes;

/// <summary>Rises with his fan, and throws a swallow's curve.</summary>
public class CeladonHarbour : HeroController
{
    private const float Lift = 1.1f, Held = 0.19f, Lets = 0.2f;
    /// <summary>So slow he rises no more.</summary>
    private const int Slow = 6000;

    protected override void Skills()
    {
        Brings("Fan");
        Skill(0).OnGround().KeepsFacing().Plays("winds").Holds("Fan").Speaks()
            .Next("flies").KeepsFalling().Hits().PausesOnHit(Held).Starts(() =>
            {
                Effect("fxuse_fan_000", Hero.Transform);
                Hero.SetSpeed(0, (int)(Lift * Motion.JumpSpeed));
            }).Until(() => Hero.Velocity.y <= Slow);
        Throws(1, Lets, 0.6f, 0.35f).Holds("Fan").After(Lets, EmptyHand);
    }
}
