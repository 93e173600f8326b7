namespace Varno.Game;

/// <summary>Adds to <see cref="TemUtility"/> what only the client needs: chance and cutting texts.</summary>
public static class TemUtilityExt
{
    extension(TemUtility)
    {
        /// <summary>From the first to the second, both included; never for battles.</summary>
        public static int Random(int min, int max) => (int)System.Random.Shared.NextInt64(min, (long)max + 1);

        /// <summary>What stands between two tags, with or without them; empty when one is missing.</summary>
        public static string GetSubString(string beginTag, string endTag, string source, bool includeBegin, bool includeEnd)
        {
            int begin = source.IndexOf(beginTag, StringComparison.Ordinal);
            if (begin < 0) return "";
            int inner = begin + beginTag.Length;
            int end = source.IndexOf(endTag, inner, StringComparison.Ordinal);
            return end < 0 ? "" : source[(includeBegin ? begin : inner)..(includeEnd ? end + endTag.Length : end)];
        }
    }
}
