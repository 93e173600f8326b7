namespace Varno.Battle;

/// <summary>Marks a spot of the stage that heroes aim at when nobody else is there.</summary>
public sealed class EventSpotController : Component
{
    protected override void OnStarted() => FreeAutoAimSystem.AddEventSpot(Transform);
    protected override void OnRemoved() => FreeAutoAimSystem.RemoveEventSpot(Transform);
}
