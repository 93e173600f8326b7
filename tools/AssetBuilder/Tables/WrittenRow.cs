namespace Varno.AssetBuilder;

/// <summary>A row as it stands in a file: "TABLE ID : PARENT,PARENT COLUMN=VALUE ...", with or without parents.</summary>
internal sealed record WrittenRow(string Table, string Id, string[] Parents, Dictionary<string, string> Cells, TextLine Line)
{
    public static WrittenRow Read(TextLine line) => At(line, line[0], line[1], 2);

    /// <summary>What a kind has: parents and cells, but no id.</summary>
    public static WrittenRow ReadKind(TextLine line, int table) => At(line, line[table], "", table + 1);

    private static WrittenRow At(TextLine line, string table, string id, int next) =>
        line[next] == ":" ? new(table, id, line[next + 1].Split(','), ReadCells(line, next + 2), line) : new(table, id, [], ReadCells(line, next), line);

    private static Dictionary<string, string> ReadCells(TextLine line, int start)
    {
        var cells = new Dictionary<string, string>();
        foreach (string word in line.Words.Skip(start))
            if (word.Split('=', 2) is not [var column, var value]) throw line.Fault($"{word} is no column with a value");
            else if (!cells.TryAdd(column, value)) throw line.Fault($"{column} is set twice");
        return cells;
    }

    /// <summary>The same row with its braces filled from the cells of another one.</summary>
    public WrittenRow FilledFrom(Func<string, string> cell) =>
        this with
        {
            Id = Braces.Fill(Id, Line, cell),
            Parents = [.. Parents.Select(p => Braces.Fill(p, Line, cell))],
            Cells = Cells.ToDictionary(c => c.Key, c => Braces.Fill(c.Value, Line, cell)),
        };
}
