using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Varno.Engine;

/// <summary>A kind of button: its part, its faces by state, and what it sounds like.</summary>
public sealed record ButtonLook(string Part, Color Normal, Color Hover, Color Pressed, Color Text, string Sound = "");

/// <summary>Colours, text styles, parts and icons by name. One edit here changes every screen.</summary>
[OutlivesReset("assets are the same for every game")]
public static partial class Theme
{
    /// <summary>Leaning shapes go this far to the right for each point of height.</summary>
    public const float Lean = 0.2126f;

    private static readonly Dictionary<string, Color> Colors = [];
    private static readonly Dictionary<string, TextStyle> Texts = [];
    private static readonly Dictionary<string, ButtonLook> Buttons = [];
    private static readonly Dictionary<string, (Insets Slice, bool Scales)> Parts = [];
    private static readonly Dictionary<string, ReadOnlyMemory<byte>> Files = [];
    private static readonly Dictionary<string, Sprite?> Sprites = [];
    private static readonly List<Color> RankColors = [];
    private static readonly Dictionary<string, (float Seconds, Ease Ease)> Motions = [];
    private static readonly Dictionary<string, string> Sounds = [];
    private static string _values = "";

    /// <summary>The colours of the ranks, the lowest first.</summary>
    public static IReadOnlyList<Color> Ranks => RankColors;

    /// <summary>Reads theme.xml and the pictures of a folder.</summary>
    public static void ReadFolder(string folder)
    {
        foreach (string file in Directory.EnumerateFiles(folder, "*.svg", SearchOption.AllDirectories))
            AddPicture(Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/'), File.ReadAllText(file));
        Read(Path.Combine(folder, "theme.xml"), File.ReadAllText(Path.Combine(folder, "theme.xml")));
    }

    /// <summary>Adds a vector picture; "@ink" in it stands for the theme's colour.</summary>
    public static void AddPicture(string name, string svg) => AddPicture(name, System.Text.Encoding.UTF8.GetBytes(svg));

    /// <summary>Adds a picture as it stands in its bundle. One that is known stays as it is: the next game in the same process brings all of them again.</summary>
    public static void AddPicture(string name, ReadOnlyMemory<byte> file)
    {
        if (Files.TryGetValue(name, out ReadOnlyMemory<byte> known) && known.Span.SequenceEqual(file.Span)) return;
        Files[name] = file;
        Sprites.Remove(name);
    }

    /// <summary>Reads the theme's values; a damaged file is told and leaves the rest.</summary>
    public static void Read(string file, string xml)
    {
        if (xml == _values) return;
        XElement root;
        try { root = XElement.Parse(xml); }
        catch (XmlException e)
        {
            Log.Error($"{file}:{e.LineNumber}: {e.Message}");
            return;
        }
        string Value(XElement e, string name) => (string?)e.Attribute(name) ?? "";
        foreach (XElement e in root.Elements())
            switch (e.Name.LocalName)
            {
                case "colour": Colors[Value(e, "name")] = TryColor(Value(e, "value"), out Color known) ? known : Engine.Color.Hex(Value(e, "value")); break;
                case "rank": RankColors.Add(Engine.Color.Hex(Value(e, "colour"))); break;
                case "text": Texts[Value(e, "name")] = new(Number(Value(e, "size")), Value(e, "bold") == "true", Value(e, "lean") == "true", LetterSpacing: e.Attribute("spacing") is { } room ? Number(room.Value) : 0,
                    LineSpacing: e.Attribute("lines") is { } lines ? Number(lines.Value) : 1); break;
                case "part":
                    float[] s = [.. Value(e, "slice").Split(' ').Select(Number)];
                    Parts[Value(e, "name")] = (new(s[0], s[1], s[2], s[3]), Value(e, "scale") == "height");
                    break;
                case "motion": Motions[Value(e, "name")] = (Number(Value(e, "time")) / 1000, Value(e, "ease") switch
                {
                    "out-quad" => Ease.QuadOut, "in-quad" => Ease.QuadIn, "out-cubic" => Ease.CubicOut, "out-back" => Ease.BackOut, _ => Ease.Linear,
                }); break;
                case "button": Buttons[Value(e, "name")] = new(Value(e, "part"), Color(Value(e, "normal")), Color(Value(e, "hover")), Color(Value(e, "pressed")), Color(Value(e, "text")), Value(e, "sound")); break;
                case "sound": Sounds[Value(e, "name")] = Value(e, "cue"); break;
            }
        Sprites.Clear();
        _values = xml;
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>A colour by name, or as #RRGGBB.</summary>
    public static bool TryColor(string name, out Color color) => Colors.TryGetValue(name, out color) || name.StartsWith('#') && Engine.Color.TryParse(name, out color);
    /// <summary>The same; an unknown name gives a loud one.</summary>
    public static Color Color(string name) => TryColor(name, out Color c) ? c : new(1, 0, 1);
    /// <summary>A text style by name, or null.</summary>
    public static TextStyle? FindText(string name) => Texts.TryGetValue(name, out TextStyle style) ? style : null;
    /// <summary>A text style by name; the body style for an unknown one.</summary>
    public static TextStyle Text(string name) => FindText(name) ?? FindText("body") ?? new(28);
    /// <summary>How long a motion takes and how it runs; an unknown one is over at once.</summary>
    public static (float Seconds, Ease Ease) Motion(string name) => Motions.GetValueOrDefault(name);
    /// <summary>The cue of whatever is no button, such as "tab"; empty for silence.</summary>
    public static string Sound(string name) => Sounds.GetValueOrDefault(name, "");
    /// <summary>A kind of button by name, or null.</summary>
    public static ButtonLook? FindButton(string name) => Buttons.GetValueOrDefault(name);

    /// <summary>A picture of the theme: "parts/panel", "icons/mail", "scenes/page". Null when nobody drew it.</summary>
    public static Sprite? Picture(string name)
    {
        if (Sprites.TryGetValue(name, out Sprite? sprite)) return sprite;
        return Sprites[name] = Files.TryGetValue(name, out ReadOnlyMemory<byte> file) ? Make(name, file.Span) : null;
    }

    private static Sprite? Make(string name, ReadOnlySpan<byte> file)
    {
        SKPicture? picture;
        if (file.StartsWith("skiapict"u8))
        {
            using SKData data = SKData.CreateCopy(file);
            picture = SKPicture.Deserialize(data);
        }
        else picture = Read(System.Text.Encoding.UTF8.GetString(file));
        if (picture is null)
        {
            Log.Error($"the picture \"{name}\" is damaged");
            return null;
        }
        (Insets slice, bool scales) = name.StartsWith("icons/", StringComparison.Ordinal) ? default : Parts.GetValueOrDefault(name[(name.IndexOf('/') + 1)..]);
        return new() { Name = name, Vector = picture, Size = new(picture.CullRect.Width, picture.CullRect.Height), Border = slice, ScalesWithHeight = scales };
    }

    /// <summary>A drawing in the theme's colours; null when it is damaged.</summary>
    internal static SKPicture? Read(string svg)
    {
        try { return new SKSvg().FromSvg(ColorName().Replace(svg, m => "#" + Color(m.Groups[1].Value).ToHex()[..6])); }
        catch (Exception e) when (e is XmlException or ArgumentException or FormatException or NullReferenceException or InvalidOperationException) { return null; }
    }

    [GeneratedRegex("@([a-z]+)")]
    private static partial Regex ColorName();
}
