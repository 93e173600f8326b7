namespace Varno.Shared;

/// <summary>A column of a loaded table: its cells, one list for each type.</summary>
public sealed class TemColumn(string name, ColumnType type)
{
    /// <summary>The exact name.</summary>
    public string Name { get; } = name;
    /// <summary>What the cells hold.</summary>
    public ColumnType Type { get; } = type;

    internal List<int> Ints { get; private init; } = [];
    internal List<long> Longs { get; private init; } = [];
    internal List<float> Floats { get; private init; } = [];
    internal List<string> Texts { get; private init; } = [];

    /// <summary>A cell as a value of its own; the readers of whole tables don't use it.</summary>
    public object this[int row] => Type switch
    {
        ColumnType.Int => Ints[row],
        ColumnType.Float => Floats[row],
        ColumnType.Long => Longs[row],
        ColumnType.Byte => (byte)Longs[row],
        _ => Texts[row],
    };

    /// <summary>Its cells, and those of another column below them.</summary>
    internal TemColumn Above(TemColumn other) => new(Name, Type)
    {
        Ints = [.. Ints, .. other.Ints], Longs = [.. Longs, .. other.Longs], Floats = [.. Floats, .. other.Floats], Texts = [.. Texts, .. other.Texts],
    };
}

/// <summary>A loaded table: named, typed columns and rows in order. It never changes, since all who read the same file share it.</summary>
public sealed class TemTable(string name, TemColumn[] columns, int rowCount)
{
    /// <summary>The exact name.</summary>
    public string Name { get; } = name;
    /// <summary>In the order of the file.</summary>
    public TemColumn[] Columns { get; } = columns;
    /// <summary>How many rows it has.</summary>
    public int RowCount { get; } = rowCount;

    /// <summary>A column by its exact name, or null.</summary>
    public TemColumn? Column(string name) => Array.Find(Columns, c => c.Name == name);
}
