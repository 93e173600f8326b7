namespace Varno.Content.Heroes;

/// <summary>A fork that charges, and wings of roof tiles that carry him through whoever is in the way.</summary>
public class TileWings : HeroController
{
    protected override void Skills()
    {
        Buster(0, Voice.SKILL1, new("SkillSE_VERMIL", "ver_charge_lp", "ver_charge_stop"));
        DashStrike(1).Holds("Wings").Starts(() =>
        {
            Says(1);
            Effect("fxduring_jatraemul_000", Hero.Transform);
        });
    }
}
