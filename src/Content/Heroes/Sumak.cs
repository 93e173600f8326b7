namespace Varno.Content.Heroes;

/// <summary>A string that cuts twice, and a loud note. A horn stays behind and plays on.</summary>
public class Sumak : HeroController
{
    private const float Plucks = 0.1f, PlucksAgain = 0.22f, Lasts = 0.533f, Rests = 0.25f, RestsLonger = 0.28f;

    protected override void Skills()
    {
        Brings("Needle", Occasion.Arrives, to: 0.78f);
        Brings("Needle", Occasion.Wins | Occasion.Leaves);
        On(Occasion.Wins, 0.5f, "win_sumak");
        Transform horn = ShootPoint(0, 0.4f, 1);
        Skill(0, onRelease: true).Aims().Holds("Needle").Pays(Cost.ByHand).Speaks().After(Plucks, () => ShootStep(horn)).Ends(Lasts).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Skill(0, step: 1, onRelease: true).Aims().Holds("Needle").Plays("skill_02_stand").Speaks().After(PlucksAgain, () => ShootStep(horn)).Ends(Lasts).KeysEndItAfter(RestsLonger, BreakBy.AnyKey);
        Throws(1, PlucksAgain, Lasts, RestsLonger).GathersLight().Holds("Needle").After(PlucksAgain, () => SummonLink(Here + Ahead));
    }
}
