namespace Varno.Content.Heroes;

/// <summary>Whoever stands close gets the parasol; whoever stands far is served.</summary>
public class Eosin : HeroController
{
    private const float Opens = 0.2f, Serves = 0.3f, Lasts = 0.95f, Rests = 0.75f;

    protected override void Skills()
    {
        Brings("Parasol", Occasion.Arrives, to: 0.8f);
        Brings("Pan", Occasion.Wins, to: 0.62f);
        Transform racket = ShootPoint(1, 0.6f, 1.1f);
        Skill(0).Aims().KeepsFacing().Plays("thrust").Holds("Parasol").Speaks().After(Opens, () =>
        {
            Effect("fxuse_eosin_000", Hero.Transform);
            EnableColliderBullet();
        }).Ends(Lasts).KeysEndItAfter(Rests, BreakBy.AnyKey).Finally(DisableColliderBullet);
        Skill(1, onRelease: true).Aims().Holds("Pan").Speaks().After(Serves, () => Shoot(racket)).Ends(Lasts).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
