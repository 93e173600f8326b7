namespace Varno.Content.Heroes;

/// <summary>A sweep of shot from both hips; the longer he holds it back, the harder. He lands on whomever he has marked.</summary>
public class SmaltKite : HeroController
{
    /// <summary>Higher than his hips, or half of it would end in the street.</summary>
    public override void SlotsReady() => Hero.PlayerSkills[0].ShootTransform = [ShootPoint(0, 0.5f, 0.85f)];

    protected override void Skills()
    {
        HeldGun(0, Voice.SKILL1, new("BattleSE02", "bt_charge_lp", "bt_charge_stop"));
        Marks(1);
    }
}
