namespace Varno.Content.Heroes;

/// <summary>A comet, and after a full charge two more, each quieter than the last; and a burst above the sleeping street.</summary>
public class LateRound : HeroController
{
    protected override void Skills()
    {
        ChargingGun(0, Voice.SKILL1, Vermil.Charge, always: true);
        RisesAndBursts(1);
    }
}
