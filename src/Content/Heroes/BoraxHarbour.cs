namespace Varno.Content.Heroes;

/// <summary>A sugar cube that flies, and a shot from the deck chair.</summary>
public class BoraxHarbour : HeroController
{
    protected override void Skills()
    {
        Calls(0, 0.28f, 0.433f, 0.433f, 0.6f);
        Throws(1, 0.215f, 0.667f, 0.467f);
    }
}
