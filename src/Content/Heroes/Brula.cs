namespace Varno.Content.Heroes;

/// <summary>A flame that stays where she points, and a rush that sets fire to whoever is in the way.</summary>
public class Brula : HeroController
{
    private const float Burns = 0.2f, Rests = 0.8f;

    protected override void Skills()
    {
        Transform hand = ShootPoint(0, 0.5f, 0.95f);
        Skill(0, onRelease: true).Aims().GathersLight().PlaysAimed("beam").Speaks().After(Burns, () => Shoot(hand)).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Skill(1, onRelease: true).Aims().KeepsFacing().Plays("crouched").Speaks()
            .Next("flies").Shows("fxuse_brula_000").Rushes(through: true).Until(() => HasArrived || HasReached)
            .Next("slows").HitsOn().KeepsFalling().Starts(() =>
            {
                GainEdge();
                // In the air she flies on.
                if (!Hero.IsInGround()) Hero.SetHorizontalSpeed((int)Hero.direction * Motion.DashSpeed);
            }).Each(Alight).KeysEndItAfter(0, BreakBy.AnyKey);
    }
}
