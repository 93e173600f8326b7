namespace Varno.Battle;

/// <summary>Where a stage puts its players.</summary>
public partial class StageStartPoint : StageSLBase
{
    public override int GetTypeID() => (int)StageObjType.START_OBJ;
    public override string GetTypeString() => nameof(StageObjType.START_OBJ);
    public override string GetSaveString() => Later.Call<string>();
    public override void LoadByString(string sLoad) => Later.Call();
    public override void SyncNowStatus() => Later.Call();
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg) => Later.Call();
}
