namespace Varno.Content.Heroes;

/// <summary>Falls in beside its hero, opens, and has something else to do.</summary>
public class OpeningPet : PetControllerBase
{
    private const float Behind = -1.5f, Above = 0.4f, Speed = 22, Stays = 1.1f;

    protected override void Act()
    {
        Approach(Beside(Behind, Above), Speed);
        if (Age > Stays) Leave();
    }
}
