namespace Varno.Content.Heroes;

/// <summary>Steam that charges. The sugar bowl comes along, and rams whoever is rude.</summary>
public class SuperDravikController : HeroController
{
    protected override void Skills()
    {
        Buster(0, Voice.SKILL1, new("SkillSE_ZAFFER", "zaf_charge_lp", "zaf_charge_stop"));
        Calls(1, 0.1f, 0.6f, 0.3f);
    }
}
