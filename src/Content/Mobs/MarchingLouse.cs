using static Varno.Content.Mobs.YarnLouse.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A Yarn Louse that follows its thread over every edge, and turns only at walls. Where it falls it looks for the nearest marked spot.</summary>
public class MarchingLouse : YarnLouse
{
    protected override bool IsStubborn => true;

    protected override void OnSpawned()
    {
        Motion.IgnoreGlobalVelocity = true;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        base.Statuses();
        On(Walk, "run_loop").Sounds("louse_steps").Enter(() => Grow(1.2f)).Each(March);
    }

    private void March()
    {
        if (!HasGround && FreeAutoAimSystem.GetClosestEventSpot(Transform) is { } spot) UpdateDirection(spot.Position.X > NowPos.X ? 1 : -1);
        else TurnsAtWall();
        Advance(WalkSpeed);
    }
}
