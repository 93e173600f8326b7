namespace Varno.AssetBuilder;

/// <summary>Draws the ground of a part of a stage: bricks, cap stones, ledges, slopes, and what stands about.</summary>
internal sealed class GroundPainter
{
    /// <summary>The rows of a theme that stand on its ground, and in it.</summary>
    public static readonly string[] Rows = ["floor", "wall"];

    private const float CrackChance = 0.14f;
    private const int CracksApart = 8;
    /// <summary>How far below a floor there is something to see, how much lower it may be, how much wall there is around it, and how much of it the picture's lower edge may hide.</summary>
    private const float Below = 0.58f, Lower = 0.2f, Around = 0.4f, Hidden = 0.35f;
    /// <summary>In high walls there may be more of it each so many units farther down.</summary>
    private const int Storey = 3;
    /// <summary>How far walls go on beyond all rooms, and above a lower room beside theirs: whoever stands at such a wall sees both.</summary>
    private const int Shaken = 1, Seen = 8;

    private readonly StageGrid _grid;
    private readonly StageTheme _theme;
    private readonly TileList _tiles;
    private readonly Mason _mason;
    private readonly Random _random;
    private readonly Sights _sights;
    private readonly HashSet<(int X, int Y)> _taken = [];

    public GroundPainter(StageGrid grid, StageTheme theme, PartSheet sheet, int seed, Sights sights)
    {
        (_grid, _theme, _tiles, _random, _sights) = (grid, theme, new(sheet, 96), new(seed), sights);
        _mason = new(_tiles);
    }

    /// <summary>Draws some columns of a room.</summary>
    public TileList Paint(StageRoom room, int from, int to)
    {
        foreach ((int x, int end, int y) in Runs(room, from, to, Capped)) Props(x, end, y + 1);
        foreach ((int x, int y) in Cells(room, from, to))
            if (StageGrid.IsSlope(_grid[x, y])) _mason.Wall("bricks", x, _grid[x, y] == StageGrid.Up ? y - 1 : y, _grid[x, y] == StageGrid.Up ? 1 : -1);
        foreach ((int x, int y) in Cells(room, from, to))
        {
            if (!IsWall(x, y)) continue;
            string part = _grid[x, y] == StageGrid.Smooth ? "smooth" : IsFoot(x, y) ? "foot" : "bricks";
            (int left, int right) = Shown(room, x, x + 1, y);
            for (int at = left; at < right; at++)
            {
                _mason.Wall(part, at, y);
                if (_grid[x, y - 1] == '\0') _mason.Wall(part, at, y - 1);
                if (at != x && IsOpen(at, y - 1)) _mason.Under(at, y, 1);
            }
        }
        foreach ((int x, int end, int y) in Runs(room, from, to, (x, y) => Capped(x, y) || (y == room.Top - 1 && IsWall(x, y)))) InWalls(room, x, end, y + 1);
        for (int x = from; x < to; x++) Shade(room, x);
        foreach ((int x, int y) in Cells(room, from, to))
        {
            if (!IsWall(x, y)) continue;
            if (IsOpen(x - 1, y)) _mason.Left(x, y, 1);
            if (IsOpen(x + 1, y)) _mason.Left(x + 1, y, 1);
            if (IsOpen(x, y - 1)) _mason.Under(x, y, 1);
            if (_grid[x, y] != StageGrid.Brick || !Capped(x, y + 1) || !IsWall(x + 1, y) || _taken.Contains((x, y)) || _random.NextSingle() >= CrackChance) continue;
            _tiles.Add("crack", x + 0.3f, y - 0.3f);
            for (int i = 1; i < CracksApart; i++) _taken.Add((x + i, y));
        }
        // A shade, or a stone that juts out, would tell where a veil hides a floor.
        foreach ((int x, int end, int y) in Runs(room, from, to, (x, y) => Capped(x, y) && !_grid.IsVeiled(x, y + 1)))
        {
            (int left, int right) = Shown(room, x, end, y);
            _mason.Cap(left, right, y + 1, thin: false, EndOf(left - 1, y), EndOf(right, y));
        }
        foreach ((int x, int end, int y) in Runs(room, from, to, (x, y) => Capped(x, y) && _grid.IsVeiled(x, y + 1))) _mason.Cap(x, end, y + 1, thin: false, Flush(EndOf(x - 1, y)), Flush(EndOf(end, y)), shades: false);
        foreach ((int x, int end, int y) in Runs(room, from, to, Ends)) Roof(room, x, end, y + 1);
        foreach ((int x, int y) in Cells(room, from, to))
            if (StageGrid.IsSlope(_grid[x, y])) _mason.Cap(x, x + 1, _grid[x, y] == StageGrid.Up ? y : y + 1, thin: false, RowEnd.GoesOn, RowEnd.GoesOn, _grid[x, y] == StageGrid.Up ? 1 : -1);
        foreach ((int x, int end, int y) in Runs(room, from, to, (x, y) => _grid[x, y] == StageGrid.Ledge)) _mason.Ledge(x, end, y + 1, LedgeEndOf(x - 1, y), LedgeEndOf(end, y));
        return _tiles;
    }

    /// <summary>The camera may shake: nothing ends where the picture does, so ground goes on a little beyond all rooms.</summary>
    private (int Left, int Right) Shown(StageRoom room, int x, int end, int y)
    {
        return (x - Beyond(x - 1, -1), end + Beyond(end, 1));

        int Beyond(int column, int way)
        {
            int most = _grid[column, room.Y] == '\0' ? Shaken : Seen, count = 0;
            while (count < most && _grid[column + count * way, y] == '\0' && _grid[column + count * way, y + 1] == '\0') count++;
            return count;
        }
    }

    private bool IsWall(int x, int y) => StageGrid.IsSolid(_grid[x, y]);
    /// <summary>The lowest row of the picture bears what stands on it.</summary>
    private bool IsFoot(int x, int y) => _grid.IsLowest(x, y) && (IsWall(x, y + 1) || _grid.IsVeiled(x, y + 1));
    private bool IsOpen(int x, int y) => _grid[x, y] is StageGrid.Air or StageGrid.Ledge;
    /// <summary>One walks on it.</summary>
    private bool Capped(int x, int y) => IsWall(x, y) && IsOpen(x, y + 1);
    /// <summary>No room is above that wall.</summary>
    private bool Ends(int x, int y) => IsWall(x, y) && _grid[x, y + 1] == '\0';
    private RowEnd RoofEndOf(int x, int y) => Ends(x, y - 1) ? RowEnd.GoesOn : IsWall(x, y) ? RowEnd.Wall : RowEnd.Open;
    private RowEnd EndOf(int x, int y) => Capped(x, y) ? RowEnd.GoesOn : StageGrid.IsSlope(_grid[x, y + 1]) ? RowEnd.Slope : IsOpen(x, y) ? RowEnd.Open : RowEnd.Wall;
    private static RowEnd Flush(RowEnd end) => end == RowEnd.Open ? RowEnd.Wall : end;
    private RowEnd LedgeEndOf(int x, int y) => _grid[x, y] switch { StageGrid.Ledge => RowEnd.GoesOn, StageGrid.Air => RowEnd.Open, _ => RowEnd.Wall };

    private static IEnumerable<(int X, int Y)> Cells(StageRoom room, int from, int to)
    {
        for (int y = room.Y; y < room.Top; y++)
            for (int x = from; x < to; x++) yield return (x, y);
    }

    private static IEnumerable<(int X, int End, int Y)> Runs(StageRoom room, int from, int to, Func<int, int, bool> holds)
    {
        for (int y = room.Y; y < room.Top; y++)
            for (int x = from; x < to; x++)
            {
                int end = x;
                while (end < to && holds(end, y)) end++;
                if (end > x) yield return (x, end, y);
                x = end;
            }
    }

    /// <summary>Walls and ceilings that reach the upper edge of the highest room end above it: in a window higher than most one would see them cut off in the air.</summary>
    private void Roof(StageRoom room, int x, int end, int y)
    {
        (int left, int right) = Shown(room, x, end, y - 1);
        for (int at = left; at < right; at++) _mason.Wall(_grid[Math.Clamp(at, x, end - 1), y - 1] == StageGrid.Smooth ? "smooth" : "bricks", at, y);
        RowEnd before = RoofEndOf(left - 1, y), after = RoofEndOf(right, y);
        if (before == RowEnd.Open) _mason.Left(left, y, 1);
        if (after == RowEnd.Open) _mason.Left(right, y, 1);
        _mason.Cap(left, right, y + 1, thin: false, before, after);
    }

    /// <summary>Walls that reach down to the room's lower edge grow darker on the way. What a veil hides doesn't.</summary>
    private void Shade(StageRoom room, int x)
    {
        if (_grid.Dark(x, room.Y) is not { } wall) return;
        int from = _grid[x, wall.Foot] == '\0' ? wall.Foot : room.Y;
        for (int y = room.Y; y <= wall.Top; y++)
        {
            if (y < wall.Top && !_grid.IsVeiled(x, y)) continue;
            (int left, int right) = Shown(room, x, x + 1, room.Y);
            if (y > from) _mason.Dark(left, right - left, from, y, wall);
            from = y + 1;
        }
    }

    /// <summary>Quiet things stand on long floors, a few units apart.</summary>
    private void Props(int x, int end, int height)
    {
        if (!_theme.Rows.TryGetValue("floor", out StageRow? row)) return;
        for (float at = x + Gap() / 2; at < end;)
        {
            string part = row.Drawings[_random.Next(row.Drawings.Length)];
            (float width, float tall) = (_tiles.SizeOf(part).X, _tiles.SizeOf(part).Y);
            bool room = at + width < end && Enumerable.Range((int)at, (int)MathF.Ceiling(width) + 1).All(c => Enumerable.Range(height, (int)MathF.Ceiling(tall)).All(r => _grid[c, r] == StageGrid.Air));
            if (room) _tiles.Add(part, at, height + 0.22f);
            at += room ? width + Gap() : 1;
        }

        float Gap() => row.Least + _random.NextSingle() * (row.Most - row.Least);
    }

    /// <summary>In walls there is something to see now and then.</summary>
    private void InWalls(StageRoom room, int x, int end, int height)
    {
        for (; height > room.Y; height -= Storey)
            for (float at = x + _random.NextSingle() * (end - x) / 2; at < end; at++)
            {
                float top = height - Below - _random.NextSingle() * Lower;
                if (_sights.Next(_random, d => new(at, top - _tiles.SizeOf(d).Y, _tiles.SizeOf(d).X, _tiles.SizeOf(d).Y), b => HasRoom(room, b, end)) is not { } sight) continue;
                _taken.UnionWith(CellsAround(sight.Box));
                _tiles.Add(sight.Drawing, sight.Box.X, sight.Box.Y);
            }
    }

    /// <summary>Nothing comes near the edge of a wall. Only the picture's lower edge may hide a little of it.</summary>
    private bool HasRoom(StageRoom room, Rect box, int end) =>
        box.Right < end && box.Y > room.Y - Hidden && CellsAround(box).All(c => _grid[c.X, c.Y] == (c.Y < room.Y ? '\0' : StageGrid.Brick));

    private static IEnumerable<(int X, int Y)> CellsAround(Rect box)
    {
        for (int x = (int)MathF.Floor(box.X - Around); x < box.Right + Around; x++)
            for (int y = (int)MathF.Floor(box.Y - Around); y < box.Top; y++) yield return (x, y);
    }
}
