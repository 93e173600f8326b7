namespace Varno.Battle;

/// <summary>A hero whose player may sit elsewhere: does what that player's records tell.</summary>
public class VarnoNetCharacter : VarnoCharacter
{
    public void RecvNetworkRuntimeData(BinaryReader reader) => Later.Call();
    public void AddBulletToUpdateShot(BulletBase.NetBulletData tNBD) => Later.Call();
    public void ClearCommandQueue() => Later.Call();
    public void DieFromServer() => Later.Call();
}
