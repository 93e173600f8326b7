namespace Varno.Battle;

/// <summary>Another player's hero: does what its owner tells.</summary>
public partial class VarnoNetCharacter : VarnoCharacter
{
    public void RecvNetworkRuntimeData(BinaryReader reader) => Later.Call();
    public void AddBulletToUpdateShot(BulletBase.NetBulletData tNBD) => Later.Call();
    public void ClearCommandQueue() => Later.Call();
    public void DieFromServer() => Later.Call();
}
