using System.Text.RegularExpressions;

namespace Varno.AssetBuilder;

/// <summary>Finds which bundles a bundle needs, by the names that its templates, layouts and rigs mention, so that they are loaded together.</summary>
internal sealed partial class NeedsStep : IAssetStep
{
    public int Order => 60;

    public void Run(Build build)
    {
        var homes = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        var rigs = build.Bundles.Values.SelectMany(assets => assets).Where(a => a.Kind == "rig").Select(a => a.Name).ToHashSet(StringComparer.OrdinalIgnoreCase);
        foreach ((string bundle, List<AssetSource> assets) in build.Bundles)
            foreach (AssetSource a in assets)
            {
                if (a.Kind is "template" or "layout" or "rig" or "picture") homes.TryAdd(a.Name, bundle);
                // Whoever names one of them would get the bundle of the other.
                if (a.Kind == "template" && rigs.Contains(a.Name)) build.Fault($"{a.File}:1: a rig is called {a.Name}, too");
            }
        foreach ((string bundle, List<AssetSource> assets) in build.Bundles)
            foreach (AssetSource a in assets.Where(a => a.Kind is "template" or "layout" or "rig"))
                foreach (Match mention in Mention().Matches(a.Text))
                    if (homes.TryGetValue(mention.Groups["name"].Value, out string? home) && home != bundle && home != Build.BuiltIn)
                    {
                        if (!build.Needs.TryGetValue(bundle, out SortedSet<string>? needs)) build.Needs[bundle] = needs = new(StringComparer.Ordinal);
                        needs.Add(home);
                    }
    }

    private const string Attribute = """\b(use|model|layout|part|sprite)="(?<name>[^"]+)""", Reference = """\b(template|layout|rig):(?<name>[^;"]+)""";
    private const string BaseRig = @"^rig\s+\S+\s*:\s*(?<name>\S+)";

    [GeneratedRegex($"{Attribute}|{Reference}|{BaseRig}", RegexOptions.Multiline)]
    private static partial Regex Mention();
}
