namespace Varno.Content.Heroes;

/// <summary>Falls in behind its hero, opens, and has something else to do.</summary>
public class OpeningPet : PetControllerBase
{
    private const float Behind = 1.5f, Above = 0.4f, Speed = 22, Opens = 0.5f, Stays = 1.1f;

    private bool _isOpen;

    protected override void Begin() => _isOpen = false;

    protected override void Act()
    {
        Follow();
        if (Age > Opens && !_isOpen)
        {
            _isOpen = true;
            FxManager.Instance.Play("fxuse_drawer_000", Place, Quaternion.Identity);
        }
        if (Age <= Stays) return;
        FxManager.Instance.Play("fxuse_drawer_001", Owner.Transform, Quaternion.Identity);
        Owner.PlaySE("BattleSE", "bt_getitem01");
        Leave();
    }

    protected override void Follow() => Approach(Beside(Behind, Above), Speed);
}
