using System.Text.RegularExpressions;

namespace Varno.AssetBuilder;

/// <summary>Makes many pictures from few drawings, as *.pictures files tell it: each line names a picture, its drawing, and what goes into it.</summary>
internal sealed partial class PictureFamilyStep : IAssetStep
{
    private const int Side = 128, DeepestDrawing = 8;

    private sealed record Drawing(string Width, string Height, string Content);

    private readonly Dictionary<string, Drawing> _drawings = new(StringComparer.Ordinal);

    public int Order => 15;

    public void Run(Build build)
    {
        // Models, their motions and the effects at them; their faults are told when they are checked.
        foreach (Source s in build.Of("rig")) ModelLibrary.ReadRigs(s.Path, s.Text, _ => { });
        foreach (Source s in build.Of("clip")) ClipLibrary.Read(s.Path, s.Text, _ => { });
        foreach (Source s in build.Of("effect")) EffectLibrary.Read(s.Path, s.Text, _ => { });
        ILookup<string, Source> rigs = build.Of("rig").SelectMany(s => TextAssetStep.Rigs(s).Select(name => (Name: name, Source: s))).ToLookup(r => r.Name, r => r.Source, StringComparer.OrdinalIgnoreCase);
        var lines = new List<(TextLine Line, string Folder)>();
        foreach (Source s in build.Of("pictures")) lines.AddRange(ReadDrawings(s, build));
        // Photos first: pictures of other files may show them.
        foreach ((string name, string content, string? fault) in lines.Where(l => l.Line[0] == "photo").AsParallel().AsOrdered().Select(l => Photo(l.Line, rigs)))
            if (fault is null) _drawings[name] = new($"{Side}", $"{Side}", content);
            else build.Fault(fault);
        foreach ((TextLine line, string folder) in lines.Where(l => l.Line[0] != "photo"))
            try
            {
                if (folder.Length == 0) throw line.Fault("pictures belong below pictures/");
                else build.Add("texture/2d/" + folder.ToLowerInvariant(), line[0], "picture", line[0] + ".svg", System.Text.Encoding.UTF8.GetBytes(Draw(line)));
            }
            catch (FormatException e) { build.Fault(e.Message); }
    }

    private static (string Name, string Content, string? Fault) Photo(TextLine line, ILookup<string, Source> rigs)
    {
        try { return (line[1], ModelPhoto.Take(line, rigs), null); }
        catch (FormatException e) { return (line[1], "", e.Message); }
    }

    /// <summary>Takes the drawings out of a file and gives its other lines, each as often as the lists above it ask for.</summary>
    private IEnumerable<(TextLine Line, string Folder)> ReadDrawings(Source s, Build build)
    {
        string folder = s.Folder.StartsWith("pictures", StringComparison.Ordinal) ? s.Folder["pictures".Length..].TrimStart('/') : "", drawn = "", list = "";
        string[] raw = s.Text.Split('\n'), each = [];
        bool inRows = false;
        for (int i = 0; i < raw.Length; i++)
        {
            if (raw[i].StartsWith("  ", StringComparison.Ordinal) && drawn.Length > 0)
            {
                Drawing d = _drawings[drawn];
                _drawings[drawn] = d with { Content = d.Content + raw[i].Trim() };
                continue;
            }
            if (TextLine.Of(s.Path, new string('\n', i) + raw[i]).FirstOrDefault() is not { } line) continue;
            if (inRows && raw[i].StartsWith("  ", StringComparison.Ordinal))
            {
                if (line.Count != each.Length) build.Fault(line.Fault($"a row has {each.Length} words here").Message);
                else each = [.. each.Select((column, n) => column + (column[^1] == '=' ? "" : ",") + line[n])];
                continue;
            }
            drawn = "";
            switch (line[0])
            {
                case "draw":
                    drawn = line[1];
                    if (!_drawings.TryAdd(drawn, new(line.Count > 2 ? line[2] : $"{Side}", line.Count > 3 ? line[3] : $"{Side}", ""))) build.Fault(line.Fault($"there are two drawings {drawn}").Message);
                    break;
                case "folder": folder = line[1]; break;
                case "each":
                    inRows = line.Count > 1 && !line[1].Contains('=');
                    list = $"{s.Path}:{i + 1}";
                    each = [.. line.Words.Skip(1).Select(words => inRows ? words + "=" : Listed(words, build))];
                    break;
                default:
                    if (inRows && line[0].Split($"{{{each[0].Split('=')[0]}}}") is [var before, var after]) build.PictureRows.Add((new($"^{Regex.Escape(before)}(\\w+){Regex.Escape(after)}$"), list));
                    int count = each.Length == 0 ? 1 : each.Max(values => values.Count(c => c == ',') + 1);
                    for (int n = 0; n < count; n++) yield return (new(s.Path, i + 1, [.. line.Words.Select(word => Fill(word, each, n))]), Fill(folder, each, n));
                    break;
            }
        }
    }

    /// <summary>A list of all that lies in a folder, such as w=models/weapons/*, becomes a list of its names, and n=ch*_000 what stands for the star in the names of models.</summary>
    private static string Listed(string list, Build build)
    {
        if (list.Split('=', 2) is not [var key, var pattern] || !pattern.Contains('*')) return list;
        if (pattern.EndsWith("/*", StringComparison.Ordinal)) return $"{key}={string.Join(',', build.Sources.Where(s => s.Folder == pattern[..^2]).Select(s => s.Name))}";
        (string before, string after) = (pattern[..pattern.IndexOf('*')], pattern[(pattern.IndexOf('*') + 1)..]);
        IEnumerable<string> fit = ModelLibrary.Names.Where(n => n.Length > pattern.Length && n.StartsWith(before, StringComparison.Ordinal) && n.EndsWith(after, StringComparison.Ordinal));
        return $"{key}={string.Join(',', fit.Order(StringComparer.Ordinal).Select(n => n[before.Length..^after.Length]))}";
    }

    /// <summary>{n} is the entry of the list n, {n..2} its first two letters.</summary>
    private static string Fill(string word, string[] each, int n)
    {
        foreach (string list in each)
            if (list.Split('=', 2) is [var key, var values] && word.Contains('{'))
            {
                string value = values.Split(',').ElementAtOrDefault(n) ?? "";
                word = word.Replace($"{{{key}}}", value).Replace($"{{{key}..2}}", value[..Math.Min(2, value.Length)]);
            }
        return word;
    }

    /// <summary>What stands behind the first two words, as key=value.</summary>
    internal static Dictionary<string, string> Values(TextLine line) =>
        line.Words.Skip(2).Select(w => w.Split('=', 2)).ToDictionary(w => w[0], w => w.Length > 1 ? w[1].Trim('"') : "");

    /// <summary>A drawing with its gaps filled. What names another drawing brings that one.</summary>
    private string Draw(TextLine line)
    {
        if (!_drawings.TryGetValue(line[1], out Drawing? drawing)) throw line.Fault($"there is no drawing {line[1]}");
        Dictionary<string, string> values = Values(line);
        string content = drawing.Content;
        for (int depth = 0; depth < DeepestDrawing && content.Contains('{'); depth++)
            content = Gap().Replace(content, m =>
            {
                string key = m.Groups[1].Value, otherwise = m.Groups[2].Value;
                string value = values.GetValueOrDefault(key) ?? (m.Groups[2].Success ? otherwise : throw line.Fault($"{line[1]} wants a value for {key}"));
                return _drawings.TryGetValue(value, out Drawing? inner) ? inner.Content : value;
            });
        return $"""<svg xmlns="http://www.w3.org/2000/svg" width="{drawing.Width}" height="{drawing.Height}" viewBox="0 0 {drawing.Width} {drawing.Height}">{content}</svg>""";
    }

    [GeneratedRegex(@"\{(\w+)(?:=([^}]*))?\}")]
    private static partial Regex Gap();
}
