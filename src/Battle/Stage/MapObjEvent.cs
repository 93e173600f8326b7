namespace Varno.Battle;

/// <summary>Something in a stage that moves, gives, counts or ends.</summary>
public partial class MapObjEvent : EventPointBase
{
    public override int GetTypeID() => (int)StageObjType.MAPEVENT_OBJ;
    public override string GetTypeString() => nameof(StageObjType.MAPEVENT_OBJ);
    public override string GetSaveString() => Later.Call<string>();
    public override void LoadByString(string sLoad) => Later.Call();
    public override void SyncNowStatus() => Later.Call();
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg) => Later.Call();
}
