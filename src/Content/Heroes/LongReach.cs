namespace Varno.Content.Heroes;

/// <summary>CH091. A bow on her arm. Whoever hits her while she waits is shot.</summary>
public class LongReach : HeroController
{
    private const float Shoots = 0.1f, Rests = 0.4f;

    protected override void Skills()
    {
        Transform bow = ShootPoint(1, 0.6f, 1.1f);
        Throws(0, 0.18f, 0.867f, 0.36f, 0.6f, 1.1f);
        Answers(1, "thrust").Starts(TurnToAimTarget).Acts(Shoots, () => Shoot(bow)).Breaks(Rests, BreakBy.AnyKey);
    }
}
