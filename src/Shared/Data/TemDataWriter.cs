/*
 * Collects tables and constants in memory and lays them out in the sequence that TableBody reads,
 * so both must change together. The Add methods only queue, and Write does the encoding and
 * enciphering. Write clears nothing: a second call repeats the content plus whatever was added
 * since.
 */
namespace Varno.Shared;

/// <summary>Writes table files: the exact inverse of <see cref="TemDataReader"/>.</summary>
public sealed class TemDataWriter
{
    private readonly List<(string Name, (string Name, ColumnType Type)[] Columns, List<object?[]> Rows)> _tables = [];
    private readonly List<(string Key, string Value)> _constants = [];

    /// <summary>Adds a table; cells are int, float or string, in the order of the columns.</summary>
    public void AddTable(string name, (string Name, ColumnType Type)[] columns, List<object?[]> rows) => _tables.Add((name, columns, rows));

    /// <summary>Adds a table of records with all their columns.</summary>
    public void AddTable<T>(IEnumerable<T> records, string? name = null) where T : TemTableBase =>
        AddTable(name ?? typeof(T).Name, [.. TableColumns<T>.All.Select(c => (c.Name, c.Type))], [.. records.Select(Cells)]);

    /// <summary>Adds a named constant.</summary>
    public void AddConstant(string key, string value) => _constants.Add((key, value));

    /// <summary>The finished file, enciphered.</summary>
    public byte[] Write(string createTime) => TemDatagram.Encrypt(WriteBody(createTime));

    /// <summary>
    /// Takes the cells in the same declared order as the column headings. The cast to object gives
    /// the switch its type, so each value is boxed as its own int, float or string, which WriteBody
    /// relies on.
    /// </summary>
    private static object?[] Cells<T>(T record) where T : TemTableBase =>
        [.. TableColumns<T>.All.Select(c => (object?)(c.Type switch
        {
            ColumnType.Int => c.Getter<T, int>()(record),
            ColumnType.Float => c.Getter<T, float>()(record),
            _ => c.Getter<T, string>()(record),
        }))];

    private byte[] WriteBody(string createTime)
    {
        using var stream = new MemoryStream();
        using var w = new BinaryWriter(stream);
        w.Write(_tables.Count);
        foreach (var (name, columns, rows) in _tables)
        {
            w.Write(2);
            w.WriteExString(name);
            w.Write(columns.Length);
            foreach (var c in columns) w.WriteExString(c.Name);
            foreach (var c in columns) w.Write((int)c.Type);
            w.Write(rows.Count);
            foreach (object?[] row in rows)
                for (int i = 0; i < columns.Length; i++)
                    switch (columns[i].Type)
                    {
                        // Null becomes 0 or empty text. Unboxing needs the exact type: an int put
                        // in a Long column throws InvalidCastException.
                        case ColumnType.Int: w.Write((int)(row[i] ?? 0)); break;
                        case ColumnType.Long: w.Write((long)(row[i] ?? 0L)); break;
                        // A float takes 8 bytes in the file, as the reader expects a double.
                        case ColumnType.Float: w.Write((double)(float)(row[i] ?? 0f)); break;
                        case ColumnType.Byte: w.Write((byte)(row[i] ?? (byte)0)); break;
                        default: w.WriteExString((string?)row[i] ?? ""); break;
                    }
        }
        w.Write(_constants.Count);
        // All keys come before the first value, because the reader pairs them by position.
        foreach (var (key, _) in _constants) w.WriteExString(key);
        foreach (var (_, value) in _constants) w.WriteExString(value);
        w.WriteExString(createTime);
        return stream.ToArray();
    }
}
