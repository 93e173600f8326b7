namespace Varno.Battle;

/// <summary>Tells other players what happens in the stage, and hears it from them.</summary>
public sealed partial class StageUpdate
{
    public void SetSyncStageFunc(string sID, OnSyncStageFunc f) => Later.Call();
    public static void SyncStageObj(int nID, int nKey1, string smsg, bool bNoCheckHost = false, bool bNoCheckReConnect = false) => Later.Call();
    public static void SyncStageObj(string sIDKey, int nKey1, string smsg, bool bNoCheckHost = false, bool bNoCheckReConnect = false) => Later.Call();
    public static void RegisterSendAndRun(string sNetSyncID, int nSetKey, string sOther, bool bNotCheckHost = false) => Later.Call();
    public static void ShotBulletByNetBulletData(BulletBase.NetBulletData data) => Later.Call();
    public static void RegisterPetSendAndRun(string sNetSyncID, int nSetKey, string sOther, bool bNotCheckHost = false) => Later.Call();
    public static void RegisterSyncBulletSendAndRun(string sNetSyncID, int nSetKey, string sOther, bool bNotCheckHost = false) => Later.Call();
}
