namespace Varno.Content.Heroes;

/// <summary>A pendulum blade, and a look that sweeps the street.</summary>
public class Orpim : HeroController
{
    private const float Brow = 1.4f, Swings = 0.3f, Looks = 0.25f, Rests = 0.67f;

    protected override void Skills()
    {
        Brings("Blade", Occasion.Wins | Occasion.Leaves);
        Transform hand = ShootPoint(0, 0.4f, 0.9f);
        Skill(0, onRelease: true).Aims().GathersLight().Holds("Blade").Speaks().At(Swings, () =>
        {
            Shoot(hand);
            EmptyHand();
        }).KeysEndItAfter(0, BreakBy.OtherKeys);
        Skill(1, onRelease: true).Aims().AimsAnew().GathersLight().PlaysAimed("looks").Speaks().At(Looks, () =>
        {
            float brow = HandHeight(Brow);
            ShootOne(Here + brow * Vector3.UnitY, IsInTheWay(Here.Y + brow) ? Ahead : Hero.ShootDirection);
        }).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
