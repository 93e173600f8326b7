using System.Globalization;
using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Rings, lanes, swings and carts; solids that come and go; and what only looks like a wall.</summary>
internal sealed partial class MoverWriter
{
    private const float FadeTime = 0.5f, Gravity = 19, ShakeTime = 0.5f, SledStep = 0.017f, Thinnest = 0.12f, ChainHook = 0.2f, OffWay = 0.5f, Knee = 0.4f, Lid = 0.5f, MostLean = 30, Brakes = 12;
    private const int AroundDepth = 2, VeilOrder = 30, BridgeLength = 4;

    /// <summary>What is heard when solids begin to go or to come.</summary>
    private static MutliAni Goes => new() { aniName = "BattleSE,bt_switch_off" };
    private static MutliAni Comes => new() { aniName = "BattleSE,bt_switch_on" };

    private void WriteMore(StageRoom room, StageMover mover)
    {
        StageLine line = mover.Order.Line;
        Vector2 corner = new(mover.Cells.Min(c => c.X), mover.Cells.Min(c => c.Y));
        int id = stage.IdOf(room, mover.Order.Letter);
        switch (mover.Kind)
        {
            case "ring": Ring(mover, line); break;
            case "lane":
                // It begins at the hindmost piece.
                Vector2 far = mover.Marks[0], hindmost = mover.All.Select(p => new Vector2(p.Min(c => c.X), p.Min(c => c.Y))).MinBy(c => Vector2.Dot(c, far));
                string pace = JsonHelper.Serialize(new MutliSubSave { listMutliMove = [new() { fMoveTime = line.After("gathers", 0), fDT = line.After("brakes", 0) }] });
                Move(hindmost, Runs(MapEventEnum.CONTINUEMOVE, new() { MoveToPos = new(far, 0), fMoveTime = line.After("in", 6), bmgs = pace }, mover), mover);
                if (line.Has("gathers") && far.Y == 0) Winches(mover, hindmost, far.X, line.After("in", 6));
                break;
            case "sled": Slide(corner, mover, line.After("in", 6)); break;
            case "swing": Hang(mover, line.Get(3), line.After("in", 4)); break;
            case "hammer": Hammer(mover, line.Get(3, 60), line.After("in", 3)); break;
            case "fades":
                float there = line.Get(2, 2), gone = line.After("gone", 1.5f);
                bool late = line.Has("late");
                // The first time it may change sooner than later on, so that several do so one after the other.
                float rests = late ? gone : there, first = line.After("after", rests);
                var fading = Runs(MapEventEnum.DISAPPERLOOP, new() { fMoveTime = FadeTime, fDelayTime = first, bLoop = true }, mover);
                fading.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliMove = [new() { fMoveTime = late ? there : gone, tMovePos = new(rests - first, 0, 0) }], listMutliAni = [Goes, Comes], nBitParam0 = (int)(FaderMarks.IsHeard | (late ? FaderMarks.BeginsHidden : 0)) });
                Move(corner, fading, mover);
                break;
            case "bridge":
                if (mover.All is not [{ Count: BridgeLength } planks] || !StageMover.IsThin(planks)) throw line.Fault(1, $"a bridge is {BridgeLength} columns long");
                var bridge = new MapObjData { mapEvent = (int)MapEventEnum.PLAYANIMATION, nSetID = id, bRunAtInit = true, bUB2D = false };
                // It begins with the first, and each call brings the next one.
                bridge.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliAni = [new() { aniName = "up" }, new() { aniName = "falls,BattleSE,bt_boss_door_open", nIntParam1 = 1 }] });
                Move(corner, bridge, mover);
                break;
            case "curtain" when line.Has("thin"):
                var gauze = new MapObjData { mapEvent = (int)MapEventEnum.TRANSPARENTBYIN, fMoveTime = Thinnest };
                Watch(gauze, corner, Pieces.Around(mover.Cells));
                Move(corner, gauze, mover);
                break;
            case "curtain":
                // An open one stops nobody before it is called.
                bool isOpen = line.Has("open");
                Rect cloth = Pieces.Around(mover.Cells);
                Move(corner, new() { mapEvent = (int)(isOpen ? MapEventEnum.OPENOBJCOLLIDER : MapEventEnum.CLOSEOBJCOLLIDER), nSetID = id, bUB2D = false }, mover,
                    more: string.Create(CultureInfo.InvariantCulture, $"<BoxCollider2D offset=\"{cloth.Width / 2} {cloth.Height / 2}\" size=\"{cloth.Width} {cloth.Height}\" ComponentEnabled=\"{(isOpen ? "false" : "true")}\"/>"));
                break;
            case "appears" or "vanishes":
                var change = new MapObjData { mapEvent = (int)MapEventEnum.SWITCH_MEMOBJ, nType = (int)(SwitcherMarks.Fades | (mover.Kind == "vanishes" ? SwitcherMarks.Shown : 0)), nSetID = id, bUB2D = false };
                change.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliMove = [new() { fMoveTime = FadeTime }], listMutliAni = [Goes] });
                Move(corner, change, mover, more: line.Has("flickers") ? Flicker : "");
                break;
            case "crumbles":
                foreach (var piece in mover.All)
                {
                    Vector2 end = new(piece.Min(c => c.X), piece.Min(c => c.Y));
                    var breaking = new MapObjData { mapEvent = (int)MapEventEnum.SEQ_DESTORYLOOP, nType = (int)(line.Has("right") ? CrumblerMarks.FromRight : CrumblerMarks.FromWhoCame), bLoop = line.Has("again"), fDelayTime = line.After("again", 0), nSetID = id };
                    breaking.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliMove = [new() { fMoveTime = line.Get(2, 0.3f), fDT = line.After("back", 3) }] });
                    Watch(breaking, end, Over(piece));
                    breaking.Datas = [.. piece.Select(c => Piece(mover.Kind, [c], new Vector2(c.X, c.Y) - end))];
                    Put(end, breaking);
                }
                break;
            case "veil":
                foreach (var piece in mover.All)
                {
                    var veil = new MapObjData { mapEvent = (int)MapEventEnum.TRANSPARENTBYIN2, fMoveTime = Thinnest };
                    Rect box = Pieces.Around(piece);
                    Watch(veil, new(box.X, box.Y), box);
                    // It covers what lies in it, too.
                    List<(int X, int Y)> whole = [.. from x in Enumerable.Range((int)box.X, (int)box.Width) from y in Enumerable.Range((int)box.Y, (int)box.Height) where !StageGrid.IsGround(stage.Grid[x, y]) select (x, y)];
                    veil.Datas = [Piece(mover.Kind, whole, default)];
                    Put(new(box.X, box.Y), veil);
                    // Foes stay outside: nobody would see at whom he aims there. Feet and shadows find the floor below it, and it doesn't cover what they hold before them.
                    stage.File.AddBox("stage_wall", new(box.X - Lid, box.Y + Knee, box.Width + 2 * Lid, box.Height - Knee), new StageBlockWallData { nLayer = Layers.Number("BlockEnemy") }, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
                }
                break;
            case "drops":
                foreach (var piece in mover.All) Drop(mover, piece);
                break;
            case "cart":
                bool leans = line.Has("leans");
                var cart = new MapObjData { mapEvent = (int)(leans ? MapEventEnum.RIDET_OBJ : MapEventEnum.RIDE_OBJ), nType = (int)(CartMarks.Drives | CartMarks.Bounces | (leans ? CartMarks.Rumbles | CartMarks.Follows : 0)), bCheckRideObj = false, nSetID = leans ? id : 0 };
                var drive = new MutliMove { tMovePos = new(line.Get(2, 6), Gravity, 1), fMoveTime = line.After("for", 0) };
                cart.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliMove = [drive, new() { tMovePos = new(0, MostLean, Brakes) }], listMutliAni = [new() { nIntParam1 = leans ? 0 : stage.Names.Crushing(line) }] });
                Watch(cart, corner, Over(mover.Cells));
                Move(corner, cart, mover);
                break;
            case "mire":
                foreach (var piece in mover.All) Mire(piece, line.Get(2, 0.5f));
                break;
            case "ice":
                foreach (var piece in mover.All) Ice(piece, line.Get(2, 0.97f));
                break;
        }
    }

    /// <summary>Whoever is wholly in it wades, and sinks slowly to its floor.</summary>
    private void Mire(List<(int X, int Y)> piece, float sinking)
    {
        const float edge = 0.1f;
        Rect box = Pieces.Around(piece);
        var data = new MapCollisionSL
        {
            mapEvent = (int)MapCollisionEnum.COLLISION_QUICKSAND, param_save = $"{Text(sinking)},0,0,0,0,BattleSE,bt_water01,BattleSE,bt_water01", Datas = [Piece("mire", piece, default)],
            B2DX = box.Width / 2, B2DY = (box.Height - edge) / 2, B2DW = box.Width + 2 * edge, B2DH = box.Height + edge,
        };
        stage.File.Add("stage_touch", new(box.X, box.Y), StageText.Property(StageObjType.STAGECOLLISION_OBJ, StageText.SaveMarked(data)), box.Width);
    }

    /// <summary>It begins by itself or by a call, and nobody sets it off otherwise.</summary>
    private MapObjData Runs(MapEventEnum kind, MapObjData data, StageMover mover)
    {
        if (mover.Order.Line.Has("until") && mover.Kind != "lane") throw mover.Order.Line.Fault(1, $"a {mover.Kind} never stops");
        (data.mapEvent, data.bRunAtInit, data.bUB2D, data.nSetID) = ((int)kind, !mover.WaitsForCall, false, mover.Order.Line.Has("called") ? stage.IdOf(mover.Room, mover.Order.Letter) : 0);
        return data;
    }

    private void Put(Vector2 at, MapObjData data) => stage.File.Add("stage_event", at, StageText.Property(StageObjType.MAPEVENT_OBJ, StageText.SaveMarked(data)));

    /// <summary>Out and home whenever somebody gets on: it gathers pace, slows down, and comes back in the same way.</summary>
    private void Slide(Vector2 corner, StageMover mover, float time)
    {
        if (mover.Way[0].Y != 0) throw mover.Order.Line.Fault(2, "a sled goes to the left or to the right");
        // An even number of its steps, so that it ends exactly where it began.
        float quarter = MathF.Round(time / (2 * SledStep)) * SledStep / 2, pace = mover.Way[0].X / quarter;
        var data = new MapObjData { mapEvent = (int)MapEventEnum.MOVECURVE, fMoveTime = 4 * quarter };
        data.mspd.Keys = [new(0, 0), new(quarter, pace), new(2 * quarter, 0), new(3 * quarter, -pace), new(4 * quarter, 0)];
        Watch(data, corner, Over(mover.Cells));
        Move(corner, data, mover);
        Rails(mover);
    }

    /// <summary>Where somebody is who stands on them.</summary>
    private static Rect Over(List<(int X, int Y)> cells) => Pieces.Around(cells) is var box ? new(box.X, box.Top, box.Width, Above) : default;

    private static void Watch(MapObjData data, Vector2 at, Rect box) =>
        (data.B2DX, data.B2DY, data.B2DW, data.B2DH) = (box.X + box.Width / 2 - at.X, box.Y + box.Height / 2 - at.Y, box.Width, box.Height);

    private void Ring(StageMover mover, StageLine line)
    {
        Vector2[] way = [.. mover.Marks, mover.Marks[0]];
        foreach (var piece in mover.All)
        {
            Rect box = Pieces.Around(piece);
            if (!Enumerable.Range(1, way.Length - 1).Any(i => IsNear(new(box.X + box.Width / 2, box.Y + box.Height / 2), way[i - 1], way[i]))) throw line.Fault(0, $"a piece of {mover.Order.Letter} lies beside its ring");
        }
        var data = Runs(MapEventEnum.PATH_OBJ_MOVE, new() { MoveToPos = new(way[1] - way[0], 0), fMoveTime = line.After("in", 12) }, mover);
        data.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliMove = [.. mover.Marks.Skip(2).Select(m => new MutliMove { tMovePos = new(m, 0) })] });
        Move(way[0], data, mover, centred: true);

        static bool IsNear(Vector2 place, Vector2 from, Vector2 to)
        {
            Vector2 leg = to - from;
            float part = leg == default ? 0 : Math.Clamp(Vector2.Dot(place - from, leg) / leg.LengthSquared(), 0, 1);
            return Vector2.Distance(place, from + leg * part) < OffWay;
        }
    }

    /// <summary>Pieces on chains. They swing so many degrees to each side, there and back in that time.</summary>
    private void Hang(StageMover mover, float degrees, float time)
    {
        Vector2 hook = mover.Marks[0];
        var data = Runs(MapEventEnum.ANGLE_OBJ_MOVE, new(), mover);
        var lists = new MutliSubSave { listMutliMove = [new() { tMovePos = new(8 * degrees / time, 32 * degrees / (time * time), 0) }] };
        data.Datas = Children(hook, mover, centred: true);
        foreach (var piece in mover.All)
        {
            Rect box = Pieces.Around(piece);
            Vector2 down = new Vector2(box.X + box.Width / 2, box.Top - ChainHook) - hook;
            string chain = stage.Templates.Add("chain",
            [
                string.Create(CultureInfo.InvariantCulture, $"  <node turn=\"0 0 {MathF.Atan2(down.X, -down.Y) * 180 / MathF.PI:0.##}\">"),
                StageTemplates.Tiles(new MoverPainter(stage.Ground).Chain(down.Length()), RailOrder), "  </node>",
            ]);
            lists.listMutliAni.Add(new() { aniName = chain, nIntParam1 = 1 });
            data.Datas.Add(StageFile.Place(stage.Templates.Bundle, chain, default, StageText.Property(StageObjType.PREFAB_OBJ)));
        }
        data.bmgs = JsonHelper.Serialize(lists);
        Put(hook, data);
    }

    /// <summary>A head on a chain that swings toward the player. It hits when it comes by.</summary>
    private void Hammer(StageMover mover, float degrees, float time)
    {
        // So fast and for so long whom it hits flies up.
        const float throws = 14, lasts = 0.2f;
        Vector2 hook = mover.Marks[0];
        var data = new MapObjData { mapEvent = (int)MapEventEnum.SWING_HAMMER, nType = stage.Names.Crushing(mover.Order.Line), fMoveTime = 4 * degrees / time, bRunAtInit = true, bCheckEnemy = true };
        data.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliMove = [new() { tMovePos = new(degrees, throws, lasts) }, new()] });
        Rect head = Pieces.Around(mover.Cells);
        Watch(data, hook, head);
        string look = stage.Templates.Add("hammer",
        [
            StageTemplates.Tiles(new MoverPainter(stage.Ground).Chain(MathF.Ceiling(hook.Y - head.Top)), RailOrder),
            string.Create(CultureInfo.InvariantCulture, $"  <node at=\"{head.X - hook.X} {head.Y - hook.Y} 0\">"),
            StageTemplates.Tiles(new MoverPainter(stage.Ground).Paint(mover.Kind, mover.Cells, (int)head.X, (int)head.Y), Order), "  </node>",
        ]);
        data.Datas = [StageFile.Place(stage.Templates.Bundle, look, default, StageText.Property(StageObjType.PREFAB_OBJ))];
        Put(hook, data);
    }

    /// <summary>It waits for somebody below.</summary>
    private void Drop(StageMover mover, List<(int X, int Y)> piece)
    {
        StageLine line = mover.Order.Line;
        Rect box = Pieces.Around(piece);
        var at = new Vector2(box.X, box.Y);
        int floor = stage.FloorBelow(mover.Room, ((int)box.X, (int)box.Y));
        var data = new MapObjData { mapEvent = (int)MapEventEnum.SIMULATE_FALLOBJ, nType = (int)(BoulderMarks.Shakes | BoulderMarks.Crushes | (line.Has("bounces") ? BoulderMarks.Bounces : 0) | (line.Has("away") ? BoulderMarks.GoesOutOfSight : 0)), fMoveTime = Gravity, nSetID = line.Has("called") ? stage.IdOf(mover.Room, mover.Order.Letter) : 0, bUB2D = !line.Has("called") };
        data.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliMove = [new() { fMoveTime = line.After("after", ShakeTime) }], listMutliAni = [new() { aniName = "BattleSE,bt_press02", nIntParam1 = stage.Names.Crushing(new(stage.Plan.File, 1, "")) }, new() { aniName = "BattleSE,bt_press03_stop" }] });
        Watch(data, at, new(box.X, floor, box.Width, box.Y - floor));
        data.Datas = [Piece("drops", piece, default)];
        Put(at, data);
    }

    private void Ice(List<(int X, int Y)> piece, float keeps)
    {
        Rect box = Pieces.Around(piece);
        string[] lines =
        [
            string.Create(CultureInfo.InvariantCulture, $"  <node layer=\"Block\"><StageSceneObjParam IsIceBlock=\"true\" fIceSliderParam=\"{keeps}\"/>{StageTemplates.Boxes(piece.Select(c => (c.X - (int)box.X, c.Y - (int)box.Y)), false)}"),
            StageTemplates.Tiles(new MoverPainter(stage.Ground).Paint("ice", piece, (int)box.X, (int)box.Y), Order), "  </node>",
        ];
        stage.File.AddOwn(stage.Templates.Bundle, stage.Templates.Add("ice", lines), new(box.X, box.Y), box.X, box.Right);
    }

    /// <summary>What draws a row that stops now and then: a gear in the wall at each end, as fast as the row and as slow to get going.</summary>
    private void Winches(StageMover mover, Vector2 hindmost, float way, float time)
    {
        const float radius = 0.8f, aside = 0.9f, down = -0.3f;
        StageLine line = mover.Order.Line;
        float turn = MathF.Tau * radius * time / way, width = mover.All.Max(p => p.Count);
        foreach (float x in new[] { MathF.Min(0, way) - aside, MathF.Max(0, way) + width + aside }) Hub(mover, hindmost + new Vector2(x, down), turn, line.After("gathers", 0), line.After("brakes", 0));
    }

    /// <summary>A gear shows where something turns.</summary>
    private void Hub(StageMover mover, Vector2 at, float time, float gathers = 0, float brakes = 0)
    {
        string cog = stage.Templates.Add("cog", [StageTemplates.Tiles(new MoverPainter(stage.Ground).Cog(), RailOrder)]);
        var data = Runs(MapEventEnum.ROTATE_TARGETOBJ, new() { Datas = [StageFile.Place(stage.Templates.Bundle, cog, default, StageText.Property(StageObjType.PREFAB_OBJ))] }, mover);
        data.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliMove = [new() { tMovePos = new(gathers, brakes, 0), fMoveTime = -360 / time, nIntParam1 = AroundDepth }], listMutliAni = [new() { aniName = cog }] });
        Put(at, data);
    }
}
