namespace Varno.Content.Heroes;

/// <summary>Has seen how it is done: a charged shot of whichever sort he likes today, and a hop with a dash.</summary>
public class CH035_Controller : HeroController
{
    protected override void Skills()
    {
        Buster(0, Voice.SKILL1, new("SkillSE_CALCO", "cal_charge_lp", "cal_charge_stop"));
        DashStrike(1).Starts(() => Says(1));
    }
}
