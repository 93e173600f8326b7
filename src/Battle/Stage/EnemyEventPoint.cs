namespace Varno.Battle;

/// <summary>Foes that come in waves.</summary>
public partial class EnemyEventPoint : EventPointBase
{
    public override int GetTypeID() => (int)StageObjType.ENEMYEP_OBJ;
    public override string GetTypeString() => nameof(StageObjType.ENEMYEP_OBJ);
    public override string GetSaveString() => Later.Call<string>();
    public override void LoadByString(string sLoad) => Later.Call();
    public override void SyncNowStatus() => Later.Call();
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg) => Later.Call();
}
