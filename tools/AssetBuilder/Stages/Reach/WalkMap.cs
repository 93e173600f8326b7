using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>What stops a hero in a stage, what he stands on, and what carries him.</summary>
internal sealed class WalkMap
{
    private const int LongestFall = 20, OpenSky = 4, WheelStops = 32;
    /// <summary>The ride that flies; its deck is three columns wide, and two rows high with whoever stands on it.</summary>
    private const string Ferry = "tray_ferry";

    private readonly HashSet<(int X, int Y)> _solid = [], _smooth = [], _ledges = [], _slopes = [], _inside = [], _flown = [], _taken = [], _rafts = [];
    private readonly Dictionary<(int X, int Y), int> _gates = [];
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
        HashSet<(int X, int Y)> ground = [.. _solid, .. _ledges];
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
                case "ring":
                    foreach (List<(int X, int Y)> piece in mover.All) Carry(Tops(piece), Round(piece, mover.Marks), back: false);
                    break;
                case "lane": Carry(Tops(mover.Cells), Along(mover.Marks), back: false); break;
                case "swing":
                    foreach (List<(int X, int Y)> piece in mover.All) Carry(Tops(piece), Around(piece, mover.Marks[0], mover.Order.Line.Get(3)));
                    break;
                case "fades" or "crumbles" or "cart": _ledges.UnionWith(Tops(mover.Cells)); break;
                case "appears" or "bridge":
                    if (openDoors) _ledges.UnionWith(Tops(mover.Cells));
                    break;
                case "vanishes" or "curtain":
                    if (!openDoors && !mover.Order.Line.Has("open") && !mover.Order.Line.Has("thin")) Wall(mover.Cells);
                    break;
                case "ice": Wall(mover.Cells); break;
                case "veil" or "drops" or "hammer" or "mire": break;
                default: Carry(Tops(mover.Cells), Along(mover.Way)); break;
            }
        foreach ((StageRoom room, List<(int X, int Y)> piece) in crushers) Lower(room, piece);
        foreach (StageRoom room in plan.Rooms)
            foreach (StageOrder order in room.Orders.Values)
            {
                if (order.Kind == "leads" && room.Find(order.Letter) is { } pipe && order.Line[2] is [var goal] && room.Find(goal) is { } end) Link(Under(pipe.X, pipe.Y), Under(end.X, end.Y));
                if (order.Kind == "wind" && order.Line.Has("up")) Winds.AddRange(room.Cells.Where(c => c.Letter == order.Letter).Select(c => (EventWriter.Area(order.Line, (c.X, c.Y)), order.Line.Get(3))));
                if (order.Kind is "pit" or "gate" or "returns" && room.Find(order.Letter) is not null) Enclose(room, order);
                if (order.Kind == "ride" && order.Line[2] == Ferry && room.Find(order.Letter) is { } dock) Fly(dock, ground);
            }
        foreach (StageRoom room in plan.Rooms)
            foreach (StageOrder order in room.Orders.Values)
                if (order.Kind == "script" && order.Steps.Exists(static step => step.Has("UnRide")) && room.Find(order.Letter) is { } quay) Land(quay);
    }

    /// <summary>From a place on something that moves to those where it carries whoever stands there.</summary>
    public Dictionary<(int X, int Y), HashSet<(int X, int Y)>> Rides { get; } = [];
    /// <summary>Where a crusher meets no floor.</summary>
    public List<(StageRoom Room, int X, int Y)> Bottomless { get; } = [];

    /// <summary>Where wind from below lifts heroes, and how fast.</summary>
    public List<(Rect Area, float Lift)> Winds { get; } = [];

    public int Left => _columns.Keys.Min();
    public int Right => _columns.Keys.Max() + 1;
    public int Bottom => _columns.Values.Min(c => c.Bottom);
    public int Top => _columns.Values.Max(c => c.Top);

    /// <summary>The lower end of the picture in that column.</summary>
    public int BottomAt(int x) => _columns.TryGetValue(x, out var column) ? column.Bottom : Bottom;

    public bool IsSolid(int x, int y) => _solid.Contains((x, y));
    public bool IsSmooth(int x, int y) => _smooth.Contains((x, y));
    public bool IsLedge(int x, int y) => _ledges.Contains((x, y));
    public bool IsSlope(int x, int y) => _slopes.Contains((x, y));
    public bool Stands(int x, int y) => _solid.Contains((x, y - 1)) || _ledges.Contains((x, y - 1));

    /// <summary>The places right above all that can be stood on.</summary>
    public IEnumerable<(int X, int Y)> Floors => _solid.Concat(_ledges).Select(c => (c.X, c.Y + 1)).Where(_inside.Contains).Distinct();

    /// <summary>He is on the ferry there, and can't get off.</summary>
    public bool IsFlown(int x, int y) => _flown.Contains((x, y));

    /// <summary>Somebody takes him back from there.</summary>
    public bool IsTaken(int x, int y) => _taken.Contains((x, y));

    /// <summary>A gate that lets nobody through to that side.</summary>
    public bool IsShut(int x, int y, int side) => _gates.GetValueOrDefault((x, y)) == -side;
    public bool HasGates => _gates.Count > 0;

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
        while (!Stands(x, y) && !IsFlown(x, y) && y > Bottom) y--;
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
    private static List<(int X, int Y)> Around(List<(int X, int Y)> piece, Vector2 hub, float most = 0)
    {
        Vector2 middle = new((float)piece.Average(c => c.X + 0.5), (float)piece.Average(c => c.Y + 0.5)), arm = middle - hub;
        var steps = new List<(int X, int Y)>();
        for (int i = 0; i <= WheelStops; i++)
        {
            // A swing goes from one side to the other, a wheel all the way.
            (float sin, float cos) = MathF.SinCos(most == 0 ? -i * MathF.Tau / WheelStops : (2f * i / WheelStops - 1) * most * MathF.PI / 180);
            steps.Add(((int)MathF.Round(hub.X + arm.X * cos - arm.Y * sin - middle.X), (int)MathF.Round(hub.Y + arm.X * sin + arm.Y * cos - middle.Y)));
        }
        return steps;
    }

    /// <summary>All places of a platform on its closed way, from where it is drawn.</summary>
    private static List<(int X, int Y)> Round(List<(int X, int Y)> piece, Vector2[] corners)
    {
        Vector2 middle = new((float)piece.Average(c => c.X + 0.5), (float)piece.Average(c => c.Y + 0.5));
        List<(int X, int Y)> all = Along([.. corners.Skip(1).Append(corners[0]).Select(c => c - corners[0])]);
        int first = Enumerable.Range(0, all.Count).MinBy(i => Vector2.Distance(corners[0] + new Vector2(all[i].X, all[i].Y), middle));
        return [.. all.Skip(first).Concat(all.Take(first + 1)).Select(s => (s.X - all[first].X, s.Y - all[first].Y))];
    }

    /// <summary>Everywhere that the ferry gets to from its dock. Low above a floor it counts as standing there, so it stays higher.</summary>
    private void Fly((int X, int Y) dock, HashSet<(int X, int Y)> ground)
    {
        for (int i = -1; i <= 1; i++) _ledges.Add((dock.X + i, dock.Y - 1));
        var todo = new Stack<(int X, int Y)>([dock]);
        while (todo.TryPop(out (int X, int Y) at))
            foreach ((int x, int y) in new[] { (at.X, at.Y + 1), (at.X, at.Y - 1), (at.X - 1, at.Y), (at.X + 1, at.Y) })
            {
                if (y <= dock.Y && x == dock.X || ground.Contains((x, y - 1)) || _rafts.Contains((x, y)) || !_inside.Contains((x, y)) || !HasRoom(x, y)) continue;
                if (!Rides.TryGetValue(at, out HashSet<(int X, int Y)>? ways)) Rides[at] = ways = [];
                ways.Add((x, y));
                if (_flown.Add((x, y))) todo.Push((x, y));
            }

        bool HasRoom(int x, int y) => Enumerable.Range(x - 1, 3).All(c => !Blocks(c, y) && !Blocks(c, y + 1));
    }

    /// <summary>Whoever flies there gets off, onto the floor below.</summary>
    private void Land((int X, int Y) quay)
    {
        for (int y = quay.Y + 1; !Blocks(quay.X, y); y++)
            if (IsFlown(quay.X, y)) Link((quay.X, y), quay);
    }

    /// <summary>Gates let through to one side. Pits and wrong doors bring back whoever stands in them, those for foes alone nobody.</summary>
    private void Enclose(StageRoom room, StageOrder order)
    {
        foreach ((int x, int y, _) in room.Cells.Where(c => c.Letter == order.Letter))
            if (order.Kind == "gate") _gates[(x, y)] = order.Line[2] == "left" ? -1 : 1;
            else if (!order.Line.Has("foes") && Stands(x, y))
            {
                _taken.Add((x, y));
                foreach ((int X, int Y) back in GateWriter.Points(room, order.Line)) Link((x, y), Under(back.X, back.Y));
            }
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
                // What goes level is a floor that one walks off, also where a ferry flies above it.
                if (steps.TrueForAll(static step => step.Y == 0)) _rafts.Add((x + steps[i].X, y + 1));
                // Nobody is carried into a wall.
                for (int j = back ? Math.Max(0, i - 1) : i; j <= Math.Min(steps.Count - 1, i + 1); j++)
                    if (!_solid.Contains((x + steps[j].X, y + steps[j].Y + 1))) Ride(x, y, steps[i], steps[j]);
            }
    }

    private void Ride(int x, int y, (int X, int Y) from, (int X, int Y) to)
    {
        Link((x + from.X, y + from.Y + 1), (x + to.X, y + to.Y + 1));
    }

    private void Link((int X, int Y) from, (int X, int Y) to)
    {
        if (!Rides.TryGetValue(from, out HashSet<(int X, int Y)>? ways)) Rides[from] = ways = [];
        ways.Add(to);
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
