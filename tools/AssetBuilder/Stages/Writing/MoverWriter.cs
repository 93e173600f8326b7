using System.Globalization;
using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Writes solids that move or act: lifts, wheels, doors, belts, crushers, and what falls or breaks.</summary>
internal sealed partial class MoverWriter(StageContext stage)
{
    private const int Order = -15, RailOrder = -16;
    private const float DoorTime = 1.2f, Inside = 0.2f, Above = 0.5f;
    private const int RunsOn = 4, HasWay = 1, IsHeard = 0x200, HomeTime = 0x400, ComesBack = 0x8000;

    public void Write(StageRoom room, StageMover mover)
    {
        StageLine line = mover.Order.Line;
        Vector2 corner = new(mover.Cells.Min(c => c.X), mover.Cells.Min(c => c.Y));
        switch (mover.Kind)
        {
            case "lift" or "path":
                Move(corner, Travel(corner, mover, line, stage.IdOf(room, mover.Order.Letter)), mover);
                if (mover.Kind == "path" || mover.Way is [{ Y: 0 }]) Rails(mover);
                break;
            case "wheel":
                Hub(mover.Middle, line.After("in", 12));
                Move(mover.Middle, new() { mapEvent = (int)MapEventEnum.CIRCLE_OBJ_MOVE, fMoveTime = line.After("in", 12), bLoop = true, bRunAtInit = true, bUB2D = false }, mover, centred: true);
                break;
            case "door":
                (int x, int y) = mover.Direction;
                Vector2 size = new(mover.Cells.Max(c => c.X) + 1 - corner.X, mover.Cells.Max(c => c.Y) + 1 - corner.Y);
                var door = new MapObjData { mapEvent = (int)MapEventEnum.MOVETO, MoveToPos = new(x * size.X, y * size.Y, 0), fMoveTime = DoorTime, nSetID = stage.IdOf(room, mover.Order.Letter), bUB2D = false };
                Sounds(door, "bt_boss_door_open", "bt_boss_door_close");
                Move(corner, door, mover);
                break;
            case "falls":
                foreach (var piece in mover.All) Fall(piece, line, line.After("after", 0.5f));
                break;
            case "belt": Touch(corner, MapCollisionEnum.COLLISION_TRACK, $"{Text(line.Get(2))},1", mover); break;
            case "crusher":
                int toward = mover.Direction switch { (0, -1) => 0, (0, 1) => 1, (-1, 0) => 2, _ => 3 };
                // The last two are heard when it strikes out and when it meets the wall.
                const string sounds = ",,,,,BattleSE,bt_press01,BattleSE,bt_press02";
                MapCollisionEnum press = line.Has("returns") ? MapCollisionEnum.COLLISION_BUMPOBJ2 : MapCollisionEnum.COLLISION_BUMPOBJ;
                int leaves = Array.IndexOf(line.Words, "leaves");
                Touch(corner, press, $"{toward},{stage.Names.Crushing(line)},{Text(line.After("wait", 1.5f))},0.25,3,0.8,1{sounds}{(line.Has("spares") ? ",1" : ",0")},{(leaves < 0 ? 0 : stage.Names.Item(line, leaves + 1))}", mover, "<Controller2D collisionMask=\"Block\"/>");
                break;
            case "breaks":
                string bears = Bears(room, line);
                if (!line.Has("each")) Touch(corner, MapCollisionEnum.COLLISION_DESTRUCTIBLE, bears, mover);
                else
                    foreach (var piece in mover.All) Touch(new(piece.Min(c => c.X), piece.Min(c => c.Y)), MapCollisionEnum.COLLISION_DESTRUCTIBLE, bears, mover, only: piece);
                int hides = Array.IndexOf(line.Words, "hides");
                if (hides >= 0)
                    foreach (var piece in mover.All) new FoeWriter(stage).Hide(line, hides + 1, new((piece.Min(c => c.X) + piece.Max(c => c.X) + 1) / 2f, piece.Min(c => c.Y) + Inside));
                break;
            default: WriteMore(room, mover); break;
        }
    }

    /// <summary>How many hits it bears, and what happens when they are done: "gives ITEM", "calls X" or "calls X at .5" (when half is left), and "chain .5" breaks its neighbours, too.</summary>
    private string Bears(StageRoom room, StageLine line)
    {
        int gives = Array.IndexOf(line.Words, "gives"), calls = Array.IndexOf(line.Words, "calls");
        string gift = gives < 0 ? "0" : $"1,0,{stage.Names.Item(line, gives + 1)}", called = calls < 0 ? "0" : $"1,{Text(line.After("at", 0))},{stage.Called(room, line, calls + 1)}";
        return $"{Text(line.Get(2, 1))},0,0,2,0,0,0,{called},{gift},1,{Text(line.After("chain", 0))},{(line.Has("chain") ? 1 : 0)}";
    }

    /// <summary>There and back for ever, with a rest at every point. One that waits stands still until the first hero gets on, one that is called until then.</summary>
    private static MapObjData Travel(Vector2 corner, StageMover mover, StageLine line, int id)
    {
        float time = line.After("in", 3), rest = line.After("rest", 0);
        float[] legs = [.. mover.Way.Select((p, i) => Vector2.Distance(p, i == 0 ? default : mover.Way[i - 1]))];
        float perUnit = time / legs.Sum();
        var data = new MapObjData { mapEvent = (int)MapEventEnum.MOVETO, MoveToPos = new(mover.Way[0], 0), fMoveTime = legs[0] * perUnit, fDelayTime = rest, bLoop = true, bRunAtInit = !line.Has("waits") && !line.Has("called"), bUB2D = line.Has("waits"), nSetID = line.Has("called") ? id : 0 };
        (data.B2DW, data.B2DH) = (mover.Cells.Max(c => c.X) + 1 - corner.X, Above);
        (data.B2DX, data.B2DY) = (data.B2DW / 2, mover.Cells.Max(c => c.Y) + 1 - corner.Y + Above / 2);
        // Lifts hum on their rails; what has bricks shuffles along.
        string sound = mover.All.TrueForAll(StageMover.IsThin) ? "bt_tram01" : "bt_press03";
        MutliSubSave lists = Sounds(data, sound + "_lp", sound + "_stop");
        for (int i = 1; i < mover.Way.Length; i++) lists.listMutliMove.Add(new() { tMovePos = new(corner + mover.Way[i], 0), fMoveTime = legs[i] * perUnit, fDT = rest });
        // The way home that every loop adds knows no rest. So it is stated here, and the added one takes no time.
        lists.listMutliMove.Add(new() { tMovePos = new(corner, 0), fMoveTime = line.After("back", mover.Way[^1].Length() * perUnit), fDT = rest });
        (data.nType, data.bmgs) = (data.nType | HasWay | RunsOn | HomeTime | (line.Has("waits") ? ComesBack : 0), JsonHelper.Serialize(lists));
        return data;
    }

    /// <summary>What is heard when it sets out and when it stops.</summary>
    private static MutliSubSave Sounds(MapObjData data, string begins, string ends)
    {
        var lists = new MutliSubSave { listMutliAni = [new(), new(), new() { aniName = "BattleSE," + begins }, new() { aniName = "BattleSE," + ends }] };
        (data.nType, data.bmgs) = (data.nType | IsHeard, JsonHelper.Serialize(lists));
        return lists;
    }

    private void Move(Vector2 at, MapObjData data, StageMover mover, bool centred = false)
    {
        data.Datas = Children(at, mover, centred);
        stage.File.Add("stage_event", at, StageText.Property(StageObjType.MAPEVENT_OBJ, StageText.SaveMarked(data)));
    }

    /// <summary>All its pieces at once, or one that stands for itself.</summary>
    private void Touch(Vector2 at, MapCollisionEnum kind, string settings, StageMover mover, string more = "", List<(int X, int Y)>? only = null)
    {
        var data = new MapCollisionSL { mapEvent = (int)kind, param_save = settings, Datas = only is null ? Children(at, mover, more: more) : [Piece(mover.Kind, only, default)] };
        stage.File.Add("stage_touch", at, StageText.Property(StageObjType.STAGECOLLISION_OBJ, StageText.SaveMarked(data)), (only ?? mover.Cells).Max(c => c.X) - at.X);
    }

    /// <summary>Each piece falls alone, a moment after somebody has stepped on it.</summary>
    private void Fall(List<(int X, int Y)> piece, StageLine line, float after)
    {
        (int left, int foot, int right) = (piece.Min(c => c.X), piece.Min(c => c.Y), piece.Max(c => c.X) + 1);
        Vector2 at = new((left + right) / 2f, foot + 1 + Above / 2);
        var data = new MapObjData
        {
            mapEvent = (int)MapEventEnum.START_FALL, fDelayTime = after, bLoop = true, nType = stage.Names.Crushing(line), B2DW = right - left - 0.2f, B2DH = Above,
            Datas = [Piece("falls", piece, new Vector2(left, foot) - at, more: "<Controller2D collisionMask=\"Block\"/><FallingFloor/>")],
        };
        stage.File.Add("stage_event", at, StageText.Property(StageObjType.MAPEVENT_OBJ, StageText.SaveMarked(data)), right - left);
    }

    private List<StageObjData> Children(Vector2 at, StageMover mover, bool centred = false, string more = "") =>
        [.. mover.All.Select(p => Piece(mover.Kind, p, new Vector2(p.Min(c => c.X), p.Min(c => c.Y)) - at, centred, mover.Kind == "belt" ? Belt(p, mover.Order.Line.Get(2)) : more))];

    /// <summary>A piece with its own look and colliders. What turns with a wheel has its place in its middle.</summary>
    private StageObjData Piece(string kind, List<(int X, int Y)> piece, Vector2 at, bool centred = false, string more = "")
    {
        (int left, int foot) = (piece.Min(c => c.X), piece.Min(c => c.Y));
        Vector2 half = centred ? new((piece.Max(c => c.X) + 1 - left) / 2f, (piece.Max(c => c.Y) + 1 - foot) / 2f) : default;
        bool thin = StageMover.IsLedge(kind, piece);
        IEnumerable<(int, int)> cells = piece.Select(c => (c.X - left, c.Y - foot));
        // Look and box share one node, because what falls moves by itself.
        string boxes = kind is "veil" or "mire" ? "" : StageTemplates.Boxes(cells, thin);
        // Wheels reach down to the ground, and stop nobody.
        if (kind == "cart") more = string.Create(CultureInfo.InvariantCulture, $"<node layer=\"Default\"><BoxCollider2D offset=\"{piece.Count / 2f} 0.33\" size=\"{piece.Count} 0.64\"/></node>");
        string look = StageTemplates.Tiles(new MoverPainter(stage.Ground) { IsGround = (x, y) => kind == "veil" && StageGrid.IsGround(stage.Grid[x + left, y + foot]) }.Paint(kind, piece, left, foot), kind is "veil" or "mire" ? VeilOrder : Order);
        // Before it falls only its picture shakes.
        if (kind == "falls") look = $"<node name=\"look\">{look}</node>";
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
