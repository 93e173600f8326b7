namespace Varno.Content.Heroes;

/// <summary>CH040. Throws a swim ring. The water that circles her is clean.</summary>
public class PumikaHarbour : HeroController
{
    protected override void Skills()
    {
        Throws(0, 0.22f, 0.6f, 0.4f, onRelease: false);
        Shields(1);
    }
}
