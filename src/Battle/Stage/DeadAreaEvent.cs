namespace Varno.Battle;

/// <summary>A pit.</summary>
public partial class DeadAreaEvent : EventPointBase
{
    public override int GetTypeID() => (int)StageObjType.DEADAREA_OBJ;
    public override string GetTypeString() => nameof(StageObjType.DEADAREA_OBJ);
    public override string GetSaveString() => Later.Call<string>();
    public override void LoadByString(string sLoad) => Later.Call();
    public override void SyncNowStatus() => Later.Call();
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg) => Later.Call();
}
