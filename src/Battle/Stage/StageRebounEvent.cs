namespace Varno.Battle;

/// <summary>Brings its players back to safe ground.</summary>
public partial class StageRebounEvent : EventPointBase
{
    public override int GetTypeID() => (int)StageObjType.STAGEREBORN_OBJ;
    public override string GetTypeString() => nameof(StageObjType.STAGEREBORN_OBJ);
    public override string GetSaveString() => Later.Call<string>();
    public override void LoadByString(string sLoad) => Later.Call();
    public override void SyncNowStatus() => Later.Call();
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg) => Later.Call();
}
