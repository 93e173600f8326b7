namespace Varno.AssetBuilder;

/// <summary>Everything that a hero's jumps and falls can reach in a stage, worked out tick by tick for all places at once.</summary>
internal sealed class Flights
{
    /// <summary>What a walking hero moves in a tick; one who dashes moves two of them.</summary>
    public const float Step = HeroMovement.WalkSpeed * HeroMovement.Tick / 1000;
    private const float Half = HeroMovement.Width / 2, Tiny = 0.001f, Touch = HeroMovement.KickReach + 0.05f;
    private const int MostTicks = 70;
    /// <summary>The speed of a fresh jump.</summary>
    public const float Jump = HeroMovement.JumpSpeed / 1000f;
    private const float Gravity = HeroMovement.GravityOfTick / 1000f, FastestFall = HeroMovement.FastestFall / 1000f;
    /// <summary>A kick flies away from its wall for so many ticks before the hero steers again.</summary>
    private static readonly int KickTicks = (int)MathF.Round((HeroMovement.KickEnds - HeroMovement.KickClings) / 60f / HeroMovement.Tick);

    private readonly WalkMap _map;
    private readonly int _places, _left, _bottom;
    private readonly BodyRow[] _blocked, _stands, _roughLeft, _roughRight, _smoothLeft, _smoothRight;
    /// <summary>Where gates stop whoever flies to the left, or to the right.</summary>
    private readonly BodyRow[] _shutLeft = [], _shutRight = [];
    /// <summary>The places at which a body touches each wind from below.</summary>
    private readonly BodyRow[] _blown;

    public Flights(WalkMap map)
    {
        _map = map;
        (_places, _left, _bottom) = (Place(map.Right - map.Left) + 1, map.Left, map.Bottom - 4);
        int rows = map.Top + 8 - _bottom;
        // What a body touches at a place is the same in every row.
        (int First, int Last)[] under = new (int, int)[_places];
        int[] left = new int[_places], right = new int[_places];
        for (int p = 0; p < _places; p++) (under[p], left[p], right[p]) = (Under(At(p)), Beside(At(p), -1), Beside(At(p), 1));
        int from = under[0].First - 1, columns = under[^1].Last + 2 - from;

        _blocked = Rows(map.Blocks, IsAny);
        _stands = Rows(map.Stands, IsAny);
        (_roughLeft, _roughRight) = (Rows(IsRough, (cells, p) => cells[left[p] - from]), Rows(IsRough, (cells, p) => cells[right[p] - from]));
        (_smoothLeft, _smoothRight) = (Rows(map.IsSmooth, (cells, p) => cells[left[p] - from]), Rows(map.IsSmooth, (cells, p) => cells[right[p] - from]));
        if (map.HasGates) (_shutLeft, _shutRight) = (Rows((x, y) => map.IsShut(x, y, -1), IsAny), Rows((x, y) => map.IsShut(x, y, 1), IsAny));

        _blown = [.. map.Winds.Select(wind => Blown(wind.Area))];

        BodyRow Blown(Rect area)
        {
            var places = new BodyRow(_places);
            for (int p = 0; p < _places; p++)
                if (At(p) + Half > area.X && At(p) - Half < area.Right) places.Add(p);
            return places;
        }

        bool IsRough(int x, int y) => map.IsSolid(x, y) && !map.IsSmooth(x, y);
        bool IsAny(bool[] cells, int p) => cells.AsSpan(under[p].First - from, under[p].Last - under[p].First + 1).Contains(true);

        BodyRow[] Rows(Func<int, int, bool> isSo, Func<bool[], int, bool> holds)
        {
            var all = new BodyRow[rows];
            var cells = new bool[columns];
            for (int r = 0; r < rows; r++)
            {
                all[r] = new(_places);
                for (int c = 0; c < columns; c++) cells[c] = isSo(c + from, r + _bottom);
                if (!cells.AsSpan().Contains(true)) continue;
                for (int p = 0; p < _places; p++)
                    if (holds(cells, p)) all[r].Add(p);
            }
            return all;
        }
    }

    /// <summary>Places are counted from the stage's left edge.</summary>
    public float At(int place) => place * Step + _left;
    public static int Place(float units) => (int)MathF.Round(units / Step);

    private static int Beside(float x, int side) => (int)MathF.Floor(x + side * (Half + Touch));

    /// <summary>The columns that a body covers.</summary>
    private static (int First, int Last) Under(float x) => ((int)MathF.Floor(x - Half + Tiny), (int)MathF.Floor(x + Half - Tiny));

    /// <summary>Whether a body fits there; x is its middle, y its feet.</summary>
    public bool Fits(float x, float y)
    {
        (int first, int last) = Under(x);
        for (int c = first; c <= last; c++)
            for (int r = First(y); r <= Last(y); r++)
                if (_map.Blocks(c, r)) return false;
        return true;
    }

    private static int First(float y) => (int)MathF.Floor(y + Tiny);
    private static int Last(float y) => (int)MathF.Floor(y + HeroMovement.Height - Tiny);

    /// <summary>The column nearest to the middle of a body that carries it.</summary>
    public int? Support(float x, int y)
    {
        int? best = null;
        (int first, int last) = Under(x);
        for (int c = first; c <= last; c++)
            if (_map.Stands(c, y) && (best is not { } b || MathF.Abs(c + 0.5f - x) < MathF.Abs(b + 0.5f - x))) best = c;
        return best;
    }

    /// <summary>Flies from some places at one height, with a speed upward and so many steps a tick to either side. Tells where one lands, and which walls one clings to.</summary>
    public void Fly(IEnumerable<float> starts, float y, float speed, int pace, int kicked, Action<ReachPlace> arrive)
    {
        var begin = new BodyRow(_places);
        foreach (float x in starts) begin.Add(Place(x - _left));
        begin.Remove(Blocked(y));
        Dictionary<(float Y, float Speed), BodyRow> now = new() { [(y, speed)] = begin };
        for (int tick = 0; tick < MostTicks && now.Count > 0; tick++)
        {
            Dictionary<(float Y, float Speed), BodyRow> next = [];
            foreach ((float at, float old, float lift, BodyRow bodies) in now.SelectMany(group => Lifted(group.Value, group.Key.Y).Select(part => (group.Key.Y, group.Key.Speed, part.Lift, part.Bodies))))
            {
                // Wind doesn't lift whoever stands: a jump begins without it.
                float rate = MathF.Max(old + Gravity, -FastestFall), rise = tick == 0 && kicked == 0 ? rate : rate + lift, to = at + rise * HeroMovement.Tick;
                BodyRow moved = kicked != 0 && tick < KickTicks ? Shift(bodies, kicked, 1, at, arrive) : Steer(bodies, pace, at, arrive);
                if (rise > 0)
                {
                    BodyRow heads = moved.Copy();
                    heads.Keep(Blocked(to));
                    moved.Remove(heads);
                    Merge(next, (at, MathF.Min(rate, 0)), heads);
                    Merge(next, (to, rate), moved);
                    continue;
                }
                for (int floor = (int)MathF.Floor(at + 1e-4f); floor >= to; floor--)
                {
                    if (tick == 0 && speed == 0 && floor == y) continue;
                    BodyRow landed = moved.Copy();
                    landed.Keep(Row(_stands, floor));
                    moved.Remove(landed);
                    foreach (int place in landed.Places)
                        if (Support(At(place), floor) is { } column && (Fits(column + 0.5f, floor) || Fits(At(place), floor))) arrive(new(column, floor * 4, 0));
                }
                if (to > _bottom + 1) Merge(next, (to, rate), moved);
            }
            now = next;
        }
    }

    /// <summary>Bodies at one height, by how fast the wind lifts them there.</summary>
    private IEnumerable<(float Lift, BodyRow Bodies)> Lifted(BodyRow all, float y)
    {
        BodyRow calm = _blown.Length == 0 ? all : all.Copy();
        for (int i = 0; i < _blown.Length; i++)
        {
            (Rect area, float lift) = _map.Winds[i];
            if (y >= area.Top || y + HeroMovement.Height <= area.Y) continue;
            BodyRow blown = calm.Copy();
            blown.Keep(_blown[i]);
            calm.Remove(blown);
            if (!blown.IsEmpty) yield return (lift, blown);
        }
        if (!calm.IsEmpty) yield return (0, calm);
    }

    private BodyRow Steer(in BodyRow bodies, int pace, float y, Action<ReachPlace> arrive)
    {
        BodyRow moved = bodies.Copy();
        moved.Add(Shift(bodies, 1, pace, y, arrive));
        moved.Add(Shift(bodies, -1, pace, y, arrive));
        return moved;
    }

    /// <summary>Moves bodies so many steps to one side, as far as walls let them.</summary>
    private BodyRow Shift(in BodyRow bodies, int side, int steps, float y, Action<ReachPlace> arrive)
    {
        BodyRow walls = Blocked(y, side), stopped = new(_places), moving = bodies;
        for (int i = 0; i < steps; i++)
        {
            BodyRow ahead = moving.Step(side), met = ahead.Copy();
            met.Keep(walls);
            ahead.Remove(met);
            stopped.Add(met.Step(-side));
            moving = ahead;
        }
        if (!stopped.IsEmpty) Cling(stopped, side, y, arrive);
        moving = moving.Copy();
        moving.Add(stopped);
        return moving;
    }

    /// <summary>Rough walls can be kicked, unless a smooth stone is within reach, too. Nobody counts on what he would have to find below the picture.</summary>
    private void Cling(in BodyRow stopped, int side, float y, Action<ReachPlace> arrive)
    {
        BodyRow rough = new(_places), touching = stopped.Copy();
        for (int r = First(y); r <= Last(y); r++)
        {
            rough.Add(Row(side > 0 ? _roughRight : _roughLeft, r));
            touching.Remove(Row(side > 0 ? _smoothRight : _smoothLeft, r));
        }
        touching.Keep(rough);
        foreach (int place in touching.Places)
            if (y >= _map.BottomAt((int)MathF.Floor(At(place)))) arrive(new(place, (int)MathF.Floor(y * 4), side));
    }

    private static void Merge(Dictionary<(float, float), BodyRow> groups, (float, float) key, in BodyRow bodies)
    {
        if (bodies.IsEmpty) return;
        if (groups.TryGetValue(key, out BodyRow there)) there.Add(bodies);
        else groups[key] = bodies;
    }

    private BodyRow Row(BodyRow[] rows, int y) => rows[Math.Clamp(y - _bottom, 0, rows.Length - 1)];

    private BodyRow Blocked(float y, int side = 0)
    {
        BodyRow all = Row(_blocked, First(y)).Copy();
        for (int r = First(y) + 1; r <= Last(y); r++) all.Add(Row(_blocked, r));
        if (side != 0 && _map.HasGates)
            for (int r = First(y); r <= Last(y); r++) all.Add(Row(side < 0 ? _shutLeft : _shutRight, r));
        return all;
    }
}
