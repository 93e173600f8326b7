namespace Varno.Shared;

/// <summary>Finds the first row of a table by something other than its id, and follows the table when it is built anew.</summary>
public sealed class RowIndex<TKey, TRow>(Func<TRow, TKey> keyOf) where TKey : notnull where TRow : TemTableBase
{
    private readonly Dictionary<TKey, TRow> _first = [];
    private Dictionary<int, TRow>? _table;
    private int _rows;

    /// <summary>The first row under the key, in the order of the table; null when there is none.</summary>
    public TRow? Find(Dictionary<int, TRow> table, TKey key)
    {
        if (!ReferenceEquals(_table, table) || _rows != table.Count)
        {
            _first.Clear();
            foreach (TRow row in table.Values) _first.TryAdd(keyOf(row), row);
            (_table, _rows) = (table, table.Count);
        }
        return _first.GetValueOrDefault(key);
    }
}
