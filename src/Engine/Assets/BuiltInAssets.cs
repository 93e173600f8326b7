namespace Varno.Engine;

/// <summary>Assets that come with the program and are asked for as if they lay in bundles: each effect, each bullet and each set of motions in one of its own.</summary>
public static class BuiltInAssets
{
    private static readonly (string Folder, Func<string, string, object?> Find)[] Shelves =
    [
        ("prefab/fx/", Effect),
        ("prefab/bullet/", Effect),
        ("model/animation/", (bundle, asset) => ClipLibrary.Exact(Wearers(bundle[(bundle.LastIndexOf('/') + 1)..]), asset)),
        ("model/animator/", (_, asset) => ModelLibrary.Controller(asset)),
    ];

    /// <summary>Whoever puts on other clothes (ch001_002) moves as before (ch001_000), unless they bring motions of their own.</summary>
    private static string[] Wearers(string model) => model.LastIndexOf('_') is > 0 and var at ? [model, model[..at] + "_000", "human"] : [model, "human"];

    private static SceneObject? Effect(string bundle, string asset) => Templates.Find(asset) ?? (EffectLibrary.Knows(asset) ? EffectLibrary.Build(asset) : null);

    /// <summary>Whether the bundle of that name needs no download because the program brings what is in it.</summary>
    public static bool Has(string bundle) => Array.Exists(Shelves, s => bundle.StartsWith(s.Folder, StringComparison.OrdinalIgnoreCase));

    /// <summary>The asset of that name and type, or null.</summary>
    public static T? Find<T>(string bundle, string asset) where T : class
    {
        foreach ((string folder, var find) in Shelves)
            if (bundle.StartsWith(folder, StringComparison.OrdinalIgnoreCase)) return find(bundle, asset) as T;
        return null;
    }
}
