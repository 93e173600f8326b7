namespace Varno.Content.Heroes;

/// <summary>One dark stroke close by, and one dot far away.</summary>
public class NightStudy : HeroController
{
    private const float Strokes = 0.2f, Dots = 0.23f, Rests = 0.4f;

    protected override void Skills()
    {
        Transform hand = ShootPoint(1, 0.5f, 1);
        Strikes(0, "cuts", Strokes, Rests).AimsAnew().Holds("Stroke");
        Skill(1, onRelease: true).Aims().Holds("Pen").Speaks().At(Dots, () => Shoot(hand)).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
