namespace Varno.Content.Heroes;

/// <summary>The bee swims, and flies to whoever is rude. She throws a plate.</summary>
public class OchraHarbour : HeroController
{
    protected override void Skills()
    {
        Brings("Bee", Occasion.Arrives);
        Calls(0, 0.2f, 0.6f, 0.3f);
        Throws(1, 0.2f, 0.6f, 0.3f);
    }
}
