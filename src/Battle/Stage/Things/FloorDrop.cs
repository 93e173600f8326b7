namespace Varno.Battle;

/// <summary>Lets floors fall one after another, the lowest first. Then it may go along with one of its parts, and what has fallen stays behind.</summary>
internal sealed class FloorDrop(MapObjEvent map) : MapThing(map)
{
    private FallingFloor[] _floors = [];
    /// <summary>Those that have been let go, and seconds until the next one.</summary>
    private int _fallen;
    private float _left;
    private bool _drops;
    private Routine? _dropping;

    private MutliAni? More => Map.Lists.listMutliAni.FirstOrDefault();

    /// <summary>They fall below whoever steps on them.</summary>
    public override bool IsForAll => true;

    public override void Ready() => StageResManager.LoadFx(FallingFloor.Dust, 5);

    public override void Begin(Transform? cause)
    {
        Map.bCheckAble = false;
        if (_drops) return;
        _left = Data.fDelayTime;
        Map.TellEvent("");
        Drop();
    }

    /// <summary>Somebody has stepped on it who was seen elsewhere.</summary>
    public override void Hear(string[] what) => Begin(null);

    /// <summary>The stage runs it: the event itself is off when nobody is near.</summary>
    private void Drop()
    {
        _drops = true;
        Gather();
        _dropping = StageUpdate.Running?.StartRoutine(DropAll());
    }

    private void Gather()
    {
        if (_floors.Length == 0) _floors = [.. Map.SceneObject.GetAllBelow<FallingFloor>(includeOff: true).OrderBy(f => f.Transform.Position.Y)];
    }

    public override void Pass(StateText state)
    {
        Gather();
        (_fallen, _left) = (state.Pass(_fallen), state.Pass(_left));
        state.Pass(Map.Transform);
        state.Pass(_floors, floor => floor.Pass(state));
        _drops = state.Pass(_drops);
        if (!state.IsTold) return;
        StageUpdate.Running?.StopRoutine(_dropping);
        if (_drops) Drop();
    }

    private IEnumerator<Wait?> DropAll()
    {
        Transform? guide = More is { aniName.Length: > 0 } more ? Map.Transform.Find(more.aniName) : null;
        Vector3 was = guide?.Position ?? default;
        for (; _fallen < _floors.Length; _fallen++)
        {
            FallingFloor next = _floors[_fallen];
            if (_left > 0) Map.SoundSource.PlaySE("BattleSE", "bt_floor_shakes");
            for (; _left > 0; _left -= GameTime.Delta)
            {
                if (EngineObject.Exists(next)) next.Shake();
                do yield return null;
                while (VarnoGameManager.Instance.IsGamePause);
            }
            if (!EngineObject.Exists(Map)) yield break;
            if (EngineObject.Exists(next)) LetGo(next);
            Map.SoundSource.PlaySE("BattleSE", "bt_floor_falls");
            _left = Data.fMoveTime;
        }
        while (EngineObject.Exists(guide) && EngineObject.Exists(Map))
        {
            Vector3 way = guide!.Position - was;
            was = guide.Position;
            Map.Transform.Position += way;
            foreach (FallingFloor floor in _floors)
                if (EngineObject.Exists(floor)) floor.Shift(-way);
            yield return CoroutineDefine._waitForEndOfFrame;
        }
    }

    private void LetGo(FallingFloor floor)
    {
        if (Data.bLoop) (floor.bNeedAttack, floor.nSkillID) = (true, Data.nType);
        floor.bRebornEvent |= ((More?.nIntParam1 ?? 0) & 1) != 0;
        floor.TriggerFall();
    }
}
