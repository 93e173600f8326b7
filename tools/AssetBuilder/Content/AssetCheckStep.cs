namespace Varno.AssetBuilder;

/// <summary>Reads every text asset as the game will, and tells all faults at once.</summary>
internal sealed class AssetCheckStep : IAssetStep
{
    public int Order => 50;

    public void Run(Build build)
    {
        // Layouts and templates name classes of the game.
        foreach (string assembly in new[] { "Varno.Game", "Varno.Screens", "Varno.Content.Heroes", "Varno.Content.Bosses", "Varno.Content.Mobs" }) System.Reflection.Assembly.Load(assembly);
        Log.Sink = build.Fault;
        foreach (List<AssetSource> assets in build.Bundles.OrderBy(b => b.Key != Build.BuiltIn).Select(b => b.Value))
            foreach (AssetSource a in assets.DistinctBy(a => (a.File, a.Kind))) AssetKinds.Find(a.Kind)?.Arrive?.Invoke(a);
        foreach (string layout in Layouts.Names) build.Faults.AddRange(Layouts.Check(layout));
        foreach (string name in ModelLibrary.Names) ModelLibrary.Build(name);
        foreach (string name in EffectLibrary.Names) EffectLibrary.Build(name);
        foreach (AssetSource a in build.Bundles.Values.SelectMany(a => a))
            if (a.Kind is "template" or "picture") AssetKinds.Find(a.Kind)!.Load(a);
    }
}
