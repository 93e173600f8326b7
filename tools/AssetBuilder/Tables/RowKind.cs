namespace Varno.AssetBuilder;

/// <summary>
/// What rows of a kind have in common, and the standard rows that come with each of them. In a ".kind" file "every TABLE CELLS" begins what holds
/// for all rows of a table, "kind NAME TABLE CELLS" what holds for those that name it. The lines below are the standard rows.
/// </summary>
internal sealed record RowKind(WrittenRow Common)
{
    public List<WrittenRow> Rows { get; } = [];

    /// <summary>The kinds of a file by their names. What holds for all rows of a table goes by the table's.</summary>
    public static IEnumerable<(string Name, RowKind Kind)> Read(IEnumerable<TextLine> lines)
    {
        var kinds = new List<(string, RowKind Kind)>();
        foreach (TextLine line in lines)
            if (line[0] is "every" or "kind") kinds.Add((line[1], new(WrittenRow.ReadKind(line, line[0] == "every" ? 1 : 2))));
            else if (kinds.Count > 0) kinds[^1].Kind.Rows.Add(WrittenRow.Read(line));
            else throw line.Fault("no kind has begun yet");
        return kinds;
    }
}
