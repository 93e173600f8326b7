using System.Text.RegularExpressions;

namespace Varno.AssetBuilder;

/// <summary>Gives every text asset and picture to its bundle: the folder it lies in decides which.</summary>
internal sealed partial class TextAssetStep : IAssetStep
{
    private static readonly Dictionary<string, string> Kinds = new()
    {
        ["rig"] = "rig", ["clip"] = "clip", ["controller"] = "controller", ["layout"] = "layout", ["template"] = "template", ["scene"] = "scene", ["svg"] = "picture", ["effect"] = "effect",
    };

    /// <summary>Folders whose files come with the program. The showroom is for those who make the game.</summary>
    private static readonly string[] Shared = ["ui/theme", "ui/builtin", "clips", "scenes", "effects", "templates/prefab/fx", "models/shared"];

    public int Order => 10;

    public void Run(Build build)
    {
        foreach (Source s in build.Sources)
        {
            if (s.Path == "ui/theme/theme.xml") build.Add(Build.BuiltIn, "theme", "theme", s);
            if (!Kinds.TryGetValue(s.Ending, out string? kind) || s.Path.StartsWith("ui/showroom/", StringComparison.Ordinal)) continue;
            if (kind == "picture" && s.Path.StartsWith("pictures/localized/", StringComparison.Ordinal)) continue;
            if (kind == "picture") AddPicture(build, s);
            else if (kind == "rig") AddRigs(build, s);
            else build.Add(BundleOf(s, s.Name), s.Name, kind, s);
        }
    }

    /// <summary>A file whose rigs go to different bundles gives each only its own, since a bundle brings only what its rig stands on. Lines keep their numbers.</summary>
    private static void AddRigs(Build build, Source s)
    {
        MatchCollection rigs = RigName().Matches(s.Text);
        string[] bundles = [.. rigs.Select(r => BundleOf(s, r.Groups[1].Value))];
        bool together = bundles.Distinct().Count() <= 1;
        for (int i = 0; i < rigs.Count; i++)
        {
            string name = rigs[i].Groups[1].Value;
            int from = rigs[i].Index, to = i + 1 < rigs.Count ? rigs[i + 1].Index : s.Text.Length;
            if (together) build.Add(bundles[i], name, "rig", s);
            else build.Add(bundles[i], name, "rig", s.Path, System.Text.Encoding.UTF8.GetBytes(new string('\n', s.Text.AsSpan(0, from).Count('\n')) + s.Text[from..to]));
        }
    }

    /// <summary>The theme's pictures go by their path below it, all others by their own name.</summary>
    private static void AddPicture(Build build, Source s)
    {
        const string Theme = "ui/theme/", Pictures = "pictures/";
        if (s.Path.StartsWith(Theme, StringComparison.Ordinal)) build.Add(Build.BuiltIn, s.Path[Theme.Length..^4], "picture", s.Path[Theme.Length..], s.Bytes);
        else if (s.Path.StartsWith(Pictures, StringComparison.Ordinal)) build.Add("texture/2d/" + s.Folder[Pictures.Length..], s.Name, "picture", s.Name + ".svg", s.Bytes);
        else build.Fault($"{s.Path}: pictures belong below pictures/ or ui/theme/");
    }

    /// <summary>The names of the rigs in a file.</summary>
    internal static IEnumerable<string> Rigs(Source s) => RigName().Matches(s.Text).Select(r => r.Groups[1].Value);

    private static string BundleOf(Source s, string asset)
    {
        if (Shared.Any(f => s.Folder == f || s.Folder.StartsWith(f + "/", StringComparison.Ordinal)) || s.Folder == "models") return Build.BuiltIn;
        string name = asset.ToLowerInvariant();
        return s.Folder.Split('/') switch
        {
            ["models", "heroes", ..] => "model/character/" + name,
            ["models", "weapons", ..] => "newmodel/weapon/" + s.Name,
            ["models", "foes" or "wardens", ..] => "prefab/enemy/" + name,
            ["models", var group, ..] => $"model/{group}/{name}",
            ["ui", ..] => "ui/" + name,
            ["templates", .. var rest] => string.Join('/', rest.Append(name)),
            _ => s.Folder + "/" + name,
        };
    }

    [GeneratedRegex(@"^rig\s+(\S+)", RegexOptions.Multiline)]
    private static partial Regex RigName();
}

/// <summary>Files that the game reads as they are: stage data, lists, settings. Their folder is their bundle.</summary>
internal sealed class PlainFileStep : IAssetStep
{
    public int Order => 10;

    public void Run(Build build)
    {
        foreach (Source s in build.Of("json"))
            if (s.Path.StartsWith("data/", StringComparison.Ordinal)) build.Add(s.Folder["data/".Length..], s.Name, "text", s);
    }
}
