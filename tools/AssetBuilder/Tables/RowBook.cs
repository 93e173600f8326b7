namespace Varno.AssetBuilder;

/// <summary>Gathers rows that state only what is special about them, and finds the rest: from their kinds, and from the rows that they inherit.</summary>
internal sealed class RowBook(IReadOnlyDictionary<string, TableRows> tables, Action<string> fault)
{
    /// <summary>With this parent a row changes the standard row of its id instead of replacing it.</summary>
    private const string Standard = "standard";
    private const int DeepestKind = 8;

    private readonly Dictionary<string, RowKind> _kinds = [];
    private readonly Dictionary<(string Table, int Id), WrittenRow> _written = [];
    private readonly Dictionary<(string Table, int Id), FinalRow> _standard = [], _final = [];
    private readonly Queue<(WrittenRow Row, bool IsStandard)> _waiting = [];

    public void AddKinds(IEnumerable<TextLine> lines) => Try(() =>
    {
        foreach ((string name, RowKind kind) in RowKind.Read(lines))
            if (!tables.ContainsKey(kind.Common.Table)) throw kind.Common.Line.Fault($"there is no table {kind.Common.Table}");
            else if (!_kinds.TryAdd(name, kind)) throw kind.Common.Line.Fault($"there are two kinds {name}");
    });

    public void Add(TextLine line) => Try(() =>
    {
        WrittenRow row = WrittenRow.Read(line);
        if (!_written.TryAdd(Key(row), row)) throw line.Fault($"{row.Table} has two rows {row.Id}; the other one is {_written[Key(row)].Line.Place}");
        _waiting.Enqueue((row, false));
    });

    /// <summary>All rows, standard ones included, by table and id.</summary>
    public IReadOnlyDictionary<(string Table, int Id), FinalRow> Finish()
    {
        // A row waits for those that it inherits. When a whole round of them has waited, there is nothing to wait for.
        for (int waited = 0; waited < _waiting.Count;)
        {
            (WrittenRow row, bool isStandard) = _waiting.Dequeue();
            Dictionary<string, string>? cells = [];
            Try(() =>
            {
                cells = Inherited(row);
                if (cells is not null) Finish(row, isStandard, cells);
            });
            waited = cells is null ? waited + 1 : 0;
            if (cells is null) _waiting.Enqueue((row, isStandard));
        }
        foreach ((WrittenRow row, _) in _waiting) fault(row.Line.Fault($"{row.Table} {row.Id} inherits {string.Join(',', row.Parents)}, which there isn't").Message);
        return _final;
    }

    private void Finish(WrittenRow row, bool isStandard, Dictionary<string, string> cells)
    {
        (string Table, int Id) key = Key(row);
        foreach ((string column, string value) in row.Cells) cells[column] = value;
        cells["n_ID"] = row.Id;
        var final = new FinalRow(tables[key.Table], key.Id, cells, row.Line, id => _final.GetValueOrDefault((key.Table, id)));
        if (isStandard && !_standard.TryAdd(key, final)) throw row.Line.Fault($"{row.Table} {row.Id} comes with two rows");
        if (isStandard && _written.ContainsKey(key)) return;
        _final[key] = final;
        foreach (WrittenRow standard in row.Parents.Prepend(row.Table).SelectMany(name => Kinds(name, row)).SelectMany(k => k.Rows))
        {
            WrittenRow filled = standard.FilledFrom(column => final.Value(column));
            final.Brought.Add(Key(filled));
            _waiting.Enqueue((filled, true));
        }
    }

    private (string, int) Key(WrittenRow row) =>
        !tables.ContainsKey(row.Table) ? throw row.Line.Fault($"there is no table {row.Table}")
        : int.TryParse(row.Id, out int id) ? (row.Table, id) : throw row.Line.Fault($"\"{row.Id}\" is no id");

    /// <summary>What a row has from its table and its parents, of which the last one counts most; null while one of them isn't ready.</summary>
    private Dictionary<string, string>? Inherited(WrittenRow row)
    {
        var cells = new Dictionary<string, string>();
        foreach (string parent in row.Parents.Prepend(row.Table))
        {
            if (CellsOf(parent, row) is not { } found) return null;
            foreach ((string column, string value) in found) cells[column] = value;
        }
        return cells;
    }

    private IEnumerable<KeyValuePair<string, string>>? CellsOf(string parent, WrittenRow row) =>
        parent == Standard ? _standard.GetValueOrDefault(Key(row))?.Written
        : int.TryParse(parent, out int id) ? _final.GetValueOrDefault((row.Table, id))?.Written
        : Kinds(parent, row).SelectMany(k => k.Common.Cells);

    /// <summary>A kind after those that it builds on. A table's own is optional.</summary>
    private IEnumerable<RowKind> Kinds(string name, WrittenRow row, int depth = 0)
    {
        if (name == Standard || int.TryParse(name, out _)) return [];
        if (!_kinds.TryGetValue(name, out RowKind? kind)) return name == row.Table ? [] : throw row.Line.Fault($"there is no kind {name}{Spelling.Perhaps(name, _kinds.Where(k => k.Value.Common.Table == row.Table).Select(k => k.Key))}");
        if (kind.Common.Table != row.Table) throw row.Line.Fault($"{name} is a kind of {kind.Common.Table}");
        if (depth > DeepestKind) throw kind.Common.Line.Fault($"{name} builds on itself");
        return kind.Common.Parents.SelectMany(parent => Kinds(parent, row, depth + 1)).Append(kind);
    }

    private void Try(Action read)
    {
        try { read(); }
        catch (FormatException e) { fault(e.Message); }
    }
}
