namespace Varno.Content.Heroes;

/// <summary>One jet of water. The fountain follows her, and aims better.</summary>
public class LustraHarbour : HeroController
{
    protected override void Skills()
    {
        Throws(0, 0.2f, 0.6f, 0.35f).Starts(Spend);
        Calls(1, 0.2f, 0.6f, 0.4f, height: 2.5f, onRelease: true).Starts(Spend);
    }
}
