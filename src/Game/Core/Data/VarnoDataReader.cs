namespace Varno.Game;

/// <summary>The game's tables: fetches their files, remembers their check sums, and keeps the lists of words that names and chat may not hold.</summary>
public sealed partial class VarnoDataReader : TemDataReader
{
    private const string VarnoData = "VarnoData", VarnoTextData = "VarnoTextData", ExVarnoData = "ExVarnoData", ExVarnoTextData = "ExVarnoTextData", LocalTextData = "LocalTextData";
    private static readonly string[] DesignData = [VarnoData, VarnoTextData], OperationData = [ExVarnoData, ExVarnoTextData];
    private static VarnoDataReader? _instance;

    private readonly Dictionary<string, uint> dicVarnoDataCRC = [];

    static VarnoDataReader() => Statics.OnReset(() => _instance = null);

    public static VarnoDataReader Instance => _instance ??= new();

    public uint GetRegisteredDataCRC(string name) => dicVarnoDataCRC.GetValueOrDefault(name);
    public uint GetVarnoDataCRC() => GetRegisteredDataCRC(VarnoData);
    public uint GetExVarnoDataCRC() => GetRegisteredDataCRC(ExVarnoData);

    /// <summary>Reads the tables anew.</summary>
    public IEnumerator<Wait?> LoadDesignsData()
    {
        tablesByName.Clear();
        dicConstData.Clear();
        IsComplete = true;
        int pending = DesignData.Length;
        foreach (string name in DesignData)
            VarnoWebRequestLoad.Instance.Load(VarnoWebRequestLoad.LoadType.TABLE, name, VarnoWebRequestLoad.LoadingFlg.TEXT_DEFAULT, (bytes, _) =>
            {
                IsComplete &= Take(name, bytes, null, true);
                pending--;
            });
        while (pending > 0) yield return null;
    }

    /// <summary>The last reading found all tables.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>Adds what the operators have put beside the tables; a file that isn't there counts as empty.</summary>
    public IEnumerator<Wait?> LoadOperationData(IReadOnlyCollection<string> allowTables)
    {
        int pending = OperationData.Length;
        foreach (string name in OperationData)
            VarnoWebRequestLoad.Instance.Load(VarnoWebRequestLoad.LoadType.OPERATION_TABLE, VarnoGameUtility.UrlAntiCache($"{ServerConfig.Instance.ServerSetting?.Patch}/{name}.bin"),
                VarnoWebRequestLoad.LoadingFlg.TEXT_DEFAULT, (bytes, _) =>
                {
                    Take(name, bytes, name == ExVarnoData ? allowTables : null, false);
                    pending--;
                });
        while (pending > 0) yield return null;
    }

    private bool Take(string name, byte[]? bytes, IReadOnlyCollection<string>? allowTables, bool replace)
    {
        // The check sum of an earlier reading would pass for what isn't there now.
        dicVarnoDataCRC.Remove(name);
        if (bytes is null) return false;
        dicVarnoDataCRC[name] = Crc32.Compute(bytes);
        return Try(name, () => ReadStream(bytes, allowTables, replace));
    }

    private static bool Try(string what, Action read)
    {
        try { read(); }
        catch (Exception e)
        {
            Log.Error($"the tables of {what}", e);
            return false;
        }
        return true;
    }

    /// <summary>The texts that come with the program, so that something can be said before anything is fetched.</summary>
    public void ReadTextDataLocal()
    {
        sourceFile = Path.Combine(AppFiles.StreamingDir, "Designs", LocalTextData + ".bin");
        byte[] bytes = File.ReadAllBytes(sourceFile);
        dicVarnoDataCRC[VarnoTextData] = Crc32.Compute(bytes);
        ReadStream(bytes, null, true);
    }

    /// <summary>Rows that came with the login.</summary>
    public void LoadExtData(string slicedRawData)
    {
        if (slicedRawData.Length > 0) Try("the login", () => ReadStream(Convert.FromBase64String(slicedRawData)));
    }

    public void DeleteTableAll()
    {
        foreach (string name in DesignData) VarnoWebRequestLoad.Instance.DeletePersistentData(VarnoWebRequestLoad.LoadType.TABLE, name);
        foreach (string name in OperationData) VarnoWebRequestLoad.Instance.DeletePersistentData(VarnoWebRequestLoad.LoadType.OPERATION_TABLE, name);
        dicVarnoDataCRC.Clear();
    }
}
