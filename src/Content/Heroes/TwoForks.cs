namespace Varno.Content.Heroes;

/// <summary>A fork on each arm: after a full charge the second one has a comet, too. He also rises, hovers and bursts.</summary>
public class TwoForks : HeroController
{
    protected override void Skills()
    {
        ShootsWithBothArms(ChargingGun(0, Voice.SKILL1, Vermil.Charge, always: true));
        RisesAndBursts(1);
    }
}
