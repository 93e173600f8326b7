namespace Varno.Content.Heroes;

/// <summary>Bubbles: one that bursts, and one that stays, holds and pulls.</summary>
public class CH085_Controller : HeroController
{
    protected override void Skills()
    {
        Throws(0, 0.21f, 0.556f, 0.5f);
        Throws(1, 0.26f, 0.689f, 0.62f, 0.5f, 1.1f);
    }
}
