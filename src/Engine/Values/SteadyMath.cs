namespace Varno.Engine;

/// <summary>Trigonometry and powers that give the same bits on every machine: plain arithmetic in a fixed order, no help from the system or the processor. What peers must agree on uses this.</summary>
public static class SteadyMath
{
    private const double HalfPi = Math.PI / 2;

    /// <summary>Sine and cosine of an angle in radians.</summary>
    public static (float Sin, float Cos) SinCos(float radians)
    {
        // Most joints turn about one axis alone.
        if (radians == 0) return (0, 1);
        double quarters = Math.Round(radians / HalfPi), r = radians - quarters * HalfPi, q = r * r;
        double sin = r * (1 + q * (-1 / 6.0 + q * (1 / 120.0 + q * (-1 / 5040.0 + q * (1 / 362880.0 - q / 39916800.0)))));
        double cos = 1 + q * (-1 / 2.0 + q * (1 / 24.0 + q * (-1 / 720.0 + q * (1 / 40320.0 + q * (-1 / 3628800.0 + q / 479001600.0)))));
        return ((long)quarters & 3) switch
        {
            0 => ((float)sin, (float)cos),
            1 => ((float)cos, (float)-sin),
            2 => ((float)-sin, (float)-cos),
            _ => ((float)-cos, (float)sin),
        };
    }

    public static float Sin(float radians) => SinCos(radians).Sin;
    public static float Cos(float radians) => SinCos(radians).Cos;
    public static float Tan(float radians)
    {
        (float sin, float cos) = SinCos(radians);
        return sin / cos;
    }

    /// <summary>A number by itself, so many times.</summary>
    public static float Pow(float number, int times)
    {
        float power = 1;
        for (int i = 0; i < times; i++) power *= number;
        return power;
    }

    /// <summary>The angle of the vector (x, y) in radians, from -π to π.</summary>
    public static float Atan2(float y, float x)
    {
        if (x == 0 && y == 0) return 0;
        double ax = Math.Abs((double)x), ay = Math.Abs((double)y), angle = Atan(Math.Min(ax, ay) / Math.Max(ax, ay));
        if (ay > ax) angle = HalfPi - angle;
        if (x < 0) angle = Math.PI - angle;
        return (float)(y < 0 ? -angle : angle);
    }

    /// <summary>The angle between 0 and π with this cosine.</summary>
    public static float Acos(float cosine)
    {
        double c = Math.Clamp((double)cosine, -1, 1);
        return Atan2((float)Math.Sqrt(1 - c * c), (float)c);
    }

    /// <summary>For 0 to 1. Halving the angle twice makes the series short.</summary>
    private static double Atan(double t)
    {
        t /= 1 + Math.Sqrt(1 + t * t);
        t /= 1 + Math.Sqrt(1 + t * t);
        double q = t * t, sum = 0;
        for (int n = 17; n > 0; n -= 2) sum = 1.0 / n - q * sum;
        return 4 * t * sum;
    }
}
