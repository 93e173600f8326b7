namespace Varno.AssetBuilder;

/// <summary>Writes what happens where a letter stands: words, hints, items, quests, the end.</summary>
internal sealed class EventWriter(StageContext stage)
{
    private const int BeatFoes = 1;
    /// <summary>One unit to each side, so that a lesson may wait where the hero starts.</summary>
    private const float LessonReach = 3;
    /// <summary>Longer than any stage: an item comes once.</summary>
    private const float Never = 100_000;

    /// <summary>False when the line is none of these.</summary>
    public bool Write(StageRoom room, StageOrder order)
    {
        (int X, int Y) at = room.Find(order.Letter)!.Value;
        switch (order.Kind)
        {
            case "talk" or "hint" or "lesson" or "script":
                var script = new ScriptSteps(stage, room);
                if (order.Kind != "script") script.Add(order.Line, 1);
                foreach (StageLine step in order.Steps) script.Add(step);
                script.Record.nSetID = stage.IdOf(room, order.Letter);
                stage.File.AddBox("stage_script", StageContext.Gate(room, at, order.Kind == "lesson" ? LessonReach : 1), script.Record, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
                return true;
            case "item":
                var item = new MapObjData { mapEvent = (int)MapEventEnum.STAGE_ITEM, fMoveTime = Never };
                item.bmgs = JsonHelper.Serialize(new MutliSubSave { listMutliMove = [new() { fMoveTime = 1, nIntParam1 = stage.Names.Item(order.Line, 2) }] });
                foreach (var spot in room.Cells.Where(c => c.Letter == order.Letter)) Add(new(spot.X, spot.Y, 1, 1.2f), item);
                return true;
            case "quest": Quest(room, order, at); return true;
            case "spot": stage.File.Add("stage_spot", StageContext.Foot(at), StageText.Property(StageObjType.PREFAB_OBJ)); return true;
            case "ride":
                int ride = stage.Names.Ride(order.Line, 2);
                stage.File.Add("stage_ride", StageContext.Foot(at), StageText.Property(StageObjType.RIDEABLE_OBJ, StageText.Save(new SROSL { nRideID = ride })));
                return true;
            case "end": Add(StageContext.Gate(room, at), new() { mapEvent = (int)MapEventEnum.STAGEEND }); return true;
            case "event":
                if (!Enum.TryParse(order.Line[2], out MapEventEnum kind)) throw order.Line.Fault(2, $"map objects know no {order.Line[2]}");
                var data = new MapObjData { mapEvent = (int)kind, nSetID = stage.IdOf(room, order.Letter) };
                StageFieldValues.Set(data, order.Line, 3);
                Add(StageContext.Gate(room, at), data);
                return true;
            default: return false;
        }
    }

    /// <summary>"beat FOE 2, FOE 1 then X": X is called when all are beaten.</summary>
    private void Quest(StageRoom room, StageOrder order, (int X, int Y) at)
    {
        StageLine line = order.Line;
        int then = Array.IndexOf(line.Words, "then");
        if (line[2] != "beat" || then < 0 || line[then + 1].Length != 1) throw line.Fault(2, "a quest is written: beat FOE 2 then X");
        var lists = new MutliSubSave { listMutliAni = [new() { nIntParam1 = BeatFoes, nIntParam2 = stage.IdOf(room, line[then + 1][0]) }] };
        for (int i = 3; i < then; i++)
            if (line[i] != ",") lists.listMutliAni.Add(new() { nIntParam1 = stage.Names.Foe(line, i, stage.Plan.Area).Group, nIntParam2 = (int)line.Get(++i) });
        Add(StageContext.Gate(room, at), new() { mapEvent = (int)MapEventEnum.ADD_STAGE_QUEST, nType = stage.IdOf(room, order.Letter), bmgs = JsonHelper.Serialize(lists) });
    }

    private void Add(Rect box, MapObjData data) => stage.File.AddBox("stage_event", box, data, (r, b) => (r.B2DW, r.B2DH) = (b.Width, b.Height));
}
