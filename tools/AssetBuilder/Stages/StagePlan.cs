namespace Varno.AssetBuilder;

/// <summary>A stage as its text draws it.</summary>
internal sealed class StagePlan
{
    private readonly Action<string> _fault;

    private StagePlan(string file, Action<string> fault) => (File, _fault) = (file, fault);

    public string File { get; }
    /// <summary>The name of the file without its folder and the number of its difficulty.</summary>
    public string Name { get; private set; } = "";
    public int Difficulty { get; private set; } = 1;
    /// <summary>As the stage table calls it.</summary>
    public string FullName => $"{Name}_e{Difficulty}";
    public string Theme { get; private set; } = "";
    /// <summary>The ground is another stage's, and lies in its file.</summary>
    public bool IsVariant { get; private set; }
    public List<StageRoom> Rooms { get; private set; } = [];

    /// <summary>Where players begin. Whoever plays alone begins at the first one.</summary>
    public List<(StageRoom Room, int X, int Y)> Starts => [.. Rooms.SelectMany(r => r.Cells.Where(c => c.Letter == '@').Select(c => (r, c.X, c.Y))).OrderBy(s => s.X).ThenBy(s => s.Y)];
    public bool HasEnd => Rooms.Exists(r => r.Orders.Values.Any(o => o.Kind is "end" or "boss" && r.Find(o.Letter) is not null));
    /// <summary>Two teams fight each other there.</summary>
    public bool IsYard => !HasEnd && Starts.Count == 2;

    /// <summary>The number of the area: the first after "stage01_".</summary>
    public int Area => Name.IndexOf('_') is > 0 and int i && int.TryParse(Name.AsSpan(i + 1, Math.Min(2, Name.Length - i - 1)), out int area) ? area : 0;

    public void Fault(StageFault fault) => _fault(fault.Message);
    public void Fault(StageRoom room, int x, int y, string what) => Fault(room.Fault(x, y, what));

    /// <summary>The room that a place lies in.</summary>
    public StageRoom? RoomAt(int x, int y) => Rooms.Find(r => r.Holds(x, y));

    /// <summary>Reads a stage; one that begins with "like" asks for the text that it is like. Null when it has no picture at all.</summary>
    public static StagePlan? Read(Source source, Func<string, Source?> find, Action<string> fault)
    {
        var plan = new StagePlan(source.Path, fault) { Name = source.Name };
        int mark = source.Name.LastIndexOf("_e", StringComparison.Ordinal);
        if (mark > 0 && int.TryParse(source.Name.AsSpan(mark + 2), out int difficulty)) (plan.Name, plan.Difficulty) = (source.Name[..mark], difficulty);
        try { plan.Read(source.Text, find, fault); }
        catch (StageFault f)
        {
            plan.Fault(f);
            return null;
        }
        if (plan.Rooms.Count == 0) plan.Fault(new(source.Path, 1, 1, "there is no room"));
        return plan.Rooms.Count == 0 ? null : plan;
    }

    private void Read(string text, Func<string, Source?> find, Action<string> fault)
    {
        StageRoom? room = null;
        StageOrder? order = null;
        // Small letters and $ keep their meaning in the rooms that follow.
        Dictionary<char, StageOrder> kept = [];
        string[] lines = text.Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string raw = lines[i].TrimEnd();
            if (raw.Length == 0 || raw == "#" || raw.StartsWith("# ", StringComparison.Ordinal)) continue;
            var line = new StageLine(File, i + 1, raw);
            if (raw[0] == ' ')
            {
                if (order is null) throw line.Fault(0, "this belongs to no letter");
                order.Steps.Add(line);
            }
            else if (line[0] == "theme") Theme = line[1];
            else if (line[0] == "like")
            {
                StagePlan like = find(line[1]) is { } source && Read(source, find, fault) is { } known ? known : throw line.Fault(1, $"there is no stage {line[1]}");
                (Theme, Rooms, IsVariant, Name) = (like.Theme, like.Rooms, true, like.Name);
            }
            else if (line[0] == "room")
            {
                var rows = new List<string>();
                int first = i + 1;
                while (first + rows.Count < lines.Length && lines[first + rows.Count].TrimEnd() is { Length: > 0 } row && !(IsVariant && row.Contains(' '))) rows.Add(row);
                i = first + rows.Count - 1;
                room = IsVariant ? Change(line, rows, first + 1) : Add(line, rows, first + 1, kept);
            }
            else if (line[0] == "also")
            {
                if (room is null) throw line.Fault(0, "this stands below the room whose picture gets more letters");
                foreach (StageLine letter in line.Parts(1)) room.Put(letter);
            }
            else if (line[0].Length == 1)
            {
                order = new(line[0][0], line);
                bool stays = char.IsAsciiLetterLower(order.Letter) || order.Letter == '$';
                if (room is not null) room.Orders[order.Letter] = order;
                else if (IsVariant) foreach (StageRoom r in Rooms) r.Orders[order.Letter] = order;
                else throw line.Fault(0, "letters stand below the picture that they are in");
                if (stays) kept[order.Letter] = order;
                if (stays && IsVariant && room is not null) foreach (StageRoom r in Rooms.SkipWhile(r => r != room)) r.Orders[order.Letter] = order;
            }
            else throw line.Fault(0, $"\"{line[0]}\" is no line of a stage");
        }
    }

    /// <summary>The next room lies to the right, unless it says otherwise.</summary>
    private StageRoom Add(StageLine line, List<string> rows, int firstRow, Dictionary<char, StageOrder> kept)
    {
        var room = new StageRoom(line) { Orders = new(kept) };
        room.Draw(rows, File, firstRow);
        for (int i = 0; i < rows.Count; i++)
            if (rows[i].Length != room.Width) throw new StageFault(File, firstRow + i, Math.Min(rows[i].Length, room.Width) + 1, $"this row has {rows[i].Length} columns, the first one {room.Width}");
        if (room.Width < StageRoom.LeastWidth || room.Height < StageRoom.LeastHeight) throw line.Fault(1, $"a room has at least {StageRoom.LeastWidth} by {StageRoom.LeastHeight} letters; this one has {room.Width} by {room.Height}");
        if (Rooms.LastOrDefault() is { } last)
            (room.X, room.Y) = line.Has("above") ? (last.X, last.Top) : line.Has("below") ? (last.X, last.Y - room.Height) : line.Has("left") ? (last.X - room.Width, last.Y) : (last.Right, last.Y);
        Rooms.Add(room);
        return room;
    }

    /// <summary>A variant may draw a room anew with other letters, on the same ground.</summary>
    private StageRoom Change(StageLine line, List<string> rows, int firstRow)
    {
        StageRoom room = Rooms.Find(r => r.Name == line[1]) ?? throw line.Fault(1, $"the stage that this is like has no room {line[1]}");
        room.Also = line;
        if (rows.Count == 0) return room;
        for (int i = 0; i < Math.Max(rows.Count, room.Height); i++)
            for (int c = 0; c < room.Width; c++)
                if (i >= rows.Count || i >= room.Height || rows[i].Length != room.Width || Ground(rows[i][c]) != Ground(room.Rows[i][c]))
                    throw new StageFault(File, firstRow + i, c + 1, "the ground is not that of the stage that this is like");
        room.Draw(rows, File, firstRow);
        return room;

        static char Ground(char c) => StageGrid.IsGround(c) || char.IsAsciiDigit(c) ? c : '.';
    }
}
