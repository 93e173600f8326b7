using System.Text.RegularExpressions;

namespace Varno.AssetBuilder;

/// <summary>All colours of an area, from two: that of its air and that of its stone. What a drawing names beside these is the theme's own: ink, edge, mend, moon.</summary>
internal sealed partial class StagePalette
{
    private const string Night = "#141A45", Shadow = "#3A2140";

    private readonly Dictionary<string, string> _colors;

    public StagePalette(string tint, string stone, (string Low, string High) light)
    {
        string cap = Mix(stone, tint, 0.2f), horizon = Mix(tint, light.Low, 0.42f), near = Mix(tint, Night, 0.55f), low = Mix(near, horizon, 0.45f);
        _colors = new()
        {
            ["night"] = Mix(light.High, tint, 0.06f), ["dusk"] = Mix(tint, light.High, 0.55f), ["haze"] = tint, ["horizon"] = horizon,
            ["far"] = Mix(tint, horizon, 0.32f), ["middle"] = Mix(tint, Night, 0.13f), ["near"] = near, ["low"] = low, ["pit"] = Mix("#0F1233", tint, 0.12f),
            ["brick"] = Mix("#28264F", tint, 0.16f), ["bricklight"] = Mix("#45427C", tint, 0.14f),
            ["glaze"] = Mix("#35406F", tint, 0.3f), ["glazelight"] = Mix("#5A6B9E", tint, 0.3f), ["glazedark"] = Mix("#1E2148", tint, 0.14f),
            ["clay"] = Mix("#7C3A45", tint, 0.08f), ["claylight"] = Mix("#A5565A", tint, 0.08f), ["iron"] = Mix("#352A52", tint, 0.1f),
            ["stone"] = cap, ["stoneb"] = Mix(cap, Shadow, 0.09f), ["stonec"] = Mix(cap, "#FFFFFF", 0.09f),
            ["front"] = Mix(cap, Shadow, 0.34f), ["frontb"] = Mix(cap, Shadow, 0.4f), ["frontc"] = Mix(cap, Shadow, 0.3f),
            ["prop"] = Mix("#2C5283", tint, 0.45f), ["proplight"] = Mix("#3D719C", tint, 0.45f), ["glass"] = Mix("#8FC9CF", tint, 0.3f), ["pale"] = Mix("#8FC3CF", tint, 0.3f),
            ["lit"] = Mix("#74AEBB", tint, 0.3f), ["shine"] = Mix("#9FE0E0", tint, 0.3f), ["moonfoot"] = Mix("#8FB0BD", tint, 0.3f),
        };
    }

    /// <summary>Fills in the colours that a drawing names.</summary>
    public string Paint(string svg) => ColorName().Replace(svg, m => _colors.GetValueOrDefault(m.Groups[1].Value, m.Value));

    private static string Mix(string from, string to, float part) => "#" + Color.Lerp(Color.Hex(from[1..]), Color.Hex(to[1..]), part).ToHex()[..6];

    [GeneratedRegex("@([a-z]+)")]
    private static partial Regex ColorName();
}
