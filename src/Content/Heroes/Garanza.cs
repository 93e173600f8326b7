namespace Varno.Content.Heroes;

/// <summary>A small ghost that goes where she points, and a lantern that bites. She comes with the knife that has carved her, and puts it away.</summary>
public class Garanza : HeroController
{
    protected override void Skills()
    {
        Throws(0, 0.3f, 0.833f, 0.65f).Pays(Cost.AtStart).GathersLight();
        CallsNow(1);
        Brings("Knife", Occasion.Arrives, to: 0.9f);
    }
}
