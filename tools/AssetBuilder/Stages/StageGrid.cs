namespace Varno.AssetBuilder;

/// <summary>The ground of all rooms of a stage by its cells.</summary>
internal sealed class StageGrid
{
    public const char Air = '.', Brick = '#', Smooth = '%', Ledge = '=', Up = '/', Down = '\\';

    private readonly char[,] _cells;
    private readonly int _x, _y;
    private readonly List<StageRoom> _rooms;
    private readonly HashSet<(int X, int Y)> _veiled = [];

    public StageGrid(StagePlan plan)
    {
        _rooms = plan.Rooms;
        (_x, _y) = (plan.Rooms.Min(r => r.X), plan.Rooms.Min(r => r.Y));
        (Width, Height) = (plan.Rooms.Max(r => r.Right) - _x, plan.Rooms.Max(r => r.Top) - _y);
        _cells = new char[Width, Height];
        foreach (StageRoom room in plan.Rooms)
        {
            for (int x = room.X; x < room.Right; x++)
                for (int y = room.Y; y < room.Top; y++) _cells[x - _x, y - _y] = Air;
            foreach ((int x, int y, char c) in room.Cells)
                if (IsGround(c)) _cells[x - _x, y - _y] = c;
            foreach (char veil in room.Orders.Where(o => o.Value.Kind == "veil").Select(o => o.Key))
                foreach (Rect box in Pieces.Of(room.Cells.Where(c => c.Letter == veil).Select(c => (c.X, c.Y))).Select(Pieces.Around))
                    for (int x = (int)box.X; x < box.Right; x++)
                        for (int y = (int)box.Y; y < box.Top; y++) _veiled.Add((x, y));
        }
    }

    public int Width { get; }
    public int Height { get; }

    public static bool IsGround(char c) => c is Brick or Smooth or Ledge or Up or Down;
    public static bool IsSolid(char c) => c is Brick or Smooth;
    public static bool IsSlope(char c) => c is Up or Down;

    /// <summary>Whether a veil covers a place.</summary>
    public bool IsVeiled(int x, int y) => _veiled.Contains((x, y)) && !IsGround(this[x, y]);

    /// <summary>From where to where a wall grows darker that reaches down to the lower edge of its room; a veil looks like a part of it.</summary>
    public (int Foot, int Top)? Dark(int x, int y)
    {
        StageRoom room = _rooms.First(r => r.Holds(x, y));
        int top = TopOf(x, room.Y);
        return top > y && IsLowest(x, room.Y) ? (room.Y - 1, top) : null;
    }

    /// <summary>Where a wall ends that begins there, at the lower edge of a room.</summary>
    private int TopOf(int x, int foot)
    {
        int top = foot, end = _rooms.Find(r => r.Holds(x, foot))?.Top ?? foot;
        while (top < end && (IsSolid(this[x, top]) || IsVeiled(x, top))) top++;
        return top;
    }

    /// <summary>No room is below that place. Ground that goes on over one, as high as before, looks as it did.</summary>
    public bool IsLowest(int x, int y)
    {
        if (this[x, y - 1] == '\0') return true;
        if (!_rooms.Exists(r => r.Y == y && r.Holds(x, y))) return false;
        int top = TopOf(x, y);
        foreach (int side in (int[])[-1, 1])
            for (int next = x + side; top > y && TopOf(next, y) == top; next += side)
                if (this[next, y - 1] == '\0') return true;
        return false;
    }

    /// <summary>What is at a place; nothing (0) outside all rooms.</summary>
    public char this[int x, int y] => (uint)(x - _x) < (uint)Width && (uint)(y - _y) < (uint)Height ? _cells[x - _x, y - _y] : '\0';
}
