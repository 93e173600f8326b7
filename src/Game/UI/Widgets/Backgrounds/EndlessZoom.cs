namespace Varno.Game;

/// <summary>A light picture that comes towards the viewer without end: two of them take turns, each out of nothing and into nothing.</summary>
public sealed class EndlessZoom : Component
{
    /// <summary>Seconds until one begins again, and how large it is by then.</summary>
    [TemplateField] public float Round { get; set; } = 8;
    [TemplateField] public float Grows { get; set; } = 1.8f;

    private Image _first = null!, _second = null!;
    private Color _color;

    protected override void OnStarted()
    {
        _first = SceneObject.Get<Image>()!;
        _color = _first.Color;
        var copy = new SceneObject("Second", new RectTransform()) { Layer = SceneObject.Layer };
        copy.Transform.SetParent(Transform.Parent, false);
        copy.Transform.SiblingIndex = Transform.SiblingIndex + 1;
        RectTransform own = SceneObject.Rect!, place = copy.Rect!;
        (place.AnchorMin, place.AnchorMax, place.Pivot, place.SizeDelta, place.AnchoredPosition) = (own.AnchorMin, own.AnchorMax, own.Pivot, own.SizeDelta, own.AnchoredPosition);
        _second = copy.Add<Image>();
        (_second.Sprite, _second.Kind, _second.RaycastTarget) = (_first.Sprite, _first.Kind, false);
        OnFrame();
    }

    protected override void OnFrame()
    {
        float part = (float)(GameTime.RealNow / Round % 1);
        Show(_first, part);
        Show(_second, (part + 0.5f) % 1);
    }

    private void Show(Image picture, float part)
    {
        picture.Transform.LocalScale = new(float.Lerp(1, Grows, part));
        picture.Color = _color.Fade(_color.A * MathF.Sin(part * MathF.PI));
    }
}
