namespace Varno.Content.Heroes;

/// <summary>CH035. Has seen how it is done: a charged shot of whichever sort he likes today, and a hop with a dash.</summary>
public class Calco : HeroController
{
    private const int Plain = 14001, Fire = 14041, Sparks = 14044, Frost = 14047;

    public override void SlotsReady() => InitEnhanceSkill(0, Plain, Fire, Sparks, Frost);

    protected override void Skills()
    {
        Buster(0, Voice.SKILL1, new("SkillSE_CALCO", "cal_charge_lp", "cal_charge_stop"), always: true);
        DashStrike(1).Starts(() => Says(1));
    }
}
