namespace Varno.Content.Heroes;

/// <summary>Slow, because of the boots. Registered post arrives through the floor.</summary>
public class LeadBoots : HeroController
{
    private const float Stamps = 0.2f, Rests = 0.4f;

    protected override void Skills()
    {
        ChargingGun(0, Voice.SKILL1, Vermil.Charge);
        Strikes(1, "taps", Stamps, Rests).AimsAnew().Pays(Cost.AtStart).Trails("lifts_leadboots");
    }

    public override int DashSpeed() => Motion.DashSpeed * 4 / 5;
    /// <summary>On a wall they stay where he has put them, unless something moves over him there.</summary>
    public override int WallSlideGravity() => Hero.Motion.Solid_meeting(0, 0).Found ? base.WallSlideGravity() : 0;
}
