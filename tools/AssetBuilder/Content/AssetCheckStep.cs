using Varno.Game;

namespace Varno.AssetBuilder;

/// <summary>Reads every text asset as the game will, and tells all faults at once.</summary>
internal sealed class AssetCheckStep : IAssetStep
{
    public int Order => 50;

    public void Run(Build build)
    {
        LoadClasses();
        const string Error = "error: ";
        Log.Sink = line => build.Fault(line.StartsWith(Error, StringComparison.Ordinal) ? line[Error.Length..] : line);
        foreach (List<AssetSource> assets in build.Bundles.OrderBy(b => b.Key != Build.BuiltIn).Select(b => b.Value))
            foreach (AssetSource a in assets.DistinctBy(a => (a.File, a.Kind))) AssetKinds.Find(a.Kind)?.Arrive?.Invoke(a);
        foreach (string fault in Layouts.Names.SelectMany(Layouts.Check).Concat(Templates.Check())) build.Fault(fault);
        foreach (string name in ModelLibrary.Names) ModelLibrary.Build(name);
        foreach (string name in EffectLibrary.Names) PoolManager.Check(EffectLibrary.Build(name));
        foreach (AssetSource a in build.Bundles.Values.SelectMany(a => a))
            if (a.Kind == "picture") AssetKinds.Find(a.Kind)!.Load(a);
    }

    /// <summary>Layouts and templates name classes of the game.</summary>
    public static void LoadClasses()
    {
        foreach (string area in new[] { "Game", "Battle", "Screens", "Content.Heroes", "Content.Bosses", "Content.Mobs" }) System.Reflection.Assembly.Load("Varno." + area);
    }

    /// <summary>Where the assets of that name lie, and the objects that they become.</summary>
    public IEnumerable<string> Describe(Build build, string unit)
    {
        string name = unit.ToLowerInvariant();
        foreach ((string bundle, AssetSource a) in build.Bundles.SelectMany(b => b.Value.Where(a => a.Name == name).Select(a => (b.Key, a))))
        {
            yield return $"{a.Kind} in bundle {bundle}, from {a.File}";
            if (AssetKinds.Find(a.Kind)?.Load(a) is SceneObject template)
                foreach (string line in ObjectText.Lines(template, "  ")) yield return line;
        }
    }
}
