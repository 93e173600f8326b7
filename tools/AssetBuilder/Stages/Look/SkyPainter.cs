using System.Globalization;
using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Draws what lies behind a stage: sky, moon and three skylines, each slower than the one before it.</summary>
internal static class SkyPainter
{
    private const float Density = 48, Strip = 60, MistTop = 3.2f, Slim = 0.8f, HighestRise = 0.1f;
    private const int BeforeGround = -1;
    private static readonly Vector2 MoonPace = new(0.035f, 0.02f);
    /// <summary>The drawings that every theme needs.</summary>
    public static readonly string[] Common = ["sky", "mist", "moon", "glowing", "halo", "cloud", "stars", "ink"];

    /// <summary>A skyline: how fast it goes by, and how high above the picture's lower edge its drawings stand, and how much they differ in size.</summary>
    private sealed record Layer(string Name, Vector2 Pace, float Foot, float Spread);

    private static readonly Layer[] Skylines = [new("far", new(0.1f, 0.04f), 2.3f, 0.3f), new("middle", new(0.22f, 0.07f), 2.3f, 0.3f), new("near", new(0.45f, 0.12f), 0, 0.14f)];

    public static IEnumerable<string> Parts(StageTheme theme) => Common.Concat(theme.Rows.Where(r => r.Key != "floor").SelectMany(r => r.Value.Drawings.Select(d => $"{r.Key}:{d}")));

    /// <summary>The nodes of the backdrop's template, the farthest first. The camera goes down as far as the lowest room.</summary>
    public static IEnumerable<string> Nodes(StageTheme theme, PartSheet sheet, int seed, float lowest)
    {
        // Roofs show up against the bright part of the sky only, so they hardly rise out of it in deep rooms.
        float calm = lowest < 0 ? MathF.Min(1, HighestRise / (-lowest * Skylines[^1].Pace.Y)) : 1;
        var random = new Random(seed);
        int order = -90;
        TileList sky = New();
        // Only the part of the sky that reaches from roofs to stars.
        sky.Add("sky", 0, -0.31f, 4, 1.53f);
        yield return Node(sky, order++, Vector2.Zero, 4, "fillsView=\"true\"");

        TileList stars = New();
        for (int i = 0; i < 8; i++) stars.Add("stars", i * 5, 5.2f + random.NextSingle());
        yield return Node(stars, order++, new(0.02f, 0.01f), 40);

        TileList moon = New();
        (float size, float moonX, float moonY) = theme.Moon;
        moon.Add("halo", -4.4f * size, -4.4f * size, 8.8f * size, 8.8f * size);
        moon.Add("moon", -2 * size, -2 * size, 4 * size, 4 * size);
        string place = string.Create(CultureInfo.InvariantCulture, $"{moonX} {moonY} 0");
        yield return Node(moon, order++, MoonPace, 0, "", place);

        TileList glowing = New();
        glowing.Add("glowing", -2 * size, -2 * size, 4 * size, 4 * size);
        yield return Node(glowing, order++, MoonPace, 0, "", place, "Glow");

        TileList clouds = New();
        for (float at = 0; at < Strip - 7; at += 7 + random.NextSingle() * 5) clouds.Add("cloud", at, 3.8f + random.NextSingle() * 4.6f, 2.5f + random.NextSingle() * 4.5f, 0.16f);
        yield return Node(clouds, order++, new(0.06f, 0.03f), Strip);

        foreach (Layer layer in Skylines)
        {
            if (!theme.Rows.TryGetValue(layer.Name, out StageRow? row)) continue;
            TileList line = New();
            float x = 0;
            while (x < Strip)
            {
                string part = $"{layer.Name}:{row.Drawings[random.Next(row.Drawings.Length)]}";
                float scale = 1 + (random.NextSingle() - 0.5f) * layer.Spread, width = line.SizeOf(part).X * scale * Slim;
                line.Add(part, x, layer.Foot, width, line.SizeOf(part).Y * scale);
                x += row.Least + random.NextSingle() * (row.Most - row.Least);
            }
            yield return Node(line, order++, layer.Pace * new Vector2(1, calm), x);
        }
        TileList mist = New();
        mist.Add("mist", 0, -2, 4, MistTop + 2);
        yield return Node(mist, order, Vector2.Zero, 4);

        TileList dusk = New();
        dusk.Add("ink", 0, -0.1f, 4, 1.2f);
        yield return Node(dusk, BeforeGround, Vector2.Zero, 4, "fillsView=\"true\"", name: "Dusk");
        yield return "  <Moonlight/>";

        TileList New() => new(sheet, Density);
    }

    private static string Node(TileList tiles, int order, Vector2 pace, float repeat, string more = "", string at = "0 0 0", string name = "") => string.Create(CultureInfo.InvariantCulture,
        $"""  <node{(name.Length > 0 ? $" name=\"{name}\"" : "")} at="{at}"><TileRenderer sprite="{tiles.Sheet}" pixelsPerUnit="{tiles.PixelsPerUnit}" sortingOrder="{order}" pace="{pace.X} {pace.Y}" repeat="{repeat}" {more} tiles="{tiles}"/></node>""");
}
