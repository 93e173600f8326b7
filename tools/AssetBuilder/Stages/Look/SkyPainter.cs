using System.Globalization;
using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Draws what lies behind a stage: sky, moon and three skylines, each slower than the one before it.</summary>
internal static class SkyPainter
{
    private const float Density = 48, Strip = 60, Wind = 0.15f, MistTop = 3.2f, Slim = 0.8f, HighestRise = 0.1f, DeepestFall = 0.5f, Slit = 0.2f, Seam = 0.04f;
    private const int BeforeGround = -1;
    /// <summary>The way of a landmark through the picture, to the left, and where it begins.</summary>
    private const float Crossing = 7.5f, Begins = 3.6f;
    private static readonly Vector2 MoonPace = new(0.035f, 0.02f);
    /// <summary>The drawings that every theme needs.</summary>
    public static readonly string[] Common = ["sky", "mist", "moon", "glowing", "halo", "cloud", "stars", "ink"];

    /// <summary>A skyline: how fast it goes by, and how high above the picture's lower edge its drawings stand, and how much they differ in size.</summary>
    private sealed record Layer(string Name, Vector2 Pace, float Foot, float Spread);

    private static readonly Layer[] Skylines = [new("far", new(0.1f, 0.04f), 2.3f, 0.3f), new("middle", new(0.22f, 0.07f), 2.3f, 0.3f), new("near", new(0.45f, 0.12f), 0, 0.14f), new("front", new(0.6f, 0.12f), 0, 0)];

    public static IEnumerable<string> Parts(StageTheme theme) => Common.Concat(theme.Rows.Where(r => !GroundPainter.Rows.Contains(r.Key)).SelectMany(r => r.Value.Drawings.Select(d => $"{r.Key}:{d}")))
        .Concat(theme.Motions.Select(m => m.Drawing).Append(theme.Landmark).Where(d => d.Length > 0).Select(d => "far:" + d));

    /// <summary>The nodes of the backdrop's template, the farthest first. The camera goes through all of the stage.</summary>
    public static IEnumerable<string> Nodes(StageTheme theme, PartSheet sheet, int seed, Rect stage)
    {
        float lowest = stage.Y, highest = stage.Y + stage.Height - StageContext.View.Y;
        // Roofs show up against the bright part of the sky only, so they hardly rise out of it in deep rooms, and streets high above them don't lose sight of them.
        float calm = MathF.Min(1, MathF.Min(HighestRise / MathF.Max(-lowest, 0), DeepestFall / MathF.Max(highest, 0)) / Skylines[^1].Pace.Y);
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
        string moonPlace = At(new(moonX, moonY));
        yield return Node(moon, order++, MoonPace, 0, "", moonPlace);

        TileList glowing = New();
        glowing.Add("glowing", -2 * size, -2 * size, 4 * size, 4 * size);
        yield return Node(glowing, order++, MoonPace, 0, "", moonPlace, "Glow");

        TileList clouds = New();
        for (float at = 0; at < Strip - 7; at += 7 + random.NextSingle() * 5) clouds.Add("cloud", at, 3.8f + random.NextSingle() * 4.6f, 2.5f + random.NextSingle() * 4.5f, 0.16f);
        yield return Node(clouds, order++, new(0.06f, 0.03f), Strip, stir: Drift(Strip, Wind));

        if (theme.Landmark.Length > 0)
        {
            Layer far = Skylines[0];
            var pace = new Vector2(Crossing / MathF.Max(Crossing, stage.Width - StageContext.View.X), far.Pace.Y);
            TileList mark = New();
            // High above the street one sees more of it than was drawn. The rest reaches up behind it, so that no line shows between them.
            mark.AddFoot("far:" + theme.Landmark, 0, Seam, Skylines[0].Foot * 2);
            mark.Add("far:" + theme.Landmark, 0, 0);
            var corner = new Vector2(Begins + (stage.X + StageContext.View.X / 2) * pace.X - mark.SizeOf("far:" + theme.Landmark).X / 2, far.Foot);
            yield return Node(mark, order++, pace, 0, "", At(corner));
            foreach (string moving in Moving(theme.Landmark, corner, 1, pace, 0)) yield return moving;
            order++;
        }
        foreach (Layer layer in Skylines)
        {
            if (!theme.Rows.TryGetValue(layer.Name, out StageRow? row)) continue;
            TileList line = New();
            List<(string Drawing, Vector2 At, float Size)> stand = [];
            float x = 0;
            while (x < Strip)
            {
                string part = $"{layer.Name}:{row.Drawings[random.Next(row.Drawings.Length)]}";
                float scale = 1 + (random.NextSingle() - 0.5f) * layer.Spread, width = line.SizeOf(part).X * scale * Slim;
                line.Add(part, x, layer.Foot, width, line.SizeOf(part).Y * scale);
                stand.Add((part[(layer.Name.Length + 1)..], new(x, layer.Foot), scale));
                float end = x + width;
                x += row.Least + random.NextSingle() * (row.Most - row.Least);
                // Through a slit between two walls the sky would show as a bright line. What lies at equal steps is one pattern, as water.
                if (row.Most > row.Least && MathF.Abs(x - end) < Slit) x = end - Slit;
            }
            Vector2 goes = layer.Pace * new Vector2(1, calm);
            yield return Node(line, order++, goes, x, stir: Drift(x, row.Runs));
            foreach (string moving in stand.SelectMany(s => Moving(s.Drawing, s.At, s.Size, goes, x))) yield return moving;
            order++;
        }
        TileList mist = New();
        mist.Add("mist", 0, -2, 4, MistTop + 2);
        yield return Node(mist, order, Vector2.Zero, 4);

        TileList dusk = New();
        dusk.Add("ink", 0, -0.1f, 4, 1.2f);
        yield return Node(dusk, BeforeGround, Vector2.Zero, 4, "fillsView=\"true\"", name: "Dusk");
        yield return "  <Moonlight/>";

        TileList New() => new(sheet, Density);

        // What moves on a drawing that stands there, before it.
        IEnumerable<string> Moving(string drawing, Vector2 corner, float size, Vector2 pace, float repeat)
        {
            foreach (StageMotion m in theme.Motions.Where(m => m.On == drawing))
                for (int i = 0; i < m.Count; i++)
                {
                    TileList tile = New();
                    Vector2 own = tile.SizeOf("far:" + m.Drawing) * size;
                    tile.Add("far:" + m.Drawing, -own.X / 2, -own.Y / 2, own.X, own.Y);
                    // Parts of one drawing keep step, copies of it don't.
                    float ahead = m.Time * ((repeat > 0 ? random.NextSingle() : 0) + i) / m.Count;
                    Vector2 at = corner + new Vector2(m.X * (repeat > 0 ? Slim : 1), theme.Drawings[drawing].Height - m.Y) / Density * size;
                    yield return Node(tile, order, pace, repeat, "", At(at), stir: Stir(m.How, m.Time, ahead));
                }
        }
    }

    /// <summary>A row that goes on by itself, so many units a second.</summary>
    private static string Drift(float row, float speed) => speed == 0 ? "" : Stir(string.Create(CultureInfo.InvariantCulture, $"goes=\"{MathF.CopySign(row, speed)} 0\""), row / MathF.Abs(speed));
    private static string Stir(string how, float time, float ahead = 0) => string.Create(CultureInfo.InvariantCulture, $"<Stir {how} in=\"{time:0.##}\" ahead=\"{ahead:0.##}\"/>");
    private static string At(Vector2 place) => string.Create(CultureInfo.InvariantCulture, $"{place.X:0.###} {place.Y:0.###} 0");

    private static string Node(TileList tiles, int order, Vector2 pace, float repeat, string more = "", string at = "0 0 0", string name = "", string stir = "") => string.Create(CultureInfo.InvariantCulture,
        $"""  <node{(name.Length > 0 ? $" name=\"{name}\"" : "")} at="{at}"><TileRenderer sprite="{tiles.Sheet}" pixelsPerUnit="{tiles.PixelsPerUnit}" sortingOrder="{order}" pace="{pace.X:0.####} {pace.Y:0.####}" repeat="{repeat}" {more} tiles="{tiles}"/>{stir}</node>""");
}
