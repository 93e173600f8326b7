namespace Varno.Game;

/// <summary>An effect that ends as soon as the event for it is raised.</summary>
public class CloseFxByEvent : FxBase
{
    public override void Active(params object[] p_params)
    {
        base.Active(p_params);
        GenericEventManager.Instance.AttachEvent(EventManager.ID.CLOSE_FX, BackToPool);
    }

    public override void BackToPool()
    {
        GenericEventManager.Instance.DetachEvent(EventManager.ID.CLOSE_FX, BackToPool);
        base.BackToPool();
    }

    protected override void OnRemoved()
    {
        GenericEventManager.Instance.DetachEvent(EventManager.ID.CLOSE_FX, BackToPool);
        base.OnRemoved();
    }
}
