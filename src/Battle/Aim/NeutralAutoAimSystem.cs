namespace Varno.Battle;

/// <summary>Finds a target for what belongs to no side.</summary>
public partial class NeutralAutoAimSystem : Component
{
    public void UpdateAimRange(float range) => Later.Call();
    public IAimTarget? GetClosetTarget(Transform? source = null) => Later.Call<IAimTarget?>();
}
