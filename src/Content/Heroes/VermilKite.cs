namespace Varno.Content.Heroes;

/// <summary>A comet on a string, and a kite that keeps the rest away.</summary>
public class VermilKite : HeroController
{
    protected override void Skills()
    {
        Buster(0, Voice.SKILL1, new("SkillSE_VERMIL", "ver_charge_lp", "ver_charge_stop"));
        Shields(1);
    }
}
