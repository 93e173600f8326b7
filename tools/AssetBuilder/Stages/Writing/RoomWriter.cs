using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Writes where players begin, what the camera may show, and where the fallen come back.</summary>
internal sealed class RoomWriter(StageContext stage)
{
    /// <summary>A room reaches so far into the next one that a hero gets to its gate.</summary>
    private const float Overlap = 1.6f;

    public void Write()
    {
        int starts = 0;
        foreach (StageRoom room in stage.Plan.Rooms)
        {
            // The second one belongs to the other team, and looks at the first.
            foreach ((int x, int y, _) in room.Cells.Where(c => c.Letter == '@').OrderBy(c => c.X))
                stage.File.Add("stage_start", StageContext.Foot((x, y)), StageText.Property(StageObjType.START_OBJ, new StageStartSL { StartID = starts, bLookDir = starts++ > 0, bMoveCamera = true }.Save()));
            Lock(room);
        }
        Returns();
    }

    /// <summary>Entering a room gives the camera its picture, and those from which one came by the same floor.</summary>
    private void Lock(StageRoom room)
    {
        int index = stage.Plan.Rooms.IndexOf(room), first = index, last = index;
        while (first > 0 && IsAbove(stage.Plan.Rooms[first - 1], stage.Plan.Rooms[first])) first--;
        while (last + 1 < stage.Plan.Rooms.Count && IsAbove(stage.Plan.Rooms[last], stage.Plan.Rooms[last + 1])) last++;
        bool oneWay = room.Line.Has("rising") || room.Line.Has("onward");
        Rect view = new(room.X, room.Y, room.Width, room.Height);
        for (int i = first; i <= last; i++) view = Join(view, new(stage.Plan.Rooms[i].X, stage.Plan.Rooms[i].Y, stage.Plan.Rooms[i].Width, stage.Plan.Rooms[i].Height));
        for (int i = first; i > 0 && !oneWay && IsBeside(stage.Plan.Rooms[i - 1], stage.Plan.Rooms[i]); i--)
        {
            StageRoom before = stage.Plan.Rooms[i - 1];
            view = Join(view, new(before.X, before.Y, before.Width, before.Height));
            oneWay = before.Line.Has("rising") || before.Line.Has("onward");
        }
        if (last + 1 < stage.Plan.Rooms.Count) view = Reach(view, stage.Plan.Rooms[last], stage.Plan.Rooms[last + 1]);
        var range = new LockRangeSL
        {
            fMin = view.X, fMax = view.Right, fBtn = view.Y, fTop = view.Top, nType = room.Line.Has("rising") ? 3 : room.Line.Has("onward") ? 1 : 0,
            nSetID = stage.IdOf(room, '0') - 1, bLockNet = true,
        };
        float edge = index == 0 ? 0 : Overlap / 2;
        stage.File.AddBox("stage_lock", new(room.X + edge, room.Y + edge, room.Width - 2 * edge, room.Height - 2 * edge), range, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
    }

    private static bool IsBeside(StageRoom a, StageRoom b) => a.Y == b.Y && (a.Right == b.X || b.Right == a.X);

    /// <summary>Two floors of one house: the way leads up and down between them, so the camera shows both.</summary>
    private static bool IsAbove(StageRoom upper, StageRoom lower) => lower.Line.Has("below") && upper.X == lower.X && upper.Width == lower.Width;

    private static Rect Reach(Rect view, StageRoom room, StageRoom next) =>
        next.X >= room.Right ? view with { Width = view.Width + Overlap }
        : next.Right <= room.X ? new(view.X - Overlap, view.Y, view.Width + Overlap, view.Height)
        : next.Y >= room.Top ? view with { Height = view.Height + Overlap + HeroMovement.Height }
        : new(view.X, view.Y - Overlap, view.Width, view.Height + Overlap);

    private static Rect Join(Rect a, Rect b)
    {
        (float x, float y) = (MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y));
        return new(x, y, MathF.Max(a.Right, b.Right) - x, MathF.Max(a.Top, b.Top) - y);
    }

    /// <summary>Each return point serves from where it stands to the next one: nobody comes back behind a fight that isn't won.</summary>
    private void Returns()
    {
        Vector2 point = default;
        foreach (StageRoom room in stage.Plan.Rooms)
        {
            // Where two begin they fight each other, and each comes back where he began.
            if (room.Cells.Count(c => c.Letter == '@') > 1) continue;
            bool tall = room.Height > room.Width;
            float from = tall ? room.Y : room.X, end = tall ? room.Top : room.Right;
            foreach ((int X, int Y, char Letter) mark in room.Cells.Where(c => c.Letter is '@' or '*').OrderBy(c => tall ? c.Y : c.X))
            {
                float at = tall ? mark.Y : mark.X;
                if (mark.Letter == '*') Add(from, at);
                (point, from) = (StageContext.Foot((mark.X, mark.Y)), mark.Letter == '*' ? at : from);
            }
            Add(from, end);

            void Add(float first, float last)
            {
                if (last <= first) return;
                // The dead may lie a little below the floor, or above the picture.
                Rect box = tall ? new(room.X - 1, first, room.Width + 2, last - first) : new(first, room.Y - 4, last - first, room.Height + 8);
                stage.File.AddBox("stage_return", box, new StageRebounSL { nBitParam = 2, ReturnPoints = [new(point, 0)] }, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
            }
        }
    }
}
