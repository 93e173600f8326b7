namespace Varno.Content.Heroes;

/// <summary>Plants a fir that waits for visitors. Its star comes down somewhere else.</summary>
public class CobaltSnow : HeroController
{
    private const float Falls = 0.15f, Rests = 0.4f;

    protected override void Skills()
    {
        CallsNow(0);
        Skill(1).Aims().KeepsFacing().Plays("breathes").Starts(() => Says(1)).Acts(Falls, () => ShootOne(Goal)).Breaks(Rests, BreakBy.AnyKey);
    }
}
