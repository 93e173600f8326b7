using System.IO.Enumeration;
using System.Numerics;

namespace Varno.Engine;

/// <summary>One line of an effect file. It tells all of an effect, or what all effects have in common whose names fit its pattern.</summary>
internal sealed class EffectLine(string pattern)
{
    public string Pattern { get; } = pattern;
    public bool IsExact { get; } = !pattern.Contains('*');
    /// <summary>Patterns with a word in them say more than mere beginnings; longer ones more than shorter ones.</summary>
    public int Rank { get; } = pattern.Count(c => c != '*') + (pattern.TrimEnd('*').Contains('*') ? 1000 : 0);
    /// <summary>The effect that it takes everything from which it doesn't state itself.</summary>
    public string? Base { get; set; }
    public float? Life { get; set; }
    public bool? Loops { get; set; }
    public float? Every { get; set; }
    public float? Size { get; set; }
    public NamedPalette? Colors { get; set; }
    public string? ClassName { get; set; }
    public string? Model { get; set; }
    public float? HitRadius { get; set; }
    public string[]? Sounds { get; set; }
    public string[]? EndSounds { get; set; }
    public EffectPart[]? Parts { get; set; }
    /// <summary>File and line, for faults that show only when lines are put together.</summary>
    public required TextLine Source { get; init; }

    public bool Fits(string name) => FileSystemName.MatchesSimpleExpression(Pattern, name);
}

/// <summary>Colours by name. Effects whose names fit one of the patterns take them unasked; those for "*" are shared out among all others.</summary>
internal sealed class NamedPalette(string name)
{
    public string Name { get; } = name;
    /// <summary>Null until the file that tells them is read.</summary>
    public Palette? Colors { get; set; }
    public string[] Patterns { get; set; } = [];
}

/// <summary>Reads effect files; docs/effects.md tells the format.</summary>
internal static class EffectText
{
    private static readonly Dictionary<string, Spark> Shapes = Enum.GetValues<Spark>().ToDictionary(s => s.ToString().ToLowerInvariant());
    private static readonly Dictionary<string, PartKind> Kinds = Enum.GetValues<PartKind>().ToDictionary(k => k.ToString().ToLowerInvariant());

    private static readonly Dictionary<string, Action<EffectPart, Amount>> Amounts = new()
    {
        ["n"] = (p, v) => p.Count = v,
        ["rate"] = (p, v) => p.Rate = v,
        ["v"] = (p, v) => p.Speed = v,
        ["s"] = (p, v) => p.Size = v,
        ["r"] = (p, v) => p.Size = v,
        ["w"] = (p, v) => p.Width = v,
        ["len"] = (p, v) => p.Length = v,
        ["t"] = (p, v) => p.Time = v,
        ["delay"] = (p, v) => p.Delay = v.Min,
        ["for"] = (p, v) => p.For = v.Min,
        ["dir"] = (p, v) => (p.Direction, p.Turns) = (v.Min, float.IsNaN(v.End) ? 0 : v.End - v.Min),
        ["cone"] = (p, v) => p.Cone = v.Min,
        ["grav"] = (p, v) => p.Gravity = v.Min,
        ["drag"] = (p, v) => p.Drag = v.Min,
        ["area"] = (p, v) => p.Area = v.Min,
        ["arc"] = (p, v) => p.Arc = v.Min,
        ["flat"] = (p, v) => p.Flat = v.Min,
        ["pull"] = (p, v) => p.Pull = v.Min,
        ["spin"] = (p, v) => p.Spin = v.Min,
    };

    /// <summary>Reads a file; a line with a fault is left out, and the fault is told.</summary>
    public static void Read(string file, string text, Dictionary<string, NamedPalette> palettes, Action<EffectLine> add, Action<string> fault)
    {
        foreach (TextLine line in TextLine.Of(file, text))
            try
            {
                if (line[0] == "palette")
                {
                    NamedPalette palette = Named(line[1], palettes);
                    palette.Colors = Palette.TryParse(line[2], out Palette colors) ? colors
                        : throw line.Fault($"\"{line[2]}\" are no three colours, as in FFFFFF>38E8C8>1C8F98");
                    palette.Patterns = line.Words[3..];
                }
                else add(ReadLine(line, palettes));
            }
            catch (FormatException e) { fault(e.Message); }
    }

    private static NamedPalette Named(string name, Dictionary<string, NamedPalette> palettes) =>
        palettes.TryGetValue(name, out NamedPalette? known) ? known : palettes[name] = new(name);

    /// <summary>Three colours, one, or the name of a palette, which another file may tell later.</summary>
    private static NamedPalette Colors(TextLine line, string text, Dictionary<string, NamedPalette> palettes) =>
        Palette.TryParse(text, out Palette p) ? new(text) { Colors = p }
        : Color.TryParse(text, out Color c) ? new(text) { Colors = Palette.Of(c) }
        : text.Length > 0 && text.All(char.IsAsciiLetter) ? Named(text, palettes)
        : throw line.Fault($"\"{text}\" is no palette and no colour");

    private static EffectLine ReadLine(TextLine line, Dictionary<string, NamedPalette> palettes)
    {
        var effect = new EffectLine(line[0]) { Source = line };
        int i = 1;
        if (line[1] == "=")
        {
            if (line[2].Length == 0 || line[2].Equals(line[0], StringComparison.OrdinalIgnoreCase))
                throw line.Fault("the name of another effect is missing after \"=\"");
            effect.Base = line[2];
            i = 3;
        }
        for (; i < line.Count && line[i] != "|"; i++) ReadSetting(effect, line, line[i], palettes);
        var parts = new List<EffectPart>();
        while (i < line.Count)
        {
            i++;
            if (!Kinds.TryGetValue(line[i], out PartKind kind))
                throw line.Fault(line[i].Length > 0 ? $"there is no part \"{line[i]}\"" : "a part is missing after \"|\"");
            var part = new EffectPart(kind);
            for (i++; i < line.Count && line[i] != "|"; i++) ReadKey(part, line, line[i], palettes);
            parts.Add(part);
        }
        if (parts.Count > 0) effect.Parts = [.. parts];
        return effect;
    }

    private static void ReadSetting(EffectLine effect, TextLine line, string word, Dictionary<string, NamedPalette> palettes)
    {
        (string key, string value) = Cut(word);
        switch (key)
        {
            case "loop" when value.Length == 0: effect.Loops = true; break;
            case "once" when value.Length == 0: effect.Loops = false; break;
            case "life": effect.Life = Above0(line, key, value); break;
            case "every": effect.Every = Above0(line, key, value); break;
            case "size": effect.Size = Above0(line, key, value); break;
            case "pal": effect.Colors = Colors(line, value, palettes); break;
            case "class": effect.ClassName = value; break;
            case "model": effect.Model = value; break;
            case "hit": effect.HitRadius = Above0(line, key, value); break;
            case "se": effect.Sounds = [.. effect.Sounds ?? [], .. Cue(line, value)]; break;
            case "endse": effect.EndSounds = [.. effect.EndSounds ?? [], .. Cue(line, value)]; break;
            default: throw line.Fault($"an effect has no setting \"{word}\"");
        }
    }

    private static void ReadKey(EffectPart part, TextLine line, string word, Dictionary<string, NamedPalette> palettes)
    {
        (string key, string value) = Cut(word);
        if (Amounts.TryGetValue(key, out var set))
        {
            set(part, Amount.TryParse(value, out Amount amount) ? amount : throw line.Fault($"{key}={value}: \"{value}\" is no number"));
            return;
        }
        switch (key)
        {
            case "world" when value.Length == 0: part.World = true; break;
            case "grows" when value.Length == 0: part.Grows = true; break;
            case "mix" when value.Length == 0: part.Mix = true; break;
            case "bends" when value.Length == 0: part.Bends = part.Mix = true; break;
            case "as": part.Shape = Shapes.TryGetValue(value, out Spark shape) ? shape : throw line.Fault($"as={value}: there is no shape \"{value}\""); break;
            case "col": part.Colors = Colors(line, value, palettes); break;
            case "at": part.At = Place(line, key, value); break;
            case "to" when value == "body": part.ToBody = true; break;
            case "to": part.To = Place(line, key, value); break;
            default: throw line.Fault($"a {part.Kind.ToString().ToLowerInvariant()} has no key \"{word}\"");
        }
    }

    private static Vector2 Place(TextLine line, string key, string value) =>
        value.Split(',') is [var x, var y] && TextLine.TryNumber(x, out float ax) && TextLine.TryNumber(y, out float ay) ? new(ax, ay)
        : throw line.Fault($"{key}={value}: a place is two numbers, as in {key}=0,1");

    private static (string Key, string Value) Cut(string word) => word.IndexOf('=') is > 0 and int at ? (word[..at], word[(at + 1)..]) : (word, "");

    private static float Above0(TextLine line, string key, string value) =>
        TextLine.TryNumber(value, out float v) && v > 0 ? v : throw line.Fault($"{key}={value}: a number above 0 is needed");

    /// <summary>Sheet and cue; what follows the cue's name tells the game when to play it.</summary>
    private static string[] Cue(TextLine line, string value) =>
        value.IndexOf(',') is > 0 and int at ? [value[..at], value[(at + 1)..]]
        : throw line.Fault($"se={value}: a sheet and a cue are needed, as in se=HitSE,ht_blast");
}
