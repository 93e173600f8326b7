using static Varno.Content.Mobs.LidCrab.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A Lid Crab with an appointment: it shoots at the marked spot when that is near, and else walks to and fro across it.</summary>
public class PunctualLidCrab : LidCrab
{
    /// <summary>So far past the spot it turns back.</summary>
    private const float Past = 1.5f;

    public PunctualLidCrab() => FallDownSE = [];

    protected override bool IsStubborn => true;

    private Transform? Spot => FreeAutoAimSystem.GetClosestEventSpot(Transform);

    protected override void OnSpawned()
    {
        Motion.IgnoreGlobalVelocity = true;
        base.OnSpawned();
    }

    protected override void LookAround()
    {
        if (Spot is not { } spot) return;
        float way = spot.Position.X - NowPos.X;
        UpdateDirection(way > 0 ? 1 : -1);
        if (MathF.Abs(way) < ShootRange)
        {
            if (IsReady(0)) Go(Shoot);
        }
        else if (GetsOn(WalkSpeed)) Go(Walk);
    }

    protected override void Approach()
    {
        if (Spot is { } spot && MathF.Abs(spot.Position.X - NowPos.X) > Past) UpdateDirection(spot.Position.X > NowPos.X ? 1 : -1);
        Advance(WalkSpeed);
        if (Spot is null || !GetsOn(WalkSpeed)) Go(Idle);
    }
}
