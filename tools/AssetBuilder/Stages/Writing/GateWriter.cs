using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Writes what lets somebody through only one way, and what takes him back. All cells of its letter belong to it.</summary>
internal sealed class GateWriter(StageContext stage)
{
    private const int Order = -14;
    /// <summary>Whoever stands on the floor of a pit is in it.</summary>
    private const float Below = 0.5f, Thick = 0.3f;
    /// <summary>Whoever enters returns, the dead when they live again, and nobody is asked before that whether he goes on.</summary>
    private const int TakesEverybody = 7;

    /// <summary>False when the line is none of these.</summary>
    public bool Write(StageRoom room, StageOrder order)
    {
        if (order.Kind == "door")
        {
            Door(room, order);
            return true;
        }
        if (order.Kind is not ("pit" or "gate" or "returns")) return false;
        foreach (var piece in Pieces.Of([.. room.Cells.Where(c => c.Letter == order.Letter).Select(c => (c.X, c.Y))]))
        {
            Rect box = Pieces.Around(piece);
            if (order.Kind == "pit") Pit(room, order.Line, box);
            else if (order.Kind == "gate") Gate(room, order.Line, box);
            else WrongDoor(room, order.Line, box);
        }
        return true;
    }

    /// <summary>"pit returns P", perhaps for "heroes" or "foes" alone. Without points heroes come back to where they stood.</summary>
    private void Pit(StageRoom room, StageLine line, Rect box)
    {
        List<Vector3> points = [.. Points(room, line).Select(p => new Vector3(StageContext.Foot(p), 0))];
        var data = new DeadAreaSL { bCheckPlayer = !line.Has("foes"), bCheckEnemy = !line.Has("heroes"), bMoveByNotify = points.Count == 0, ReturnPoints = points };
        stage.File.AddBox("stage_pit", new(box.X, box.Y - Below, box.Width, box.Height + Below), data, (d, b) => (d.B2DW, d.B2DH) = (b.Width, b.Height));
        // What only foes fall into is overgrown.
        Look(box, line.Has("foes") ? "weeds" : "fire", line.Has("foes") ? "" : EventWriter.HotAir(box) + EventWriter.Crackles);
    }

    /// <summary>"gate left": whoever goes left gets through, and nobody else.</summary>
    private void Gate(StageRoom room, StageLine line, Rect box)
    {
        bool left = line[2] == "left" || (line[2] == "right" ? false : throw line.Fault(2, "a gate lets through to the left or to the right"));
        if (!Ground(box.Y - 1) || !Ground(box.Top)) throw line.Fault(1, "a gate stands on ground and reaches up to more of it: nobody passes over it");
        stage.File.AddBox("stage_wall", new(box.X + (1 - Thick) / 2, box.Y, Thick, box.Height), new StageBlockWallData { nSemiBlockMode = left ? -1 : 1 }, (w, b) => (w.B2DW, w.B2DH) = (b.Width, b.Height));
        var tiles = new TileList(stage.Ground, 96);
        for (int y = 0; y < (int)box.Height; y++) tiles.Add("flap", 0, y, 1, 1, from: left ? 1 : 0, share: left ? -1 : 1);
        Place(tiles, box, "flap");

        bool Ground(float y) => StageGrid.IsSolid(stage.Grid[(int)box.X, (int)y]) || !room.Holds((int)box.X, (int)y);
    }

    /// <summary>"returns P after 1": calls X when somebody enters, and Y before he is brought away, with "calls X then Y".</summary>
    private void WrongDoor(StageRoom room, StageLine line, Rect box)
    {
        var data = new StageRebounSL { nBitParam = TakesEverybody, fRebornWaitTime = line.After("after", 0), ReturnPoints = [.. Points(room, line).Select(p => new Vector3(StageContext.Foot(p), 0))] };
        if (data.ReturnPoints.Count == 0) throw line.Fault(2, "it returns to letters of the picture");
        if (Array.IndexOf(line.Words, "calls") is > 0 and int calls) data.nRebornEventID = stage.Called(room, line, calls + 1);
        if (Array.IndexOf(line.Words, "then") is > 0 and int then) data.nRebornEventID2 = stage.Called(room, line, then + 1);
        else if (room.Has("again")) data.nRebornEventID2 = stage.RangeOf(room);
        stage.File.AddBox("stage_return", box, data, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
        Doorway(box);
    }

    /// <summary>"door P" leads to another door, once, and then both are gone; with "beams" one sees him fly there, with "dark" nobody sees anything until he is there.</summary>
    private void Door(StageRoom room, StageOrder order)
    {
        const float high = 2, blink = 0.7f, comesOut = 0.8f;
        ((int x, int y), (int X, int Y) end) = (room.Find(order.Letter)!.Value, room.Find(order.Line, 2));
        Vector2 to = StageContext.Foot(end);
        var script = new ScriptSteps(stage, room);
        bool isDark = order.Line.Has("dark");
        if (isDark) script.Darken(blink);
        script.Add(order.Line.Has("beams") ? STAGE_CTRL_EVENT.CTRL_PLAYER_TELEPORTEFFECT : STAGE_CTRL_EVENT.CTRL_PLAYER_TELEPORT, to.X, to.Y);
        if (isDark) script.Lighten();
        int id = stage.IdOf(room, order.Letter);
        script.Wait(comesOut);
        script.Add(STAGE_CTRL_EVENT.CTRL_EVENT_CALL, id);
        stage.File.AddBox("stage_script", new(x, y, 1, high), script.Record, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
        Vanishing(new(x, y), id);
        Vanishing(new(end.X, end.Y), id);
    }

    /// <summary>A doorway that fades when it is called.</summary>
    private void Vanishing(Vector2 corner, int id)
    {
        var tiles = new TileList(stage.Ground, 96);
        tiles.Add("doorway", 0, 0);
        var data = new MapObjData { mapEvent = (int)MapEventEnum.SWITCH_MEMOBJ, nType = (int)(SwitcherMarks.Shown | SwitcherMarks.Fades), nSetID = id, bUB2D = false };
        data.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliMove = [new() { fMoveTime = 0.5f }] });
        data.Datas = [StageFile.Place(stage.Templates.Bundle, stage.Templates.Add("doorway", [StageTemplates.Tiles(tiles, Order), ""]), default, StageText.Property(StageObjType.PREFAB_OBJ))];
        stage.File.Add("stage_event", corner, StageText.Property(StageObjType.MAPEVENT_OBJ, StageText.SaveMarked(data)));
    }

    private void Doorway(Rect box)
    {
        var tiles = new TileList(stage.Ground, 96);
        tiles.Add("doorway", 0, 0);
        Place(tiles, box, "doorway");
    }

    private void Look(Rect box, string part, string more)
    {
        var tiles = new TileList(stage.Ground, 96);
        for (int x = 0; x < (int)box.Width; x++) tiles.Add(part, x, 0, 1, tiles.SizeOf(part).Y);
        Place(tiles, box, part, more);
    }

    private void Place(TileList tiles, Rect box, string name, string more = "") =>
        stage.File.AddOwn(stage.Templates.Bundle, stage.Templates.Add(name, [StageTemplates.Tiles(tiles, Order), more]), new(box.X, box.Y), box.X, box.Right);

    /// <summary>The letters to which a line returns somebody.</summary>
    public static IEnumerable<(int X, int Y)> Points(StageRoom room, StageLine line)
    {
        int from = Array.IndexOf(line.Words, "returns") + 1;
        for (int i = from; from > 0 && line[i].Length == 1; i++) yield return room.Find(line, i);
    }
}
