namespace Varno.Battle;

/// <summary>Marks the end of a stage.</summary>
public partial class StageEndPoint : StageSLBase
{
    public override int GetTypeID() => (int)StageObjType.END_OBJ;
    public override string GetTypeString() => nameof(StageObjType.END_OBJ);
    public override string GetSaveString() => Later.Call<string>();
    public override void LoadByString(string sLoad) => Later.Call();
    public override void SyncNowStatus() => Later.Call();
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg) => Later.Call();
}
