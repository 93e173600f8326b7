namespace Varno.Game;

/// <summary>What lies behind a screen, and can fade away by itself.</summary>
public class VarnoBgBase : Component
{
    /// <summary>Stays in sight when another screen covers it.</summary>
    [TemplateField] public bool AllowUnderEnable;
    [TemplateField] public Vector2 Pivot = new(0.5f);

    private int tweenUid = -1;

    protected override void OnCreated()
    {
        SceneObject.GetOrAdd<CanvasGroup>();
        SceneObject.Rect!.Pivot = Pivot;
    }

    public void FadeOut(float fadeOutTime, bool destroySelf, Callback? p_cb = null)
    {
        CanvasGroup group = SceneObject.GetOrAdd<CanvasGroup>();
        Tweens.Cancel(tweenUid);
        tweenUid = Tweens.Value(this, 1, 0, fadeOutTime, a => group.Alpha = a).OnComplete(() =>
        {
            tweenUid = -1;
            p_cb.CheckTargetToInvoke();
            if (destroySelf) Remove(SceneObject);
        }).Id;
    }

    protected override void OnDisabled() => Tweens.Cancel(tweenUid);
}
