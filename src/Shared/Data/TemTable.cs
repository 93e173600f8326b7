namespace Varno.Shared;

/// <summary>A column of a loaded table: its cells, one list for each type.</summary>
public sealed class TemColumn(string name, ColumnType type)
{
    /// <summary>The exact name.</summary>
    public string Name { get; } = name;
    /// <summary>What the cells hold.</summary>
    public ColumnType Type { get; } = type;

    internal List<int> Ints = [];
    internal List<long> Longs = [];
    internal List<float> Floats = [];
    internal List<string> Texts = [];

    /// <summary>A cell as a value of its own; the readers of whole tables don't use it.</summary>
    public object this[int row] => Type switch
    {
        ColumnType.Int => Ints[row],
        ColumnType.Float => Floats[row],
        ColumnType.Long => Longs[row],
        ColumnType.Byte => (byte)Longs[row],
        _ => Texts[row],
    };

    internal void Append(TemColumn other)
    {
        Ints.AddRange(other.Ints);
        Longs.AddRange(other.Longs);
        Floats.AddRange(other.Floats);
        Texts.AddRange(other.Texts);
    }
}

/// <summary>A loaded table: named, typed columns and rows in order.</summary>
public sealed class TemTable(string name, TemColumn[] columns)
{
    /// <summary>The exact name.</summary>
    public string Name { get; } = name;
    /// <summary>In the order of the file.</summary>
    public TemColumn[] Columns { get; } = columns;
    /// <summary>How many rows it has.</summary>
    public int RowCount { get; internal set; }

    /// <summary>A column by its exact name, or null.</summary>
    public TemColumn? Column(string name) => Array.Find(Columns, c => c.Name == name);
}
