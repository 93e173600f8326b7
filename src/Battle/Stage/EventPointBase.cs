namespace Varno.Battle;

/// <summary>A place in the stage that makes something happen.</summary>
public abstract partial class EventPointBase : StageSLBase
{
    public BoxCollider2D? EventB2D;
    public bool bCheckAble;
    public int nSetID;
    public Action<EventPointBase>? SiCoroutineUpdate;
    public virtual void Init() => Later.Call();
    public virtual void OnEvent(Transform? target) => Later.Call();
    public virtual void UpdateEvent() => Later.Call();
    public virtual void OnLateUpdate() => Later.Call();
    public virtual void StopEvent() => Later.Call();
    public void UpdateEventBase() => Later.Call();
}
