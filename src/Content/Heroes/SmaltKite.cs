namespace Varno.Content.Heroes;

/// <summary>A sweep of shot from both hips; the longer he holds it back, the harder. He lands on whomever he has marked.</summary>
public class SmaltKite : HeroController
{
    protected override void Skills()
    {
        HeldGun(0, Voice.SKILL1, new("BattleSE02", "bt_charge_lp", "bt_charge_stop"));
        Marks(1);
    }
}
