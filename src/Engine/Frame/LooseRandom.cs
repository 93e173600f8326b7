namespace Varno.Engine;

/// <summary>Chance for looks and menus. Battle rolls have a generator of their own, which all peers share.</summary>
public static class LooseRandom
{
    static LooseRandom() => Statics.OnReset(() => Seed(Environment.TickCount));

    /// <summary>The generator's whole state, to keep and restore.</summary>
    public static ulong State { get; set; } = (ulong)Environment.TickCount64;

    /// <summary>Starts a sequence that is always the same.</summary>
    public static void Seed(int seed) => State = (ulong)(uint)seed;

    /// <summary>A whole number from <paramref name="min"/> up to, but not including, <paramref name="maxExclusive"/>.</summary>
    public static int Range(int min, int maxExclusive) =>
        maxExclusive <= min ? min : min + (int)((Next() >> 32) * (ulong)(uint)(maxExclusive - min) >> 32);

    /// <summary>A number between the two.</summary>
    public static float Range(float min, float max) => min + (max - min) * Value;

    /// <summary>A number from 0 to 1.</summary>
    public static float Value => (Next() >> 40) / (float)((1 << 24) - 1);

    /// <summary>Some place inside a ball of radius 1.</summary>
    public static System.Numerics.Vector3 InSphere()
    {
        while (true)
        {
            var at = new System.Numerics.Vector3(Range(-1f, 1f), Range(-1f, 1f), Range(-1f, 1f));
            if (at.LengthSquared() <= 1) return at;
        }
    }

    private static ulong Next()
    {
        ulong z = State += 0x9E3779B97F4A7C15;
        z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9;
        z = (z ^ z >> 27) * 0x94D049BB133111EB;
        return z ^ z >> 31;
    }
}
