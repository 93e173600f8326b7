namespace Varno.Battle;

/// <summary>A group of events of which only the one that worked last is spent.</summary>
public partial class StageOneWorkEvent : EventPointBase
{
    public override int GetTypeID() => (int)StageObjType.STAGEONEWORK_OBJ;
    public override string GetTypeString() => nameof(StageObjType.STAGEONEWORK_OBJ);
    public override string GetSaveString() => Later.Call<string>();
    public override void LoadByString(string sLoad) => Later.Call();
    public override void SyncNowStatus() => Later.Call();
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg) => Later.Call();
}
