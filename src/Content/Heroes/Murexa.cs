namespace Varno.Content.Heroes;

/// <summary>Her smoke marks somebody. While the mark lasts it carries her there, and she strikes. It also stands guard.</summary>
public class Murexa : HeroController
{
    protected override void Skills()
    {
        Marks(0, strikes: 0.5f, effect: "fxuse_murexa_000");
        Shields(1, comes: 0.15f).GathersLight().KeysEndItAfter(0.35f, BreakBy.AnyKey);
    }
}
