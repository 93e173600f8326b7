namespace Varno.Battle;

/// <summary>What one kind of map object does. It begins when somebody sets it off, and is stepped while it runs.</summary>
internal abstract class MapThing(MapObjEvent map)
{
    protected const float Step = EventPointBase.Step;

    protected MapObjEvent Map { get; } = map;
    protected MapObjData Data => Map.Data;

    /// <summary>Those that answer each time, even while they run.</summary>
    public virtual bool AnswersAlways => false;
    /// <summary>The pause before its next beginning.</summary>
    public virtual float Delay => Data.fDelayTime;

    /// <summary>It has been loaded.</summary>
    public virtual void Ready() { }
    public abstract void Begin(Transform? cause);
    public virtual void Run() { }

    /// <summary>What somebody who comes back has to know; none when as many steps lead to the same.</summary>
    public virtual string State => "";
    public virtual void TakeOver(string[] state) { }
    /// <summary>Hears what the host has decided.</summary>
    public virtual void Hear(string[] what) { }

    protected static void Call(int id, Transform? cause)
    {
        if (id != 0) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = id, tTransform = cause });
    }

    public static MapThing? Of(MapObjEvent map) => (MapEventEnum)map.Data.mapEvent switch
    {
        MapEventEnum.MOVETO or MapEventEnum.MOVETOBYTOUCH or MapEventEnum.MOVEREPEATE => new Lift(map),
        MapEventEnum.MOVECURVE => new Sled(map),
        MapEventEnum.STAGEEND => new StageGoal(map),
        MapEventEnum.CALL_EVENT_ID => new Caller(map),
        MapEventEnum.START_FALL => new FloorDrop(map),
        MapEventEnum.STAGE_ITEM or MapEventEnum.SHOT_ITEM_BULLET => new ItemSpot(map),
        MapEventEnum.CIRCLE_OBJ_MOVE => new Wheel(map),
        MapEventEnum.ADD_STAGE_QUEST => new QuestGiver(map),
        MapEventEnum.PERIOD_CALL or MapEventEnum.RE_CALL_EVENT => new Repeater(map),
        MapEventEnum.COUNTDOWN_EVENT or MapEventEnum.COUNTUP_EVENT => new Counter(map),
        _ => null,
    };
}

/// <summary>Whoever comes here has made it.</summary>
internal sealed class StageGoal(MapObjEvent map) : MapThing(map)
{
    public override void Ready()
    {
        if (StageUpdate.Running is { } stage) stage.bIsHaveEventStageEnd = true;
    }

    public override void Hear(string[] what)
    {
        if (Map.bCheckAble) Begin(null);
    }

    public override void Begin(Transform? cause)
    {
        Map.bCheckAble = false;
        Map.TellEvent("");
        if ((Data.nType & 1) != 0 && Map.Lists.listMutliAni is [{ aniName: var music }, ..] && music.Split(',') is [var sheet, var cue, ..]) AudioManager.Instance.PlayBGM(sheet, cue);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
    }
}

/// <summary>Calls another event, once.</summary>
internal sealed class Caller(MapObjEvent map) : MapThing(map)
{
    public override void Begin(Transform? cause)
    {
        Map.bCheckAble = false;
        Call(Data.nType, cause);
    }
}
