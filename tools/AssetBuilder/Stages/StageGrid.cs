namespace Varno.AssetBuilder;

/// <summary>The ground of all rooms of a stage by its cells.</summary>
internal sealed class StageGrid
{
    public const char Air = '.', Brick = '#', Smooth = '%', Ledge = '=', Up = '/', Down = '\\';

    private readonly char[,] _cells;
    private readonly int _x, _y;

    public StageGrid(StagePlan plan)
    {
        (_x, _y) = (plan.Rooms.Min(r => r.X), plan.Rooms.Min(r => r.Y));
        (Width, Height) = (plan.Rooms.Max(r => r.Right) - _x, plan.Rooms.Max(r => r.Top) - _y);
        _cells = new char[Width, Height];
        foreach (StageRoom room in plan.Rooms)
        {
            for (int x = room.X; x < room.Right; x++)
                for (int y = room.Y; y < room.Top; y++) _cells[x - _x, y - _y] = Air;
            foreach ((int x, int y, char c) in room.Cells)
                if (IsGround(c)) _cells[x - _x, y - _y] = c;
        }
    }

    public int Width { get; }
    public int Height { get; }

    public static bool IsGround(char c) => c is Brick or Smooth or Ledge or Up or Down;
    public static bool IsSolid(char c) => c is Brick or Smooth;
    public static bool IsSlope(char c) => c is Up or Down;

    /// <summary>What is at a place; nothing (0) outside all rooms.</summary>
    public char this[int x, int y] => (uint)(x - _x) < (uint)Width && (uint)(y - _y) < (uint)Height ? _cells[x - _x, y - _y] : '\0';
}
