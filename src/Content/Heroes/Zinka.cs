namespace Varno.Content.Heroes;

/// <summary>Swings a spanner, and winds up one tin bird after another.</summary>
public class Zinka : HeroController
{
    protected override void Skills()
    {
        Brings("Spanner", Occasion.Arrives, to: 0.75f);
        Brings("Spanner", Occasion.Wins, to: 0.45f);
        Throws(0, 0.192f, 0.51f, 0.27f).KeepsFacing().AimsAnew().Plays("cuts").Holds("Spanner");
        Calls(1, 0.212f, 0.641f, 0.27f).GathersLight();
    }
}
