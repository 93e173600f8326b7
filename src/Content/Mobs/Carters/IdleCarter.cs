using static Varno.Content.Mobs.Carter.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A Carter off duty. He harms nobody, and walks to the nearest place where something is going on.</summary>
public class IdleCarter : Carter
{
    private const float Step = 0.25f;

    protected override void Statuses()
    {
        base.Statuses();
        On(Walk, "run_start").Enter(() => Advance(StepSpeed)).Then(1);
        On(Walk, 1, "run_loop").Each(WalkThere);
    }

    /// <summary>How far it still is to the nearest one; 0 when he is there, or nothing is going on.</summary>
    private float Way => FreeAutoAimSystem.GetClosestEventSpot(Transform)?.Position.X - NowPos.X is { } way && MathF.Abs(way) > Step ? way : 0;

    protected override void Choose()
    {
        if (Way == 0) return;
        UpdateDirection(MathF.Sign(Way));
        if (GetsOn(WalkSpeed)) Go(Walk);
    }

    private void WalkThere()
    {
        if (Way != 0) UpdateDirection(MathF.Sign(Way));
        Advance(WalkSpeed);
        if (Way == 0 || !GetsOn(WalkSpeed)) Go(Idle);
    }
}
