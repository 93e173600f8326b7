using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>What stops a hero in a stage, what he stands on, and what carries him.</summary>
internal sealed class WalkMap
{
    private const int LongestFall = 20, OpenSky = 4, WheelStops = 32;

    private readonly HashSet<(int X, int Y)> _solid = [], _smooth = [], _ledges = [], _slopes = [], _inside = [];
    private readonly Dictionary<int, (int Bottom, int Top)> _columns = [];

    /// <summary>Takes all shut doors away, or none; with or without the floors that fall.</summary>
    public WalkMap(StagePlan plan, IEnumerable<(StageRoom Room, StageMover Mover)> movers, bool openDoors = true, bool floors = true)
    {
        foreach (StageRoom room in plan.Rooms)
        {
            for (int x = room.X; x < room.Right; x++)
            {
                (int bottom, int top) = _columns.GetValueOrDefault(x, (room.Y, room.Top));
                _columns[x] = (Math.Min(bottom, room.Y), Math.Max(top, room.Top));
                for (int y = room.Y; y < room.Top; y++) _inside.Add((x, y));
            }
            foreach ((int x, int y, char c) in room.Cells)
            {
                if (StageGrid.IsSolid(c)) _solid.Add((x, y));
                if (c == StageGrid.Smooth) _smooth.Add((x, y));
                if (c == StageGrid.Ledge || StageGrid.IsSlope(c)) _ledges.Add((x, y));
                if (StageGrid.IsSlope(c)) _slopes.Add((x, y));
            }
        }
        var crushers = new List<(StageRoom Room, List<(int X, int Y)> Piece)>();
        foreach ((StageRoom room, StageMover mover) in movers)
            switch (mover.Kind)
            {
                case "door":
                    if (!openDoors) Wall(mover.Cells);
                    break;
                case "belt": Wall(mover.Cells); break;
                case "crusher":
                    Wall(mover.Cells);
                    foreach (List<(int X, int Y)> piece in mover.All) crushers.Add((room, piece));
                    break;
                case "falls" or "breaks":
                    if (floors) _ledges.UnionWith(Tops(mover.Cells));
                    if (mover.Kind == "breaks" && !openDoors) Wall(mover.Cells);
                    break;
                case "wheel":
                    Vector2 hub = mover.Middle;
                    foreach (List<(int X, int Y)> piece in mover.All) Carry(Tops(piece), Around(piece, hub), back: false);
                    break;
                default: Carry(Tops(mover.Cells), Along(mover.Way)); break;
            }
        foreach ((StageRoom room, List<(int X, int Y)> piece) in crushers) Lower(room, piece);
    }

    /// <summary>From a place on something that moves to those where it carries whoever stands there.</summary>
    public Dictionary<(int X, int Y), HashSet<(int X, int Y)>> Rides { get; } = [];
    /// <summary>Where a crusher meets no floor.</summary>
    public List<(StageRoom Room, int X, int Y)> Bottomless { get; } = [];

    public int Left => _columns.Keys.Min();
    public int Right => _columns.Keys.Max() + 1;
    public int Bottom => _columns.Values.Min(c => c.Bottom);
    public int Top => _columns.Values.Max(c => c.Top);

    public bool IsSolid(int x, int y) => _solid.Contains((x, y));
    public bool IsSmooth(int x, int y) => _smooth.Contains((x, y));
    public bool IsLedge(int x, int y) => _ledges.Contains((x, y));
    public bool IsSlope(int x, int y) => _slopes.Contains((x, y));
    public bool Stands(int x, int y) => _solid.Contains((x, y - 1)) || _ledges.Contains((x, y - 1));

    /// <summary>The places right above all that can be stood on.</summary>
    public IEnumerable<(int X, int Y)> Floors => _solid.Concat(_ledges).Select(c => (c.X, c.Y + 1)).Where(_inside.Contains).Distinct();

    /// <summary>Nobody gets through a solid, nor out of the stage but by falling or by a jump over its top.</summary>
    public bool Blocks(int x, int y)
    {
        if (_solid.Contains((x, y))) return true;
        if (_inside.Contains((x, y))) return false;
        return !_columns.TryGetValue(x, out var c) || y >= c.Bottom && y < c.Top || y >= c.Top + OpenSky;
    }

    /// <summary>The place on the floor below another one.</summary>
    public (int X, int Y) Under(int x, int y)
    {
        while (!Stands(x, y) && y > Bottom) y--;
        return (x, y);
    }

    /// <summary>All steps of a way, a unit each.</summary>
    public static List<(int X, int Y)> Along(Vector2[] way)
    {
        List<(int X, int Y)> steps = [(0, 0)];
        Vector2 from = default;
        foreach (Vector2 to in way)
        {
            int count = (int)MathF.Ceiling(MathF.Max(MathF.Abs(to.X - from.X), MathF.Abs(to.Y - from.Y)));
            for (int i = 1; i <= count; i++)
            {
                Vector2 at = Vector2.Lerp(from, to, i / (float)count);
                steps.Add(((int)MathF.Round(at.X), (int)MathF.Round(at.Y)));
            }
            from = to;
        }
        return steps;
    }

    private static IEnumerable<(int X, int Y)> Tops(List<(int X, int Y)> cells) => cells.Where(c => !cells.Contains((c.X, c.Y + 1)));

    /// <summary>All places of a platform, in the order in which its wheel brings it there.</summary>
    private static List<(int X, int Y)> Around(List<(int X, int Y)> piece, Vector2 hub)
    {
        Vector2 middle = new((float)piece.Average(c => c.X + 0.5), (float)piece.Average(c => c.Y + 0.5)), arm = middle - hub;
        var steps = new List<(int X, int Y)>();
        for (int i = 0; i <= WheelStops; i++)
        {
            (float sin, float cos) = MathF.SinCos(-i * MathF.Tau / WheelStops);
            steps.Add(((int)MathF.Round(hub.X + arm.X * cos - arm.Y * sin - middle.X), (int)MathF.Round(hub.Y + arm.X * sin + arm.Y * cos - middle.Y)));
        }
        return steps;
    }

    private void Wall(List<(int X, int Y)> cells)
    {
        _solid.UnionWith(cells);
        _smooth.UnionWith(cells);
    }

    private void Carry(IEnumerable<(int X, int Y)> tops, List<(int X, int Y)> steps, bool back = true)
    {
        foreach ((int x, int y) in tops)
            for (int i = 0; i < steps.Count; i++)
            {
                _ledges.Add((x + steps[i].X, y + steps[i].Y));
                // Nobody is carried into a wall.
                for (int j = back ? Math.Max(0, i - 1) : i; j <= Math.Min(steps.Count - 1, i + 1); j++)
                    if (!_solid.Contains((x + steps[j].X, y + steps[j].Y + 1))) Ride(x, y, steps[i], steps[j]);
            }
    }

    private void Ride(int x, int y, (int X, int Y) from, (int X, int Y) to)
    {
        (int, int) at = (x + from.X, y + from.Y + 1);
        if (!Rides.TryGetValue(at, out HashSet<(int X, int Y)>? ways)) Rides[at] = ways = [];
        ways.Add((x + to.X, y + to.Y + 1));
    }

    /// <summary>A crusher falls as far as it can, and on its way back it carries up whoever stands on it.</summary>
    private void Lower(StageRoom room, List<(int X, int Y)> piece)
    {
        int fall = 0;
        while (fall < LongestFall && piece.All(c => !_solid.Contains((c.X, c.Y - fall - 1)) || piece.Contains((c.X, c.Y - fall - 1)))) fall++;
        if (fall == LongestFall)
        {
            Bottomless.Add((room, piece[0].X, piece[0].Y));
            return;
        }
        foreach ((int x, int y) in piece.Where(c => c.Y == piece.Max(p => p.Y)))
            for (int i = 0; i <= fall; i++)
            {
                if (i > 0) _ledges.Add((x, y - i));
                foreach (int j in new[] { i - 1, i + 1 })
                    if (j >= 0 && j <= fall) Ride(x, y, (0, -i), (0, -j));
            }
    }
}
