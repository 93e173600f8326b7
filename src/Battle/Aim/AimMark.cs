namespace Varno.Battle;

/// <summary>The open ring around whoever the player aims at, as wide as he is. It jumps up a little whenever he changes.</summary>
public sealed class AimMark : Component
{
    private const float Pixel = 0.01f, Pulse = 0.1f, Ring = 1.4f, Widest = 2.2f;

    [Bound] private readonly Image image = null!;

    private IAimTarget? _target;
    private float _since = Pulse, _size = 1;

    protected override void OnCreated() => Show(false);

    /// <summary>Goes to somebody, or away.</summary>
    public void Follow(IAimTarget? target)
    {
        (_target, _since) = (target, 0);
        if (target?.AimTransform?.SceneObject.Get<Controller2D>()?.Collider2D is { } body)
            _size = MathF.Min(new Vector2(body.Bounds.Size.X, body.Bounds.Size.Y).Length(), Widest) / Ring;
        Show(target is not null);
    }

    private void Show(bool shown) => image.Color = image.Color.Fade(shown ? 1 : 0);

    protected override void OnLateFrame()
    {
        if (_target is not { } target) return;
        if (!Exists(target) || !Exists(target.AimTransform))
        {
            Follow(null);
            return;
        }
        _since += GameTime.Delta;
        float grown = MathF.Max(0, 1 - MathF.Abs(_since / Pulse * 2 - 1)) / 2;
        Transform.Position = target.AimTransform.Position + target.AimPoint;
        Transform.LocalScale = new(Pixel * _size * (1 + grown));
    }
}
