using System.Globalization;

namespace Varno.AssetBuilder;

/// <summary>Checks that a hero gets through a stage: to its end, back from everywhere, and on the main way without a dash or a jump from the very edge.</summary>
internal sealed class StageReach(StagePlan plan, List<(StageRoom Room, StageMover Mover)> movers, Action<string> fault)
{
    private const int MostTold = 6, HalfAScreen = 8, Steps = 4;

    private readonly WalkMap _map = new(plan, movers);

    /// <summary>What is worth knowing and no fault.</summary>
    public List<string> Notes { get; } = [];
    /// <summary>How far it is from everywhere to the end: past shut doors and floors that have fallen, where that is possible.</summary>
    public StageWays Ways { get; private set; } = new();

    public void Run()
    {
        CheckMovers();
        if (Starts().ToArray() is not [_, ..] start || Ends().LastOrDefault() is not ({ } last, var ex, var ey)) return;
        (int X, int Y) end = _map.Under(ex, ey);
        var search = new ReachSearch(_map, start);
        if (!search.Reaches(end))
        {
            ReachPlace far = search.Found.Keys.Where(p => p.IsFloor).MaxBy(p => p.X);
            Fault(last, ex, ey, $"the end is out of reach; the farthest floor is in {Told(far.X, far.Y)}");
        }
        Tell(search.Traps(end).Select(p => (p.X, p.Y)), "there is no way on from here");
        foreach (StageRoom room in plan.Rooms.Where(r => r.Shut is Side.Left or Side.Right))
            for (int edge = room.X; edge < room.Right; edge += Steps) CheckShut(search, end, room, edge);
        // Of two who begin together each may go on alone.
        foreach (ReachSearch own in start.Length == 1 ? [search] : start.Select(s => new ReachSearch(_map, s)))
            foreach ((ReachPlace from, ReachWay way) in own.HardSteps(end))
                if (way is ReachWay.Dash or ReachWay.Edge) Tell([(from.X, from.Y)], $"the main way asks for a {(way == ReachWay.Dash ? "dash" : "jump from the very edge")} here");
        foreach (var (mark, places) in new[] { ("*", Letters('*')), ("$", Letters('$')), ("secret", Places("secret")) })
            foreach ((StageRoom room, int x, int y) in places)
                if (!search.Reaches(_map.Under(x, y))) Fault(room, x, y, $"nobody gets to this {mark}");

        var careful = new ReachSearch(new(plan, movers, openDoors: false, floors: false), start);
        Ways = (careful.Reaches(end) ? careful : search).Ways(end);
        // Whoever has broken a wall goes on behind it.
        Ways.Complete(search.Ways(end));
        (int X, int Y)[] missed = [.. search.Missed];
        if (missed.Length > 0) Notes.Add("never reached: " + string.Join("; ", missed.Take(MostTold).Select(m => Told(m.X, m.Y))) + (missed.Length > MostTold ? $" and {missed.Length - MostTold} more" : ""));
        if (movers.Any(m => m.Mover.Kind == "door") && new ReachSearch(new(plan, movers, openDoors: false), start).Reaches(end)) Notes.Add("the end can be reached past a shut door");
        if (movers.Any(m => m.Mover.Kind == "falls")) CheckFallen(search, end);
        List<(ReachPlace From, ReachWay Way)> kicks = [.. search.HardSteps(end).Where(s => s.Way == ReachWay.Kick)];
        Notes.Add("main way: " + (kicks.Count == 0 ? "walking" : "walking, with wall kicks at " + string.Join("; ", kicks.Select(k => Told(k.From.X, k.From.Y)))));
    }

    /// <summary>Where a street shuts behind heroes, whoever is half a screen beyond its edge must find a way on.</summary>
    private void CheckShut(ReachSearch search, (int X, int Y) end, StageRoom room, int edge)
    {
        bool right = room.Shut == Side.Left;
        int from = right ? edge + HalfAScreen : edge - HalfAScreen - Steps;
        Tell(search.Traps(end, isShut: x => room.Holds((int)x, room.Y) && (right ? x < edge : x > edge)).Where(p => room.Holds(p.X, p.Y) && p.X >= from && p.X < from + Steps).Select(p => (p.X, p.Y)), "the way back is shut, and there is none on from here");
    }

    /// <summary>Floors fall once for all, and somebody may still be between them: whoever comes later, or has fallen in, stands on what is left.</summary>
    private void CheckFallen(ReachSearch search, (int X, int Y) end)
    {
        var left = new WalkMap(plan, movers, floors: false);
        IEnumerable<(int X, int Y)> places = search.Found.Keys.Where(p => p.IsFloor && left.Stands(p.X, p.Y)).Select(p => (p.X, p.Y));
        Tell(new ReachSearch(left, places).Traps(end, dashes: false).Select(p => (p.X, p.Y)), "once the floors have fallen there is no way on from here without a dash");
    }

    private IEnumerable<(StageRoom Room, int X, int Y)> Letters(char letter) => plan.Rooms.SelectMany(r => r.Cells.Where(c => c.Letter == letter).Select(c => (r, c.X, c.Y)));

    private IEnumerable<(int X, int Y)> Starts() => plan.Starts.Take(plan.IsYard ? 1 : 2).Select(s => _map.Under(s.X, s.Y));

    /// <summary>Where two fight each other, each must get to the other.</summary>
    private IEnumerable<(StageRoom Room, int X, int Y)> Ends() => plan.IsYard ? plan.Starts.Skip(1) : Places("end", "boss");

    /// <summary>Capitals whose lines begin so.</summary>
    private IEnumerable<(StageRoom Room, int X, int Y)> Places(params string[] kinds) =>
        plan.Rooms.SelectMany(r => r.Cells.Where(c => char.IsAsciiLetterUpper(c.Letter) && r.Orders.TryGetValue(c.Letter, out StageOrder? o) && kinds.Contains(o.Kind)).Select(c => (r, c.X, c.Y)));

    /// <summary>Nothing that moves may run into the ground or into something that moves otherwise.</summary>
    private void CheckMovers()
    {
        foreach ((StageRoom room, int x, int y) in _map.Bottomless) Fault(room, x, y, "no floor stops this crusher");
        var swept = new List<(StageRoom Room, StageMover Mover, HashSet<(int X, int Y)> Cells)>();
        foreach ((StageRoom room, StageMover mover) in movers.Where(m => m.Mover.Way.Length > 0))
        {
            HashSet<(int X, int Y)> cells = [.. WalkMap.Along(mover.Way).SelectMany(step => mover.Cells.Select(c => (c.X + step.X, c.Y + step.Y)))];
            foreach ((int x, int y, char c) in room.Cells)
                if (StageGrid.IsGround(c) && cells.Contains((x, y)))
                {
                    Fault(room, x, y, $"{mover.Order.Letter} runs into this");
                    break;
                }
            foreach (var other in swept)
                if (other.Room == room && other.Cells.Overlaps(cells) && !other.Mover.Order.Line.Words.Skip(1).SequenceEqual(mover.Order.Line.Words.Skip(1)))
                    fault(mover.Order.Line.Fault(0, $"{other.Mover.Order.Letter} and {mover.Order.Letter} can meet").Message);
            swept.Add((room, mover, cells));
        }
    }

    /// <summary>Names each stretch of floor once, by its first place.</summary>
    private void Tell(IEnumerable<(int X, int Y)> places, string what)
    {
        foreach (List<(int X, int Y)> piece in Pieces.Of([.. places]).Take(MostTold))
        {
            (int x, int y) = piece.Min();
            if (plan.RoomAt(x, y) is { } room) Fault(room, x, y, what);
            else fault(plan.Rooms[0].Line.Fault(0, $"{what}: {Told(x, y)}").Message);
        }
    }

    private void Fault(StageRoom room, int x, int y, string what) => fault(room.Fault(x, y, what).Message);

    private string Told(int x, int y) => plan.RoomAt(x, y) is { } room ? string.Create(CultureInfo.InvariantCulture, $"{room.Name} {x - room.X + 1},{room.Top - y}") : $"{x},{y}";
}
