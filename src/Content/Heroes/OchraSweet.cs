namespace Varno.Content.Heroes;

/// <summary>Throws honey out of the bowl, or lets it splash all around. Whoever hurts her meets the bee.</summary>
public class OchraSweet : HeroController
{
    private const float Splashes = 0.433f, SplashTime = 1;

    protected override void Skills()
    {
        Throws(0, 0.1f, 0.333f, 0.1f).Starts(Spend).Holds("Bowl");
        Skill(1).KeepsFacing().Plays("bursts").Holds("Bowl").Trails("stirs_ochrasweet").Starts(Spend).Speaks().After(Splashes, () => ShootOne(Here)).Ends(SplashTime);
    }
}
