namespace Varno.Content.Heroes;

/// <summary>Writes to whoever is in sight. The other lines are for everybody.</summary>
public class CobaltSweet : HeroController
{
    private const float Lasts = 0.5f, Rests = 0.28f;

    protected override void Skills()
    {
        Throws(0, 0, Lasts, Rests, onRelease: false).OnlyIf(() => SeesTarget(0));
        Throws(1, 0.24f, Lasts, Rests);
    }
}
