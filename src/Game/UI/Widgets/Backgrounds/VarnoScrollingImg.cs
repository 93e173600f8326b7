namespace Varno.Game;

/// <summary>A picture that drifts along, or grows.</summary>
public class VarnoScrollingImg : Component, IManagedUpdateBehavior
{
    public enum ScrollingType { OFFSET = 0, SCALE = 1 }

    /// <summary>Growth is told for this many frames a second.</summary>
    private const float Frames = 60;
    private static readonly int MainTex = Shaders.Id("_MainTex");

    [TemplateField] public ScrollingType scrollingType;
    [TemplateField] public Vector2 scrollSpd;
    [Bound] protected Image imgScroll = null!;

    protected override void OnCreated()
    {
        // Its own values, so that no other picture moves along.
        if (scrollingType == ScrollingType.OFFSET) imgScroll.Material = imgScroll.Material?.Copy() ?? Shaders.Create("");
    }

    protected override void OnEnabled() => UpdateManager.Instance.AddUpdate(this);
    protected override void OnDisabled() => UpdateManager.Instance.RemoveUpdate(this);

    public void UpdateFunc()
    {
        if (scrollingType == ScrollingType.SCALE) OnScale();
        else OnOffset((float)GameTime.Now);
    }

    protected virtual void OnOffset(float time) => imgScroll.Material!.SetOffset(MainTex, scrollSpd * time);

    protected virtual void OnScale() => imgScroll.Transform.LocalScale += new Vector3(scrollSpd * (GameTime.Delta * Frames), 0);
}

/// <summary>A picture that we fly into without end: grown too large, it makes way for a fresh one.</summary>
public sealed class VarnoScrollingPvpImg : VarnoScrollingImg
{
    private const float FadeSeconds = 1, Wide = 16 / 9f;

    [TemplateField] public float MaxScaleValue = 2;

    protected override void OnScale()
    {
        base.OnScale();
        Image old = imgScroll;
        if (old.Transform.LocalScale.X <= MaxScaleValue) return;
        var fresh = new SceneObject(old.SceneObject.Name, new RectTransform()) { Layer = SceneObject.Layer };
        fresh.Transform.SetParent(Transform.Parent, false);
        fresh.Transform.SiblingIndex = 0;
        AspectFitter fitter = fresh.Add<AspectFitter>();
        (fitter.Mode, fitter.Ratio) = (AspectMode.Envelope, Wide);
        imgScroll = fresh.Add<Image>();
        (imgScroll.Sprite, imgScroll.RaycastTarget) = (old.Sprite, false);
        // The image goes with its object, unless this one stands on it too.
        old.TweenColor(Color.Clear, FadeSeconds).OnComplete(() => Remove(old.SceneObject == SceneObject ? old : old.SceneObject));
    }
}
