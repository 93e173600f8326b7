namespace Varno.Battle;

/// <summary>A fighter whose next act one player decides and tells the others.</summary>
public abstract partial class StageNetSyncObj : StageObjBase
{
    public class NetSyncData
    {
        public int TargetPosX, TargetPosY, TargetPosZ, SelfPosX, SelfPosY, SelfPosZ;
        public bool bSetHP;
        public int nProtocol, nHP, nParam0;
        public string? sParam0;
        public void Clear() => Later.Call();
    }
    public class NexStatusSave
    {
        public int MainStatus;
        public NetSyncData? tSend;
    }
    public bool bWaitNetStatus, bCanNextStatus;
    public List<NexStatusSave> listNexStatusSave = [];
    public SRandom OwnRandom = null!;
}
