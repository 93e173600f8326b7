using System.Text.RegularExpressions;

namespace Varno.AssetBuilder;

/// <summary>One source file: its path below the assets folder, with slashes.</summary>
internal sealed class Source(string root, string path)
{
    public string Path { get; } = path;
    public string Folder { get; } = System.IO.Path.GetDirectoryName(path)!.Replace('\\', '/');
    public string Name { get; } = System.IO.Path.GetFileNameWithoutExtension(path);
    public string Ending { get; } = System.IO.Path.GetExtension(path).TrimStart('.');
    public byte[] Bytes => _bytes ??= File.ReadAllBytes(System.IO.Path.Combine(root, Path));
    public string Text => System.Text.Encoding.UTF8.GetString(Bytes);

    private byte[]? _bytes;
}

/// <summary>A kind of source that is turned into files of the game. Steps are found by their class; a new one is a new file.</summary>
internal interface IAssetStep
{
    /// <summary>Steps with a lower number run first.</summary>
    int Order { get; }
    void Run(Build build);
    /// <summary>What the step knows of a unit by its name or id, with all inherited values, for "print".</summary>
    IEnumerable<string> Describe(Build build, string unit) => [];
}

/// <summary>One run of the builder: what it has read, found wrong, and made.</summary>
internal sealed class Build
{
    /// <summary>What comes with the program instead of being downloaded.</summary>
    public const string BuiltIn = "builtin";

    private readonly SortedDictionary<string, byte[]> _files = new(StringComparer.Ordinal);
    private readonly SortedDictionary<string, string> _standIns = new(StringComparer.Ordinal);
    private readonly IAssetStep[] _steps;

    /// <summary>Takes all steps, or only some.</summary>
    public Build(string root, params Type[] only)
    {
        IEnumerable<Type> steps = only.Length > 0 ? only : typeof(Build).Assembly.GetTypes().Where(t => t.IsClass && typeof(IAssetStep).IsAssignableFrom(t));
        _steps = [.. steps.Select(t => (IAssetStep)Activator.CreateInstance(t)!).OrderBy(s => s.Order).ThenBy(s => s.GetType().Name, StringComparer.Ordinal)];
        Sources = [.. Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories)
            .Select(f => new Source(root, System.IO.Path.GetRelativePath(root, f).Replace('\\', '/')))
            .OrderBy(s => s.Path.Count(c => c == '/')).ThenBy(s => s.Path, StringComparer.Ordinal)];
    }

    /// <summary>All sources, those of the top folders first.</summary>
    public IReadOnlyList<Source> Sources { get; }
    /// <summary>Everything wrong, with file, line and field.</summary>
    public List<string> Faults { get; } = [];
    /// <summary>Texts and translations that are missing. A draft can be played without them.</summary>
    public List<string> Unwritten { get; } = [];
    /// <summary>Texts that are the same in most languages.</summary>
    public List<string> Copies { get; } = [];
    /// <summary>The assets of each bundle.</summary>
    public SortedDictionary<string, List<AssetSource>> Bundles { get; } = new(StringComparer.Ordinal);
    /// <summary>Which bundles need which others.</summary>
    public SortedDictionary<string, SortedSet<string>> Needs { get; } = new(StringComparer.Ordinal);
    /// <summary>The rows of all data tables.</summary>
    public SortedDictionary<string, TableRows> Tables { get; } = new(StringComparer.Ordinal);
    /// <summary>The interface's texts by their keys.</summary>
    public Dictionary<string, LOCALIZATION_TABLE> Texts { get; } = new(StringComparer.Ordinal);
    /// <summary>All other texts by their keys: their table, and the folder that has them.</summary>
    public Dictionary<string, (string Table, string Folder)> OtherTexts { get; } = new(StringComparer.Ordinal);
    /// <summary>The pictures that differ by language.</summary>
    public List<VarnoCrcInfo> Localized { get; } = [];
    /// <summary>The names of pictures that come with each row of a list, and where that list begins.</summary>
    public List<(Regex Name, string List)> PictureRows { get; } = [];
    /// <summary>Names that only have a stand-in, and who asks for them first.</summary>
    public IReadOnlyDictionary<string, string> StandIns => _standIns;

    public IEnumerable<Source> Of(params string[] endings) => Sources.Where(s => endings.Contains(s.Ending));

    /// <summary>Notes a fault. Some are met twice, by whoever uses a template and by its own check.</summary>
    public void Fault(string what)
    {
        if (!Faults.Contains(what)) Faults.Add(what);
    }

    /// <summary>Notes that the game will show something derived from a name, because nobody has made what it stands for.</summary>
    public void StandIn(string kind, string name, string askedBy) => _standIns.TryAdd($"{kind} {name}", askedBy);

    /// <summary>Puts an asset into a bundle.</summary>
    public void Add(string bundle, string asset, string kind, Source source) => Add(bundle, asset, kind, source.Path, source.Bytes);

    public void Add(string bundle, string asset, string kind, string file, ReadOnlyMemory<byte> bytes)
    {
        if (!Bundles.TryGetValue(bundle, out List<AssetSource>? list)) Bundles[bundle] = list = [];
        string name = asset.ToLowerInvariant();
        if (list.Any(a => a.Name == name && a.Kind == kind)) Fault($"{file}: the bundle {bundle} has two {kind}s named {name}");
        list.Add(new(name, kind, file, bytes));
    }

    /// <summary>Adds a finished file, by its path below the output folder.</summary>
    public void AddFile(string path, byte[] bytes) => _files[path] = bytes;

    /// <summary>Runs all steps; or takes their files from the cache, where only work without faults is kept.</summary>
    public void Run(bool useCache)
    {
        string key = useCache ? BuildCache.Key(BuildCache.Program, Sources.Select(s => (s.Path, (ReadOnlyMemory<byte>)s.Bytes))) : "";
        if (useCache && BuildCache.Find(key) is { } kept)
        {
            foreach (AssetSource f in BundleFile.Read(kept))
                if (f.Kind == "stand-in") _standIns[f.Name] = f.File;
                else _files[f.Name] = f.Bytes.ToArray();
            return;
        }
        foreach (IAssetStep step in _steps) step.Run(this);
        if (!useCache || Faults.Count + Unwritten.Count + Copies.Count > 0) return;
        IEnumerable<AssetSource> standIns = _standIns.Select(s => new AssetSource(s.Key, "stand-in", s.Value, default));
        BuildCache.Keep(key, BundleFile.Write(_files.Select(f => new AssetSource(f.Key, "", "", f.Value)).Concat(standIns)));
        BuildCache.Tidy();
    }

    public IEnumerable<string> Describe(string unit) => _steps.SelectMany(s => s.Describe(this, unit));

    /// <summary>Writes what has changed and removes what is no longer made.</summary>
    public void Write(string folder)
    {
        Directory.CreateDirectory(folder);
        _files[InstalledFiles.List] = InstalledFiles.Write(_files.Where(f => f.Key != InstalledFiles.List));
        foreach ((string path, byte[] bytes) in _files)
        {
            string file = System.IO.Path.Combine(folder, path);
            Directory.CreateDirectory(System.IO.Path.GetDirectoryName(file)!);
            if (File.Exists(file) && new FileInfo(file).Length == bytes.Length && File.ReadAllBytes(file).AsSpan().SequenceEqual(bytes)) continue;
            File.WriteAllBytes(file, bytes);
        }
        foreach (string old in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).ToArray())
            if (!_files.ContainsKey(System.IO.Path.GetRelativePath(folder, old).Replace('\\', '/'))) File.Delete(old);
    }
}
