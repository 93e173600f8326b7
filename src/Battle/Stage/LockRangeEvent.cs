namespace Varno.Battle;

/// <summary>Keeps camera and players in one part of the stage.</summary>
public partial class LockRangeEvent : EventPointBase
{
    public override int GetTypeID() => (int)StageObjType.LOCK_RANGE_OBJ;
    public override string GetTypeString() => nameof(StageObjType.LOCK_RANGE_OBJ);
    public override string GetSaveString() => Later.Call<string>();
    public override void LoadByString(string sLoad) => Later.Call();
    public override void SyncNowStatus() => Later.Call();
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg) => Later.Call();
}
