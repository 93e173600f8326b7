namespace Varno.Content.Heroes;

/// <summary>Cuts in her sleep. Whoever wakes her gets the other one.</summary>
public class Sleepwalk : HeroController
{
    private const float Cuts = 0.2f, Rests = 0.4f;

    protected override void Skills()
    {
        Brings("Blade", Occasion.Arrives, to: 0.9f);
        On(Occasion.Wins, 0.4f, "win_sleepwalk");
        Strikes(0, "cuts", Cuts, Rests).Holds("Blade");
        Answers(1, "slices").Holds("Blade").Acts(Cuts, StrikeAhead).Breaks(Rests, BreakBy.AnyKey);
    }
}
