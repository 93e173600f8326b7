namespace Varno.Battle;

/// <summary>Four small corners around whoever the player aims at, outside his outline. They jump apart a little whenever he changes.</summary>
public sealed class AimMark : Component
{
    private const float Pixel = 0.01f, Pulse = 0.12f, Jump = 0.3f, Gap = 0.2f, Least = 0.8f, Most = 4.5f;

    /// <summary>Upper left, upper right, lower left and lower right.</summary>
    [Bound] private readonly RectTransform[] corners = null!;

    private IAimTarget? _target;
    private Collider2D? _body;
    private float _since = Pulse;

    protected override void OnCreated()
    {
        Transform.LocalScale = new(Pixel);
        Show(false);
    }

    /// <summary>Goes to somebody, or away.</summary>
    public void Follow(IAimTarget? target)
    {
        (_target, _since, _body) = (target, 0, target?.AimTransform?.SceneObject.Get<Controller2D>()?.Collider2D);
        Show(target is not null);
    }

    private void Show(bool shown)
    {
        foreach (RectTransform corner in corners) corner.SceneObject.IsOn = shown;
    }

    protected override void OnLateFrame()
    {
        if (_target is not { } target) return;
        if (!Exists(target) || !Exists(target.AimTransform))
        {
            Follow(null);
            return;
        }
        if (corners[0].SceneObject.IsOn != target.Activate) Show(target.Activate);
        _since += GameTime.Delta;
        Vector3 middle = target.AimTransform.Position + target.AimPoint, size = new(Least);
        if (Exists(_body)) (middle, size) = (_body!.Bounds.Center, _body.Bounds.Size);
        Transform.Position = middle;
        float jump = Jump * MathF.Max(0, 1 - _since / Pulse) + Gap;
        Vector2 half = new(Math.Clamp(size.X, Least, Most) / 2 + jump, Math.Clamp(size.Y, Least, Most) / 2 + jump);
        for (int i = 0; i < corners.Length; i++) corners[i].AnchoredPosition = new Vector2(i % 2 == 0 ? -half.X : half.X, i < 2 ? half.Y : -half.Y) / Pixel;
    }
}
