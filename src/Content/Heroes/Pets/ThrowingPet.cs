namespace Varno.Content.Heroes;

/// <summary>Stands where it was put and throws at whoever is near.</summary>
public class ThrowingPet : PetControllerBase
{
    protected override bool IsPrompt => false;
    protected override Vector3? Feet => Place;

    protected override void Act()
    {
        if (IsDone) Leave();
        else if (FindTarget() is { } target)
        {
            Face(target.AimPosition.X < Place.X ? CharacterDirection.LEFT : CharacterDirection.RIGHT);
            if (IsReady) FireAt(target);
        }
    }
}
