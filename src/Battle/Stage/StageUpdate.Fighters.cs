namespace Varno.Battle;

/// <summary>Who is in the stage: comes, is found, and goes.</summary>
public sealed partial class StageUpdate
{
    public static int GetNetSerialID() => ++Fight.Now.LastNetId;
    public static EnemyControllerBase? StageSpawnEnemy(int nMobGroupID, string sNetSyncID, int nBitParam, int nSCEID, float fSetAimRange, float fSetAimRangeY, float fSetOffsetX, float fSetOffsetY) => Later.Call<EnemyControllerBase?>();
    public static EnemyControllerBase? StageSpawnEnemyByMob(MOB_TABLE mob, string sNetSyncID, int nBitParam = 0, int nSCEID = 0, float fSetAimRange = 0, bool bNeedAutoManage = true) => Later.Call<EnemyControllerBase?>();
    public static void RemoveEnemy(EnemyControllerBase enemy) => Later.Call();
    public static VarnoCharacter? GetPlayerByID(string playerid) => Later.Call<VarnoCharacter?>();
    public static VarnoCharacter? GetMainPlayerVC() => Later.Call<VarnoCharacter?>();
    public static VarnoCharacter? GetNearestPlayerByVintPos(VInt3 tPos, long nMaxRange, bool bCheckHP = true) => Later.Call<VarnoCharacter?>();
    public static bool IsAllPlayerDead(bool bUseCheckHP) => Later.Call<bool>();
    public static StageObjBase? GetSOBByNetSerialID(string id) => Later.Call<StageObjBase?>();
    public static void GetObjBySCEID(int nSCEID, out EnemyControllerBase? enemy, out VarnoCharacter? player)
    {
        enemy = default!;
        player = default!;
        Later.Call();
    }
    public void RegisterStageObjBase(StageObjBase o) => Later.Call();
    public void UnRegisterStageObjBase(StageObjBase o) => Later.Call();
    public void RegisterSyncBullet(SyncBullet b) => Later.Call();
    public void UnRegisterSyncBullet(SyncBullet b) => Later.Call();
    public static int NowHasBullet(int nRecordID, int nNetID) => Later.Call<int>();
}
