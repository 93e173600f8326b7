namespace Varno.Battle;

/// <summary>Numbers kept in a stage.</summary>
public partial class StageDataPoint : StageSLBase
{
    public override int GetTypeID() => (int)StageObjType.DATAPOING_OBJ;
    public override string GetTypeString() => nameof(StageObjType.DATAPOING_OBJ);
    public override string GetSaveString() => Later.Call<string>();
    public override void LoadByString(string sLoad) => Later.Call();
    public override void SyncNowStatus() => Later.Call();
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg) => Later.Call();
}
