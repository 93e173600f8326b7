using System.Globalization;
using System.Text;

namespace Varno.AssetBuilder;

/// <summary>Writes the templates that only one stage has: its ground, its backdrop, its moving solids.</summary>
internal sealed class StageTemplates(Build build, string stage, string file)
{
    private const float LedgeDepth = 0.35f;

    private int _count;

    public string Bundle { get; } = "prefab/stage/" + stage;

    /// <summary>A template of these lines; gives its name.</summary>
    public string Add(string kind, IEnumerable<string> lines)
    {
        string name = $"{stage}_{kind}{_count++}";
        build.Add(Bundle, name, "template", name + ".template", Encoding.UTF8.GetBytes($"<!-- {file} -->\n<template>\n{string.Join('\n', lines)}\n</template>\n"));
        return name;
    }

    public static string Tiles(TileList tiles, int order, string more = "") =>
        string.Create(CultureInfo.InvariantCulture, $"""  <TileRenderer sprite="{tiles.Sheet}" pixelsPerUnit="{tiles.PixelsPerUnit}" sortingOrder="{order}" {more}tiles="{tiles}"/>""");

    /// <summary>A round place where darkness ends.</summary>
    public static string Light(float x, float y, float radius) => string.Create(CultureInfo.InvariantCulture, $"<node at=\"{x} {y} 0\"><SpriteMask Radius=\"{radius}\"/></node>");

    /// <summary>A node on one layer with as few boxes as cover all cells; none for no cells.</summary>
    public static IEnumerable<string> Node(string layer, IEnumerable<(int X, int Y)> cells, bool thin = false)
    {
        string boxes = Boxes(cells, thin);
        return boxes.Length == 0 ? [] : [$"  <node layer=\"{layer}\">{boxes}</node>"];
    }

    /// <param name="slack">How much narrower they are, so that they get past walls.</param>
    public static string Boxes(IEnumerable<(int X, int Y)> cells, bool thin, float slack = 0) => string.Concat(Merge(cells, thin).Select(b =>
        string.Create(CultureInfo.InvariantCulture, $"<BoxCollider2D offset=\"{b.X + b.Width / 2} {b.Y + b.Height / 2}\" size=\"{b.Width - slack} {b.Height}\"/>")));

    /// <summary>A slope of so many columns; its upper side is the way.</summary>
    public static string Slope(int x, int y, int length, bool up)
    {
        const float Depth = 0.7f;
        float half = length / 2f, side = Depth / 2 * 0.70710678f;
        return string.Create(CultureInfo.InvariantCulture, $"""  <node layer="Block" at="{x + half + (up ? side : -side):0.####} {y + half - side:0.####} 0" turn="0 0 {(up ? 45 : -45)}"><BoxCollider2D size="{length * 1.41421356f:0.####} {Depth}"/></node>""");
    }

    private static IEnumerable<Rect> Merge(IEnumerable<(int X, int Y)> cells, bool thin)
    {
        HashSet<(int X, int Y)> left = [.. cells];
        foreach ((int x, int y) in left.OrderBy(c => c.Y).ThenBy(c => c.X).ToArray())
        {
            if (!left.Contains((x, y))) continue;
            int end = x, top = y + 1;
            while (left.Contains((end, y))) end++;
            while (!thin && Enumerable.Range(x, end - x).All(c => left.Contains((c, top))) && !left.Contains((x - 1, top)) && !left.Contains((end, top))) top++;
            for (int cx = x; cx < end; cx++)
                for (int cy = y; cy < top; cy++) left.Remove((cx, cy));
            yield return thin ? new(x, y + 1 - LedgeDepth, end - x, LedgeDepth) : new(x, y, end - x, top - y);
        }
    }
}
