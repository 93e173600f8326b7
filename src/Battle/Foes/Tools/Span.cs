namespace Varno.Battle;

/// <summary>Reaches from one place to another, however far they are apart: an arm of dough, a chain. Its model hangs down by one unit.</summary>
public sealed class Span : Component
{
    private const float Least = 0.01f;

    [TemplateField] public Transform? From, To;

    protected override void OnLateFrame()
    {
        if (From is null || To is null) return;
        Vector3 way = To.Position - From.Position;
        float length = MathF.Max(Least, way.Length());
        way /= length;
        Transform.Position = From.Position;
        Transform.LocalScale = new(1, length, 1);
        // The turn that takes "down" to the way.
        Transform.Rotation = way.Y > 1 - Least ? Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI) : Quaternion.Normalize(new(Vector3.Cross(-Vector3.UnitY, way), 1 - way.Y));
    }
}
