namespace Varno.AssetBuilder;

/// <summary>Finds what somebody has meant by a word that nobody knows.</summary>
internal static class Spelling
{
    /// <summary>The end of what is told of such a word: the name that is most like it, if one is near enough.</summary>
    public static string Perhaps(string word, IEnumerable<string> names) =>
        names.Select(name => (Name: name, Slips: Slips(word, name))).OrderBy(n => n.Slips).FirstOrDefault() is ({ } nearest, var slips) && slips <= word.Length / 3 ? $"; perhaps {nearest}" : "";

    /// <summary>How many letters have to be changed, added or left out; small and capital ones are the same.</summary>
    private static int Slips(string one, string other)
    {
        int[] row = [.. Enumerable.Range(0, other.Length + 1)];
        for (int i = 0; i < one.Length; i++)
        {
            int corner = row[0]++;
            for (int j = 1; j < row.Length; j++)
                (corner, row[j]) = (row[j], Math.Min(Math.Min(row[j], row[j - 1]) + 1, corner + (char.ToLowerInvariant(one[i]) == char.ToLowerInvariant(other[j - 1]) ? 0 : 1)));
        }
        return row[^1];
    }
}
