namespace Varno.Content.Heroes;

/// <summary>One ray out of the big broom. The small ones circle her and take turns.</summary>
public class BigBroom : HeroController
{
    private const float Sweeps = 0.25f, SweepRests = 0.62f, Rests = 0.43f;

    protected override void Skills()
    {
        Brings("Broom", Occasion.Wins | Occasion.Leaves);
        Transform broom = ShootPoint(0, 0.9f, 1);
        Skill(0, onRelease: true).Aims().GathersLight().Holds("Broom").Speaks().At(Sweeps, () => Shoot(broom)).KeysEndItAfter(SweepRests, BreakBy.AnyKey);
        Skill(1).Aims().KeepsFacing().GathersLight().Plays("breathes").Starts(() =>
        {
            Says(1);
            for (int i = 0; i < RingPet.Around; i++) Summon();
        }).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
