namespace Varno.Content.Heroes;

/// <summary>A flying kick where she points. She also sews a thread to somebody, and follows it.</summary>
public class TinnaLamp : HeroController
{
    private const float Draws = 0.15f, Faster = 3, Halts = 0.35f;

    protected override void Skills()
    {
        Skill(0).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("crouched").Speaks().Ends(Draws)
            .Next("kicks").Trails("rush_tinnalamp").Rushes(through: true, Faster).Until(() => HasArrived || HasReached)
            .Next("slows").HitsOn().Starts(GainEdge).Ends(Halts);
        Marks(1, throws: 0, rests: 0.3f, lasts: 0.3f, strikes: 0.5f, effect: "fxuse_tinnalamp_000");
    }
}
