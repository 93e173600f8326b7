namespace Varno.Game;

/// <summary>The generator of all battle rolls: the same seed and the same calls give the same numbers on every device.</summary>
public class SRandom(uint seed)
{
    private ulong randSeed = seed;

    /// <summary>Starts again from a value that all peers of a battle know.</summary>
    public void Seed(uint value) => randSeed = value;

    /// <summary>All that its next numbers follow from.</summary>
    public ulong State => randSeed;

    public uint Next()
    {
        randSeed = unchecked(randSeed * 1103515245 + 12345);
        return (uint)(randSeed >> 16);
    }

    /// <inheritdoc cref="Next(uint)"/>
    public int Next(int max)
    {
        uint u = Next();
        return max == 0 ? 0 : (int)(u % (long)max);
    }

    /// <summary>From the first up to, but not including, the second. Equal bounds give the first.</summary>
    public int Range(int min, int max)
    {
        if (min > max) Refuse(min, max);
        return unchecked(min + Next(max - min));
    }

    private static void Refuse<T>(T min, T max) => throw new ArgumentOutOfRangeException("minValue", $"'{min}' cannot be greater than {max}.");
}
