using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Draws solids that move or act, each so that one sees what it does.</summary>
internal sealed class MoverPainter(PartSheet sheet)
{
    /// <summary>How thick the gold is with which something strikes.</summary>
    private const float Edge = 0.08f;
    /// <summary>How far the outlines and stones of a hole reach into its walls, its ceiling and its floor.</summary>
    private const float Beside = 0.1f, Above = 0.03f, Below = 0.5f;

    private readonly TileList _tiles = new(sheet, 96);

    /// <summary>Whether there is ground beside a piece that looks like it.</summary>
    public Func<int, int, bool> IsGround { get; init; } = (_, _) => false;
    /// <summary>From where to where the wall grows darker that a veil belongs to.</summary>
    public Func<int, int, (int Foot, int Top)?> Dark { get; init; } = (_, _) => null;

    /// <summary>Whether there is ground right above: nobody stands there, and a row of stones would look like a ledge.</summary>
    public Func<int, int, bool> IsBelowGround { get; init; } = (_, _) => false;

    /// <summary>The side to which a crusher strikes: 1 for the right, -1 for the left, 0 for down.</summary>
    public int Side { get; init; }

    /// <summary>Draws one piece; places count from a corner of its own.</summary>
    public TileList Paint(string kind, List<(int X, int Y)> piece, int left, int foot)
    {
        var mason = new Mason(_tiles) { First = left };
        HashSet<(int X, int Y)> cells = [.. piece.Select(c => (c.X - left, c.Y - foot))];
        if (kind == "mire")
        {
            foreach ((int x, int y) in cells) _tiles.Add(cells.Contains((x, y + 1)) ? "mire" : "mire_top", x, y, 1, 1, share: 0.5f);
            return _tiles;
        }
        if (kind == "curtain")
        {
            foreach ((int x, int y) in cells) _tiles.Add("curtain", x, y, 1, 1);
            return _tiles;
        }
        // Where a theme has pots, they are what breaks.
        if (kind == "breaks" && sheet.Has("pot"))
        {
            foreach ((int x, int y) in cells) _tiles.Add("pot", x, y, 1, 1);
            return _tiles;
        }
        if (kind == "drops" && sheet.Has("ball"))
        {
            Rect whole = Pieces.Around([.. cells]);
            _tiles.Add("ball", whole.X, whole.Y, whole.Width, whole.Height);
            return _tiles;
        }
        if (kind == "crumbles" && sheet.Has("floe"))
        {
            foreach ((int x, int y) in cells) _tiles.Add("floe", x, y + 0.6f, 1, 0.42f);
            return _tiles;
        }
        bool thin = StageMover.IsLedge(kind, piece);
        if (!thin)
        {
            string wall = kind switch { "door" => "bars", "belt" or "ice" or "veil" => "bricks", "crusher" or "hammer" => "smooth", _ => "red" };
            foreach ((int x, int y) in cells)
            {
                if (wall == "bars") _tiles.Add(wall, x, y, 1, 1);
                else mason.Wall(wall, x, y);
                if (!cells.Contains((x - 1, y)) && !IsGround(x - 1, y)) mason.Left(x, y, 1);
                if (!cells.Contains((x + 1, y)) && !IsGround(x + 1, y)) mason.Left(x + 1, y, 1);
                if (!cells.Contains((x, y - 1)) && kind != "veil") mason.Under(x, y, 1);
                if (kind == "breaks") _tiles.Add("split", x + 0.2f, y + 0.3f);
            }
            if (kind == "veil") Hide(cells, mason, wall);
        }
        foreach (var row in cells.Where(c => !cells.Contains((c.X, c.Y + 1))).GroupBy(c => c.Y).OrderBy(g => g.Key))
        {
            (int x, int end, float top) = (row.Min(c => c.X), row.Max(c => c.X) + 1, row.Key + 1);
            if (kind == "belt") continue;
            if (kind == "door") _tiles.Add("band", x, cells.Max(c => c.Y) / 2f + 0.35f, end - x, 0.3f);
            else if (kind is "crusher" or "hammer")
            {
                if (Side == 0) _tiles.Add("gold", x, cells.Min(c => c.Y), end - x, Edge);
                else _tiles.Add("gold", Side > 0 ? end - Edge : x, cells.Min(c => c.Y), Edge, top - cells.Min(c => c.Y));
                mason.Under(x, top, end - x);
            }
            // A crack is all that gives it away.
            else if (kind == "veil") _tiles.Add("golden_crack", (x + end - _tiles.SizeOf("golden_crack").X) / 2, top - 1.8f);
            else if (kind is "ice" or "fades" or "appears" or "vanishes")
                for (int i = x; i < end; i++) _tiles.Add("pane", i, top - 0.35f, 1, 0.42f);
            else
            {
                if (thin && sheet.Has("kite")) _tiles.Add("kite", (x + end - _tiles.SizeOf("kite").X) / 2, top - 0.3f - _tiles.SizeOf("kite").Y);
                else if (thin && (kind is "lift" or "path" or "ring" or "lane" or "sled" or "cart")) _tiles.Add("motor", (x + end - _tiles.SizeOf("motor").X) / 2, top - 0.34f - 0.72f);
                for (int i = x, from = x; i <= end; i++)
                {
                    if (i < end && !IsBelowGround(i, row.Key)) continue;
                    if (i > from) mason.Cap(from, i, top, thin, from > x ? RowEnd.Wall : RowEnd.Open, i < end ? RowEnd.Wall : RowEnd.Open);
                    from = i + 1;
                }
                if (kind is "falls" or "crumbles" or "drops")
                    for (int i = x; i < end; i++) _tiles.Add("split", i + 0.2f, top - 0.3f);
            }
        }
        return _tiles;
    }

    /// <summary>The edges of what is behind a veil would give it away.</summary>
    private void Hide(HashSet<(int X, int Y)> cells, Mason mason, string wall)
    {
        foreach (var column in cells.GroupBy(c => c.X))
        {
            (int x, int low, int top) = (column.Key, column.Min(c => c.Y), column.Max(c => c.Y) + 1);
            foreach ((int side, float from) in ((int, float)[])[(x - 1, x - Beside), (x + 1, x + 1)])
            {
                for (int y = low; y < top; y++)
                    if (IsInWall(side, y)) Cover(side, from, y, Beside, 1);
                if (IsInWall(side, low)) Cover(side, from, low - Below, Beside, Below);
            }
            mason.Patch(StoneAt(x, low - 1), x, low - Below, 1, Below);
            bool isBelowWall = IsInWall(x, top);
            if (isBelowWall) mason.Patch(wall, x, top, 1, Above);
            Shade(x, x, low - Below, 1, top - low + Below + (isBelowWall ? Above : 0));
        }

        // One may walk on what isn't.
        bool IsInWall(int x, int y) => !cells.Contains((x, y)) && IsGround(x, y) && (cells.Contains((x, y + 1)) || IsGround(x, y + 1));

        void Cover(int column, float x, float y, float width, float height)
        {
            mason.Patch(StoneAt(column, (int)MathF.Floor(y)), x, y, width, height);
            Shade(column, x, y, width, height);
        }

        string StoneAt(int x, int y) => Dark(x, y) is { } dark && y == dark.Foot + 1 ? "foot" : wall;

        void Shade(int column, float x, float y, float width, float height)
        {
            if (Dark(column, (int)MathF.Floor(y)) is { } dark) mason.Dark(x, width, y, y + height, dark);
        }
    }

    /// <summary>What runs on top of a belt, to the side to which it carries.</summary>
    public TileList Belt(List<(int X, int Y)> piece, bool toLeft)
    {
        (int left, int foot) = (piece.Min(c => c.X), piece.Min(c => c.Y));
        foreach ((int x, int y) in piece.Where(c => !piece.Contains((c.X, c.Y + 1))))
            _tiles.Add("belt", x - left, y - foot + 0.7f, 1, _tiles.SizeOf("belt").Y, from: toLeft ? 1 : 0, share: toLeft ? -0.5f : 0.5f);
        return _tiles;
    }

    /// <summary>A chain that ends so many units below its own place, and begins there or less than a unit above.</summary>
    public TileList Chain(float length)
    {
        for (float y = length; y > 0; y--) _tiles.Add("chain", -0.125f, -y, 0.25f, 1);
        return _tiles;
    }

    /// <summary>The gear in the middle of a wheel.</summary>
    public TileList Cog()
    {
        _tiles.Add("cog", -1, -1, 2, 2);
        return _tiles;
    }

    /// <summary>The rail below what goes to the side, also up or down a hill. Its way leads to the right.</summary>
    public TileList Rail(Vector2 way)
    {
        float slope = way.Y / way.X;
        for (int i = 0; i < way.X; i++)
        {
            float width = MathF.Min(1, way.X - i);
            _tiles.Add("rail", i, slope * i - 0.85f, width, 0.19f, slope * width, share: width);
        }
        return _tiles;
    }
}
