namespace Varno.Content.Heroes;

/// <summary>Stands where it was put and throws at whoever is near. When the ground falls away below it, it drops to the next.</summary>
public class ThrowingPet : PetControllerBase
{
    private const float Drops = 9;

    protected override bool IsPrompt => false;
    protected override Vector3? Feet => Place;

    protected override void Act()
    {
        // Beside a wall it may stand in that, and would climb it.
        Approach(Place with { Y = Math.Min(Place.Y, Street.Under(Place).Y) }, Drops);
        if (IsDone) Leave();
        else if (FindTarget() is { } target)
        {
            Face(target.AimPosition.X < Place.X ? CharacterDirection.LEFT : CharacterDirection.RIGHT);
            if (IsReady) FireAt(target);
        }
    }
}
