using static Varno.Content.Mobs.LidCrab.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A Lid Crab with an appointment: it shoots at the marked spot when that is near, and else walks to and fro across it.</summary>
public class PunctualLidCrab : LidCrab
{
    private Transform? Spot => FreeAutoAimSystem.GetClosestEventSpot(Transform);

    protected override void LookAround()
    {
        if (Spot is not { } spot) return;
        float way = spot.Position.X - NowPos.X;
        UpdateDirection(way > 0 ? 1 : -1);
        if (MathF.Abs(way) >= ShootRange) Go(Walk);
        else if (IsReady(0)) Go(Shoot);
    }

    protected override void Approach()
    {
        if (Spot is not { } spot)
        {
            Go(Idle);
            return;
        }
        UpdateDirection(spot.Position.X > NowPos.X ? 1 : -1);
        Advance(WalkSpeed);
    }
}
