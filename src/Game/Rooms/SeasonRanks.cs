namespace Varno.Game.Rooms;

/// <summary>What the ranks of a season are called.</summary>
public static class SeasonRanks
{
    /// <summary>Of the main ranks, from clay to the moon; they go on dark ground.</summary>
    private static readonly string[] Colours = ["B7BEE3", "F5A47C", "7FD6D0", "F9F1E4", "F6C34E", "C9A2FF"];

    /// <summary>The whole rank, such as "Tile 2". The highest has no steps.</summary>
    public static string Name(HUNTERRANK_TABLE rank) => Main(rank) + (rank.n_SUB_RANK > 0 ? $" {rank.n_SUB_RANK}" : "");

    public static string Main(HUNTERRANK_TABLE rank) => Texts.GetStr("HUNTER_RANK_MAIN_" + rank.n_MAIN_RANK);

    public static string Coloured(HUNTERRANK_TABLE rank) => $"<color=#{Colours[Math.Clamp(rank.n_MAIN_RANK, 1, Colours.Length) - 1]}>{Name(rank)}</color>";
}
