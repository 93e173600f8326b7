using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Writes what happens where a letter stands: words, hints, items, quests, the end.</summary>
internal sealed class EventWriter(StageContext stage)
{
    private const int PieceOfMoon = 960005;
    /// <summary>What quests ask for, as the game numbers it.</summary>
    private enum Asks { Beat = 1, Called, Bears, Well, Points, Either }
    /// <summary>How hard it rains where a line doesn't say so.</summary>
    private const int Usual = 2;
    /// <summary>One unit to each side, so that a lesson may wait where the hero starts.</summary>
    private const float LessonReach = 3;
    /// <summary>Stars fly up two units before the end.</summary>
    private const float GoalReach = 5;
    /// <summary>Nozzles rest while nobody is so near.</summary>
    private const float Hears = 12;
    private const int SpoutOrder = -14, DarkOrder = -13;
    private const float LampHeight = 2.3f, LampReach = 4;
    /// <summary>Longer than any stage: most items come once.</summary>
    private const float Never = 100_000;

    /// <summary>False when the line is none of these.</summary>
    public bool Write(StageRoom room, StageOrder order)
    {
        (int X, int Y) at = room.Find(order.Letter)!.Value;
        switch (order.Kind)
        {
            case "talk" or "hint" or "lesson" or "teach" or "script":
                var script = new ScriptSteps(stage, room);
                if (order.Kind != "script") script.Add(order.Line, 1);
                foreach (StageLine step in order.Steps) script.Add(step);
                script.Record.nSetID = stage.IdOf(room, order.Letter);
                stage.File.AddBox("stage_script", StageContext.Gate(room, at, order.Kind == "lesson" ? LessonReach : 1), script.Record, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
                return true;
            case "item":
                var item = new MapObjData { mapEvent = (int)MapEventEnum.STAGE_ITEM, fMoveTime = order.Line.After("again", Never) };
                int[] skills = stage.Names.Items(order.Line, 2);
                string tells = Array.IndexOf(order.Line.Words, "calls") is > 0 and int told ? $"{stage.Called(room, order.Line, told + 1)}" : "";
                item.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliMove = [.. skills.Select(skill => new MutliMove { fMoveTime = 1, nIntParam1 = skill })], listMutliAni = [.. skills.Select(_ => new MutliAni { aniName = tells })] });
                foreach (var spot in room.Cells.Where(c => c.Letter == order.Letter)) Add(new(spot.X, spot.Y, 1, 1.2f), item);
                return true;
            case "secret": Secret(room, order.Line, at); return true;
            case "quest": Quest(room, order, at); return true;
            case "spot": stage.File.Add(order.Line.Count > 2 ? "stage_spot_" + order.Line[2] : "stage_spot", StageContext.Foot(at), StageText.Property(StageObjType.PREFAB_OBJ)); return true;
            case "ride":
                int ride = stage.Names.Ride(order.Line, 2);
                stage.File.Add("stage_ride", StageContext.Foot(at), StageText.Property(StageObjType.RIDEABLE_OBJ, StageText.Save(new SROSL { nRideID = ride, bBack = order.Line.Has("left") })));
                return true;
            case "end":
                if (order.Line.Has("stars")) Stars(room, at);
                var goal = new MapObjData { mapEvent = (int)MapEventEnum.STAGEEND };
                if (Array.IndexOf(order.Line.Words, "music") is > 0 and int music) (goal.nType, goal.bmgs) = (1, JsonHelper.Serialize(new MutliSubSave { listMutliAni = [new() { aniName = $"{order.Line[music + 1]},{order.Line[music + 2]}" }] }));
                Rect gate = StageContext.Gate(room, at);
                // Whose head comes up through a ledge hasn't arrived on it, nor has whoever stands above its ceiling.
                float foot = stage.Grid[at.X, at.Y - 1] == StageGrid.Ledge ? at.Y : gate.Y;
                int ceiling = at.Y;
                while (ceiling < gate.Top && !StageGrid.IsSolid(stage.Grid[at.X, ceiling])) ceiling++;
                Add(new(gate.X, foot, gate.Width, Math.Min(ceiling, gate.Top) - foot), goal);
                return true;
            case "wind":
                (float x, float y) = Toward(order.Line, 2);
                bool turns = order.Line.Has("called");
                foreach (var spot in room.Cells.Where(c => c.Letter == order.Letter))
                {
                    // Upward it would keep foes in the air.
                    var draft = new MapObjData { mapEvent = (int)MapEventEnum.ADDFORCE, fDelayTime = x * order.Line.Get(3), fMoveTime = y * order.Line.Get(3), bCheckEnemy = y == 0 };
                    if (turns) (draft.nType, draft.nSetID, draft.bmgs) = ((int)DraftMarks.Turns, stage.IdOf(room, order.Letter), JsonHelper.Serialize(new MutliSubSave { listMutliAni = [new() { aniName = "BattleSE,bt_wind01" }] }));
                    Add(Area(order.Line, (spot.X, spot.Y)), draft);
                }
                return true;
            case "leads": Pipe(room, order.Line, at); return true;
            case "shoots": Nozzle(room, order, at); return true;
            case "buff": Embers(order.Line, at); return true;
            case "tap": Tap(order.Line, at); return true;
            case "hot":
                Rect air = Area(order.Line, at);
                stage.File.AddOwn(stage.Templates.Bundle, stage.Templates.Add("hot", [HotAir(air)]), new(air.X, air.Y), air.X, air.Right);
                return true;
            case "rain" or "snow" or "clouds":
                int strength = (int)order.Line.Get(2, Usual);
                var weather = new MapObjData { mapEvent = (int)MapEventEnum.CHANGE_WEATHER, bLoop = true };
                weather.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliMove = [new() { nIntParam1 = strength > 0 ? 1 : 0 }, new() { nIntParam1 = strength }] });
                stage.File.AddOneOf(StageContext.Gate(room, at), weather);
                return true;
            case "music":
                // From the first channel, as the stage's own.
                Add(StageContext.Gate(room, at), new() { mapEvent = (int)MapEventEnum.PLAYBGM, bmgs = order.Line[2], bmge = order.Line[3], nType = 1 });
                return true;
            case "lamp": Lamp(room, order); return true;
            case "dark":
                // One night for all dark rooms side by side, or an edge would stand between them.
                bool Follows(StageRoom next, StageRoom before) => next.IsDark && before.IsDark && (next.X, next.Y, next.Height) == (before.Right, before.Y, before.Height);
                if (stage.Plan.Rooms.Exists(before => Follows(room, before))) return true;
                StageRoom last = room;
                while (stage.Plan.Rooms.Find(next => Follows(next, last)) is { } further) last = further;
                int width = last.Right - room.X;
                string night = stage.Templates.Add("dark", [string.Create(System.Globalization.CultureInfo.InvariantCulture, $"  <SpriteRenderer sprite=\"scenes/dark\" size=\"{width} {room.Height}\" color=\"#FFFFFFC0\" sortingOrder=\"{DarkOrder}\" mask=\"Outside\"/><Darkness/>")]);
                stage.File.AddOwn(stage.Templates.Bundle, night, new(room.X + width / 2f, room.Y + room.Height / 2f), room.X, last.Right);
                return true;
            case "jugs":
                int falls = Array.IndexOf(order.Line.Words, "calls") is > 0 and int calls ? stage.Called(room, order.Line, calls + 1) : 0;
                foreach (var heap in room.Cells.Where(c => c.Letter == order.Letter)) Jugs(heap.X, heap.Y, falls);
                return true;
            case "fuse": Fuse(room, order.Line, at); return true;
            case "flag": Flag(order.Line, at); return true;
            case "clock":
                bool countsDown = order.Line.Has("then");
                var clock = new MapObjData { mapEvent = (int)(countsDown ? MapEventEnum.COUNTDOWN_EVENT : MapEventEnum.COUNTUP_EVENT), nSetID = stage.IdOf(room, order.Letter) };
                if (countsDown) (clock.fMoveTime, clock.nType) = (order.Line.Get(2), stage.Called(room, order.Line, order.Line.Count - 1));
                // "calls X at 40", as often as it says so.
                else clock.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliAni = [.. Enumerable.Range(2, order.Line.Count - 2).Where(i => order.Line[i] == "calls").Select(i => new MutliAni { nIntParam1 = (int)order.Line.Get(i + 3), nIntParam2 = stage.Called(room, order.Line, i + 1) })] });
                Add(StageContext.Gate(room, at), clock);
                return true;
            case "beats":
                int beaten = stage.Called(room, order.Line, order.Line.Count - 1);
                if (room.Orders.TryGetValue(order.Line[^1][0], out StageOrder? once) && once.Kind == "script") throw order.Line.Fault(order.Line.Count - 1, "a script answers only once");
                Add(StageContext.Gate(room, at), new() { mapEvent = (int)MapEventEnum.PERIOD_CALL, fMoveTime = order.Line.Get(2), nType = beaten });
                return true;
            case "event":
                Add(StageContext.Gate(room, at), Any(stage, room, order));
                return true;
            default: return false;
        }
    }

    /// <summary>Whoever takes it has found number so and so of this stage.</summary>
    private void Secret(StageRoom room, StageLine line, (int X, int Y) at)
    {
        var secret = new MapObjData { mapEvent = (int)MapEventEnum.STAGE_ITEM, fMoveTime = Never };
        secret.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliMove = [new() { fMoveTime = 1, nIntParam1 = PieceOfMoon }], listMutliAni = [new() { nIntParam1 = (int)line.Get(2, 1) }] });
        Rect found = new(at.X, at.Y, 1, 1.2f);
        Add(found, secret);
        var told = new ScriptSteps(stage, room);
        told.Add(STAGE_CTRL_EVENT.CTRL_SHOW_TIMEHINTMESSAGE, time: 4, text: "HINT_MOON");
        // It hears of feet, which stand on its floor, not in it.
        stage.File.AddBox("stage_script", new(at.X, at.Y - 1, 1, 2.2f), told.Record, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
    }

    /// <summary>A look for each number of stars, from none to three.</summary>
    private void Stars(StageRoom room, (int X, int Y) at)
    {
        var stars = new MutliSubSave { listMutliAni = [.. Enumerable.Range(0, 4).Select(i => new MutliAni { aniName = $"goal_stars_{i}" })] };
        Add(StageContext.Gate(room, at, GoalReach), new() { mapEvent = (int)MapEventEnum.SHOW_RANKFX, bmgs = JsonHelper.Serialize(stars) });
    }

    private void Pipe(StageRoom room, StageLine line, (int X, int Y) at)
    {
        Rect mouth = new(at.X, at.Y, 1, HeroMovement.Height);
        Vector2 far = StageContext.Foot(room.Find(line, 2)) - new Vector2(mouth.X + mouth.Width / 2, mouth.Y + mouth.Height / 2);
        Add(mouth, new() { mapEvent = (int)MapEventEnum.TELEPORT, fMoveTime = line.After("after", 0.6f), MoveToPos = new(far, 0), bCheckRideObj = false });
        Spout(at, 0, 1);
    }

    /// <summary>They do something to whoever stands in them, and so does wet glaze.</summary>
    private void Embers(StageLine line, (int X, int Y) at)
    {
        var aura = new MapObjData { mapEvent = (int)MapEventEnum.INRANGE_BUFF, fMoveTime = line.After("every", 1) };
        aura.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliAni = [new() { nIntParam1 = (int)line.Get(2) }], nBitParam0 = line.Has("here") ? 1 : 0 });
        Rect warm = Area(line, at);
        Add(warm, aura);
        bool isWet = line.Has("wet");
        var floor = new TileList(stage.Ground, 96);
        if (isWet) floor.Add("wet_glaze", 0, -0.14f, warm.Width, 0.36f);
        else for (int i = 0; i < (int)warm.Width; i++) floor.Add("embers", i, 0.08f, 1, 0.5f);
        stage.File.AddOwn(stage.Templates.Bundle, stage.Templates.Add(isWet ? "wet_glaze" : "embers", [StageTemplates.Tiles(floor, SpoutOrder), .. isWet ? [Drips] : new[] { HotAir(warm), Crackles }]), new(warm.X, warm.Y), warm.X, warm.Right);
    }

    /// <summary>Water runs there, and does something to whoever comes below it.</summary>
    private void Tap(StageLine line, (int X, int Y) at)
    {
        var water = new MapObjData { mapEvent = (int)MapEventEnum.TRIGGER_SKILL, nType = stage.Names.Item(line, 2), bLoop = true };
        water.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliAni = [new() { aniName = "BattleSE,place_tap_lp", nIntParam1 = 1 }] });
        Add(new(at.X, at.Y, 1, 2), water);
        var pipe = new TileList(stage.Ground, 96);
        pipe.Add("tap", 0.5f - pipe.SizeOf("tap").X, 0);
        Vector2 foot = StageContext.Foot(at);
        stage.File.AddOwn(stage.Templates.Bundle, stage.Templates.Add("tap", [StageTemplates.Tiles(pipe, SpoutOrder), "  <ParticleSystem Look=\"tap_water\"/>"]), foot, foot.X, foot.X);
    }

    /// <summary>A map object of any kind, as its line and the steps below it describe it.</summary>
    public static MapObjData Any(StageContext stage, StageRoom room, StageOrder order)
    {
        if (!Enum.TryParse(order.Line[2], out MapEventEnum kind) || kind is MapEventEnum.NONE or MapEventEnum.MAX_NUM || char.IsAsciiDigit(order.Line[2][0])) throw order.Line.Fault(2, $"map objects know no {order.Line[2]}");
        var data = new MapObjData { mapEvent = (int)kind, nSetID = stage.IdOf(room, order.Letter) };
        StageFieldValues.Set(data, order.Line, 3);
        if (order.Steps.Count > 0) data.bmgs = JsonHelper.Serialize(Lists(order.Steps));
        return data;
    }

    /// <summary>Fire is heard by whoever is near.</summary>
    internal const string Crackles = "  <Murmur cue=\"fire_crackles\" every=\"1.5 4\"/>";
    private const string Drips = "  <Murmur cue=\"place_drip\" every=\"2 5\"/>";

    /// <summary>Rises from the floor of a box, whose left corner is its place.</summary>
    internal static string HotAir(Rect over) => string.Create(System.Globalization.CultureInfo.InvariantCulture, $"  <node at=\"{over.Width / 2} 0.3 0\"><ParticleSystem Look=\"hot_air\"><Shape scale=\"{over.Width / 2} 0.2 1\"/></ParticleSystem></node>");

    /// <summary>
    /// "beat FOE 2, FOE 1 then X": X is called when all are beaten. "called K 3 then X": when K has been called so often. "bears 36 then X": when the player has such a condition.
    /// "well 4 50 then X": at once, if 4 has more than half of his health. "points 5 then X, 9 then Y", perhaps with "best" behind it, and "either FOE 2 then X, FOE 3 then Y" are judged where a line "quest ends A" says so.
    /// </summary>
    private void Quest(StageRoom room, StageOrder order, (int X, int Y) at)
    {
        StageLine line = order.Line;
        if (line[2] == "ends")
        {
            Add(StageContext.Gate(room, at), new() { mapEvent = (int)MapEventEnum.ADD_STAGE_QUEST, nType = stage.IdOf(room, line[3][0]), nSetID = stage.IdOf(room, order.Letter), bLoop = true });
            return;
        }
        int then = Array.IndexOf(line.Words, "then");
        if (!Enum.TryParse(line[2], true, out Asks asks) || char.IsDigit(line[2][0]) || then < 0 || line[then + 1].Length != 1) throw line.Fault(2, "a quest is written: beat FOE 2 then X, called K 3 then X, bears 36 then X, well 4 50 then X, points 5 then X, or: either FOE 2 then X, FOE 3 then Y");
        var lists = new MutliSubSave { listMutliAni = [new() { nIntParam1 = (int)asks, nIntParam2 = asks is Asks.Points or Asks.Either ? 0 : stage.Called(room, line, then + 1) }] };
        if (asks == Asks.Points)
        {
            // Its first entry says whether only the highest goal counts, names its gauge, and holds what it has begun with.
            lists.listMutliAni.Add(new() { nIntParam1 = line.Has("best") ? 1 : 0, nIntParam2 = 1 });
            for (int i = 3; i < line.Count; i += 4)
            {
                if (line[i + 1] != "then") throw line.Fault(i + 1, "each goal ends with: then X");
                lists.listMutliAni.Add(new() { nIntParam1 = (int)line.Get(i), nIntParam2 = stage.Called(room, line, i + 2) });
            }
        }
        else if (asks == Asks.Either)
            for (int i = 3; i < line.Count; i += 5)
            {
                if (line[i + 2] != "then") throw line.Fault(i + 2, "each list ends with: then X");
                lists.listMutliAni.Add(new() { aniName = $"{Foe(i)}#{line.Get(i + 1)}", nIntParam2 = stage.Called(room, line, i + 3) });
            }
        else
            for (int i = 3; i < then; i++)
                if (line[i] != ",") lists.listMutliAni.Add(new() { nIntParam1 = asks switch { Asks.Beat => Foe(i), Asks.Called => stage.IdOf(room, line[i][0]), _ => (int)line.Get(i) }, nIntParam2 = i + 1 < then ? (int)line.Get(++i) : 1 });
        Add(StageContext.Gate(room, at), new() { mapEvent = (int)MapEventEnum.ADD_STAGE_QUEST, nType = stage.IdOf(room, order.Letter), nSetID = stage.IdOf(room, order.Letter), bmgs = JsonHelper.Serialize(lists) });

        int Foe(int word) => stage.Names.Foe(line, word, stage.Plan).Group;
    }

    private static (float X, float Y) Toward(StageLine line, int word) => line[word] switch
    {
        "right" => (1, 0), "left" => (-1, 0), "up" => (0, 1), "down" => (0, -1), _ => throw line.Fault(word, $"\"{line[word]}\" is no direction"),
    };

    /// <summary>"wide 6 high 3", with the letter in the middle of its lower edge.</summary>
    internal static Rect Area(StageLine line, (int X, int Y) at) =>
        line.After("wide", 1) is var width ? new(at.X + 0.5f - width / 2, at.Y, width, line.After("high", 2)) : default;

    /// <summary>"shoots SKILL left every 2": while a hero is near.</summary>
    private void Nozzle(StageRoom room, StageOrder order, (int X, int Y) at)
    {
        int id = stage.IdOf(room, order.Letter);
        (float x, float y) = Toward(order.Line, 3);
        Add(new(at.X, at.Y, 1, 1), new() { mapEvent = (int)MapEventEnum.TRIGGER_SKILL, nType = stage.Names.Item(order.Line, 2), MoveToPos = new(x, y, 0), nSetID = id, bUB2D = false });
        Add(new(at.X + 0.5f - Hears, room.Y, 2 * Hears, room.Height), new() { mapEvent = (int)MapEventEnum.RE_CALL_EVENT, nType = id, fMoveTime = order.Line.After("every", 2) });
        Spout(at, x, y);
    }

    /// <summary>Street lamps that go out when they are called, and come back by the next call, perhaps with a flicker.</summary>
    private void Lamp(StageRoom room, StageOrder order)
    {
        foreach (var spot in room.Cells.Where(c => c.Letter == order.Letter))
        {
            Vector2 foot = StageContext.Foot((spot.X, spot.Y));
            var post = new TileList(stage.Ground, 96);
            post.Add("lamp_post", -post.SizeOf("lamp_post").X / 2, 0);
            stage.File.AddOwn(stage.Templates.Bundle, stage.Templates.Add("lamp", [StageTemplates.Tiles(post, SpoutOrder)]), foot, foot.X, foot.X);
            var light = new TileList(stage.Ground, 96);
            light.Add("lamp_light", -light.SizeOf("lamp_light").X / 2, 1.3f);
            var data = new MapObjData { mapEvent = (int)MapEventEnum.SWITCH_MEMOBJ, nType = (int)(SwitcherMarks.Shown | SwitcherMarks.Fades), nSetID = stage.IdOf(room, order.Letter), bUB2D = false };
            data.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliMove = [new() { fMoveTime = 0.1f }] });
            data.Datas = [StageFile.Place(stage.Templates.Bundle, stage.Templates.Add("light", [StageTemplates.Tiles(light, SpoutOrder + 1), order.Line.Has("flickers") ? MoverWriter.Flicker : "", room.IsDark ? StageTemplates.Light(0, LampHeight, LampReach) : ""]), default, StageText.Property(StageObjType.PREFAB_OBJ))];
            stage.File.Add("stage_event", foot, StageText.Property(StageObjType.MAPEVENT_OBJ, StageText.SaveMarked(data)));
        }
    }

    /// <summary>Three light jugs, two below and one on top. Each takes its own way when a hero runs into them, and the last one calls something where it hits.</summary>
    private void Jugs(int x, int y, int calls)
    {
        const float Half = 0.3f, Near = 1, Tall = 2.4f, Hits = 0.3f;
        var tiles = new TileList(stage.Ground, 96);
        tiles.Add("jug", -Half, -Half);
        string look = stage.Templates.Add("jug", [$"  <BoxCollider2D size=\"0.4 0.5\"/>", StageTemplates.Tiles(tiles, SpoutOrder)]);
        for (int i = 0; i < 3; i++)
        {
            Vector2 place = new(x + 0.25f + 0.27f * i, y + (i == 1 ? 3 * Half : Half));
            Rect area = new(place.X - Near, y - 0.1f, 2 * Near, Tall);
            var data = new MapCollisionSL { mapEvent = (int)MapCollisionEnum.COLLISION_KICKOBJ, param_save = $"{5 + 2 * i},{6 + i},{3 + i},{8 - i},19,4,{(i == 2 ? $"{calls},{calls}" : "0,0")},0,{HeroMovement.WalkSpeed / 2},3,1.6,{Hits},{Hits},1,HitSE,ht_pot01,ht_pot01" };
            data.Datas = [StageFile.Place(stage.Templates.Bundle, look, place - new Vector2(area.X + Near, area.Y + Tall / 2), StageText.Property(StageObjType.PREFAB_OBJ))];
            stage.File.AddBox("stage_touch", area, data, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
        }
    }

    private void Spout((int X, int Y) at, float x, float y)
    {
        float turn = MathF.Atan2(y, x) * 180 / MathF.PI - 90;
        var tiles = new TileList(stage.Ground, 96);
        tiles.Add("spout", -0.5f, -0.5f, 1, 0.6f);
        string look = stage.Templates.Add("spout", [string.Create(System.Globalization.CultureInfo.InvariantCulture, $"  <node turn=\"0 0 {turn}\">"), StageTemplates.Tiles(tiles, SpoutOrder), "  </node>"]);
        stage.File.AddOwn(stage.Templates.Bundle, look, new(at.X + 0.5f, at.Y + 0.5f), at.X, at.X + 1);
    }

    /// <summary>"fuse to B in 3 calls X": a cord from its letter to the keg that stands at B.</summary>
    private void Fuse(StageRoom room, StageLine line, (int X, int Y) at)
    {
        const float Tied = 0.75f;
        int to = Array.IndexOf(line.Words, "to"), calls = Array.IndexOf(line.Words, "calls");
        if (to < 0 || calls < 0 || line[to + 1] is not [var end] || room.Find(end) is not { } keg) throw line.Fault(1, "a fuse is written: fuse to B in 3 calls X");
        Vector2 foot = StageContext.Foot(keg), way = new Vector2(at.X + 0.5f, at.Y + 1) - foot - new Vector2(0, Tied);
        var cord = new TileList(stage.Ground, 96);
        float width = cord.SizeOf("cord").X;
        for (float y = 0; y < way.Length(); y++) cord.Add("cord", -width / 2, y, width, MathF.Min(1, way.Length() - y));
        var powder = new TileList(stage.Ground, 96);
        powder.Add("keg", -powder.SizeOf("keg").X / 2, 0);
        string look = stage.Templates.Add("fuse",
        [
            string.Create(System.Globalization.CultureInfo.InvariantCulture, $"  <node at=\"0 {Tied} 0\" turn=\"0 0 {-MathF.Atan2(way.X, way.Y) * 180 / MathF.PI:0.##}\">"), StageTemplates.Tiles(cord, SpoutOrder),
            "  <node name=\"spark\"><ParticleSystem Look=\"fuse_spark\"/></node></node>", "  <node>", StageTemplates.Tiles(powder, SpoutOrder), "  </node>",
        ]);
        var data = new MapObjData { mapEvent = (int)MapEventEnum.CALL_EVENT_ID, nType = stage.Called(room, line, calls + 1), fMoveTime = line.After("in", 3), nSetID = stage.IdOf(room, line[0][0]), bUB2D = false };
        data.Datas = [StageFile.Place(stage.Templates.Bundle, look, default, StageText.Property(StageObjType.PREFAB_OBJ))];
        stage.File.Add("stage_event", foot, StageText.Property(StageObjType.MAPEVENT_OBJ, StageText.SaveMarked(data)));
    }

    /// <summary>"flag 3 gain 50 every 1 points 10 of 300 wide 5": seconds to win it, what that earns, what holding it earns, and when it is over.</summary>
    private void Flag(StageLine line, (int X, int Y) at)
    {
        Rect box = Area(line, at);
        var data = new MapObjData { mapEvent = (int)MapEventEnum.PLAY_FLAG_MODE, bRunAtInit = true };
        var lists = new MutliSubSave { listMutliMove = [new() { fMoveTime = line.Get(2), nIntParam1 = (int)line.After("gain", 50) }, new() { fMoveTime = line.After("every", 1), nIntParam1 = (int)line.After("points", 10) }] };
        foreach ((string part, int owner, int color) in new[] { ("flag_free", 0, 0xFFE9B0), ("flag_blue", 1, 0x3FA7D6), ("flag_red", 2, 0xD8503F) })
        {
            var tiles = new TileList(stage.Ground, 96);
            tiles.Add(part, -0.35f, -box.Height / 2);
            string look = stage.Templates.Add(part, [StageTemplates.Tiles(tiles, SpoutOrder)]);
            lists.listMutliAni.Add(new() { aniName = look, nIntParam1 = owner, nIntParam2 = color });
            data.Datas.Add(StageFile.Place(stage.Templates.Bundle, look, default, StageText.Property(StageObjType.PREFAB_OBJ)));
        }
        var bar = new TileList(stage.Ground, 96);
        bar.Add("flag_bar", -1, 0, 2, 0.22f);
        Tinted("bar", bar, 2.6f - box.Height / 2);
        var light = new TileList(stage.Ground, 96);
        light.Add("flag_light", -box.Width / 2, 0, box.Width, light.SizeOf("flag_light").Y);
        Tinted("light", light, -box.Height / 2);
        data.bmgs = JsonHelper.Serialize(lists);
        Add(box, data);
        Add(new(at.X, at.Y, 1, 1), new() { mapEvent = (int)MapEventEnum.FLAG_SETTING, nType = (int)line.After("of", 300), bUB2D = false });

        // The place finds them by their names, and colours them.
        void Tinted(string name, TileList tiles, float height)
        {
            StageObjData part = StageFile.Place(stage.Templates.Bundle, stage.Templates.Add(name, [StageTemplates.Tiles(tiles, SpoutOrder)]), new(0, height), StageText.Property(StageObjType.PREFAB_OBJ));
            part.name = name;
            data.Datas.Add(part);
        }
    }

    /// <summary>"move X Y Z in T wait T as N" and "name TEXT N N" are entries of its two lists, "bits N" its bits.</summary>
    private static MutliSubSave Lists(List<StageLine> steps)
    {
        var lists = new MutliSubSave();
        foreach (StageLine step in steps)
            if (step[0] == "move") lists.listMutliMove.Add(new() { tMovePos = new(step.Get(1), step.Get(2), step.Get(3)), fMoveTime = step.After("in", 0), fDT = step.After("wait", 0), nIntParam1 = (int)step.After("as", 0) });
            else if (step[0] == "name") lists.listMutliAni.Add(new() { aniName = step[1].Replace('/', ','), nIntParam1 = (int)step.Get(2, 0), nIntParam2 = (int)step.Get(3, 0) });
            else if (step[0] == "bits") lists.nBitParam0 = (int)step.Get(1);
            else throw step.Fault(0, "lists know move, name and bits");
        return lists;
    }

    private void Add(Rect box, MapObjData data) => stage.File.AddBox("stage_event", box, data, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
}
