using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Finds what is wrong with the words of a stage: letters that nobody explains, foes in walls, fights without a return point.</summary>
internal sealed class StageChecks(StagePlan plan, StageNames names)
{
    /// <summary>From a return point to the next fight, and from a fight's middle to its edges.</summary>
    private const int FarthestReturn = 40, HighestReturn = 16, WidestFight = 9;
    private const int MostAtOnce = 5;
    /// <summary>Columns that no Moonstrike reaches.</summary>
    private const int OutOfReach = 22;
    /// <summary>Whoever flies so high above the ground is half out of the picture.</summary>
    private const int HalfOut = 6;
    /// <summary>Rows above a wheel, for whoever jumps on top of it.</summary>
    private const int AboveWheel = 4;

    private readonly StageGrid _grid = new(plan);

    public void Run()
    {
        if (plan.IsYard) CheckEven();
        else if (plan.Starts is [] or [_, _, _, ..]) plan.Fault(plan.Rooms[0].Line.Fault(0, plan.Starts.Count == 0 ? "the stage has no start: draw @" : "the stage has more than two starts"));
        else if (plan.Starts is [var first, var second] && first.X != second.X) plan.Fault(second.Room, second.X, second.Y, "two who go together begin one above the other");
        else if (!plan.HasEnd) plan.Fault(plan.Rooms[^1].Line.Fault(0, "the stage has no end"));
        foreach (StageRoom room in plan.Rooms)
        {
            CheckLetters(room);
            if (room.Has("alone") && room.Orders.Values.Any(o => o.Kind is "fight" or "boss" && room.Find(o.Letter) is not null)) plan.Fault(room.Line.Fault(1, "a fight is for everybody, so nobody can be alone in its room"));
            foreach (StageOrder order in room.Orders.Values.Where(o => room.Find(o.Letter) is not null))
                try
                {
                    if (order.Kind == "foe") CheckFoes(room, order);
                    if (order.Kind == "crusher") CheckCrusher(room, new(room, order));
                    if (order.Kind == "breaks" && !order.Line.Has("called")) CheckBreaks(new(room, order));
                    if (order.Kind == "wheel" && new StageMover(room, order).Cells.Max(c => c.Y) >= room.Top - AboveWheel) throw order.Line.Fault(1, $"whoever jumps on top of {order.Letter} is out of the picture: draw {AboveWheel} rows above it");
                    if (order.Kind is "lift" or "path") CheckEnds(new(room, order));
                    if (order.Kind == "quest" && order.Line[2] == "beat" && char.IsAsciiDigit(order.Line.Words[^1][0])) CheckQuest(room, order);
                    if (order.Kind is "fight" or "called" or "boss") CheckFight(room, order);
                }
                catch (StageFault f) { plan.Fault(f); }
        }
    }

    /// <summary>Where two fight each other, neither may have the better half.</summary>
    private void CheckEven()
    {
        foreach (StageRoom room in plan.Rooms)
        {
            HashSet<(int, int, char)> cells = [.. room.Cells];
            if (room.Cells.Where(c => !cells.Contains((room.X + room.Right - 1 - c.X, c.Y, Turned(c.Letter)))).Take(1).ToList() is [var odd])
                plan.Fault(room, odd.X, odd.Y, "the other side has something else here");
        }

        static char Turned(char letter) => letter switch { '/' => '\\', '\\' => '/', _ => letter };
    }

    /// <summary>Foes and things whose letter no picture has, in a stage and in those that are like it.</summary>
    public static IEnumerable<StageFault> Unused(List<StagePlan> plans)
    {
        Dictionary<(string, int), StageLine> unused = [];
        HashSet<(string, int)> used = [];
        foreach (StageRoom room in plans.SelectMany(p => p.Rooms))
            foreach (StageOrder order in room.Orders.Values)
                if (room.Find(order.Letter) is null) unused.TryAdd(order.Line.Place, order.Line);
                else used.Add(order.Line.Place);
        return unused.Where(line => !used.Contains(line.Key)).Select(line => line.Value.Fault(0, $"no picture has {line.Value[0]}"));
    }

    private void CheckLetters(StageRoom room)
    {
        HashSet<char> meant = [.. room.Orders.Values.SelectMany(o => o.Steps.Prepend(o.Line)).SelectMany(l => l.Words.Skip(1)).Where(w => w.Length == 1 && char.IsAsciiLetterUpper(w[0])).Select(w => w[0])];
        foreach (var letter in room.Cells.Where(c => !StageGrid.IsGround(c.Letter) && c.Letter is not ('@' or '*')).DistinctBy(c => c.Letter))
            if (!room.Orders.ContainsKey(letter.Letter) && !(char.IsAsciiLetterUpper(letter.Letter) && meant.Contains(letter.Letter)))
                plan.Fault(room, letter.X, letter.Y, $"nothing says what {letter.Letter} is");
        foreach (StageOrder order in room.Orders.Values.Where(o => !char.IsAsciiLetterLower(o.Letter) && o.Letter != '$' && room.Find(o.Letter) is null))
            plan.Fault(order.Line.Fault(0, $"{order.Letter} is not in the picture of {room.Name}"));
    }

    private void CheckFoes(StageRoom room, StageOrder order)
    {
        StageFoe foe = names.Foe(order.Line, 2, plan);
        foreach (var at in room.Cells.Where(c => c.Letter == order.Letter))
            if (!foe.Flies && !order.Line.Has("on") && !Carries(room, at.X, at.Y - 1)) plan.Fault(room, at.X, at.Y, $"{order.Line[2]} has no floor below");
            else if (foe.Flies && order.Line.Has("patrol") && !room.Has("looks") && Enumerable.Range(1, HalfOut).FirstOrDefault(d => Carries(room, at.X, at.Y - d)) == HalfOut) plan.Fault(room, at.X, at.Y, $"half of {order.Line[2]} is above the picture of whoever walks below");
    }

    /// <summary>It strikes until a wall stops it; without one it never comes back. One that hangs above the picture of whoever walks below falls out of nothing.</summary>
    private void CheckCrusher(StageRoom room, StageMover mover)
    {
        const int seen = 5;
        (int x, int y) = mover.Direction;
        int most = Math.Max(room.Width, room.Height);
        HashSet<(int, int)> belts = [.. room.Cells.Where(c => room.Orders.TryGetValue(c.Letter, out StageOrder? order) && order.Kind == "belt").Select(c => (c.X, c.Y))];
        int free = mover.Cells.Min(c => Enumerable.Range(0, most).FirstOrDefault(i => Stops(c.X + x * (i + 1), c.Y + y * (i + 1)), most));
        if (free == most) plan.Fault(mover.Order.Line.Fault(1, $"{mover.Order.Letter} has no wall to strike"));
        else if (y < 0 && free > seen) plan.Fault(mover.Order.Line.Fault(1, $"{mover.Order.Letter} hangs above the picture: leave at most {seen} rows below it"));

        bool Stops(int x, int y) => room.Holds(x, y) && (StageGrid.IsSolid(_grid[x, y]) || belts.Contains((x, y)));
    }

    /// <summary>Shots go over what lies level with the floor, and below what is part of a ceiling.</summary>
    private void CheckBreaks(StageMover mover)
    {
        if (mover.All.Exists(piece => piece.TrueForAll(c => IsShut(piece, c.X - 1, c.Y) && IsShut(piece, c.X + 1, c.Y)))) throw mover.Order.Line.Fault(1, $"{mover.Order.Letter} lies between walls, where no shot meets it");

        bool IsShut(List<(int, int)> piece, int x, int y) => piece.Contains((x, y)) || StageGrid.IsSolid(_grid[x, y]);
    }

    /// <summary>Whoever stands where it ends its way needs a place there, or it presses him into a wall. One that is there to crush may do so.</summary>
    private void CheckEnds(StageMover mover)
    {
        if (mover.Order.Line.Has("crushes")) return;
        Vector2 from = default;
        foreach (Vector2 to in mover.Way.Append(default))
        {
            (int x, int y) = ((int)MathF.Round(to.X), (int)MathF.Round(to.Y));
            int side = MathF.Sign(to.X - from.X);
            from = to;
            if (side == 0) continue;
            foreach (List<(int X, int Y)> piece in mover.All.Where(p => !StageMover.IsLedge(mover.Kind, p)))
                if (piece.Exists(c => StageGrid.IsSolid(_grid[c.X + x + side, c.Y + y]) && !piece.Contains((c.X + side, c.Y)) && StageGrid.IsGround(_grid[c.X + x, c.Y + y - 1])))
                    throw mover.Order.Line.Fault(1, $"{mover.Order.Letter} ends its way flush with a wall, where somebody may stand");
        }
    }

    /// <summary>Only who falls after it has begun counts for a quest. If it opens a way, so many must be out of reach until then.</summary>
    private void CheckQuest(StageRoom room, StageOrder order)
    {
        int at = room.Find(order.Letter)!.Value.X;
        Dictionary<int, int> left = [];
        foreach (StageRoom here in plan.Rooms.SkipWhile(r => r != room))
            foreach ((int x, _, char letter) in here.Cells.Where(c => here != room || c.X > at))
            {
                if (!here.Orders.TryGetValue(letter, out StageOrder? who)) continue;
                if (who.Kind == "foe" && (here != room || x >= at + OutOfReach)) Count(who.Line, 2);
                if (who.Kind == "fight")
                    foreach (StageWaveFoe one in who.Steps.Where(s => s[0] == "wave").SelectMany(s => StageWaveFoe.Of(s))) Count(one.Line, 0);
            }
        foreach (StageLine foes in order.Line.Parts(3))
            if (left.GetValueOrDefault(names.Foe(foes, 0, plan).Group) is var there && there < foes.Get(1))
                throw foes.Fault(0, $"only {there} {foes[0]} can't be beaten before this quest begins");

        void Count(StageLine line, int word) => left[names.Foe(line, word, plan).Group] = left.GetValueOrDefault(names.Foe(line, word, plan).Group) + 1;
    }

    private void CheckFight(StageRoom room, StageOrder order)
    {
        (int x, int y) = room.Find(order.Letter)!.Value;
        bool returns = plan.Rooms.SelectMany(r => r.Cells).Any(c => c.Letter is '@' or '*' && c.X <= x && c.X >= x - FarthestReturn && Math.Abs(c.Y - y) < HighestReturn);
        if (!returns) plan.Fault(room, x, y, "there is no return point before this fight");
        foreach (StageLine step in order.Steps.Where(s => s[0] is "wave" or "help" or "with"))
        {
            StageWaveFoe[] wave = [.. StageWaveFoe.Of(step)];
            if (step[0] == "wave" && wave.Length > MostAtOnce) plan.Fault(step.Fault(0, $"{wave.Length} foes at once are more than {MostAtOnce}"));
            foreach (StageWaveFoe w in wave)
            {
                StageFoe foe = names.Foe(w.Line, 0, plan);
                if (room.Find(w.Place) is not { } place) plan.Fault(w.Line.Fault(1, $"{w.Place} is not in the picture of {room.Name}"));
                else if (order.Kind == "fight" && Math.Abs(place.X - x) > WidestFight) plan.Fault(w.Line.Fault(1, $"{w.Place} lies {Math.Abs(place.X - x)} columns from the middle of the fight, outside its picture"));
                else if (!foe.Flies && !w.Line.Has("on") && !Enumerable.Range(room.Y, place.Y - room.Y + 1).Any(row => Carries(room, place.X, row))) plan.Fault(w.Line.Fault(1, $"{w.Foe} finds no floor below {w.Place}"));
            }
        }
    }

    private bool Carries(StageRoom room, int x, int y) =>
        StageGrid.IsGround(_grid[x, y]) || room.Holds(x, y) && char.IsAsciiDigit(room.Rows[room.Top - 1 - y][x - room.X]);
}
