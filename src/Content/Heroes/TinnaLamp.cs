namespace Varno.Content.Heroes;

/// <summary>A flying kick where she points. She also sews a thread to somebody, and follows it.</summary>
public class TinnaLamp : HeroController
{
    protected override void Skills()
    {
        Skill(0).Aims().KeepsFacing().Plays("crouched").Starts(() => Says(0))
            .Next("kicks").Rushes(through: true)
            .Next("slows").Breaks(0, BreakBy.AnyKey);
        Marks(1);
    }
}
