namespace Varno.Content.Heroes;

/// <summary>Throws a swim ring. The water that circles her is clean.</summary>
public class PumikaHarbour : HeroController
{
    private const float ThrowsAt = 0.22f, Lasts = 0.6f, Rests = 0.4f;

    protected override void Skills()
    {
        Transform hand = ShootPoint(0, 0.4f, 0.95f);
        Skill(0).KeepsLooking().Starts(Spend).Speaks().Shows("fxuse_pumikaharbour_000").After(ThrowsAt, () => Shoot(hand)).Ends(Lasts).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Shields(1).Starts(Spend).Starts(() => Effect("fxuse_pumikaharbour_001", Hero.Transform.Position));
    }
}
