namespace Varno.Game;

/// <summary>Angles and movements that fighters, shots and cameras share.</summary>
public static class FloatMath
{
    /// <summary>Degrees from one direction to another, from -180 to 180 and counter-clockwise; the same for all peers.</summary>
    public static float SignedAngle(Vector2 from, Vector2 to) =>
        SteadyMath.Atan2(from.X * to.Y - from.Y * to.X, from.X * to.X + from.Y * to.Y) * (180 / MathF.PI);

    /// <summary>Follows a goal like a damped spring, about <paramref name="time"/> seconds behind it, and never passes it. The caller keeps the speed.</summary>
    public static float Follow(float from, float to, ref float speed, float time, float seconds)
    {
        float pull = 2 / MathF.Max(time, 1e-4f), x = pull * seconds, left = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        float off = from - to, step = (speed + pull * off) * seconds, now = (off + step) * left;
        speed = off * now < 0 ? 0 : (speed - pull * step) * left;
        return off * now < 0 ? to : to + now;
    }
}
