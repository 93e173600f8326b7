using System.Numerics;

namespace Varno.Engine;

/// <summary>The plane that an effect is drawn in. Effects are flat and face the viewer; the object's rotation only tells where "ahead" is.</summary>
internal readonly struct FlatSpace
{
    public readonly Vector3 Origin;
    public readonly Vector2 Ahead, Up;
    public readonly float Scale;

    public FlatSpace(Transform t, float size)
    {
        Quaternion rotation = t.Rotation;
        Vector3 scale = t.WorldScale;
        Vector3 x = Vector3.Transform(Vector3.UnitX, rotation), y = Vector3.Transform(Vector3.UnitY, rotation), z = Vector3.Transform(Vector3.UnitZ, rotation);
        Origin = t.Position;
        Scale = MathF.Abs(scale.Y) * size;
        // Models look along their z axis and stand turned to the side, nearly or fully; an effect that hangs on one unturned goes where it looks.
        Vector2 ahead = new(x.X, x.Y), looks = new(z.X, z.Y);
        if (ahead.LengthSquared() < 0.64f && looks.LengthSquared() > 0.09f) ahead = looks;
        else if (scale.X < 0) ahead = -ahead;
        Ahead = ahead.LengthSquared() < 1e-6f ? Vector2.UnitX : Vector2.Normalize(ahead);
        Up = new(-Ahead.Y, Ahead.X);
        if (Vector2.Dot(Up, new(y.X, y.Y)) < 0) Up = -Up;
    }

    /// <summary>1, or -1 where left and right are swapped.</summary>
    public float Side => Ahead.X * Up.Y - Ahead.Y * Up.X < 0 ? -1 : 1;

    public Vector2 Direction(Vector2 local) => Ahead * local.X + Up * local.Y;

    public Vector3 ToWorld(Vector3 local) => Origin + new Vector3(Direction(new(local.X, local.Y)) * Scale, local.Z);

    public Vector3 ToLocal(Vector3 world)
    {
        Vector3 d = world - Origin;
        var flat = new Vector2(d.X, d.Y);
        return new(Vector2.Dot(flat, Ahead) / Math.Max(Scale, 1e-6f), Vector2.Dot(flat, Up) / Math.Max(Scale, 1e-6f), d.Z);
    }

    /// <summary>A direction of the world as this space has it; lengths stay.</summary>
    public Vector3 Turned(Vector2 world) => new(Vector2.Dot(world, Ahead), Vector2.Dot(world, Up), 0);
}
