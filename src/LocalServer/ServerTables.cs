using System.Collections.Concurrent;
using System.Reflection;
using Varno.LocalServer.Operators;

namespace Varno.LocalServer;

/// <summary>The tables by which the servers judge: the same files that clients get.</summary>
internal sealed class ServerTables
{
    private readonly TemDataReader _reader = new();
    private readonly ConcurrentDictionary<Type, object> _tables = [];
    /// <summary>Tables in which other rows were put, as they were before.</summary>
    private readonly Dictionary<Type, object> _own = [];

    public ServerTables(string content)
    {
        byte[] data = File.ReadAllBytes(Path.Combine(content, "Designs", "VarnoData.bin")), extra = File.ReadAllBytes(Path.Combine(content, "ExVarnoData.bin"));
        _reader.ReadStream(data);
        _reader.ReadStream(extra);
        (DataCrc, ExtraCrc) = (Crc32.Compute(data), Crc32.Compute(extra));
        uint all = DataCrc ^ Crc32.Compute(File.ReadAllBytes(Path.Combine(content, "Designs", "VarnoTextData.bin"))) ^ Crc32.Compute(File.ReadAllBytes(Path.Combine(content, "AssetBundlesEncrypt", "Android", "abconfig")));
        PatchVersion = (short)(all % short.MaxValue + 1);
    }

    /// <summary>What the operators say at present.</summary>
    public OperatorWords Operators { get; set; } = new();
    /// <summary>New players have the first stage behind them, and log in to their home screen.</summary>
    public bool StartsAtHome { get; set; }
    public uint DataCrc { get; }
    public uint ExtraCrc { get; }
    /// <summary>Changes whenever any content does, so that clients fetch it anew.</summary>
    public short PatchVersion { get; }

    /// <summary>A constant of the game's design.</summary>
    public int this[string constant] => _reader[constant];

    public Dictionary<int, T> Of<T>() where T : TemTableBase, new() => (Dictionary<int, T>)_tables.GetOrAdd(typeof(T), _ => Read<T>());

    private Dictionary<int, T> Read<T>() where T : TemTableBase, new() => _reader.DeserializeTableToClass<int, T>("n_ID", typeof(T).Name);

    /// <summary>Puts rows, as clients are told them, in place of those with the same id. Rows that were put there before are gone.</summary>
    public void Overlay<T, TTold>(List<TTold> rows, Func<TTold, int> id) where T : TemTableBase, new()
    {
        if (!_own.TryGetValue(typeof(T), out object? own))
        {
            if (rows.Count == 0) return;
            _own[typeof(T)] = own = Of<T>();
        }
        Dictionary<int, T> all = new((Dictionary<int, T>)own);
        foreach (TTold told in rows)
        {
            var row = new T();
            foreach (FieldInfo field in typeof(TTold).GetFields())
                if (typeof(T).GetProperty(field.Name) is { } column) column.SetValue(row, Convert.ChangeType(field.GetValue(told), column.PropertyType, System.Globalization.CultureInfo.InvariantCulture));
            all[id(told)] = row;
        }
        _tables[typeof(T)] = all;
    }
}
