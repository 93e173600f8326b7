using System.Text;

namespace Varno.AssetBuilder;

/// <summary>One picture of many drawings, and where each of them lies in it.</summary>
internal sealed class PartSheet
{
    private const int Widest = 760, Gap = 4;

    /// <summary>Sky and light, which several drawings share.</summary>
    private const string Shades = """
        <linearGradient id="sky" x2="0" y2="1"><stop stop-color="@night"/><stop offset=".3" stop-color="@dusk"/><stop offset=".58" stop-color="@haze"/><stop offset=".78" stop-color="@horizon"/></linearGradient>
        <linearGradient id="moon" x2="0" y2="1"><stop stop-color="@moon"/><stop offset=".5" stop-color="#ecd3bd"/><stop offset="1" stop-color="@moonfoot"/></linearGradient>
        <radialGradient id="halo"><stop offset=".4" stop-color="#f6dfc0" stop-opacity=".3"/><stop offset=".6" stop-color="@pale" stop-opacity=".12"/><stop offset="1" stop-color="@pale" stop-opacity="0"/></radialGradient>
        <radialGradient id="glow"><stop stop-color="@shine" stop-opacity=".34"/><stop offset="1" stop-color="@shine" stop-opacity="0"/></radialGradient>
        <linearGradient id="mist" x2="0" y2="1"><stop stop-color="@dusk" stop-opacity="0"/><stop offset=".6" stop-color="@dusk" stop-opacity=".35"/><stop offset="1" stop-color="@pit" stop-opacity=".7"/></linearGradient>
        <linearGradient id="dark" x2="0" y2="1"><stop stop-color="#0c0920" stop-opacity="0"/><stop offset="1" stop-color="#0c0920" stop-opacity=".62"/></linearGradient>
        <linearGradient id="shade" x2="0" y2="1"><stop stop-color="#0c0920" stop-opacity=".8"/><stop offset="1" stop-color="#0c0920" stop-opacity="0"/></linearGradient>
        <linearGradient id="far" x2="0" y2="1"><stop stop-color="@far"/><stop offset="1" stop-color="@haze"/></linearGradient>
        <linearGradient id="middle" x2="0" y2="1"><stop stop-color="@middle"/><stop offset="1" stop-color="@low"/></linearGradient>
        <linearGradient id="near" x2="0" y2="1"><stop stop-color="@near"/><stop offset="1" stop-color="@low"/></linearGradient>
        <linearGradient id="front" x2="0" y2="1"><stop stop-color="@low"/><stop offset=".6" stop-color="@near"/></linearGradient>
        <path id="cracks" d="M1100 80 1062 190 1072 262 1010 350 1022 430 960 520 975 610 930 740M1072 262 1150 330 1240 320 1345 372M1150 330 1172 430 1250 520M1172 430 1130 500 1142 590M1240 320 1290 250M1010 350 900 380 850 450 690 440M960 520 870 560 830 650"/>
        <clipPath id="disc"><circle cx="1010" cy="410" r="330"/></clipPath>
        """;

    private readonly Dictionary<string, Rect> _parts = new(StringComparer.Ordinal);

    /// <summary>Takes drawings by their names; "far:kiln" is a kiln in the colours of that skyline.</summary>
    public PartSheet(string name, StageTheme theme, IEnumerable<string> parts)
    {
        Name = name;
        int x = Gap, y = Gap, row = 0;
        var body = new StringBuilder();
        foreach ((string part, string layer, StageDrawing d) in parts.Distinct().Select(p => (p, Layer(p), theme.Drawings[p[(p.IndexOf(':') + 1)..]])).OrderByDescending(p => p.Item3.Height).ThenBy(p => p.p, StringComparer.Ordinal))
        {
            if (x + d.Width + Gap > Widest) (x, y, row) = (Gap, y + row + 2 * Gap, 0);
            _parts[part] = new(x, y, d.Width, d.Height);
            // What reaches over a drawing's edge fills the gap around it, so that neighbours never shine through.
            body.Append($"""<svg x="{x - Gap}" y="{y - Gap}" width="{d.Width + 2 * Gap}" height="{d.Height + 2 * Gap}" viewBox="{-Gap} {-Gap} {d.Width + 2 * Gap} {d.Height + 2 * Gap}">{d.Svg.Replace("#layer", "#" + layer)}</svg>""");
            (x, row) = (x + d.Width + 2 * Gap, Math.Max(row, d.Height));
        }
        string size = $"width=\"{Widest}\" height=\"{y + row + Gap}\"";
        Svg = new StagePalette(theme.Tint, theme.Stone, theme.Light).Paint($"<svg xmlns=\"http://www.w3.org/2000/svg\" {size}><defs>{Shades}</defs>{body}</svg>");
    }

    public string Name { get; }
    public string Svg { get; }

    public bool Has(string part) => _parts.ContainsKey(part);

    /// <summary>Where a drawing lies.</summary>
    public Rect this[string part] => _parts[part];

    private static string Layer(string part) => part.IndexOf(':') is > 0 and int i ? part[..i] : "near";
}
