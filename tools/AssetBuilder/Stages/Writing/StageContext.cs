using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>What the writers of one stage share.</summary>
internal sealed record StageContext(StagePlan Plan, StageGrid Grid, StageNames Names, StageTheme Theme, PartSheet Ground, PartSheet Sky, StageTemplates Templates, StageFile File)
{
    /// <summary>What a screen shows.</summary>
    public static readonly Vector2 View = new(15.04f, 8.46f);
    /// <summary>Helpers of a letter, such as the foes that a script calls, have ids of their own.</summary>
    private const int Helper = 10_000;
    /// <summary>What does something when its letter is called.</summary>
    private static readonly HashSet<string> Hears = ["door", "bridge", "curtain", "appears", "vanishes", "crumbles", "talk", "hint", "lesson", "teach", "script", "event", "shoots", "fuse", "lamp", "quest", "clock", "called", "fight", "boss"];

    /// <summary>The id by which others call a letter.</summary>
    public int IdOf(StageRoom room, char letter) => (Plan.Rooms.IndexOf(room) + 1) * 100 + letter - '0';
    /// <summary>The same for the letter that a line calls. What wouldn't hear it is a fault.</summary>
    public int Called(StageRoom room, StageLine line, int word)
    {
        if (line[word] is not [var letter]) throw line.Fault(word, "a letter is missing");
        bool hears = room.Orders.TryGetValue(letter, out StageOrder? order) && room.Find(letter) is not null && (Hears.Contains(order.Kind) || order.Line.Has("called"))
            || room.Orders.Values.Any(o => o.Kind == "quest" && o.Line[2] == "called" && o.Line.Words[3..].Contains(line[word]))
            || room.Orders.Values.Any(o => Array.IndexOf(o.Line.Words, "for") is > 0 and var from && Array.IndexOf(o.Line.Words, line[word], from) > 0);
        return hears ? IdOf(room, letter) : throw line.Fault(word, $"nothing in {room.Name} hears a call for {letter}");
    }

    /// <summary>By this the picture of a room closes once more.</summary>
    public int RangeOf(StageRoom room) => IdOf(room, '0') - 1;

    public int HelperOf(StageRoom room, char letter) => IdOf(room, letter) + Helper;

    /// <summary>A number that is the same in every build.</summary>
    public int Seed(int of = 0) => (int)(Crc32.Compute(System.Text.Encoding.UTF8.GetBytes(Plan.Name)) % 100_000) + of;

    /// <summary>Where something stands that is drawn in a cell.</summary>
    public static Vector2 Foot((int X, int Y) cell) => new(cell.X + 0.5f, cell.Y);

    /// <summary>A narrow gate from floor to ceiling, that nobody passes unseen.</summary>
    public static Rect Gate(StageRoom room, (int X, int Y) at, float width = 1) => new(at.X + 0.5f - width / 2, at.Y - 1, width, Math.Min(room.Top - at.Y + 2, 12));

    /// <summary>The floor below a place.</summary>
    public int FloorBelow(StageRoom room, (int X, int Y) at)
    {
        int y = at.Y;
        while (y > room.Y && !StageGrid.IsGround(Grid[at.X, y - 1])) y--;
        return y;
    }
}
