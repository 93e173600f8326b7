using System.Collections.Concurrent;

namespace Varno.LocalServer;

/// <summary>The tables by which the servers judge: the same files that clients get.</summary>
internal sealed class ServerTables
{
    private readonly TemDataReader _reader = new();
    private readonly ConcurrentDictionary<Type, object> _tables = [];

    public ServerTables(string content)
    {
        byte[] data = File.ReadAllBytes(Path.Combine(content, "Designs", "VarnoData.bin")), extra = File.ReadAllBytes(Path.Combine(content, "ExVarnoData.bin"));
        _reader.ReadStream(data);
        (DataCrc, ExtraCrc) = (Crc32.Compute(data), Crc32.Compute(extra));
        uint all = DataCrc ^ Crc32.Compute(File.ReadAllBytes(Path.Combine(content, "Designs", "VarnoTextData.bin"))) ^ Crc32.Compute(File.ReadAllBytes(Path.Combine(content, "AssetBundlesEncrypt", "Android", "abconfig")));
        PatchVersion = (short)(all % short.MaxValue + 1);
    }

    /// <summary>Where the servers' pages begin.</summary>
    public string Pages { get; set; } = "";
    /// <summary>New players have the first stage behind them, and log in to their home screen.</summary>
    public bool StartsAtHome { get; set; }
    public uint DataCrc { get; }
    public uint ExtraCrc { get; }
    /// <summary>Changes whenever any content does, so that clients fetch it anew.</summary>
    public short PatchVersion { get; }

    /// <summary>A constant of the game's design.</summary>
    public int this[string constant] => _reader[constant];

    public Dictionary<int, T> Of<T>() where T : TemTableBase, new() =>
        (Dictionary<int, T>)_tables.GetOrAdd(typeof(T), _ => _reader.DeserializeTableToClass<int, T>("n_ID", typeof(T).Name));
}
