namespace Varno.Content.Heroes;

/// <summary>A comet, and after a full charge two more, each quieter than the last; and a burst above the sleeping street.</summary>
public class LateRound : HeroController
{
    protected override void Skills()
    {
        ChargingGun(0, Voice.SKILL1, new("SkillSE_VERMIL", "ver_charge_lp", "ver_charge_stop"), always: true);
        RisesAndBursts(1);
    }
}
