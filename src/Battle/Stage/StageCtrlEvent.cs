namespace Varno.Battle;

/// <summary>A script of a stage.</summary>
public partial class StageCtrlEvent : EventPointBase
{
    public override int GetTypeID() => (int)StageObjType.STAGECTRL_OBJ;
    public override string GetTypeString() => nameof(StageObjType.STAGECTRL_OBJ);
    public override string GetSaveString() => Later.Call<string>();
    public override void LoadByString(string sLoad) => Later.Call();
    public override void SyncNowStatus() => Later.Call();
    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg) => Later.Call();
}
