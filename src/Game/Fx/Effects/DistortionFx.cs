namespace Varno.Game;

/// <summary>A wave that grows from nothing.</summary>
public class DistortionFx : FxBase
{
    /// <summary>What grows, and how large it gets.</summary>
    [TemplateField] public Transform? target;
    [TemplateField] public float scale = 30;

    public override void Active(params object[] p_params)
    {
        base.Active(p_params);
        if (target is not null) Tweens.Value(SceneObject, 0, scale, timeBackToPool, v => target.LocalScale = new(v)).OnComplete(BackToPool);
    }

    public override void BackToPool()
    {
        if (target is not null) target.LocalScale = Vector3.Zero;
        base.BackToPool();
    }
}
