namespace Varno.Battle;

/// <summary>Something that a stage file places, with settings of its own.</summary>
public abstract class StageSLBase : Component
{
    /// <summary>By which all who share the stage find it; none when nobody has to.</summary>
    public string sSyncID = "";

    public abstract StageObjType Kind { get; }

    /// <summary>Takes over its settings from the stage file.</summary>
    public virtual void LoadByString(string sLoad) { }

    /// <summary>Is switched off while nobody is near.</summary>
    public virtual bool IsNeedClip() => true;
    /// <summary>Its parts are found although it is always on.</summary>
    public virtual bool IsNeedCheckClipAlone() => false;

    /// <summary>Tells somebody who has come back how things stand.</summary>
    public virtual void SyncNowStatus() { }
    /// <summary>Hears what another player's stage tells it.</summary>
    public virtual void OnSyncStageObj(string sIDKey, int nKey1, string smsg) { }

    /// <summary>Tells it to all others who share the stage.</summary>
    protected void Tell(int key, string text = "", bool evenAsGuest = false) => StageUpdate.SyncStageObj(sSyncID, key, text, evenAsGuest);

    protected BoxCollider2D SetBox(float x, float y, float width, float height)
    {
        BoxCollider2D box = SceneObject.GetOrAdd<BoxCollider2D>();
        (box.Offset, box.Size, box.IsTrigger) = (new(x, y), new(width, height), true);
        return box;
    }
}
