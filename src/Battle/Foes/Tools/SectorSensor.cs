namespace Varno.Battle;

/// <summary>Looks for something in a fan of rays: ahead first, then ever farther below and above.</summary>
public static class SectorSensor
{
    private const float Far = 4;

    /// <summary>To the right (1) or to the left (-1). Farther looks need a denser fan.</summary>
    public static bool Look(Vector2 origin, int direction, float angle, float distance, int layerMask, out Hit2D hit) =>
        distance < Far ? Look(origin, new(direction, 0), angle / 4, 2, distance, layerMask, out hit) : Look(origin, new(direction, 0), angle / 8, 4, distance, layerMask, out hit);

    public static bool Look(Vector2 origin, Vector2 direction, float angle, float distance, int layerMask, out Hit2D hit) =>
        Look(origin, direction, angle / 4, 2, distance, layerMask, out hit);

    public static bool LookAround(Vector2 origin, int direction, float rotation, float length, int layerMask, out Hit2D hit) =>
        LookAround(origin, new Vector2(direction, 0), rotation, length, layerMask, out hit);

    /// <summary>One ray, turned away from the direction.</summary>
    public static bool LookAround(Vector2 origin, Vector2 direction, float rotation, float length, int layerMask, out Hit2D hit)
    {
        (float sin, float cos) = SteadyMath.SinCos(rotation * (MathF.PI / 180));
        hit = Physics2D.Ray(origin, new(direction.X * cos - direction.Y * sin, direction.X * sin + direction.Y * cos), length, layerMask);
        return hit.Found;
    }

    private static bool Look(Vector2 origin, Vector2 direction, float step, int steps, float distance, int mask, out Hit2D hit)
    {
        if (LookAround(origin, direction, 0, distance, mask, out hit)) return true;
        for (int i = 1; i <= steps; i++)
            if (LookAround(origin, direction, -step * i, distance, mask, out hit) || LookAround(origin, direction, step * i, distance, mask, out hit)) return true;
        return false;
    }
}
