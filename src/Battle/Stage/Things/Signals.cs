namespace Varno.Battle;

/// <summary>Tells the screen, the sound or the weather something, once each time it is set off.</summary>
internal sealed class Signal(MapObjEvent map) : MapThing(map)
{
    private const float ZoomTime = 0.5f;

    private MapEventEnum Kind => (MapEventEnum)Data.mapEvent;
    private static GenericEventManager Events => GenericEventManager.Instance;

    /// <summary>The stage knows what it has changed.</summary>
    public override void Pass(StateText state) { }

    public override void Ready()
    {
        if (Kind == MapEventEnum.SHOW_RANKFX)
            foreach (MutliAni look in Map.Lists.listMutliAni) StageResManager.LoadFx(look.aniName, 2);
        if (Kind == MapEventEnum.PLAYBGM) StageResManager.LoadSE(Data.bmgs);
    }

    public override void Settle()
    {
        if (Kind == MapEventEnum.FLAG_SETTING) Begin(null);
    }

    public override void Begin(Transform? cause)
    {
        Map.bCheckAble = false;
        List<MutliMove> numbers = Map.Lists.listMutliMove;
        switch (Kind)
        {
            case MapEventEnum.PLAYBGM: ScriptCommands.Play(Data.bmgs, Data.bmge, Data.nType); break;
            case MapEventEnum.CAMERA_FOV when CameraControl.Main is { } camera:
                Tweens.Value(camera, camera.WantedFov, Data.fDelayTime, ZoomTime, camera.UpdateCameraFov);
                break;
            case MapEventEnum.SWITCH_CTRLBTN: StageUpdate.Running?.SwitchButtons(Data.nType); break;
            case MapEventEnum.CHANGE_WEATHER when numbers.Count > 1: Events.NotifyEvent(EventManager.ID.WEATHER_SYSTEM_CTRL, numbers[0].nIntParam1 == 1, numbers[1].nIntParam1, Data.bLoop); break;
            case MapEventEnum.SHOW_RANKFX when StageUpdate.Running is { } stage:
                if (Map.Lists.listMutliAni.ElementAtOrDefault(new StageStars(stage).Rank()) is { } look) FxManager.Instance.Play(look.aniName, Map.Transform.Position, Quaternion.Identity);
                break;
            case MapEventEnum.FLAG_SETTING: BattleInfoUI.Instance?.ShowFlagModeUI(Data.nType); break;
        }
    }
}

/// <summary>Plays an effect a moment after somebody has come, and then rests.</summary>
internal sealed class EffectSpot(MapObjEvent map) : MapThing(map)
{
    private Transform? _who;
    private Vector3 _at;
    private float _left;
    private bool _hasPlayed;

    private MutliAni Look => Map.Lists.listMutliAni.FirstOrDefault() ?? new();
    public override float Delay => 0;

    public override void Pass(StateText state) { }
    public override void Ready() => StageResManager.LoadFx(Look.aniName, 5);

    public override void Begin(Transform? cause)
    {
        bool isHere = (Look.nIntParam1 & 1) != 0;
        (_who, _left, _hasPlayed, Map.IsRunning) = (Data.bLoop && !isHere ? cause : null, Data.fDelayTime, false, true);
        _at = (isHere ? null : cause)?.Position ?? Map.Transform.Position;
    }

    public override void Run()
    {
        if ((_left -= Step) > 0) return;
        if (_hasPlayed)
        {
            Map.IsRunning = false;
            return;
        }
        (_hasPlayed, _left) = (true, Data.fMoveTime);
        Color? color = Map.Lists.listMutliMove is [var c, ..] ? new(c.tMovePos.X, c.tMovePos.Y, c.tMovePos.Z, c.fMoveTime) : null;
        if (EngineObject.Exists(_who)) FxManager.Instance.Play(Look.aniName, _who!, Quaternion.Identity, color ?? Color.White);
        else if (color is not null) FxManager.Instance.Play(Look.aniName, _at, Quaternion.Identity, new StageFXParam { tColor = color });
        else FxManager.Instance.Play(Look.aniName, _at, Quaternion.Identity);
    }
}

/// <summary>Lets its parts play their next motion, and makes them solid or not.</summary>
internal sealed class MotionSwitch(MapObjEvent map) : MapThing(map)
{
    private int _played = -1;

    public override void Begin(Transform? cause)
    {
        Map.bCheckAble = false;
        if (Map.Lists.listMutliAni.Count == 0) return;
        _played = (_played + 1) % Map.Lists.listMutliAni.Count;
        Show();
        if (Map.Lists.listMutliAni[_played].aniName.Split(',') is [_, var sheet, var cue, ..]) Map.SoundSource.PlaySE(sheet, cue);
    }

    private void Show()
    {
        MutliAni step = Map.Lists.listMutliAni[_played];
        foreach (Animator animator in Map.SceneObject.GetAllBelow<Animator>()) animator.Play(step.aniName.Split(',')[0]);
        SolidSwitch.Set(Map, step.nIntParam1 == 1);
    }

    public override void Pass(StateText state)
    {
        int played = state.Pass(_played);
        if (played == _played || (uint)played >= (uint)Map.Lists.listMutliAni.Count) return;
        _played = played;
        Show();
    }
}

/// <summary>Makes its parts solid, or lets everybody through them.</summary>
internal sealed class SolidSwitch(MapObjEvent map) : MapThing(map)
{
    private bool _hasSwitched;

    public override void Begin(Transform? cause)
    {
        (Map.bCheckAble, _hasSwitched) = (false, true);
        Set(Map, Data.mapEvent == (int)MapEventEnum.OPENOBJCOLLIDER);
    }

    public override void Pass(StateText state)
    {
        if (state.Pass(_hasSwitched) && !_hasSwitched) Begin(null);
    }

    public static void Set(MapObjEvent map, bool solid)
    {
        foreach (BoxCollider2D box in map.SceneObject.GetAllBelow<BoxCollider2D>())
            if (box.SceneObject != map.SceneObject) box.ComponentEnabled = solid;
    }
}

/// <summary>Lets foes who come here begin an act, each once or after a pause.</summary>
internal sealed class StatusSpot(MapObjEvent map) : MapThing(map)
{
    private readonly Dictionary<Transform, double> _known = [];

    public override void Pass(StateText state) { }

    public override void Begin(Transform? cause)
    {
        if (cause is null || Map.Lists.listMutliAni is not [var act, ..]) return;
        if (_known.TryGetValue(cause, out double last) && (Data.fMoveTime == 0 || VarnoTimerManager.Now - last < Data.fMoveTime)) return;
        _known[cause] = VarnoTimerManager.Now;
        if (cause.SceneObject.Get<EnemyControllerBase>() is { } foe) foe.UpdateStatus(act.nIntParam1, act.aniName, null);
        else if (cause.SceneObject.Get<VarnoCharacter>() is { } hero && act.aniName is "AddMask" or "DelMask") Darkness.Light(hero, act.aniName == "AddMask");
    }
}
