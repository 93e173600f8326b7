using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>A solid of a stage that moves or acts: all cells of one digit in a room, with what its line says.</summary>
internal sealed class StageMover
{
    private static readonly Dictionary<string, (int X, int Y)> Directions = new() { ["right"] = (1, 0), ["left"] = (-1, 0), ["up"] = (0, 1), ["down"] = (0, -1) };

    public StageMover(StageRoom room, StageOrder order)
    {
        (Room, Order, Cells) = (room, order, [.. room.Cells.Where(c => c.Letter == order.Letter).Select(c => (c.X, c.Y))]);
        All = Pieces.Of(Cells);
        if (Kind is "lift" or "lane" or "sled")
        {
            (int x, int y) = Toward(2);
            Vector2 far = new(x * order.Line.Get(3), y * order.Line.Get(3));
            if (Kind != "lane") Way = [far];
            else Marks = [far];
        }
        else if (Kind is "path" or "ring" or "swing" or "hammer")
        {
            int end = Array.FindIndex(order.Line.Words, 2, w => w.Length != 1 || !char.IsAsciiLetter(w[0]));
            if (end < 0) end = order.Line.Count;
            if (end < (Kind == "ring" ? 4 : 3)) throw order.Line.Fault(2, $"{Kind} names letters of the picture");
            Vector2[] letters = [.. Enumerable.Range(2, end - 2).Select(i => room.Find(order.Line, i)).Select(at => new Vector2(at.X, at.Y))];
            if (Kind == "path") Way = [.. letters.Select(at => at - new Vector2(Cells.Min(c => c.X), Cells.Min(c => c.Y)))];
            else Marks = [.. letters.Select(at => at + new Vector2(0.5f))];
        }
        else if (Kind is "door" or "crusher") Toward(2);
        else if (Kind is not ("wheel" or "falls" or "belt" or "breaks" or "fades" or "appears" or "vanishes" or "crumbles" or "veil" or "drops" or "cart" or "ice" or "mire" or "event" or "bridge" or "curtain")) throw order.Line.Fault(1, $"no solid knows how to {Kind}");
    }

    public StageRoom Room { get; }
    public StageOrder Order { get; }
    public string Kind => Order.Kind;
    public List<(int X, int Y)> Cells { get; }
    public List<List<(int X, int Y)>> All { get; }
    /// <summary>Where lifts and paths go to, seen from where they are drawn; then they come back.</summary>
    public Vector2[] Way { get; } = [];
    /// <summary>The corners of a ring, the place from which something hangs, or how far a lane goes.</summary>
    public Vector2[] Marks { get; } = [];
    public (int X, int Y) Direction => Toward(2);

    /// <summary>What is only one cell high can be jumped up through.</summary>
    public static bool IsThin(List<(int X, int Y)> piece) => piece.All(c => c.Y == piece[0].Y);

    /// <summary>Ledges, however they move. All others are as solid as they look.</summary>
    public static bool IsLedge(string kind, List<(int X, int Y)> piece) => IsThin(piece) && kind is not ("belt" or "crusher" or "door" or "breaks" or "ice" or "veil" or "drops" or "hammer" or "mire" or "curtain");

    /// <summary>The middle of all cells, around which a wheel turns.</summary>
    public Vector2 Middle => new((float)Cells.Average(c => c.X + 0.5), (float)Cells.Average(c => c.Y + 0.5));

    /// <summary>It does nothing before the first call.</summary>
    public bool WaitsForCall => Order.Line.Has("called") && !Order.Line.Has("until");

    private (int X, int Y) Toward(int word) => Directions.TryGetValue(Order.Line[word], out var d) ? d : throw Order.Line.Fault(word, $"\"{Order.Line[word]}\" is no direction");
}
