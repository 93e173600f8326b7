namespace Varno.Battle;

/// <summary>A hero's shadow. It stays on the ground below him while he jumps, and is the smaller the higher he is.</summary>
public sealed class GroundShadow : Component
{
    private const float Width = 1.3f, Highest = 6, AboveGround = 0.2f;

    protected override void OnLateFrame()
    {
        if (SceneObject.Get<Figure>() is not { } figure) return;
        Vector3 feet = Transform.Position;
        Hit2D ground = Physics2D.Ray(new(feet.X, feet.Y + AboveGround), -Vector2.UnitY, Highest, Layers.Mask("Block", "SemiBlock", "BlockPlayer"));
        (figure.ShadowWidth, figure.ShadowY) = (ground.Found ? Width * (1 - ground.Fraction) : 0, ground.Point.Y);
    }
}
