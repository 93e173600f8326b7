namespace Varno.Content.Heroes;

/// <summary>The bee swims, and flies to whoever is rude. She throws a plate.</summary>
public class CH122_Controller : HeroController
{
    protected override void Skills()
    {
        Calls(0, 0.2f, 0.6f, 0.3f).Starts(RemovePet);
        Throws(1, 0.2f, 0.6f, 0.35f);
    }
}
