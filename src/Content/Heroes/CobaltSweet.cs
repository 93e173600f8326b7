namespace Varno.Content.Heroes;

/// <summary>Writes to whoever is in sight. The other lines are for everybody.</summary>
public class CobaltSweet : HeroController
{
    private const float Lasts = 0.5f, Rests = 0.28f, Low = 0.2f;

    protected override void Skills()
    {
        Throws(0, 0, Lasts, Rests, onRelease: false).Aims(inReach: true).OnlyIf(() => SeesTarget(0));
        Transform hand = ShootPoint(1, 0.4f, 0.95f);
        Skill(1, onRelease: true).Aims().GathersLight().Speaks().After(0.24f, () => Shoot(hand, IsInTheWay(hand.Position.Y - Low) ? Ahead : null)).Ends(Lasts).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
