namespace Varno.Battle;

/// <summary>Something placed in a stage, with a text of its own in the stage file.</summary>
public abstract partial class StageSLBase : Component
{
    public string sSyncID = "";
    public abstract int GetTypeID();
    public abstract string GetTypeString();
    public abstract string GetSaveString();
    public abstract void LoadByString(string sLoad);
    public abstract void SyncNowStatus();
    public abstract void OnSyncStageObj(string sIDKey, int nKey1, string smsg);
    public virtual bool IsNeedClip() => Later.Call<bool>();
    public virtual bool IsNeedCheckClipAlone() => Later.Call<bool>();
    public virtual bool IsMapDependObj() => Later.Call<bool>();
    public virtual bool IsCanAddChild() => Later.Call<bool>();
}
