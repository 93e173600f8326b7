namespace Varno.Shared;

/// <summary>A fast hash of texts that stays the same on every machine and in every run.</summary>
public static class StringHashCode
{
    private const int Seed = 0x15051505;
    private const int LaneFactor = 1566083941;

    /// <summary>The hash of the text's characters; short texts, the most common keys, take a direct way.</summary>
    public static int Calculate(string text)
    {
        ArgumentNullException.ThrowIfNull(text);
        return text.Length switch
        {
            1 => text[0],
            2 => text[0] | (text[1] << 16),
            3 => (((text[0] * 31) + text[1]) * 31) + text[2],
            4 => (((((text[0] * 31) + text[1]) * 31) + text[2]) * 31) + text[3],
            _ => HashPairs(text),
        };
    }

    // Two lanes take turns at pairs of characters; a last odd character counts as a pair with 0.
    private static int HashPairs(ReadOnlySpan<char> text)
    {
        int first = Seed, second = Seed;
        while (text.Length >= 4)
        {
            first = Step(first) ^ Pair(text[0], text[1]);
            second = Step(second) ^ Pair(text[2], text[3]);
            text = text[4..];
        }
        if (text.Length > 0) first = Step(first) ^ Pair(text[0], text.Length > 1 ? text[1] : '\0');
        if (text.Length > 2) second = Step(second) ^ text[2];
        return first + (second * LaneFactor);
    }

    private static int Step(int hash) => (hash * 33) + (hash >> 27);

    private static int Pair(char low, char high) => low | (high << 16);
}
