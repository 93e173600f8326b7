namespace Varno.Battle;

/// <summary>Something in a stage that acts on whoever touches it.</summary>
public partial class MapCollisionEvent : EventPointBase
{
    public override int GetTypeID() => (int)StageObjType.STAGECOLLISION_OBJ;
    public override string GetTypeString() => nameof(StageObjType.STAGECOLLISION_OBJ);
    public override string GetSaveString() => Later.Call<string>();
    public override void LoadByString(string sLoad) => Later.Call();
    public override void SyncNowStatus() => Later.Call();
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg) => Later.Call();
}
