namespace Varno.Battle;

/// <summary>Finds whom a hero aims at.</summary>
public partial class PlayerAutoAimSystem : Component
{
    public IAimTarget? AutoAimTarget;
    public int targetMask;
    public void Init(bool p_instantiateIcon, bool bEnable) => Later.Call();
    public void SetEnable(bool enable) => Later.Call();
    public void SetUpdate(bool status) => Later.Call();
    public void UpdateAimRange(float range) => Later.Call();
    public void SetTarget(IAimTarget? target, bool isPriority) => Later.Call();
    public IAimTarget? GetClosestTarget() => Later.Call<IAimTarget?>();
}
