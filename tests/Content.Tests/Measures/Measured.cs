namespace Varno.Content.Tests;

/// <summary>What tools/measure asks of its processes: whom they measure, and where the rows go.</summary>
internal static class Measured
{
    private static readonly string Folder = Ask("VARNO_MEASURE"), Only = Ask("VARNO_ONLY");
    /// <summary>Which one of how many processes this is.</summary>
    private static readonly int Part = int.TryParse(Ask("VARNO_PART"), out int part) ? part : 0, Parts = int.TryParse(Ask("VARNO_PARTS"), out int parts) ? parts : 1;

    private static int _asked;

    private static string Ask(string name) => Environment.GetEnvironmentVariable(name) ?? "";

    /// <summary>Whether somebody is asked for by his name.</summary>
    public static bool IsWanted(string name) => Only.Split(',').Any(only => name.Contains(only, StringComparison.OrdinalIgnoreCase));

    /// <summary>Somebody wants to know about stages, not about Wardens wherever they are met first.</summary>
    public static bool AsksForStages => Only.Contains("in ", StringComparison.Ordinal);

    /// <summary>The processes take turns.</summary>
    public static bool IsMine() => _asked++ % Parts == Part;

    /// <summary>Rows are there as soon as they are known.</summary>
    public static void Row(string table, params object[] cells) => File.AppendAllText(Path.Combine(Folder, $"{table}.{Part}"), string.Join('\t', cells) + "\n");
}
