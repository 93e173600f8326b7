namespace Varno.Content.Heroes;

/// <summary>Leaves her card, and an alarm clock on somebody's head. It rings when it likes.</summary>
public class HouseCall : HeroController
{
    private const float Sets = 0.25f, Rests = 0.52f;

    protected override Occasion Assisted => Occasion.Arrives | Occasion.Wins | Occasion.LeavesAsWinner;

    protected override void Skills()
    {
        Throws(0, 0.15f, 0.5f, 0.2f);
        Skill(1).Aims(inReach: true).GathersLight().KeepsFacing().Plays("breathes").Speaks().After(Sets, () => ShootThere()).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
