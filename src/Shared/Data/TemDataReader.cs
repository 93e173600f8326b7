using System.Globalization;

namespace Varno.Shared;

/// <summary>Holds all loaded tables and constants, and turns tables into records. A file counts whole or not at all.</summary>
public class TemDataReader(string path = "")
{
    /// <summary>The one constant that is merged by version.</summary>
    public const string CONST_CONVERT_VERSION_KEY = "CONST_CONVERT_VERSION_KEY";
    private const int NoVersion = 99999999;

    /// <summary>Where the last local file came from.</summary>
    public string sourceFile { get; protected set; } = path;
    /// <summary>Every loaded table by its exact name.</summary>
    protected Dictionary<string, TemTable> tablesByName { get; } = [];
    /// <summary>Every loaded constant as its text.</summary>
    protected Dictionary<string, string> dicConstData { get; } = [];
    /// <summary>When the last file was made, as it says.</summary>
    public string createTime { get; private set; } = "";

    /// <summary>A constant as a number; 0 when it is not loaded.</summary>
    public int this[string key] => dicConstData.TryGetValue(key, out string? text) ? int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture) : 0;

    /// <summary>A loaded table, or null.</summary>
    public TemTable? GetTable(string tableName) => tablesByName.GetValueOrDefault(tableName);

    /// <summary>Reads an enciphered file and merges it: rows are added to loaded tables, or replace them when forced; only allowed tables count.</summary>
    public void ReadStream(ReadOnlySpan<byte> encryptedData, IReadOnlyCollection<string>? allowTables = null, bool forceReplaceData = false)
    {
        TableBody body = TableBody.Open(encryptedData);
        if (!forceReplaceData)
            foreach (TemTable table in body.Tables)
                if (tablesByName.TryGetValue(table.Name, out TemTable? old)) Check(old, table);

        foreach (TemTable table in body.Tables)
        {
            if (allowTables is not null && !allowTables.Contains(table.Name)) continue;
            tablesByName[table.Name] = forceReplaceData || !tablesByName.TryGetValue(table.Name, out TemTable? old) ? table : Join(old, table);
        }
        foreach ((string key, string value) in body.Constants) Merge(key, value, forceReplaceData);
        createTime = body.CreateTime;
    }

    /// <summary>Columns keep their places; a later file can't move them.</summary>
    private static void Check(TemTable to, TemTable rows)
    {
        if (to.Columns.Length != rows.Columns.Length)
            throw new InvalidDataException($"Table[{to.Name}]'s column doesn't match. New={rows.Columns.Length} vs Old={to.Columns.Length}");
        for (int i = 0; i < to.Columns.Length; i++)
            if (to.Columns[i].Type != rows.Columns[i].Type) throw new InvalidDataException($"Table[{to.Name}]'s column {to.Columns[i].Name} has another type");
    }

    private static TemTable Join(TemTable first, TemTable second)
    {
        Check(first, second);
        return new(first.Name, [.. first.Columns.Zip(second.Columns, (one, other) => one.Above(other))], first.RowCount + second.RowCount);
    }

    private void Merge(string key, string value, bool force)
    {
        if (key != CONST_CONVERT_VERSION_KEY)
        {
            if (force) dicConstData[key] = value;
            else dicConstData.TryAdd(key, value);
            return;
        }
        if (!dicConstData.TryAdd(key, value) && int.TryParse(value, out int version) && version != NoVersion && version > this[key]) dicConstData[key] = value;
    }

    /// <summary>The records of a table by their key, "n_ID" or "w_KEY". Of rows with the same key the first counts; a table that is not loaded gives none.</summary>
    public Dictionary<TKey, TValue> DeserializeTableToClass<TKey, TValue>(string keyName, string tableName)
        where TKey : notnull where TValue : TemTableBase, new()
    {
        if (GetTable(tableName) is not { } table) return [];
        TemColumn key = table.Column(keyName) ?? throw new InvalidDataException($"tableName={tableName}, rowID= message=there is no column {keyName}");
        var keys = (Cells<TKey>(key) ?? throw Fault(table, key, 0, $"{keyName} is no {typeof(TKey).Name}")).AsReadOnly();
        var records = new Dictionary<TKey, TValue>(table.RowCount);
        var rows = new TValue?[table.RowCount];
        for (int i = 0; i < rows.Length; i++)
        {
            var record = new TValue();
            if (records.TryAdd(keys[i], record)) rows[i] = record;
        }
        foreach (TemColumn cells in table.Columns)
            if (TableColumns<TValue>.Find(cells.Name) is { } column) Fill(table, key, cells, column, rows);
        return records;
    }

    private static List<T>? Cells<T>(TemColumn c) => c.Type switch
    {
        ColumnType.Int => c.Ints as List<T>,
        ColumnType.Float => c.Floats as List<T>,
        ColumnType.Long or ColumnType.Byte => null,
        _ => c.Texts as List<T>,
    };

    /// <summary>Column by column, so that the type is asked once and not for every cell.</summary>
    private static void Fill<TValue>(TemTable table, TemColumn key, TemColumn cells, RecordColumn column, TValue?[] rows) where TValue : TemTableBase
    {
        if (column.Type == ColumnType.Int) Fill<TValue, int>(table, key, cells, column, rows);
        else if (column.Type == ColumnType.Float) Fill<TValue, float>(table, key, cells, column, rows);
        else Fill<TValue, string>(table, key, cells, column, rows);
    }

    private static void Fill<TValue, TCell>(TemTable table, TemColumn key, TemColumn cells, RecordColumn column, TValue?[] rows) where TValue : TemTableBase
    {
        if (rows.Length == 0) return;
        List<TCell> values = Cells<TCell>(cells) ?? throw Fault(table, key, 0, $"{cells.Name} holds {cells.Type} values");
        Action<TValue, TCell> set = column.Setter<TValue, TCell>();
        for (int i = 0; i < rows.Length; i++)
            if (rows[i] is { } record) set(record, values[i]);
    }

    private static InvalidDataException Fault(TemTable table, TemColumn key, int row, string message) =>
        new($"tableName={table.Name}, rowID={(row < table.RowCount ? key[row] : "")} message={message}");
}
