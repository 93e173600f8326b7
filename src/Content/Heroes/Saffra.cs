namespace Varno.Content.Heroes;

/// <summary>One arrow with a slip of paper, or a handful of them.</summary>
public class Saffra : HeroController
{
    private const float Looses = 0.116f, LoosesMany = 0.16f, Lasts = 0.417f, Rests = 0.28f, RestsLonger = 0.31f;

    protected override void Skills()
    {
        Transform bow = ShootPoint(0, 0.4f, 0.95f);
        Skill(0, onRelease: true).Aims().Holds("Bow").Speaks().After(Looses, () => Shoot(bow)).Ends(Lasts).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Skill(1).Aims().Holds("Bow").Speaks().After(LoosesMany, () => Shoot(bow)).Ends(Lasts).KeysEndItAfter(RestsLonger, BreakBy.AnyKey);
    }
}
