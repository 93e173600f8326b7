namespace Varno.Content.Heroes;

/// <summary>One strike through whoever is in the way, and one ray of evening light.</summary>
public class Massik : HeroController
{
    private const float Shines = 0.07f, ShineTime = 0.667f, Rests = 0.45f;
    private static readonly Vector3 Brow = new(0, 1, 0);

    protected override void Skills()
    {
        DashStrike(0);
        Skill(1, onRelease: true).KeepsLooking().Speaks().After(Shines, () => ShootOne(Here + Brow)).Ends(ShineTime).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
