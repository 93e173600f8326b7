namespace Varno.Battle;

/// <summary>What there is to stand on in a stage: floors, slopes, stairs and ledges.</summary>
public static class Street
{
    internal const float HighestJump = 4.5f;
    private const float Sole = 0.1f;

    /// <summary>The first of it within reach on the way down from a place.</summary>
    /// <param name="above">It begins so much higher.</param>
    public static Hit2D Below(Vector3 at, float reach, float above = 0) => Physics2D.Ray(new(at.X, at.Y + above), -Vector2.UnitY, reach, Layers.Mask("Block", "SemiBlock"));

    /// <summary>The ground below a place, for whatever is called up in the air and belongs on the street. Far above it the place stays.</summary>
    public static Vector3 Under(Vector3 at) => Below(at, Sole + HighestJump, Sole) is { Found: true, Point.Y: var street } ? at with { Y = street } : at;

    /// <summary>How high it is a step farther on, up or down a slope or a stair. Into a wall, a pit or what may break it goes on level.</summary>
    public static float Along(Vector3 at, float step)
    {
        float steepest = step + Sole;
        Hit2D higher = Physics2D.Ray(new(at.X, at.Y + steepest), -Vector2.UnitY, steepest, Layers.Mask("Block"));
        if (higher.Found) return higher.Distance > 0 && higher.Collider!.SceneObject.GetAbove<EventPointBase>() is null ? higher.Point.Y : at.Y;
        return Below(at, steepest + Sole, Sole) is { Found: true, Point.Y: var street } ? street : at.Y;
    }

    /// <summary>So far along it, a step at a time.</summary>
    public static Vector3 FarAlong(Vector3 from, float way)
    {
        for (float left = MathF.Abs(way); left > 0; left--)
        {
            from.X += MathF.CopySign(MathF.Min(1, left), way);
            from.Y = Along(from, 1);
        }
        return from;
    }
}
