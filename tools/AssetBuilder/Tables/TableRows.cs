using System.Globalization;
using System.Reflection;

namespace Varno.AssetBuilder;

/// <summary>The rows of one data table while they are gathered from all files.</summary>
internal abstract class TableRows
{
    private static readonly Dictionary<string, Type> Records = typeof(TemTableBase).Assembly.GetTypes()
        .Where(t => t.BaseType == typeof(TemTableBase) && t != typeof(LOCALIZATION_TABLE)).ToDictionary(t => t.Name);

    /// <summary>Room for the rows of a table; null when there is none of that name.</summary>
    public static TableRows? Of(string table) =>
        Records.TryGetValue(table, out Type? record) ? (TableRows)Activator.CreateInstance(typeof(Rows<>).MakeGenericType(record))! : null;

    public static IEnumerable<string> AllTables => Records.Keys.Order(StringComparer.Ordinal);

    public abstract string Name { get; }
    /// <summary>What a column holds; null when there is none of that name.</summary>
    public abstract ColumnType? TypeOf(string column);
    public abstract void Add(FinalRow row);
    /// <summary>Writes either what stands in the weekly folder or all else.</summary>
    public abstract void WriteTo(TemDataWriter writer, bool weekly);
    /// <summary>All cells that say something.</summary>
    public abstract IEnumerable<(int Id, string Column, string Value)> Cells { get; }
    public IEnumerable<(int Id, string Column, string Value)> Texts => Cells.Where(c => c.Column.StartsWith("w_", StringComparison.Ordinal));
    public abstract bool Has(int id);
    /// <summary>What this table's rows name in another one, by a column's name.</summary>
    public abstract IEnumerable<(int Id, int Names)> Named(string column);
    public abstract IEnumerable<string> Columns { get; }
    public abstract IEnumerable<string> NumberColumns { get; }

    private sealed class Rows<T> : TableRows where T : TemTableBase, new()
    {
        private readonly SortedDictionary<int, T> _rows = [];
        private readonly HashSet<int> _weekly = [];

        public override string Name => typeof(T).Name;

        public override ColumnType? TypeOf(string column) => TableColumns<T>.Find(column)?.Type;

        public override void Add(FinalRow row)
        {
            T record = _rows[row.Id] = new T();
            if (row.IsWeekly) _weekly.Add(row.Id);
            // An empty cell says "null", as the game expects it.
            foreach (RecordColumn c in TableColumns<T>.All)
                if (c.Type == ColumnType.Text) Set(record, c, "null");
            foreach ((string name, string value) in row.Cells)
                if (value.Length > 0 && !Set(record, TableColumns<T>.Find(name)!, value.Trim('"').Replace("\\n", "\n"))) throw row.Line.Fault($"{name}={value}: this is no {TypeOf(name)}");
        }

        private static bool Set(T record, RecordColumn column, string text)
        {
            PropertyInfo property = typeof(T).GetProperty(column.Name)!;
            object? value = column.Type switch
            {
                ColumnType.Int => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int i) ? i : null,
                ColumnType.Float => TextLine.TryNumber(text, out float f) ? f : null,
                _ => text,
            };
            if (value is not null) property.SetValue(record, value);
            return value is not null;
        }

        public override void WriteTo(TemDataWriter writer, bool weekly)
        {
            if (!weekly || _weekly.Count > 0) writer.AddTable(_rows.Where(row => _weekly.Contains(row.Key) == weekly).Select(row => row.Value));
        }

        public override bool Has(int id) => _rows.ContainsKey(id);

        public override IEnumerable<string> Columns => TableColumns<T>.All.Select(c => c.Name);
        public override IEnumerable<string> NumberColumns => TableColumns<T>.All.Where(c => c.Type == ColumnType.Int).Select(c => c.Name);

        public override IEnumerable<(int, int)> Named(string column)
        {
            PropertyInfo property = typeof(T).GetProperty(column)!;
            return _rows.Select(r => (r.Key, (int)property.GetValue(r.Value)!)).Where(r => r.Item2 is not (0 or -1));
        }

        public override IEnumerable<(int Id, string Column, string Value)> Cells =>
            from row in _rows
            from c in TableColumns<T>.All
            let value = Convert.ToString(typeof(T).GetProperty(c.Name)!.GetValue(row.Value), CultureInfo.InvariantCulture)
            where value is not ("" or "0" or "null")
            select (row.Key, c.Name, value);
    }
}
