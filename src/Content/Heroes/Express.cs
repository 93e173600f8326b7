namespace Varno.Content.Heroes;

/// <summary>Comets in stock, and a rush that arrives before it starts.</summary>
public class Express : HeroController
{
    private const float Faster = 4, Lasts = 0.25f;

    protected override void Skills()
    {
        Buster(0, Voice.SKILL1, new("SkillSE_VERMIL", "ver_charge_lp", "ver_charge_stop"));
        DashStrike(1, faster: Faster, lasts: Lasts).Trails("rush_express").Starts(() => Says(1));
    }
}
