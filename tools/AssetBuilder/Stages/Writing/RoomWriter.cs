using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Writes where players begin, what the camera may show, and where the fallen come back.</summary>
internal sealed class RoomWriter(StageContext stage)
{
    /// <summary>A room reaches so far into the next one that a hero gets to its gate.</summary>
    private const float Overlap = 1.6f;
    /// <summary>How much of the next one there is to see where the street simply goes on: whoever runs stays in the middle of the picture. Above a lower one there is nothing to see.</summary>
    private static readonly float Ahead = StageContext.View.X / 2 + Overlap;
    private const int FewSteps = 6;
    private const float Lying = .5f;

    public void Write()
    {
        // The second one belongs to the other team, and looks at the first; or to the second player of those who go together.
        foreach ((int i, (StageRoom room, int x, int y)) in stage.Plan.Starts.Index())
            stage.File.Add("stage_start", StageContext.Foot((x, y)), StageText.Property(StageObjType.START_OBJ, new StageStartSL
            {
                StartID = i, bLookDir = i > 0 && stage.Plan.IsYard, bOnlyGenerateOne = stage.Plan is { IsYard: false, Starts.Count: > 1 }, bMoveCamera = true, nOpeningTalkID = Opening(room), bShowReadyGo = !room.Orders.TryGetValue('@', out StageOrder? order) || !order.Line.Has("quiet"),
            }.Save()));
        foreach (StageRoom room in stage.Plan.Rooms) Lock(room);
        // Where two fight each other, each comes back where he began.
        if (!stage.Plan.IsYard) Returns();
    }

    /// <summary>What is said before anybody comes.</summary>
    private int Opening(StageRoom room) =>
        !room.Orders.TryGetValue('@', out StageOrder? order) || order.Kind == "quiet" ? 0 : order.Kind == "talk" ? stage.Names.Dialog(order.Line, 2) : throw order.Line.Fault(1, "@ may only talk, or be quiet");

    /// <summary>Entering a room gives the camera its picture, and those from which one came by the same floor.</summary>
    private void Lock(StageRoom room)
    {
        int index = stage.Plan.Rooms.IndexOf(room), first = index, last = index;
        while (first > 0 && IsAbove(stage.Plan.Rooms[first - 1], stage.Plan.Rooms[first])) first--;
        while (last + 1 < stage.Plan.Rooms.Count && IsAbove(stage.Plan.Rooms[last], stage.Plan.Rooms[last + 1])) last++;
        bool oneWay = room.Shut != Side.None;
        Rect view = new(room.X, room.Y, room.Width, room.Height);
        for (int i = first; i <= last; i++) view = Join(view, new(stage.Plan.Rooms[i].X, stage.Plan.Rooms[i].Y, stage.Plan.Rooms[i].Width, stage.Plan.Rooms[i].Height));
        for (int i = first; i > 0 && !oneWay && IsBeside(stage.Plan.Rooms[i - 1], stage.Plan.Rooms[i]); i--)
        {
            StageRoom before = stage.Plan.Rooms[i - 1];
            view = Join(view, new(before.X, before.Y, before.Width, before.Height));
            oneWay = before.Shut != Side.None;
        }
        if (last + 1 < stage.Plan.Rooms.Count) view = Reach(view, stage.Plan.Rooms[last], stage.Plan.Rooms[last + 1]);
        var range = new LockRangeSL
        {
            fMin = view.X, fMax = view.Right, fBtn = view.Y, fTop = view.Top, nType = (int)room.Shut, nSetID = stage.RangeOf(room),
            bLockNet = !room.Has("alone"), bSavePlayerIDFlag = room.Has("alone"), bChangeToGoArrowHint = room.Has("onward"), bSlowWhenMove = room.Has("slow"), bFirstTImeNoSlowWhenMove = room.Has("again"),
        };
        (range.fSpeed, range.fOY) = (room.After("pace", range.fSpeed), room.After("looks", range.fOY));
        float edge = index == 0 ? 0 : Overlap / 2;
        stage.File.AddBox("stage_lock", new(room.X + edge, room.Y + edge, room.Width - 2 * edge, room.Height - 2 * edge), range, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
    }

    private static bool IsBeside(StageRoom a, StageRoom b) => a.Y == b.Y && (a.Right == b.X || b.Right == a.X);

    /// <summary>Two floors of one house: the way leads up and down between them, so the camera shows both.</summary>
    private static bool IsAbove(StageRoom upper, StageRoom lower) => lower.Line.Has("below") && lower.Shut == Side.None && upper.X == lower.X && upper.Width == lower.Width;

    private static Rect Reach(Rect view, StageRoom room, StageRoom next)
    {
        float aside = next.Shut is Side.None or Side.Bottom && IsBeside(room, next) && next.Top >= room.Top ? Ahead : Overlap;
        return next.X >= room.Right ? view with { Width = view.Width + aside }
            : next.Right <= room.X ? new(view.X - aside, view.Y, view.Width + aside, view.Height)
            : next.Y >= room.Top ? view with { Height = view.Height + Overlap + HeroMovement.Height }
            : new(view.X, view.Y - Overlap, view.Width, view.Height + Overlap);
    }

    private static Rect Join(Rect a, Rect b)
    {
        (float x, float y) = (MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y));
        return new(x, y, MathF.Max(a.Right, b.Right) - x, MathF.Max(a.Top, b.Top) - y);
    }

    /// <summary>Each return point serves from where it stands to the next one: nobody comes back behind a fight that isn't won. One at the entrance serves the corner behind it, too: whom a Warden beats there stays in his room. So does the first one of all, where the start lies in a room below, and the first one on another floor: whoever is beaten where he climbs out doesn't climb again.</summary>
    private void Returns()
    {
        List<Vector3> points = [];
        foreach (StageRoom room in stage.Plan.Rooms)
        {
            float from = room.IsTall ? room.Y : room.X, end = room.IsTall ? room.Top : room.Right;
            bool isFirst = true;
            // Where two ways lie above each other, each may have one.
            foreach (var marks in room.Cells.Where(c => c.Letter is '@' or '*').GroupBy(c => room.IsTall ? c.Y : c.X).OrderBy(g => g.Key))
            {
                // Whoever has been beaten on the floor of a point lies a hair above or below it, and has got there.
                float key = marks.Key - (room.IsTall ? Lying : marks.Min(m => StepsBack(room, m.X, m.Y)));
                bool begins = points.Count == 0 || marks.Any(m => m.Letter == '@') || (!room.IsTall && isFirst && (IsOnNextFloor(room, marks.Key) || marks.All(m => IsEntrance(room, m.X, m.Y))));
                if (!begins) Add(from, key);
                (points, from) = ([.. marks.Select(m => new Vector3(StageContext.Foot((m.X, m.Y)), 0))], begins ? from : key);
                isFirst = false;
            }
            Add(from, end);

            void Add(float first, float last)
            {
                if (last <= first) return;
                // The dead may lie a little below the floor, or above the picture. Another room there has return points of its own.
                float below = IsRoom(r => r.Top == room.Y) ? 0 : 4, above = IsRoom(r => r.Y == room.Top) ? 0 : 4;
                Rect box = room.IsTall ? new(room.X - 1, first, room.Width + 2, last - first) : new(first, room.Y - below, last - first, below + room.Height + above);
                stage.File.AddBox("stage_return", box, new StageRebounSL { nBitParam = 2, ReturnPoints = points }, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));

                bool IsRoom(Func<StageRoom, bool> lies) => stage.Plan.Rooms.Exists(r => lies(r) && r.X <= first && r.Right >= last);
            }
        }
    }

    /// <summary>Whoever has got up beside a fight can step back so far: beaten there he gets up in the same place. No fight before it reaches there, and nothing that somebody has to walk through lies between.</summary>
    private static int StepsBack(StageRoom room, int x, int y)
    {
        int steps = 0;
        while (steps < FewSteps && IsLevel(room, x - steps - 1, x, y) && !IsTaken(x - steps - 1)) steps++;
        return steps;

        bool IsTaken(int column) => char.IsAsciiLetterUpper(room.Rows[room.Top - 1 - y][column - room.X]) || room.Cells.Any(c => c.Letter is '@' or '*' && c.X == column)
            || room.Orders.Values.Any(o => o.Kind is "fight" or "boss" && room.Find(o.Letter) is { } fight && fight.X < x && column <= fight.X + StageContext.View.X / 2);
    }

    /// <summary>One is there a few steps after coming in on level ground.</summary>
    private static bool IsEntrance(StageRoom room, int x, int y) =>
        x - room.X <= FewSteps && IsLevel(room, room.X, x, y);

    private static bool IsLevel(StageRoom room, int from, int to, int y) =>
        from >= room.X && room.Rows[room.Top - 1 - y][(from - room.X)..(to - room.X)].All(c => !StageGrid.IsGround(c) && !char.IsAsciiDigit(c)) && room.Rows[room.Top - y][(from - room.X)..(to - room.X)].All(StageGrid.IsSolid);

    /// <summary>One is there for whoever has come up or down into a room, unless a fight lies before it.</summary>
    private static bool IsOnNextFloor(StageRoom room, int x) =>
        (room.Line.Has("above") || room.Line.Has("below")) && !room.Orders.Values.Any(o => o.Kind is "fight" or "boss" && room.Find(o.Letter) is { } fight && fight.X < x);
}
