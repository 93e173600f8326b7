namespace Varno.Battle;

/// <summary>
/// A fighter's shadow: a little wider than he is, along the ground below him, and no farther than that goes.
/// Whoever jumps leaves it there; it is the smaller the higher he is.
/// </summary>
public sealed class GroundShadow : Component
{
    private const float Wider = 1.3f, Around = 0.5f, Step = 0.7f, Level = 0.95f, Highest = 6, AboveGround = 0.05f;

    private static readonly int Ground = Layers.Mask("Block", "SemiBlock", "BlockPlayer");

    private Figure? _figure;
    private Controller2D? _body;

    protected override void OnStarted() => (_figure, _body) = (SceneObject.Get<Figure>(), SceneObject.GetAbove<Controller2D>());

    protected override void OnLateFrame()
    {
        if (!Figure.HaveShadows || _figure is not { } figure || _body?.Collider2D is not { } collider) return;
        Bounds box = collider.Bounds;
        float half = (box.Size.X * Wider + Around) / 2, feet = box.Min.Y;
        Hit2D left = Below(-half), right = Below(half);
        float high = MathF.Max(left.Point.Y, right.Point.Y), low = MathF.Min(left.Point.Y, right.Point.Y);
        // A step is no slope: the lower end isn't his ground.
        bool isLevel = left.Normal.Y > Level && right.Normal.Y > Level;
        if (left.Found && right.Found && (high - low > 2.2f * half || isLevel && MathF.Min(high, feet) - low > Step)) (left.Point.Y < right.Point.Y ? ref left : ref right) = default;
        if (!left.Found && !right.Found)
        {
            figure.ShadowWidth = 0;
            return;
        }
        Vector2 from = left.Found ? left.Point : new(right.Collider!.Bounds.Min.X, right.Point.Y), to = right.Found ? right.Point : new(left.Collider!.Bounds.Max.X, left.Point.Y);
        // Where a wall begins, the ground goes on below it.
        if (left is { Found: true, Distance: 0 }) from.Y = to.Y;
        else if (right is { Found: true, Distance: 0 }) to.Y = from.Y;
        (figure.ShadowPlace, figure.ShadowRise) = ((from + to) / 2, (to.Y - from.Y) / MathF.Max(to.X - from.X, 0.1f));
        figure.ShadowWidth = MathF.Max(0, (to.X - from.X) * (1 - MathF.Max(0, feet - figure.ShadowPlace.Value.Y) / Highest));

        Hit2D Below(float aside) => Physics2D.Ray(new(box.Center.X + aside, feet + half + AboveGround), -Vector2.UnitY, half + AboveGround + Highest, Ground);
    }
}
