namespace Varno.Game;

/// <summary>Sine and cosine in ten-thousandths, 4096 steps a turn.</summary>
public static class SinCosLookupTable
{
    public const int BITS = 12;
    public const int MASK = COUNT - 1;
    public const int COUNT = 1 << BITS;
    public const int FACTOR = 10000;
    public const long NOM_MUL = (long)COUNT * FACTOR;

    public static readonly int[] sin_table = Make(Math.Sin);

    /// <summary>The step for an angle of nom/den radians.</summary>
    public static int getIndex(long nom, long den) => (int)(nom * NOM_MUL / (den * 62832) & MASK);

    private static int[] Make(Func<double, double> f) => [.. Enumerable.Range(0, COUNT).Select(k => (int)Math.Round(FACTOR * f(2 * Math.PI * k / COUNT)))];
}

/// <summary>Angles of the vectors (x, y) from 0 to 127, in ten-thousandths.</summary>
public static class Atan2LookupTable
{
    public const int BITS = 7;
    public const int BITS2 = BITS * 2;
    public const int MASK = COUNT - 1;
    public const int COUNT = 1 << BITS2;
    public const int DIM = 1 << BITS;

    public static readonly int[] table = [.. Enumerable.Range(0, COUNT).Select(i => (int)Math.Round(10000 * Math.Atan2(i / DIM, i % DIM)))];
}

/// <summary>Angles of the cosines from -1 to 1, in ten-thousandths.</summary>
public static class AcosLookupTable
{
    public const int COUNT = 1024;
    public const int HALF_COUNT = COUNT / 2;

    public static readonly int[] table =
        [.. Enumerable.Range(0, COUNT + 1).Select(k => (int)Math.Round(10000 * Math.Acos((k - HALF_COUNT) / (double)HALF_COUNT)))];
}
