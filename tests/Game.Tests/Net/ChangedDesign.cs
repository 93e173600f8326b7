namespace Varno.Game.Tests;

/// <summary>The game's tables with other stages and constants.</summary>
internal sealed class ChangedDesign : TemDataReader
{
    /// <summary>Changes a copy of the built content.</summary>
    public static void Write(string content, Action<Dictionary<int, STAGE_TABLE>> change, params ReadOnlySpan<(string Name, int Value)> constants) =>
        Write<STAGE_TABLE>(content, change, constants);

    /// <summary>The same for any table.</summary>
    public static void Write<T>(string content, Action<Dictionary<int, T>> change, params ReadOnlySpan<(string Name, int Value)> constants) where T : TemTableBase, new()
    {
        string file = Path.Combine(content, "Designs", "VarnoData.bin");
        var old = new ChangedDesign();
        old.ReadStream(File.ReadAllBytes(file));
        Dictionary<int, T> rows = old.DeserializeTableToClass<int, T>("n_ID", typeof(T).Name);
        change(rows);
        var changed = new TemDataWriter();
        changed.AddTable(rows.Values);
        foreach (TemTable table in old.tablesByName.Values.Where(t => t.Name != typeof(T).Name))
            changed.AddTable(table.Name, [.. table.Columns.Select(c => (c.Name, c.Type))],
                [.. Enumerable.Range(0, table.RowCount).Select(row => table.Columns.Select(c => (object?)c[row]).ToArray())]);
        foreach ((string name, int value) in constants) old.dicConstData[name] = value.ToString(System.Globalization.CultureInfo.InvariantCulture);
        foreach ((string key, string value) in old.dicConstData) changed.AddConstant(key, value);
        File.WriteAllBytes(file, changed.Write(old.createTime));
    }
}
