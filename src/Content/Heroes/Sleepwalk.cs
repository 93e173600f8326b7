namespace Varno.Content.Heroes;

/// <summary>Cuts in her sleep. Whoever wakes her gets the other one, at the next press.</summary>
public class Sleepwalk : HeroController
{
    private const float Cuts = 0.15f, Rests = 0.4f, Answered = 0.1f, AnswerTime = 0.8f, AnswerRests = 0.45f;

    protected override void Skills()
    {
        Brings("Blade", Occasion.Arrives, to: 0.9f);
        On(Occasion.Wins, 0.4f, "win_sleepwalk");
        Strikes(0, "cuts", Cuts, Rests).AimsAnew().Holds("Blade");
        StrikesBack(1, "slices", holds: "Blade").After(Answered, StrikeAhead).Ends(AnswerTime).KeysEndItAfter(AnswerRests, BreakBy.AnyKey);
    }
}
