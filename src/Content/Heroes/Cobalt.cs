namespace Varno.Content.Heroes;

/// <summary>A stamp that flies, with three opinions, and a report on whoever is near.</summary>
public class Cobalt : HeroController
{
    private const float Writes = 0.3f, WriteTime = 1, Rests = 0.45f;

    protected override void Skills()
    {
        Brings("Report");
        Calls(0, 0.44f, 1, 0.5f, 0.7f, 1.1f).Holds("Report");
        Skill(1).Aims().Holds("Report").Starts(() => Says(1)).Acts(Writes, Report).Ends(WriteTime).Breaks(Rests, BreakBy.AnyKey);
    }

    protected virtual void Report() => ShootOne(Goal);
}
