namespace Varno.Content.Heroes;

/// <summary>Stays behind its hero, and rams whoever is near, again and again.</summary>
public class RammingPet : PetControllerBase
{
    private const float Behind = 1, Above = 1, Speed = 14, HomeSpeed = 9, Size = 0.5f;

    private IAimTarget? _prey;

    protected override void Begin() => _prey = null;

    protected override void Act()
    {
        if (_prey is null && IsReady) _prey = FindTarget();
        if (_prey is null || !Exists(_prey) || !CanMeet(_prey))
        {
            _prey = null;
            Follow();
            return;
        }
        Approach(_prey.AimPosition, Speed);
        Face(_prey.AimPosition.X < Place.X ? CharacterDirection.LEFT : CharacterDirection.RIGHT);
        if (!Touches(Size) && Vector3.Distance(Place, _prey.AimPosition) > Size) return;
        Fire(Skill, new((int)direction, 0, 0));
        _prey = null;
    }

    protected override void Follow()
    {
        Approach(Beside(Behind, Above), HomeSpeed);
        Face(Owner.direction);
    }
}
