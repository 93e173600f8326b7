namespace Varno.Game;

/// <summary>Orderings of small sets.</summary>
public static class MathUtility
{
    /// <summary>Every ordering of that many different elements, in the order of the source.</summary>
    public static List<List<T>> GetPermutations<T>(IList<T> source, int length) => [.. GetPermutations((IEnumerable<T>)source, length).Select(p => p.ToList())];

    /// <summary>The same, one at a time.</summary>
    public static IEnumerable<IEnumerable<T>> GetPermutations<T>(IEnumerable<T> source, int length) =>
        length == 1 ? source.Select(e => (IEnumerable<T>)[e])
            : GetPermutations(source, length - 1).SelectMany(p => source.Where(e => !p.Contains(e)), (p, e) => p.Append(e));
}
