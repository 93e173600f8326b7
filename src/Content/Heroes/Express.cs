namespace Varno.Content.Heroes;

/// <summary>Comets in stock, and a rush that arrives before it starts.</summary>
public class Express : HeroController
{
    private const float Hops = 0.15f;

    protected override void Skills()
    {
        ChargingGun(0, Voice.SKILL1, Vermil.Charge);
        FloatStrike(1, Hops).Trails("rush_express");
    }
}
