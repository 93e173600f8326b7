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
    /// <summary>All its parts are there, and the stage begins.</summary>
    public virtual void Settle() { }
    /// <summary>A call has come for it. True when it begins nothing by that.</summary>
    public virtual bool Answer() => false;
    public abstract void Begin(Transform? cause);
    public virtual void Run() { }
    /// <summary>In place of a step, while it pauses before it goes on.</summary>
    public virtual void Idle() { }
    /// <summary>Somebody sets it off while it runs.</summary>
    public virtual void BeginAgain() { }
    /// <summary>Any player may tell what happens on it, not only the host.</summary>
    public virtual bool IsForAll => false;

    /// <summary>Passes all that changes on it while it runs and after it, for somebody who was away. Parts that are made by the first beginning are made here, too.</summary>
    public abstract void Pass(StateText state);
    /// <summary>Where it is, if its steps alone don't say that.</summary>
    public virtual string Whereabouts => "";
    /// <summary>Goes where the host's was so many seconds ago, unless it has come the same way here. True when it has gone there.</summary>
    public virtual bool PutRight(string told, float ago) => false;
    /// <summary>Hears what the host has decided.</summary>
    public virtual void Hear(string[] what) { }

    private int _tick = -1;

    /// <summary>Once a tick: pushes add up until the next one, and more steps than one may lie between two.</summary>
    protected bool IsNewTick()
    {
        if (_tick == GameLogicUpdateManager.GameFrame) return false;
        _tick = GameLogicUpdateManager.GameFrame;
        return true;
    }

    protected static void Call(int id, Transform? cause)
    {
        if (id != 0) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = id, tTransform = cause });
    }

    /// <summary>The sound that stands there in its list, "SHEET,CUE"; none when there is no such place.</summary>
    protected void Play(int sound)
    {
        if (Map.Lists.listMutliAni.ElementAtOrDefault(sound)?.aniName.Split(',') is [var sheet, var cue]) Map.SoundSource.PlaySE(sheet, cue);
    }

    /// <summary>Riders move by whole thousandths, and so does what carries them: they never drift apart.</summary>
    protected static Vector3 Whole(Vector3 way) => new(MathF.Floor(way.X * 1000) / 1000, MathF.Floor(way.Y * 1000) / 1000, 0);

    public static MapThing? Of(MapObjEvent map) => (MapEventEnum)map.Data.mapEvent switch
    {
        MapEventEnum.MOVETO or MapEventEnum.MOVETOBYTOUCH or MapEventEnum.MOVEREPEATE => new Lift(map),
        MapEventEnum.MOVECURVE => new Sled(map),
        MapEventEnum.STAGEEND => new StageGoal(map),
        MapEventEnum.CALL_EVENT_ID => map.Data.fMoveTime > 0 ? new Fuse(map) : new Caller(map),
        MapEventEnum.START_FALL => new FloorDrop(map),
        MapEventEnum.STAGE_ITEM or MapEventEnum.SHOT_ITEM_BULLET => new ItemSpot(map),
        MapEventEnum.CIRCLE_OBJ_MOVE => new Wheel(map),
        MapEventEnum.ADD_STAGE_QUEST => new QuestGiver(map),
        MapEventEnum.PERIOD_CALL or MapEventEnum.RE_CALL_EVENT => new Repeater(map),
        MapEventEnum.COUNTDOWN_EVENT or MapEventEnum.COUNTUP_EVENT => new Counter(map),
        MapEventEnum.PATH_OBJ_MOVE => new Ring(map),
        MapEventEnum.CONTINUEMOVE => new Lane(map),
        MapEventEnum.ANGLE_OBJ_MOVE => new Swing(map),
        MapEventEnum.ROTATE_TARGETOBJ => new Spinner(map),
        MapEventEnum.DISAPPERLOOP => new Fader(map),
        MapEventEnum.SWITCH_MEMOBJ => new Switcher(map),
        MapEventEnum.SEQ_DESTORYLOOP => new Crumbler(map),
        MapEventEnum.TRANSPARENTBYIN or MapEventEnum.TRANSPARENTBYIN2 => new Veil(map),
        MapEventEnum.SIMULATE_FALLOBJ => new Boulder(map),
        MapEventEnum.RIDE_OBJ or MapEventEnum.RIDET_OBJ => new Cart(map),
        MapEventEnum.SWING_HAMMER => new Hammer(map),
        MapEventEnum.TRIGGER_SKILL => new Nozzle(map),
        MapEventEnum.ADDFORCE => new Draft(map),
        MapEventEnum.TELEPORT => new Pipe(map),
        MapEventEnum.INRANGE_BUFF => new Aura(map),
        MapEventEnum.PLAY_FLAG_MODE => new FlagPlace(map),
        MapEventEnum.PLAYEFFECT => new EffectSpot(map),
        MapEventEnum.PLAYANIMATION => new MotionSwitch(map),
        MapEventEnum.CLOSEOBJCOLLIDER or MapEventEnum.OPENOBJCOLLIDER => new SolidSwitch(map),
        MapEventEnum.SET_OBJ_STATUS => new StatusSpot(map),
        MapEventEnum.PLAYBGM or MapEventEnum.CAMERA_FOV or MapEventEnum.SWITCH_CTRLBTN or MapEventEnum.CHANGE_WEATHER or MapEventEnum.SHOW_RANKFX or MapEventEnum.FLAG_SETTING => new Signal(map),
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

    public override void Pass(StateText state) { }

    public override void Hear(string[] what)
    {
        if (Map.bCheckAble) Begin(null);
    }

    public override void Begin(Transform? cause)
    {
        Map.bCheckAble = false;
        Map.TellEvent("");
        if ((Data.nType & 1) != 0 && Map.Lists.listMutliAni is [var tune, ..] && tune.aniName.Split(',') is [var sheet, var cue, ..]) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_PLAYBGM, tune.nIntParam1, sheet, cue);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
    }
}

/// <summary>Calls another event, once.</summary>
internal sealed class Caller(MapObjEvent map) : MapThing(map)
{
    public override void Pass(StateText state) { }

    public override void Begin(Transform? cause)
    {
        Map.bCheckAble = false;
        Call(Data.nType, cause);
    }
}
