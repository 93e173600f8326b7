namespace Varno.AssetBuilder;

/// <summary>A row with all that it has from others, and the standard rows that came with it.</summary>
internal sealed class FinalRow(TableRows table, int id, Dictionary<string, string> cells, TextLine line, Func<int, FinalRow?> rows)
{
    private const int LongestChain = 8;

    public TableRows Table { get; } = table;
    public int Id { get; } = id;
    public TextLine Line { get; } = line;
    /// <summary>Stands beside the design data: see <see cref="TableStep.Weekly"/>.</summary>
    public bool IsWeekly => Line.Place.StartsWith($"tables/{TableStep.Weekly}/", StringComparison.Ordinal);
    public List<(string Table, int Id)> Brought { get; } = [];
    /// <summary>What was written, for rows that inherit it: braces are filled anew for each row.</summary>
    public IReadOnlyDictionary<string, string> Written => cells;
    public IEnumerable<(string Column, string Value)> Cells => Written.Keys.Where(name => !IsNote(name)).Select(column => (column, Value(column)));

    /// <summary>Fills a column of which nobody has said anything.</summary>
    public void Complete(string column, string value) => cells.TryAdd(column, value);

    /// <summary>A name without an underscore is no column: only braces ask for it.</summary>
    private static bool IsNote(string name) => !name.Contains('_');

    /// <summary>The final value of a column or note. "n_LINK.n_SPEED" is that of the row whose number stands in n_LINK.</summary>
    public string Value(string name, int chain = 0)
    {
        if (chain > LongestChain) throw Line.Fault($"{name} asks for itself");
        if (name.Split('.') is [var link, var column])
        {
            string other = Value(link, chain + 1);
            return rows(int.TryParse(other, out int number) ? number : 0)?.Value(column, chain + 1) ?? throw Line.Fault($"{link}={other} is no row, and another column is made from its {column}");
        }
        ColumnType? type = IsNote(name) ? ColumnType.Text : Table.TypeOf(name) ?? throw Line.Fault($"{Table.Name} has no column {name}{Spelling.Perhaps(name, Table.Columns)}");
        string? value = Written.GetValueOrDefault(name);
        if (type != ColumnType.Text && string.IsNullOrEmpty(value)) return "0";
        return Braces.Fill(value ?? throw Line.Fault($"{name}= is missing, and another column is made from it"), Line, other => Value(other, chain + 1));
    }
}
