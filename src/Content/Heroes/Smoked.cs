namespace Varno.Content.Heroes;

/// <summary>CH073. A volley with a tremble, and one cut that flies.</summary>
public class Smoked : HeroController
{
    protected override void Skills()
    {
        Throws(0, 0.1f, 0.7f, 0.5f, onRelease: false);
        Throws(1, 0.2f, 0.6f, 0.3f, onRelease: false).KeepsFacing().Plays("cuts");
    }
}
