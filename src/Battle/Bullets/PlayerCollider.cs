namespace Varno.Battle;

/// <summary>A shield that stands for its owner.</summary>
public partial class PlayerCollider : Component
{
    public void SetDmgReduceOwner(StageObjParam owner) => Later.Call();
    public StageObjParam? GetDmgReduceOwner() => Later.Call<StageObjParam?>();
    public bool IsDmgReduceShield() => Later.Call<bool>();
    public void SetColliderEnable(bool enabled) => Later.Call();
}
