namespace Varno.Shared;

/// <summary>The ranks of a sparring season, from the lowest to the highest.</summary>
public static class SparringRanks
{
    /// <summary>The rank that a score stands for; beyond the last one it is the last. None without any ranks.</summary>
    public static HUNTERRANK_TABLE? Of(IEnumerable<HUNTERRANK_TABLE> ranks, int score) => ranks.FirstOrDefault(rank => rank.n_PT_MAX >= score) ?? ranks.LastOrDefault();

    /// <summary>Whether no rank lies above the one that a score stands for.</summary>
    public static bool IsHighest(IEnumerable<HUNTERRANK_TABLE> ranks, int score) => Of(ranks, score) is { } rank && rank == ranks.Last();
}
