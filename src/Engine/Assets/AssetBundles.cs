using System.Collections.Concurrent;

namespace Varno.Engine;

/// <summary>A pack of assets, found by lower-case name and type.</summary>
public sealed class AssetBundle
{
    /// <summary>Models are asked for by what they are shown in: battles, menus, or menus without a weapon. One rig serves all.</summary>
    private static readonly string[] ModelEndings = ["_g.prefab", "_u.prefab", "_u_s.prefab"];

    private readonly Dictionary<(string, Type), object?> _loaded = [];
    /// <summary>The names that were asked for, as the pack has them: lists ask again for every row.</summary>
    private readonly Dictionary<string, string> _plain = [];
    private readonly ILookup<string, AssetSource> _sources;

    internal AssetBundle(List<AssetSource> sources)
    {
        _sources = sources.ToLookup(s => s.Name);
        AssetNames = [.. sources.Select(s => s.Name)];
    }

    /// <summary>All names in it.</summary>
    public IReadOnlyList<string> AssetNames { get; }

    /// <summary>The asset of that name and type, or null. It is read at its first use and kept. A model's name may end as <see cref="ModelEndings"/> say.</summary>
    public T? Load<T>(string asset) where T : class
    {
        if (!_plain.TryGetValue(asset, out string? name)) _plain[asset] = name = Plain(asset);
        if (_loaded.TryGetValue((name, typeof(T)), out object? known) && (known is not EngineObject o || EngineObject.Exists(o))) return (T?)known;
        object? found = null;
        foreach (AssetSource source in _sources[name])
            if (AssetKinds.Find(source.Kind) is { } kind && typeof(T).IsAssignableFrom(kind.Gives) && (found = kind.Load(source)) is not null) break;
        _loaded[(name, typeof(T))] = found;
        return (T?)found;
    }

    private static string Plain(string asset)
    {
        asset = asset.ToLowerInvariant();
        return Array.Find(ModelEndings, e => asset.EndsWith(e, StringComparison.Ordinal)) is { } ending ? asset[..^ending.Length] : asset;
    }

    /// <summary>Gives the bundle up. What was copied from its templates goes on; <paramref name="withAssets"/> removes the templates as well.</summary>
    public void Unload(bool withAssets)
    {
        if (withAssets)
            foreach (object? asset in _loaded.Values)
                if (asset is SceneObject template) EngineObject.RemoveNow(template);
        _loaded.Clear();
        AssetBundles.Forget(this);
    }

    /// <summary>Makes what is found by name, not through the bundle, known to the game.</summary>
    internal void Arrive(bool comesWithProgram = false)
    {
        // Clips and rigs stand on others: those of the top folders come first, and a file with several assets once.
        List<AssetSource> late = [];
        foreach (AssetSource source in _sources.SelectMany(s => s).DistinctBy(s => (s.File, s.Kind))
            .OrderBy(s => s.File.Count(c => c == '/')).ThenBy(s => s.File, StringComparer.Ordinal))
            if (comesWithProgram && LateAssets.Takes(source)) late.Add(source);
            else AssetKinds.Find(source.Kind)?.Arrive?.Invoke(source);
        if (comesWithProgram) LateAssets.Add(late);
    }
}

/// <summary>Loads bundles and turns what is in them into assets.</summary>
public static class AssetBundles
{
    private static readonly ConcurrentQueue<(AssetBundle?, string Fault, bool Stays, Action<AssetBundle?> Done)> Ready = [];
    private static readonly List<AssetBundle> Open = [];

    static AssetBundles() => Statics.OnReset(() => { Ready.Clear(); Open.Clear(); BuiltIn = null; });

    /// <summary>What comes with the program; null until <see cref="LoadBuiltIn"/>.</summary>
    public static AssetBundle? BuiltIn { get; private set; }

    /// <summary>Reads one more of the models, motions and effects that come with the program and that nobody has asked for yet; false when all are there.</summary>
    public static bool ReadAhead() => LateAssets.ReadOne();

    /// <summary>Reads a bundle on another thread and calls back in a later frame; with null when it is damaged. The game hears nothing of one that doesn't stay.</summary>
    public static void LoadFromMemory(byte[] bytes, Action<AssetBundle?> done, bool stays = true)
    {
        IDisposable work = OpenWork.Begin();
        ThreadPool.QueueUserWorkItem(_ =>
        {
            using (work)
                try { Ready.Enqueue((new(BundleFile.Read(bytes)), "", stays, done)); }
                catch (InvalidDataException e) { Ready.Enqueue((null, e.Message, stays, done)); }
        });
    }

    /// <summary>Reads a bundle at once; throws <see cref="InvalidDataException"/> when it is damaged.</summary>
    public static AssetBundle Load(byte[] bytes) => Load(bytes, comesWithProgram: false);

    private static AssetBundle Load(byte[] bytes, bool comesWithProgram)
    {
        var bundle = new AssetBundle(BundleFile.Read(bytes));
        Open.Add(bundle);
        bundle.Arrive(comesWithProgram);
        return bundle;
    }

    /// <summary>Loads what comes with the program: theme, shared models and motions, the first screens.</summary>
    public static void LoadBuiltIn(string file) => BuiltIn = Load(File.ReadAllBytes(file), comesWithProgram: true);

    /// <summary>Gives all downloaded bundles up, with their assets.</summary>
    public static void UnloadAll()
    {
        foreach (AssetBundle bundle in Open.ToArray())
            if (bundle != BuiltIn) bundle.Unload(withAssets: true);
    }

    internal static void Forget(AssetBundle bundle) => Open.Remove(bundle);

    internal static void Step()
    {
        while (Ready.TryDequeue(out var ready))
        {
            if (ready is { Item1: { } bundle, Stays: true })
            {
                Open.Add(bundle);
                bundle.Arrive();
            }
            else if (ready.Item1 is null) Log.Error($"a bundle can't be read: {ready.Fault}");
            try { ready.Done(ready.Item1); }
            catch (Exception e) { Log.Error("after a bundle", e); }
        }
    }
}

/// <summary>Which bundles need which others.</summary>
public sealed class BundleManifest
{
    private readonly Dictionary<string, string[]> _direct = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Reads lines of a bundle and the bundles it needs.</summary>
    public BundleManifest(string text)
    {
        foreach (string line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries))
            if (line.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [var name, .. var needs]) _direct[name] = needs;
    }

    /// <summary>The bundles that one needs itself.</summary>
    public string[] Direct(string bundle) => _direct.GetValueOrDefault(bundle) ?? [];

    /// <summary>These, and what they need in turn.</summary>
    public string[] All(string bundle)
    {
        var all = new List<string>();
        Collect(bundle);
        return [.. all];

        void Collect(string name)
        {
            foreach (string need in Direct(name))
                if (!need.Equals(bundle, StringComparison.OrdinalIgnoreCase) && !all.Contains(need, StringComparer.OrdinalIgnoreCase))
                {
                    all.Add(need);
                    Collect(need);
                }
        }
    }
}
