namespace Varno.Game;

/// <summary>A picture into which one goes without end: before it is too large, it fades into itself.</summary>
public sealed class EndlessZoom : Component
{
    /// <summary>Seconds until it begins again, and how large it is by then.</summary>
    [TemplateField] public float Round { get; set; } = 16;
    [TemplateField] public float Grows { get; set; } = 1.3f;

    private Image _under = null!, _over = null!;

    protected override void OnStarted()
    {
        _under = SceneObject.Get<Image>()!;
        var copy = new SceneObject("Over", new RectTransform()) { Layer = SceneObject.Layer };
        copy.Transform.SetParent(Transform.Parent, false);
        copy.Transform.SiblingIndex = Transform.SiblingIndex + 1;
        copy.Rect!.Stretch();
        _over = copy.Add<Image>();
        (_over.Sprite, _over.RaycastTarget) = (_under.Sprite, false);
        OnFrame();
    }

    protected override void OnFrame()
    {
        float part = (float)(GameTime.RealNow / Round % 1), other = (part + 0.5f) % 1;
        _under.Transform.LocalScale = new(float.Lerp(1, Grows, part));
        _over.Transform.LocalScale = new(float.Lerp(1, Grows, other));
        // The upper one hides the lower one when that begins again, and can't be seen when it does so itself.
        _over.Color = Color.White.Fade(Math.Clamp(2 - 4 * MathF.Abs(other - 0.5f), 0, 1));
    }
}
