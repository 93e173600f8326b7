namespace Varno.Content.Heroes;

/// <summary>CH122. The bee swims, and flies to whoever is rude. She throws a plate.</summary>
public class OchraHarbour : HeroController
{
    protected override void Skills()
    {
        Calls(0, 0.2f, 0.6f, 0.3f).Starts(RemovePet);
        Throws(1, 0.2f, 0.6f, 0.35f);
    }
}
