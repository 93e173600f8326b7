namespace Varno.Game;

/// <summary>Lets a part of a screen slide or grow to its place when it comes, and leave the same way with its screen. It can be found and pressed all the while.</summary>
public sealed class Arrival : Component
{
    private const float Seconds = 0.2f;

    /// <summary>How far beside its place it begins, in points.</summary>
    [TemplateField] public Vector2 From { get; set; }
    /// <summary>How large it begins; 1 for what only slides.</summary>
    [TemplateField] public float Grows { get; set; } = 1;
    /// <summary>Seconds until it sets out. Those with the same number come together.</summary>
    [TemplateField] public float After { get; set; }

    /// <summary>It comes only when it is told to, such as the cells of a list that has just opened.</summary>
    [TemplateField] public bool Waits { get; set; }

    private RectTransform _place = null!;
    private Vector2 _home, _size;

    protected override void OnCreated() => _place = SceneObject.Rect!;

    protected override void OnEnabled()
    {
        (_home, _size) = (_place.AnchoredPosition, new(_place.LocalScale.X, _place.LocalScale.Y));
        if (!Waits) Come(After);
    }

    /// <summary>What is still off will simply be there.</summary>
    public void Come(float after)
    {
        if (IsWorking) Move(0, 1, after, Ease.CubicOut);
    }

    protected override void OnDisabled()
    {
        Tweens.CancelOwner(this);
        Show(1);
    }

    /// <summary>Goes back to where it came from.</summary>
    internal void Leave() => Move(1, 0, 0, Ease.QuadIn);

    private void Move(float from, float to, float delay, Ease ease)
    {
        Tweens.CancelOwner(this);
        Show(from);
        Tweens.Value(this, from, to, Seconds, Show).With(ease).Delay(delay).IgnoreTimeScale();
    }

    private void Show(float part)
    {
        if (From != default) _place.AnchoredPosition = _home + From * (1 - part);
        if (Grows != 1) _place.LocalScale = new(_size * float.Lerp(Grows, 1, part), 1);
    }
}
