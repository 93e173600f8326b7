namespace Varno.Shared;

/// <summary>Finds rows of a table by something other than their id, and follows the table when it is built anew.</summary>
public sealed class RowIndex<TKey, TRow>(Func<TRow, TKey> keyOf) where TKey : notnull where TRow : TemTableBase
{
    private static readonly List<TRow> None = [];
    private readonly Dictionary<TKey, List<TRow>> _rows = [];
    private Dictionary<int, TRow>? _table;
    private int _count;

    /// <summary>The first row under the key; null when there is none.</summary>
    public TRow? First(Dictionary<int, TRow> table, TKey key) => All(table, key) is [TRow first, ..] ? first : null;

    /// <summary>All rows under the key in the order of the table. The list is shared.</summary>
    public IReadOnlyList<TRow> All(Dictionary<int, TRow> table, TKey key)
    {
        if (!ReferenceEquals(_table, table) || _count != table.Count) Build(table);
        return _rows.GetValueOrDefault(key, None);
    }

    private void Build(Dictionary<int, TRow> table)
    {
        _rows.Clear();
        foreach (TRow row in table.Values)
        {
            TKey key = keyOf(row);
            if (_rows.TryGetValue(key, out List<TRow>? rows)) rows.Add(row);
            else _rows.Add(key, [row]);
        }
        (_table, _count) = (table, table.Count);
    }
}
