namespace Varno.Content.Heroes;

/// <summary>Throws his ice cream, and launches the swim ring straight up.</summary>
public class KaolinHarbour : HeroController
{
    private const float Launches = 0.3f, Rests = 0.45f, Above = 2;

    protected override void Skills()
    {
        Brings("Ice", Occasion.Arrives, to: 0.5f);
        Throws(0, 0.15f, 0.5f, 0.2f, 0.8f);
        Skill(1).Aims().KeepsFacing().Plays("breathes").Starts(() => Says(1)).Acts(Launches, () => ShootOne(Here + Above * Vector3.UnitY, Vector3.UnitY)).Breaks(Rests, BreakBy.AnyKey);
    }
}
