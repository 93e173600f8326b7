using System.Globalization;
using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Writes solids that move or act: lifts, wheels, doors, belts, crushers, and what falls or breaks.</summary>
internal sealed partial class MoverWriter(StageContext stage)
{
    private const int Order = -15, RailOrder = -16;
    private const float DoorTime = 1.2f, Unlocks = 0.35f, Inside = 0.2f, Above = 0.5f, Slack = 0.1f;
    /// <summary>So long whoever has crossed has time to get off, before one that comes back for others goes home.</summary>
    private const float GettingOff = 4;

    public void Write(StageRoom room, StageMover mover)
    {
        StageLine line = mover.Order.Line;
        Vector2 corner = new(mover.Cells.Min(c => c.X), mover.Cells.Min(c => c.Y));
        switch (mover.Kind)
        {
            case "lift" or "path":
                Move(corner, Travel(corner, mover, line), mover);
                if (mover.Kind == "path" || mover.Way is [{ Y: 0 }]) Rails(mover);
                break;
            case "wheel":
                Hub(mover, mover.Middle, line.After("in", 12));
                Move(mover.Middle, Runs(MapEventEnum.CIRCLE_OBJ_MOVE, new() { fMoveTime = line.After("in", 12), bLoop = true }, mover), mover, centred: true);
                break;
            case "door":
                (int x, int y) = mover.Direction;
                Vector2 size = new(mover.Cells.Max(c => c.X) + 1 - corner.X, mover.Cells.Max(c => c.Y) + 1 - corner.Y);
                var door = new MapObjData { mapEvent = (int)MapEventEnum.MOVETO, MoveToPos = new(x * size.X, y * size.Y, 0), fMoveTime = DoorTime, fDelayTime = Unlocks, nSetID = stage.IdOf(room, mover.Order.Letter), bUB2D = false };
                Sounds(door, "bt_boss_door_open", "bt_boss_door_close", "bt_boss_door_unlock");
                Move(corner, door, mover);
                break;
            case "falls":
                if (line.Has("each")) Fall(mover.All, line);
                else foreach (var piece in mover.All) Fall([piece], line);
                break;
            case "belt": Touch(corner, MapCollisionEnum.COLLISION_TRACK, $"{Text(line.Get(2))},1", mover); break;
            case "crusher":
                int toward = mover.Direction switch { (0, -1) => 0, (0, 1) => 1, (-1, 0) => 2, _ => 3 };
                // It rattles on its way home and stops there, and is heard when it strikes out and when it meets the wall.
                const string sounds = ",BattleSE,bt_press03_lp,BattleSE,bt_press03_stop,BattleSE,bt_press01,BattleSE,bt_press02";
                MapCollisionEnum press = line.Has("returns") ? MapCollisionEnum.COLLISION_BUMPOBJ2 : MapCollisionEnum.COLLISION_BUMPOBJ;
                int leaves = Array.IndexOf(line.Words, "leaves");
                Touch(corner, press, $"{toward},{stage.Names.Crushing(line)},{Text(line.After("wait", 1.5f))},0.25,3,0.8,1{sounds}{(line.Has("spares") ? ",1" : ",0")},{(leaves < 0 ? 0 : stage.Names.Item(line, leaves + 1))}", mover, "<Controller2D collisionMask=\"Block\"/>");
                break;
            case "breaks":
                string bears = Bears(mover);
                if (!line.Has("each")) Touch(corner, MapCollisionEnum.COLLISION_DESTRUCTIBLE, bears, mover);
                else
                    foreach (var piece in mover.All) Touch(new(piece.Min(c => c.X), piece.Min(c => c.Y)), MapCollisionEnum.COLLISION_DESTRUCTIBLE, bears, mover, only: piece);
                int hides = Array.IndexOf(line.Words, "hides");
                if (hides >= 0)
                    foreach (var piece in mover.All) new FoeWriter(stage).Hide(line, hides + 1, new((piece.Min(c => c.X) + piece.Max(c => c.X) + 1) / 2f, piece.Min(c => c.Y) + Inside));
                break;
            case "event": Event(corner, mover); break;
            default: WriteMore(room, mover); break;
        }
    }

    /// <summary>"1 event KIND FIELD=VALUE": any other map object, with these solids.</summary>
    private void Event(Vector2 corner, StageMover mover)
    {
        MapObjData data = EventWriter.Any(stage, mover.Room, mover.Order);
        Watch(data, corner, Over(mover.Cells));
        Move(corner, data, mover);
    }

    /// <summary>How many hits it bears and of whom, and what happens on the way: "gives ITEM" and "calls X" when it breaks, with "at .5" when half of it is left. "chain .5" breaks its neighbours, too.</summary>
    private string Bears(StageMover mover)
    {
        StageLine line = mover.Order.Line;
        // The others spare it.
        BreakableMarks marks = Array.IndexOf(line.Words, "by") is > 0 and int by
            ? line[by + 1] switch { "foes" => BreakableMarks.SparedByHeroes, "all" => 0, _ => throw line.Fault(by + 1, "it is broken by heroes, by foes or by all") } : BreakableMarks.SparedByFoes;
        // Only a call breaks it.
        if (line.Has("alone")) marks |= BreakableMarks.NeverBreaks;
        string only = List("only", word => $"{stage.Names.Item(line, word)}"), fatal = List("fears", word => $"{stage.Names.Item(line, word)}");
        string calls = List("calls", word => $"{At(word)},{stage.Called(mover.Room, line, word)}"), gives = List("gives", word => $"{At(word)},{stage.Names.Item(line, word)}");
        return $"{Text(line.Get(2, 1))},0,0,{(int)marks},{only},0,{fatal},{calls},{gives},1,{Text(line.After("chain", 0))},{(line.Has("chain") ? 1 : 0)},{Text(line.After("back", 0))},{stage.Theme.Breaks.Effect},{stage.Theme.Breaks.Cue},{(Array.IndexOf(line.Words, "counts") is > 0 and int counts ? stage.Names.Item(line, counts + 1) : 0)},{stage.Theme.Breaks.Returns},{(line.Has("tips") ? 1 : 0)}";

        // A word may stand there several times.
        string List(string name, Func<int, string> one)
        {
            int[] all = [.. Enumerable.Range(2, line.Count - 2).Where(i => line[i] == name)];
            return string.Join(',', all.Select(i => one(i + 1)).Prepend($"{all.Length}"));
        }
        string At(int word) => Text(line[word + 1] == "at" ? line.Get(word + 2) : 0);
    }

    /// <summary>There and back for ever, with a rest at every point, or only at both ends for one that "rolls". One that waits stands still until the first hero gets on, one that is called until then.</summary>
    private MapObjData Travel(Vector2 corner, StageMover mover, StageLine line)
    {
        float time = line.After("in", 3), rest = line.After("rest", 0);
        float[] legs = [.. mover.Way.Select((p, i) => Vector2.Distance(p, i == 0 ? default : mover.Way[i - 1]))];
        float perUnit = time / legs.Sum();
        // Whoever gets on is asked for at every point of one that goes step by step.
        bool steps = line.Has("stepwise"), isBoarded = line.Has("waits") || steps;
        var data = new MapObjData { mapEvent = (int)MapEventEnum.MOVETO, MoveToPos = new(mover.Way[0], 0), fMoveTime = legs[0] * perUnit, fDelayTime = rest, bLoop = true, bRunAtInit = !isBoarded && !mover.WaitsForCall, bUB2D = isBoarded, nSetID = line.Has("called") ? stage.IdOf(mover.Room, mover.Order.Letter) : 0 };
        (data.B2DW, data.B2DH) = (mover.Cells.Max(c => c.X) + 1 - corner.X, Above);
        (data.B2DX, data.B2DY) = (data.B2DW / 2, mover.Cells.Max(c => c.Y) + 1 - corner.Y + Above / 2);
        // Lifts hum on their rails; what has bricks shuffles along.
        string sound = mover.All.TrueForAll(StageMover.IsThin) ? "bt_tram01" : "bt_press03";
        MutliSubSave lists = Sounds(data, sound + "_lp", sound + "_stop");
        for (int i = 1; i < mover.Way.Length; i++) lists.listMutliMove.Add(new() { tMovePos = new(corner + mover.Way[i], 0), fMoveTime = legs[i] * perUnit, fDT = line.Has("rolls") ? 0 : rest });
        // The way straight home that every loop adds knows no rest. So it is stated here, and the added one takes no time.
        bool retraces = line.Has("retraces"), comesBack = line.Has("waits") || line.Has("fetches");
        if (retraces) lists.listMutliAni[1].nIntParam2 = (int)(1000 * legs[0] * perUnit);
        else lists.listMutliMove.Add(new() { tMovePos = new(corner, 0), fMoveTime = line.After("back", mover.Way[^1].Length() * perUnit), fDT = comesBack ? MathF.Max(rest, GettingOff) : rest });
        if (line.Has("camera")) lists.listMutliAni[0].nIntParam2 = (int)(1000 * line.After("camera", 0));
        if (line.Has("crushes")) lists.listMutliAni[1].nIntParam1 = stage.Names.Crushing(line);
        if (Array.IndexOf(line.Words, "calls") is > 0 and int calls)
        {
            // The first point has its place elsewhere.
            (int id, int point) = (stage.Called(mover.Room, line, calls + 1), line[calls + 2] == "at" ? (int)line.Get(calls + 3) : mover.Way.Length);
            if (point == 1) lists.listMutliAni[0].nIntParam1 = id;
            else lists.listMutliMove[point - 2].nIntParam1 = id;
        }
        data.nType |= (int)(LiftMarks.HasWay | LiftMarks.HomeTime | (retraces ? LiftMarks.RunsBack : 0) | (line.Has("camera") ? LiftMarks.MovesCamera : 0) | (steps ? 0 : LiftMarks.RunsOn) | (comesBack ? LiftMarks.ComesBack : 0) | (line.Has("until") ? LiftMarks.StopsByCall : 0)
            | (line.Has("crushes") ? LiftMarks.Crushes : 0) | View(line));
        data.bmgs = JsonHelper.Serialize(lists);
        return data;
    }

    /// <summary>The whole picture goes along, or one end of it, which waits while everybody has fallen.</summary>
    private static LiftMarks View(StageLine line) => Array.IndexOf(line.Words, "view") is >= 0 and var view ? LiftMarks.MovesRange | line[view + 1] switch
    {
        "left" => LiftMarks.MovesLeftEnd | LiftMarks.WaitsForDead,
        "right" => LiftMarks.MovesRightEnd | LiftMarks.WaitsForDead,
        "top" => LiftMarks.MovesTop | LiftMarks.WaitsForDead,
        "bottom" => LiftMarks.MovesBottom | LiftMarks.WaitsForDead,
        _ => LiftMarks.MovesWholeRange,
    } : 0;

    /// <summary>What is heard when it sets out and when it stops, and perhaps before that.</summary>
    private static MutliSubSave Sounds(MapObjData data, string begins, string ends, params string[] before)
    {
        var lists = new MutliSubSave { listMutliAni = [new(), new(), .. new[] { begins, ends }.Concat(before).Select(cue => new MutliAni { aniName = "BattleSE," + cue })] };
        (data.nType, data.bmgs) = (data.nType | (int)LiftMarks.IsHeard, JsonHelper.Serialize(lists));
        return lists;
    }

    /// <summary>The picture flickers when it is there again.</summary>
    public const string Flicker = "<node><StageNoisePlayer/></node>";

    private void Move(Vector2 at, MapObjData data, StageMover mover, bool centred = false, string more = "")
    {
        data.Datas = Children(at, mover, centred, more);
        if (mover.Kind is "lift" or "path" && mover.Order.Line.Has("smashes"))
        {
            data.Datas.Add(Plough(at, mover, hurts: false));
            if (mover.Order.Line.Has("crushes")) data.Datas.Add(Plough(at, mover, hurts: true));
        }
        stage.File.Add("stage_event", at, StageText.Property(StageObjType.MAPEVENT_OBJ, StageText.SaveMarked(data)));
    }

    /// <summary>A place that goes along, and breaks whatever breaks there, before a hero is pressed against it; or hurts each hero whom it touches.</summary>
    private StageObjData Plough(Vector2 at, StageMover mover, bool hurts)
    {
        const float touch = 0.1f;
        Rect solid = Pieces.Around(mover.Cells);
        var data = new MapObjData
        {
            mapEvent = (int)MapEventEnum.TRIGGER_SKILL, nType = stage.Names.Crushing(mover.Order.Line), bUB2D = hurts, bLoop = hurts, bmgs = JsonHelper.Serialize(new MutliSubSave { nBitParam0 = hurts ? 0 : 1 }),
            // Whoever stands on it is safe.
            B2DW = solid.Width + 2 * (hurts ? touch : HeroMovement.Width + touch), B2DH = hurts ? solid.Height - 2 * touch : solid.Height,
        };
        return StageFile.Place("prefab/stage/stage_event", "stage_event", new Vector2(solid.X + solid.Width / 2, solid.Y + solid.Height / 2) - at, StageText.Property(StageObjType.MAPEVENT_OBJ, StageText.SaveMarked(data, 2)));
    }

    /// <summary>All its pieces at once, or one that stands for itself.</summary>
    private void Touch(Vector2 at, MapCollisionEnum kind, string settings, StageMover mover, string more = "", List<(int X, int Y)>? only = null)
    {
        // A call breaks what breaks; all else begins by it, or stops.
        var data = new MapCollisionSL { mapEvent = (int)kind, nSetID = mover.Order.Line.Has("called") ? stage.IdOf(mover.Room, mover.Order.Letter) : 0, bS = !mover.WaitsForCall || mover.Kind == "breaks", param_save = settings, Datas = only is null ? Children(at, mover, more: more) : [Piece(mover.Kind, only, default, tips: mover.Order.Line.Has("tips"))] };
        stage.File.Add("stage_touch", at, StageText.Property(StageObjType.STAGECOLLISION_OBJ, StageText.SaveMarked(data)), (only ?? mover.Cells).Max(c => c.X) - at.X);
    }

    /// <summary>Each piece falls alone, a moment after somebody has stepped on it; or one after another, "each .3", once somebody is on the lowest.</summary>
    private void Fall(List<List<(int X, int Y)>> pieces, StageLine line)
    {
        List<(int X, int Y)> piece = pieces.MinBy(p => p[0].Y)!;
        (int left, int foot, int right) = (piece.Min(c => c.X), piece.Min(c => c.Y), piece.Max(c => c.X) + 1);
        Vector2 at = new((left + right) / 2f, foot + 1 + Above / 2);
        var data = new MapObjData
        {
            mapEvent = (int)MapEventEnum.START_FALL, fDelayTime = line.After("after", 0.5f), fMoveTime = line.After("each", 0), bLoop = true, nType = stage.Names.Crushing(line), B2DW = right - left - 0.2f, B2DH = Above,
            // Whoever can't get out from below comes back.
            bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliAni = [new() { nIntParam1 = 1 }] }),
            Datas = [.. pieces.Select(p => Piece("falls", p, new Vector2(p.Min(c => c.X), p.Min(c => c.Y)) - at, more: $"<Controller2D collisionMask=\"Block\"/><FallingFloor{(line.Has("away") ? " FallsAway=\"true\"" : "")}/>"))],
        };
        stage.File.Add("stage_event", at, StageText.Property(StageObjType.MAPEVENT_OBJ, StageText.SaveMarked(data)), right - left);
    }

    private List<StageObjData> Children(Vector2 at, StageMover mover, bool centred = false, string more = "") =>
        [.. mover.All.Select(p => Piece(mover.Kind, p, new Vector2(p.Min(c => c.X), p.Min(c => c.Y)) - at, centred, mover.Kind == "belt" ? Belt(p, mover.Order.Line.Get(2)) : more + Light(mover, p), mover.Order.Line.Has("tips"), mover.Kind == "crusher" ? mover.Direction.X : 0))];

    /// <summary>Panes that come and go are bright: in a dark room one sees by them.</summary>
    private static string Light(StageMover mover, List<(int X, int Y)> piece) => mover.Room.IsDark && mover.Kind is "fades" or "appears" or "vanishes" ? StageTemplates.Light(piece.Count / 2f, 1, (piece.Count + 3) / 2f) : "";

    /// <summary>A piece with its own look and colliders. What turns with a wheel has its place in its middle.</summary>
    private StageObjData Piece(string kind, List<(int X, int Y)> piece, Vector2 at, bool centred = false, string more = "", bool tips = false, int side = 0)
    {
        (int left, int foot) = (piece.Min(c => c.X), piece.Min(c => c.Y));
        Vector2 half = centred ? new((piece.Max(c => c.X) + 1 - left) / 2f, (piece.Max(c => c.Y) + 1 - foot) / 2f) : default;
        bool thin = StageMover.IsLedge(kind, piece);
        IEnumerable<(int, int)> cells = piece.Select(c => (c.X - left, c.Y - foot));
        // Look and box share one node, because what falls moves by itself.
        string boxes = kind is "veil" or "mire" or "curtain" ? "" : StageTemplates.Boxes(cells, thin, kind == "drops" ? Slack : 0);
        // Wheels reach down to the ground, and stop nobody.
        if (kind == "cart") more = string.Create(CultureInfo.InvariantCulture, $"<node layer=\"Default\"><BoxCollider2D offset=\"{piece.Count / 2f} 0.33\" size=\"{piece.Count} 0.64\"/></node>");
        var painter = new MoverPainter(stage.Ground)
        {
            IsGround = (x, y) => kind == "veil" && StageGrid.IsGround(stage.Grid[x + left, y + foot]),
            IsBelowGround = (x, y) => kind == "breaks" && StageGrid.IsGround(stage.Grid[x + left, y + foot + 1]),
            Dark = (x, y) => stage.Grid.Dark(x + left, y + foot) is { } wall ? (wall.Foot - foot, wall.Top - foot) : null,
            Side = side,
        };
        string look = kind == "bridge" ? "<node at=\"0 1.2 0\" model=\"drawbridge\" layer=\"SemiBlock\"><Animator/></node>" : StageTemplates.Tiles(painter.Paint(kind, piece, left, foot), kind is "veil" or "mire" or "curtain" ? VeilOrder : Order);
        // Before it falls only its picture shakes, or tips over.
        if (kind == "falls" || tips) look = $"<node name=\"look\">{look}</node>";
        // It leans about the middle between its wheels.
        if (kind == "cart") look = string.Create(CultureInfo.InvariantCulture, $"<node name=\"look\" at=\"{piece.Count / 2f} 0 0\"><node at=\"{-piece.Count / 2f} 0 0\">{look}</node></node>");
        string[] lines =
        [
            string.Create(CultureInfo.InvariantCulture, $"  <node layer=\"{(thin ? "SemiBlock" : "Block")}\" at=\"{-half.X} {-half.Y} 0\">{boxes}{more}"),
            look, "  </node>",
        ];
        return StageFile.Place(stage.Templates.Bundle, stage.Templates.Add(kind, lines), at + half, StageText.Property(StageObjType.PREFAB_OBJ));
    }

    /// <summary>A rail below each leg that doesn't go straight up.</summary>
    private void Rails(StageMover mover)
    {
        foreach (List<(int X, int Y)> piece in mover.All.Where(StageMover.IsThin))
        {
            Vector2 home = new((piece.Min(c => c.X) + piece.Max(c => c.X) + 1) / 2f, piece[0].Y + 1), from = home;
            foreach (Vector2 to in mover.Way.Select(stop => home + stop))
            {
                (Vector2 left, Vector2 right) = from.X < to.X ? (from, to) : (to, from);
                from = to;
                if (left.X == right.X) continue;
                string template = stage.Templates.Add("rail", [StageTemplates.Tiles(new MoverPainter(stage.Ground).Rail(right - left), RailOrder)]);
                stage.File.AddOwn(stage.Templates.Bundle, template, left, left.X, right.X);
            }
        }
    }

    /// <summary>It runs as fast as it carries.</summary>
    private string Belt(List<(int X, int Y)> piece, float speed) =>
        $"<node>{StageTemplates.Tiles(new MoverPainter(stage.Ground).Belt(piece, speed < 0), Order + 1, $"runs=\"{Text(speed)}\" ")}</node>";

    private static string Text(float number) => number.ToString(CultureInfo.InvariantCulture);
}
