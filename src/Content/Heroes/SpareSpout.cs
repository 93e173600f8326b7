namespace Varno.Content.Heroes;

/// <summary>A borrowed spout: shots that charge, or a wheel if the player likes that better, and a jet that lasts.</summary>
public class SpareSpout : HeroController
{
    private const int Gun = 21601, Wheel = 21604, WheelChoice = 2;
    private const float Boils = 0.1f, Lasts = 0.55f, Rests = 0.2f;

    /// <summary>With the wheel his first key does something else.</summary>
    public override void SlotsReady() => Form = InitEnhanceSkill(0, Gun, Gun, Wheel, Gun) == WheelChoice ? 1 : 0;

    protected override void Skills()
    {
        Transform spout = ShootPoint(1, 0.5f, 1), hub = ShootPoint(0, 0.5f, 0.5f);
        ChargingGun(0, Voice.SKILL1, new("SkillSE_RUTIL", "rut_charge_lp", "rut_charge_stop") { Level2 = ("SkillSE_RUTIL", "rut_whistles") });
        Jet();
        Form = 1;
        Skill(0).Aims().KeepsFacing().Plays("bowls").Speaks().After(0, () => Shoot(hub)).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Jet();

        void Jet() => Skill(1, onRelease: true).Aims().GathersLight().Speaks().After(Boils, () => Shoot(spout)).Ends(Boils + Lasts);
    }
}
