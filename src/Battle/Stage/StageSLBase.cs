namespace Varno.Battle;

/// <summary>Something that a stage file places, with settings of its own.</summary>
public abstract class StageSLBase : Component, ICatchesUp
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

    /// <inheritdoc/>
    public abstract void Pass(StateText state);

    /// <summary>Hears what another player's stage tells it.</summary>
    public virtual void OnSyncStageObj(string sIDKey, int nKey1, string smsg) { }
    /// <summary>What any player may tell about it, by the number of the news. All else the host decides.</summary>
    public virtual bool IsForAll(int news) => false;

    /// <summary>Tells it to all others who share the stage.</summary>
    protected void Tell(int news, string text = "") => StageUpdate.SyncStageObj(sSyncID, news, text, IsForAll(news));

    protected BoxCollider2D SetBox(float x, float y, float width, float height)
    {
        BoxCollider2D box = SceneObject.GetOrAdd<BoxCollider2D>();
        (box.Offset, box.Size, box.IsTrigger) = (new(x, y), new(width, height), true);
        return box;
    }
}
