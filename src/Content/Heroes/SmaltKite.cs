namespace Varno.Content.Heroes;

/// <summary>A sweep of shot from both hips; the longer he holds it back, the harder. He lands on whomever he has marked, and shoots all around him there.</summary>
public class SmaltKite : HeroController
{
    private const float Sweeps = 0.18f, SweepTime = 0.44f, ThrowsAt = 0.08f, Rests = 0.28f, Spins = 1;

    private static readonly string[] Pistols = ["Left pistol", "Right pistol"];

    protected override void Skills()
    {
        foreach (string pistol in Pistols) Brings(pistol, Occasion.Wins | Occasion.Leaves);
        // Higher than his hips, or half of it would end in the street.
        Transform hips = ShootPoint(0, 0.5f, 0.85f);
        HeldSkill(0, new("BattleSE02", "bt_charge_lp", "bt_charge_stop")).Aims().PlaysAimed("hips").Holds(Pistols).Speaks().After(Sweeps, () => Shoot(hips)).Ends(SweepTime);
        Marks(1, ThrowsAt, Rests, holds: Pistols).Plays("spins").Trails("whirls_smaltkite").Ends(Spins).KeysEndItAfter(Spins);
    }
}
