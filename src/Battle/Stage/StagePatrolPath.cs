namespace Varno.Battle;

/// <summary>A way for foes.</summary>
public partial class StagePatrolPath : StageSLBase
{
    public override int GetTypeID() => (int)StageObjType.PATROLPATH_OBJ;
    public override string GetTypeString() => nameof(StageObjType.PATROLPATH_OBJ);
    public override string GetSaveString() => Later.Call<string>();
    public override void LoadByString(string sLoad) => Later.Call();
    public override void SyncNowStatus() => Later.Call();
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg) => Later.Call();
}
