using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Writes who waits, who comes in waves, and who is the last.</summary>
internal sealed class FoeWriter(StageContext stage)
{
    private const float FloorHeight = 2.4f, WallWidth = 1, Inside = 0.8f, InsideInAir = 1.2f, Headroom = 4.4f, HalfAFoe = 0.6f;
    /// <summary>What a jump takes, and what is seen below whoever comes to a fight.</summary>
    private const float Jump = 3.6f, Below = 1.2f;
    /// <summary>The class of those who must die before a stage ends.</summary>
    private const int Counts = 1;
    /// <summary>Seconds after which whoever has left a fight counts as beaten.</summary>
    private const float Flees = 4;
    private const int WarningOfBosses = 2, FillsBar = 100;
    /// <summary>Seconds from the warning's first stroke: he stands there when it is over.</summary>
    private const float ComesAfterWarning = 1.3f;
    /// <summary>Columns before a boss that the hero reaches when he comes.</summary>
    private const int BossComesAt = 4;
    /// <summary>What a fight does when it is over.</summary>
    private const int Shakes = 7, EndsStage = 17, Calls = 26;
    /// <summary>From the ids of a boss to those of the next one, and from a boss to his entrance.</summary>
    private const int NextBoss = 20_000, Entrance = 10_000;
    /// <summary>From the id of a fight to those at which several are called when it begins, and when it is won.</summary>
    private const int Begun = 30_000, Won = 40_000;

    /// <summary>One who waits there.</summary>
    public void Foe(StageRoom room, StageOrder order)
    {
        foreach ((int x, int y, _) in room.Cells.Where(c => c.Letter == order.Letter))
        {
            var words = new FoeWords(stage, room, order.Line, 2, 3, (x, y));
            (words.Who.bBack, words.Who.nSummonEventId) = (!words.LooksRight, CallsIn(room));
            float? after = words.Again ?? words.Late;
            if (words.WantsFight && after is not null) throw order.Line.Fault(2, "who comes again or late neither hears nor leaves anything");
            if (words.WantsFight) Alone(StageContext.Foot((x, y)), words.Who, false);
            else stage.File.Add("stage_foe", StageContext.Foot((x, y)), StageText.Property(StageObjType.ENEMY_OBJ, new StageEnemySL { Who = words.Who, bBornAtStart = words.Late is null, bReBorn = words.Again is not null, fTimeReBorn = after ?? 1 }.Save()));
        }
    }

    /// <summary>One who is there from the start, with a fight of his own that holds nobody.</summary>
    private void Alone(Vector2 place, EnemySpawnData who, bool hides)
    {
        var record = new GroupSpawnSL { bRunAtStart = true, bUseBoxCollider2D = false, bUnLockRange = false, bCheckBornInB2D = hides, SpawnPoints = [new(place, 0)], SpawnGroups = [new() { mEnemySpawnDatas = [who] }] };
        stage.File.Add("stage_fight", place, StageText.Property(StageObjType.ENEMYEP_OBJ, StageText.Save(record)));
    }

    /// <summary>The camera holds one screen until all waves are beaten.</summary>
    public void Fight(StageRoom room, StageOrder order)
    {
        (int X, int Y) at = room.Find(order.Letter)!.Value;
        int id = stage.IdOf(room, order.Letter);
        float left = Math.Clamp(at.X + 0.5f - StageContext.View.X / 2, room.X, MathF.Max(room.X, room.Right - StageContext.View.X)), right = left + StageContext.View.X;
        // The picture rests on the lowest floor in it, not on a ledge.
        float foot = MathF.Max(room.Y, Enumerable.Range((int)left, (int)(right - left)).Select(x => stage.FloorBelow(room, (x, at.Y))).Where(y => y > room.Y).DefaultIfEmpty(room.Y).Min() - FloorHeight);
        var waves = new GroupSpawnSL { nSetID = stage.HelperOf(room, order.Letter), nUnlockRangeID = id, bShowEnemyHint = true, bDead = true, fDTime = Flees };
        foreach (StageLine step in order.Steps)
            if (step[0] == "wave") waves.SpawnGroups.Add(new() { mEnemySpawnDatas = [.. StageWaveFoe.Of(step).Select(w => Spawn(room, at.X, w, waves))] });
            else if (step[0] == "shakes") (waves.nEndEventID, waves.nEndParam1) = (Shakes, (int)step.Get(1));
            else if (step[0] is not ("begins" or "calls")) throw step.Fault(0, "a fight has waves, and perhaps begins or calls letters, or shakes the picture");
        waves.nStartEventID = CalledBy(room, at, order, "begins", id + Begun);
        if (CalledBy(room, at, order, "calls", id + Won) is > 0 and var called) (waves.nEndEventID, waves.nEndParam1) = (Calls, called);
        if (waves.SpawnGroups.Count == 0) throw order.Line.Fault(1, "nobody comes to this fight");
        // Nobody fights from behind the edge of the picture, and whoever comes in the air is wholly in it. Whoever is moved there finds ground below him.
        waves.SpawnPoints = [.. waves.SpawnPoints.Select(p =>
        {
            float edge = stage.FloorBelow(room, ((int)p.X, (int)p.Y)) < (int)p.Y ? InsideInAir : Inside, x = Math.Clamp(p.X, left + edge, right - edge);
            return p.X == x ? p : p with { X = Ground(room, p, x, p.X < x ? 1 : -1) };
        })];
        foreach ((int x, int y, char c) in room.Cells)
            if (room.Orders.TryGetValue(c, out StageOrder? press) && press.Kind == "crusher" && press.Line.Has("down") && waves.SpawnPoints.Exists(p => p.Y <= y && MathF.Abs(p.X - x - 0.5f) < 0.5f + HalfAFoe))
                throw room.Fault(x, y, $"whoever comes to {order.Letter} is crushed here at once");
        // Whoever fights high above it can still jump, and the camera then follows him, but not so far that he loses sight of those who come below.
        float seen = waves.SpawnPoints.Min(p => p.Y) - Below + StageContext.View.Y, top = MathF.Max(foot + StageContext.View.Y, MathF.Min(room.Top, at.Y + Math.Clamp(seen - at.Y, Jump, Headroom)));
        foreach (StageMover press in room.Orders.Values.Where(o => o.Kind == "crusher" && room.Find(o.Letter) is not null).Select(o => new StageMover(room, o)))
            if (StrikesFromOutside(press, new(left, foot, right - left, StageContext.View.Y))) throw press.Order.Line.Fault(1, $"{press.Order.Letter} strikes in the fight at {order.Letter}, but rests outside its picture");
        Rect gate = StageContext.Gate(room, at, 2);
        // Whoever climbs a shaft along its walls would get past it, and be pulled down again from above.
        if (room.IsTall) gate = new(room.X, at.Y - 0.1f, room.Width, gate.Height);
        // Where the picture shows a way below it, nobody passes there unseen, either.
        if (foot + FloorHeight is var lowest && lowest > room.Y && lowest < gate.Y && !StageGrid.IsGround(stage.Grid[at.X, (int)MathF.Round(lowest)])) gate = new(gate.X, lowest, gate.Width, gate.Y + gate.Height - lowest);
        var range = new LockRangeSL { fMin = left, fMax = right, fBtn = foot, fTop = top, nSetID = id, bLockNet = true, bChangeToBattleHint = true, bSlowWhenMove = order.Line.Has("slow") };
        stage.File.AddBox("stage_lock", gate, range, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
        stage.File.AddBox("stage_fight", gate, waves, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
    }

    /// <summary>Nobody sees it coming.</summary>
    private bool StrikesFromOutside(StageMover press, Rect picture)
    {
        int step = 0;
        while (step < press.Room.Width && !Meets(Seen) && !Meets(Solid)) step++;
        return step > 0 && Meets(Seen) && !Meets(Solid);

        bool Meets(Func<int, int, bool> what) => press.Cells.Exists(c => what(c.X + press.Direction.X * step, c.Y + press.Direction.Y * step));
        bool Seen(int x, int y) => x + 0.5f > picture.X && x + 0.5f < picture.Right && y + 0.5f > picture.Y && y + 0.5f < picture.Top;
        bool Solid(int x, int y) => StageGrid.IsSolid(stage.Grid[x, y]);
    }

    /// <summary>What a fight calls with a word: nothing, a letter, or a number at which several letters are called.</summary>
    private int CalledBy(StageRoom room, (int X, int Y) at, StageOrder order, string word, int all)
    {
        int[] letters = [.. order.Steps.Where(step => step[0] == word).Select(step => stage.Called(room, step, 1))];
        if (letters.Length < 2) return letters.FirstOrDefault();
        foreach (int letter in letters) Relay(at, all, letter);
        return all;
    }

    /// <summary>The first place from the edge on with ground below it and for a step to both sides.</summary>
    private float Ground(StageRoom room, Vector3 place, float edge, int inward)
    {
        for (float x = edge; MathF.Abs(x - edge) < StageContext.View.X / 2; x += inward)
            if (Enumerable.Range((int)x - 1, 3).All(column => column < room.X || column >= room.Right || stage.FloorBelow(room, (column, (int)place.Y)) > room.Y)) return x;
        return edge;
    }

    /// <summary>What a foe of that room calls: those who are called there, else a number that some bosses answer.</summary>
    private int CallsIn(StageRoom room) =>
        room.Orders.Values.FirstOrDefault(o => o.Kind == "called" && room.Find(o.Letter) is not null) is { } called ? stage.IdOf(room, called.Letter) : new EnemySpawnData().nSummonEventId;

    /// <summary>Those who come whenever a foe of this room calls others.</summary>
    public void Called(StageRoom room, StageOrder order)
    {
        (int X, int Y) at = room.Find(order.Letter)!.Value;
        var waves = new GroupSpawnSL { nSetID = CallsIn(room), bUseBoxCollider2D = false, bUnLockRange = false, bCanCallReRun = true, bDead = true, fDTime = Flees };
        foreach (StageLine step in order.Steps)
            waves.SpawnGroups.Add(new() { mEnemySpawnDatas = [.. StageWaveFoe.Of(step).Select(w => Spawn(room, at.X, w, waves))] });
        stage.File.Add("stage_fight", StageContext.Foot(at), StageText.Property(StageObjType.ENEMYEP_OBJ, StageText.Save(waves)));
    }

    /// <summary>A warning, an entrance, a word, a health bar; then the last fight, and the stage ends. Another boss may come in between.</summary>
    public void Boss(StageRoom room, StageOrder order)
    {
        (int X, int Y) at = room.Find(order.Letter)!.Value;
        // From there he is seen whole when he comes.
        Rect gate = StageContext.Gate(room, (Math.Max(room.X + room.Width / 3, at.X - BossComesAt), at.Y), 2);
        int called = stage.HelperOf(room, order.Letter);
        // Each boss has his line, and the steps below it.
        var turns = new List<(StageLine Foe, List<StageLine> Steps)> { (order.Line, []) };
        foreach (StageLine step in order.Steps)
            if (step[0] == "then") turns.Add((step, []));
            else if (step[0] == "called") Called(room, at, step);
            else turns[^1].Steps.Add(step);
        for (int i = 0; i < turns.Count; i++, called += NextBoss)
        {
            var waves = new GroupSpawnSL { nSetID = called, bUseBoxCollider2D = false, bUnLockRange = false, bShowEnemyHint = true, SpawnPoints = [new(StageContext.Foot(at), 0)] };
            // Whoever waits there doesn't begin before the hero comes near.
            waves.bRunAtStart = turns[i].Foe.Has("waits");
            (waves.nEndEventID, waves.nEndParam1) = i == turns.Count - 1 ? (EndsStage, 0) : (Calls, called + NextBoss + Entrance);
            (StageLine foe, List<StageLine> steps) = turns[i];
            StageCtrlDataSL script = Enter(room, stage.Names.Foe(foe, i == 0 ? 2 : 1, stage.Plan), steps, at.X, waves, name: (int)foe.After("as", 0), isLast: i == turns.Count - 1);
            (script.nSetID, script.bUB2D) = i == 0 ? (0, true) : (called + Entrance, false);
            stage.File.AddBox("stage_script", gate, script, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
            stage.File.Add("stage_fight", StageContext.Foot(at), StageText.Property(StageObjType.ENEMYEP_OBJ, StageText.Save(waves)));
        }
        var range = new LockRangeSL { fMin = room.X, fMax = room.Right, fBtn = room.Y, fTop = room.Top, fOY = room.After("looks", 0), nSetID = stage.IdOf(room, order.Letter), bLockNet = true, bChangeToBattleHint = true };
        stage.File.AddBox("stage_lock", gate, range, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
        // Bosses run until a wall stops them.
        foreach (float x in new[] { room.X - WallWidth, (float)room.Right })
            stage.File.AddBox("stage_wall", new(x, room.Y, WallWidth, room.Height * 2), new StageBlockWallData { nLayer = Layers.Number("BlockEnemy") }, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
    }

    /// <summary>Puts a boss and his helpers into a fight, and tells how he comes. Of several the last one is he whom the stage introduces.</summary>
    private StageCtrlDataSL Enter(StageRoom room, StageFoe boss, List<StageLine> steps, int middle, GroupSpawnSL waves, int name, bool isLast)
    {
        var all = new GroupSpawnData { nDeadID = Counts, mEnemySpawnDatas = [new() { nID = boss.Group, nSCEID = name, nDeadID = Counts, bBack = true, nStickWall = (int)(boss.Habits | StickWall.BossMark) }] };
        waves.SpawnGroups.Add(all);
        var script = new ScriptSteps(stage, room);
        script.Add(STAGE_CTRL_EVENT.CTRL_LOCK_INPUT);
        script.Add(STAGE_CTRL_EVENT.CTRL_LOCK_ALLENEMY);
        script.Add(STAGE_CTRL_EVENT.CTRL_SHOW_WARING, WarningOfBosses);
        script.Wait(ComesAfterWarning);
        script.Add(STAGE_CTRL_EVENT.CTRL_EVENT_CALL, waves.nSetID);
        script.Add(STAGE_CTRL_EVENT.CTRL_MOB_PLAYSHOWANI);
        foreach (StageLine step in steps)
            if (step[0] == "with")
                foreach (EnemySpawnData other in StageWaveFoe.Of(step).Select(w => Spawn(room, middle, w, waves)))
                {
                    // He counts like the first.
                    (other.nDeadID, other.nStickWall) = (Counts, other.nStickWall | (int)StickWall.BossMark);
                    all.mEnemySpawnDatas.Add(other);
                }
            else if (step[0] == "help") all.mEnemySpawnDatas.AddRange(StageWaveFoe.Of(step).Select(w => Spawn(room, middle, w, waves)));
            else if (step[0] == "talk")
            {
                script.SkipKnown(1);
                script.Add(STAGE_CTRL_EVENT.CTRL_SHOW_MSG, stage.Names.Dialog(step, 1));
            }
            else throw step.Fault(0, "a boss talks, has another one with him, others help, and then comes another");
        if (isLast && stage.Names.Introduces(stage.Plan.FullName)) script.Add(STAGE_CTRL_EVENT.CTRL_SHOW_ENEMYINFO, boss.Group);
        script.Add(STAGE_CTRL_EVENT.CTRL_MOB_ADDBOSSHPBAR, FillsBar);
        script.Add(STAGE_CTRL_EVENT.CTRL_UNLOCK_ALLENEMY);
        script.Add(STAGE_CTRL_EVENT.CTRL_UNLOCK_INPUT);
        return script.Record;
    }

    /// <summary>Whoever calls one number calls another.</summary>
    private void Relay((int X, int Y) at, int called, int calls)
    {
        var relay = new MapObjData { mapEvent = (int)MapEventEnum.CALL_EVENT_ID, nType = calls, nSetID = called, bUB2D = false };
        stage.File.Add("stage_event", StageContext.Foot(at), StageText.Property(StageObjType.MAPEVENT_OBJ, StageText.SaveMarked(relay)));
    }

    /// <summary>"called 999 FOE PLACE SECOND, ...": who comes each time that the boss calls that number. "called 999 X": what else the picture has that hears a call.</summary>
    private void Called(StageRoom room, (int X, int Y) at, StageLine step)
    {
        if (step is { Count: 3 } && step[2].Length == 1)
        {
            Relay(at, (int)step.Get(1), stage.Called(room, step, 2));
            return;
        }
        var waves = new GroupSpawnSL { nSetID = (int)step.Get(1), bUseBoxCollider2D = false, bUnLockRange = false, bCanCallReRun = true };
        waves.SpawnGroups.Add(new() { mEnemySpawnDatas = [.. StageWaveFoe.Of(step, 2).Select(w => Spawn(room, at.X, w, waves))] });
        stage.File.Add("stage_fight", StageContext.Foot(at), StageText.Property(StageObjType.ENEMYEP_OBJ, StageText.Save(waves)));
    }

    private EnemySpawnData Spawn(StageRoom room, int middle, StageWaveFoe w, GroupSpawnSL waves)
    {
        (int X, int Y) at = room.Find(w.Line, 1);
        Vector3 point = new(StageContext.Foot(at), 0);
        int index = waves.SpawnPoints.IndexOf(point);
        if (index < 0)
        {
            index = waves.SpawnPoints.Count;
            waves.SpawnPoints.Add(point);
        }
        var words = new FoeWords(stage, room, w.Line, 0, w.More, at);
        (words.Who.fTime, words.Who.nPosID, words.Who.bBack, words.Who.nSummonEventId) = (w.Second, index, at.X > middle && !words.LooksRight, CallsIn(room));
        return words.Who;
    }

    /// <summary>Somebody waits inside something until it breaks.</summary>
    public void Hide(StageLine line, int word, Vector2 place)
    {
        StageFoe foe = stage.Names.Foe(line, word, stage.Plan);
        Alone(place, new() { nID = foe.Group, bBack = true, nStickWall = (int)foe.Habits }, true);
    }
}
