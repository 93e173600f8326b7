using static Varno.Content.Mobs.Carter.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>EventEnemyHuman. A Carter off duty. He harms nobody, and walks to the nearest place where something is going on.</summary>
public class IdleCarter : Carter
{
    private Transform? _goal;

    protected override void Statuses()
    {
        base.Statuses();
        On(Walk, "run_start").Enter(() => Advance(StepSpeed)).Then(1);
        On(Walk, 1, "run_loop").Each(WalkThere);
    }

    protected override void Choose()
    {
        if ((_goal = FreeAutoAimSystem.GetClosestEventSpot(Transform)) is not null) Go(Walk);
    }

    private void WalkThere()
    {
        UpdateDirection(_goal is { } goal && Exists(goal) && goal.Position.X > NowPos.X ? 1 : -1);
        Advance(WalkSpeed);
    }
}
