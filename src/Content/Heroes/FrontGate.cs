namespace Varno.Content.Heroes;

/// <summary>One shot through the gate, and then the gate.</summary>
public class FrontGate : HeroController
{
    private const float Hops = 0.8f;

    protected override void Skills()
    {
        Throws(0, 0.1f, 0.5f, 0.15f).Pays(Cost.AtStart);
        FloatStrike(1, Hops).Trails("rush_frontgate");
    }
}
