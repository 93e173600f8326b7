namespace Varno.Battle;

/// <summary>A foe that waits in a stage.</summary>
public partial class StageEnemy : StageSLBase
{
    public override int GetTypeID() => (int)StageObjType.ENEMY_OBJ;
    public override string GetTypeString() => nameof(StageObjType.ENEMY_OBJ);
    public override string GetSaveString() => Later.Call<string>();
    public override void LoadByString(string sLoad) => Later.Call();
    public override void SyncNowStatus() => Later.Call();
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg) => Later.Call();
}
