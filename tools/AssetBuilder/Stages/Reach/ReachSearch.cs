/*
 * Searches a stage as a graph of floors and clingable walls, to learn what a hero reaches from his
 * starts and how. The constructor does the whole search, cheapest place first: Near collects the
 * ways out of a place from Walk, the map's Rides and Flights, and Found keeps the cheapest way in.
 * Near's answers stay in _near, so that Traps and Ways can follow the same links backward from a
 * goal without flying again. HardSteps follows Found back instead. Nothing is searched anew later,
 * so the map must be complete beforehand.
 */
namespace Varno.AssetBuilder;

/// <summary>How a hero gets from one place to the next.</summary>
internal enum ReachWay { Start, Walk, Drop, Ride, Kick, Edge, Dash }

/// <summary>Finds every place of a stage that a hero gets to, and the easiest way there.</summary>
internal sealed class ReachSearch
{
    /// <summary>How much a wall kick, a jump from the very edge and one out of a dash count, in walks.</summary>
    private const int KickCosts = 50, EdgeCosts = 150, DashCosts = 200;

    private readonly WalkMap _map;
    private readonly Flights _flights;
    /// <summary>
    /// Once the constructor is done this has an entry for each key of Found, which is why Traps and
    /// Ways index it unchecked.
    /// </summary>
    private readonly Dictionary<ReachPlace, Dictionary<ReachPlace, ReachWay>> _near = [];

    public ReachSearch(WalkMap map, params IEnumerable<(int X, int Y)> starts)
    {
        (_map, _flights) = (map, new(map));
        // Starts must differ, since ToDictionary throws on a repeated key.
        var cost = starts.ToDictionary(start => ReachPlace.Floor(start.X, start.Y), _ => 0);
        var todo = new PriorityQueue<ReachPlace, int>(cost.Select(start => (start.Key, 0)));
        foreach (ReachPlace start in cost.Keys) Found[start] = (default, ReachWay.Start);
        while (todo.TryDequeue(out ReachPlace place, out int at))
        {
            // A place is queued again whenever it gets cheaper; the dearer entries left behind are
            // skipped here.
            if (at > cost[place]) continue;
            if (!_near.TryGetValue(place, out var near)) _near[place] = near = Near(place);
            foreach ((ReachPlace next, ReachWay way) in near)
            {
                // A kick is paid on the way to the wall and again on the way off it: floor, wall,
                // floor counts 100, so a detour of 60 walks wins.
                int costs = at + way switch { ReachWay.Kick => KickCosts, ReachWay.Edge => EdgeCosts, ReachWay.Dash => DashCosts, _ => 1 };
                if (costs >= cost.GetValueOrDefault(next, int.MaxValue)) continue;
                (cost[next], Found[next]) = (costs, (place, way));
                todo.Enqueue(next, costs);
            }
        }
    }

    /// <summary>All places that can be reached, from where, and how.</summary>
    public Dictionary<ReachPlace, (ReachPlace From, ReachWay Way)> Found { get; } = [];

    /// <summary>The floors that have room for a hero and that he never gets to.</summary>
    public IEnumerable<(int X, int Y)> Missed => _map.Floors.Where(f => !Reaches(f) && _flights.Fits(f.X + 0.5f, f.Y)).Order();

    /// <summary>
    /// Only the exact floor counts, so a cell in the air has to go through WalkMap.Under first.
    /// </summary>
    public bool Reaches((int X, int Y) place) => Found.ContainsKey(ReachPlace.Floor(place.X, place.Y));

    /// <summary>The places from which a hero can't get to the goal any more, perhaps with some columns shut behind him.</summary>
    public IEnumerable<ReachPlace> Traps((int X, int Y) goal, bool dashes = true, Func<float, bool>? isShut = null)
    {
        var back = new Dictionary<ReachPlace, List<ReachPlace>>();
        foreach (ReachPlace place in Found.Keys)
            foreach ((ReachPlace next, ReachWay way) in _near[place])
            {
                // Shut columns lose the ways into them, by whatever means; a way out of one still
                // counts.
                if (way == ReachWay.Dash && !dashes || isShut?.Invoke(Middle(next)) == true) continue;
                if (!back.TryGetValue(next, out List<ReachPlace>? from)) back[next] = from = [];
                from.Add(place);
            }
        HashSet<ReachPlace> leads = [ReachPlace.Floor(goal.X, goal.Y)];
        var todo = new Stack<ReachPlace>(leads);
        while (todo.TryPop(out ReachPlace place))
            foreach (ReachPlace from in back.GetValueOrDefault(place) ?? [])
                if (leads.Add(from)) todo.Push(from);
        // Walls pass the search on, but only floors are told.
        return Found.Keys.Where(p => p.IsFloor && !leads.Contains(p));
    }

    /// <summary>About how long it takes from each place to the goal.</summary>
    public StageWays Ways((int X, int Y) goal)
    {
        const float Column = 1000f / HeroMovement.WalkSpeed, Takeoff = 0.3f, Kick = 0.5f, Dash = 2, Ride = 0.6f, Flight = 0.2f, Wait = 3, BroughtBack = 20;
        ILookup<ReachPlace, (ReachPlace From, float Time)> back = Found.Keys.SelectMany(from => _near[from].Select(n => (n.Key, From: from, Time: Time(from, n.Key, n.Value)))).ToLookup(n => n.Key, n => (n.From, n.Time));
        var ways = new StageWays();
        // A goal that was never found has no links into it, so it stays the only entry.
        var left = new Dictionary<ReachPlace, float> { [ReachPlace.Floor(goal.X, goal.Y)] = 0 };
        var todo = new PriorityQueue<ReachPlace, float>([(ReachPlace.Floor(goal.X, goal.Y), 0)]);
        while (todo.TryDequeue(out ReachPlace place, out float at))
        {
            if (at > left[place]) continue;
            // A wall's X counts walking steps from the left edge, so it is turned into a column
            // first.
            ways.Add(place.IsFloor ? place.X : (int)MathF.Floor(_flights.At(place.X)), place.Quarters, place.Side, at);
            foreach ((ReachPlace from, float time) in back[place])
                if (at + time < left.GetValueOrDefault(from, float.MaxValue)) todo.Enqueue(from, left[from] = at + time);
        }
        return ways;

        float Time(ReachPlace from, ReachPlace to, ReachWay way)
        {
            float wide = Column * MathF.Abs(Middle(from) - Middle(to)), high = MathF.Abs(from.Height - to.Height);
            // A ride takes a fixed time however far it goes, and returns before any wait is added.
            if (way == ReachWay.Ride) return from.IsFloor && _map.IsTaken(from.X, from.Y) ? BroughtBack : to.IsFloor && _map.IsFlown(to.X, to.Y) ? Flight : Ride;
            bool isStep = from.IsFloor && to.IsFloor && wide <= Column && high <= 0.5f;
            // What moves is seldom there when one comes.
            bool waits = to.IsFloor && Moves(to) && !(isStep && Moves(from));
            // A kick to a still floor three columns off and two up takes 3 * Column + 0.3 + 0.2 +
            // 0.5; if that floor moves, 3 more.
            return wide + (isStep ? 0 : Takeoff + high / 10) + (waits ? Wait : 0) + way switch { ReachWay.Kick => Kick, ReachWay.Dash => Dash, _ => 0 };
        }

        bool Moves(ReachPlace floor) => _map.Rides.ContainsKey((floor.X, floor.Y));
    }

    private float Middle(ReachPlace place) => place.IsFloor ? place.X + 0.5f : _flights.At(place.X);

    /// <summary>The floors of the easiest way to a place that are left by more than a walk or a plain jump.</summary>
    public List<(ReachPlace From, ReachWay Way)> HardSteps((int X, int Y) goal)
    {
        var steps = new List<(ReachPlace, ReachWay)>();
        // Each way costs at least 1, so the chain gets ever cheaper and ends at a start. A goal
        // missing from Found gives an empty list. Kicks that begin on a wall are left out, so a
        // climb is told once, by the floor it leaves.
        for (ReachPlace at = ReachPlace.Floor(goal.X, goal.Y); Found.TryGetValue(at, out var came) && came.Way != ReachWay.Start; at = came.From)
            if (came.Way is ReachWay.Kick or ReachWay.Edge or ReachWay.Dash && came.From.IsFloor) steps.Insert(0, came);
        return steps;
    }

    /// <summary>
    /// For a floor the order of calls matters: TryAdd keeps the first way to a place, so easier
    /// ones go first and Dash is left with what nothing else reaches.
    /// </summary>
    private Dictionary<ReachPlace, ReachWay> Near(ReachPlace place)
    {
        var near = new Dictionary<ReachPlace, ReachWay>();
        if (!place.IsFloor)
        {
            // Side points to the wall, so the kick flies the other way.
            _flights.Fly([_flights.At(place.X)], place.Height, Flights.Jump, 1, -place.Side, next => near[next] = ReachWay.Kick);
            return near;
        }
        (int x, int y) = (place.X, place.Y);
        if (!_map.IsFlown(x, y) && !_map.IsTaken(x, y)) Walk(x, y, near);
        foreach ((int X, int Y) ride in _map.Rides.GetValueOrDefault((x, y)) ?? []) near.TryAdd(ReachPlace.Floor(ride.X, ride.Y), ReachWay.Ride);
        if (_map.IsFlown(x, y) || _map.IsTaken(x, y)) return near;

        // For column 5 these are 4.6 and 6.4, kept only where nothing carries the body and it has
        // room.
        List<float> edges = [.. new[] { x - 0.4f, x + 1.4f }.Where(e => _flights.Support(e, y) is null && _flights.Fits(e, y))];
        // A drop ignores its own starting height in the first tick, so he falls through the ledge.
        if (_map.IsLedge(x, y - 1)) edges.Add(x + 0.5f);
        if (edges.Count > 0) Fly(edges, 0, 1, ReachWay.Drop);

        // Most players jump half a unit before an edge.
        List<float> early = [x + 0.2f, x + 0.4f, x + 0.6f, x + 0.8f], last = [];
        // With a neighbour at the same height the border is a plain takeoff. Without one, column 5
        // has its left edge jumps at 5, 4.83 and 4.66.
        if (_map.Stands(x - 1, y)) early.Add(x);
        else last.AddRange([x, x - 0.17f, x - 0.34f]);
        if (_map.Stands(x + 1, y)) early.Add(x + 1);
        else last.AddRange([x + 1, x + 1.17f, x + 1.34f]);
        Fly(early, Flights.Jump, 1, ReachWay.Walk);
        if (last.Count > 0) Fly(last, Flights.Jump, 1, ReachWay.Edge);
        Fly([.. early, .. last], Flights.Jump, 2, ReachWay.Dash);
        return near;

        // A wall touched on the way counts as Kick, but out of a dash it stays Dash, so that Traps
        // can leave it out.
        void Fly(List<float> from, float speed, int pace, ReachWay way) =>
            _flights.Fly(from, y, speed, pace, 0, next => near.TryAdd(next, next.IsFloor || way == ReachWay.Dash ? way : ReachWay.Kick));
    }

    /// <summary>To the next column, also up and down slopes.</summary>
    private void Walk(int x, int y, Dictionary<ReachPlace, ReachWay> near)
    {
        foreach (int next in new[] { x - 1, x + 1 })
            foreach (int at in new[] { y, y + 1, y - 1 })
            {
                if (!_map.Stands(next, at) || !_flights.Fits(next + 0.5f, at) || _map.IsShut(next, at, next - x)) continue;
                // A change of height needs a slope: from (5, 3) up to (6, 4) it is one at (5, 2)
                // or (6, 3).
                if (at == y || _map.IsSlope(x, y - 1) || _map.IsSlope(next, at - 1) || _map.IsSlope(next, y)) near[ReachPlace.Floor(next, at)] = ReachWay.Walk;
            }
    }
}
