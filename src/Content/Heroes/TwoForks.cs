namespace Varno.Content.Heroes;

/// <summary>SecondArmor. A fork on each arm: the second comet follows the first. He also rises, hovers and bursts.</summary>
public class TwoForks : HeroController
{
    protected override void Skills()
    {
        Buster(0, Voice.SKILL1, new("SkillSE_VERMIL", "ver_charge_lp", "ver_charge_stop"));
        RisesAndBursts(1);
    }
}
