namespace Varno.Battle;

/// <summary>Moves solids along straight legs, with a rest before each, and takes along whoever stands on them: lifts, doors and whatever travels.</summary>
internal sealed partial class Lift(MapObjEvent map) : MapThing(map)
{
    private readonly record struct Leg(Vector3 To, float Time, float Rest, int Calls);

    private const float Hardly = 0.0005f;
    /// <summary>Where the names of its sounds stand: when it sets out, when it stops, and when a door is unlocked.</summary>
    private const int SetsOut = 2, Stops = 3, Unlocks = 4;
    private const int StepMilliseconds = 16;

    private readonly List<Leg> _legs = [];
    private readonly Riders _riders = new(map.SceneObject) { DrawsIn = true };
    private Vector3 _from, _home;
    private float _passed;
    private int _leg, _asked, _cameraWaits;
    private bool _isOnWay, _isRolling;

    /// <summary>Begins its way anew from where it started, without going back: its riders stay behind.</summary>
    private bool Jumps => Data.mapEvent == (int)MapEventEnum.MOVEREPEATE;
    private bool Is(LiftMarks mark) => ((LiftMarks)Data.nType & mark) != 0;
    public override float Delay => _legs[_leg].Rest;

    public override void Ready()
    {
        _home = Map.Transform.Position;
        MutliSubSave lists = Map.Lists;
        MutliAni? first = lists.listMutliAni.ElementAtOrDefault(0), second = lists.listMutliAni.ElementAtOrDefault(1);
        _cameraWaits = first?.nIntParam2 ?? 0;
        var start = new Leg(_home + Data.MoveToPos, Data.fMoveTime, Data.fDelayTime, first?.nIntParam1 ?? 0);
        _legs.Add(start);
        if (Jumps) return;
        if (Is(LiftMarks.HasWay))
        {
            foreach (MutliMove point in lists.listMutliMove) _legs.Add(new(point.tMovePos, point.fMoveTime, point.fDT, point.nIntParam1));
            if (Is(LiftMarks.RunsBack))
            {
                for (int i = _legs.Count - 2; i >= 0; i--) _legs.Add(_legs[i]);
                if (!Data.bLoop) _legs.Add(start with { To = _home, Calls = 0 });
            }
        }
        // Whoever runs straight home has that way among its points, rest and all. By the same points the last one is still missing.
        if (Data.bLoop) _legs.Add(new(_home, Is(LiftMarks.HomeTime) ? (second?.nIntParam2 ?? 0) / 1000f : Data.fMoveTime, Is(LiftMarks.RunsBack) ? Data.fDelayTime : 0, 0));
    }

    public override void Pass(StateText state)
    {
        state.Pass(Map.Transform);
        (_leg, _isOnWay, _passed, _from) = (Math.Clamp(state.Pass(_leg), 0, _legs.Count - 1), state.Pass(_isOnWay), state.Pass(_passed), state.Pass(_from));
        bool wasRolling = _isRolling;
        (_asked, _isRolling, _cameraWaits, _missed, _aboard, _held) = (state.Pass(_asked), state.Pass(_isRolling), state.Pass(_cameraWaits), state.Pass(_missed), state.Pass(_aboard), state.Pass(_held));
        if (_isRolling != wasRolling) Sound();
    }

    /// <summary>Some stop when they are called, and go on by the next call.</summary>
    public override bool Answer()
    {
        if (Jumps || !Is(LiftMarks.StopsByCall) || !Map.IsRunning) return false;
        (Map.IsRunning, Map.bCheckAble) = (false, true);
        Roll(false);
        return true;
    }

    public override void Begin(Transform? cause)
    {
        Map.bCheckAble = false;
        Map.IsRunning = true;
        if (Is(LiftMarks.IsHeard) && Map.Transform.Position != _legs[_leg].To) Play(Unlocks);
    }

    /// <summary>Somebody has asked for it while it moved: it passes a stop.</summary>
    public override void BeginAgain() => _asked++;

    public override void Run()
    {
        if (Is(LiftMarks.WaitsForDead) && StageUpdate.IsAllPlayerDead(false)) return;
        if (!_isOnWay) _riders.TakeUp();
        // Without him it would turn back at once.
        if (Is(LiftMarks.ComesBack) && _leg == 0 && !_isOnWay && (IsAwaited(0) && !IsAtEdge() || IsHeldBack())) return;
        CountAboard();
        if (IsJustBoarded) return;
        LookBack();
        if (IsHolding())
        {
            Roll(false);
            return;
        }
        Leg leg = _legs[_leg];
        if (!_isOnWay) (_isOnWay, _from, _passed) = (true, Map.Transform.Position, 0);
        if (leg.To != _from) Roll(true);
        _passed += Step;
        float time = TimeOf(leg);
        bool isThere = _passed >= time - Hardly;
        Vector3 now = Map.Transform.Position, next = isThere ? leg.To : _from + Whole((leg.To - _from) * (_passed / time));
        Map.Transform.Position = next;
        _riders.Carry(next - now, Is(LiftMarks.Crushes) ? Map.Lists.listMutliAni.ElementAtOrDefault(1)?.nIntParam1 ?? 0 : null);
        Follow(next - now);
        if (isThere) Arrive(leg);
    }

    public override void Idle()
    {
        _riders.TakeUp();
        CountAboard();
        // At home it waits for whoever is there.
        if (_leg > 0) LookBack();
    }

    /// <summary>From where it turns back it is home so much sooner.</summary>
    private float TimeOf(Leg leg)
    {
        float whole = Is(LiftMarks.ComesBack) ? Vector3.Distance(_leg == 0 ? _home : _legs[_leg - 1].To, leg.To) : 0;
        return whole > 0 ? leg.Time * Math.Min(1, Vector3.Distance(_from, leg.To) / whole) : leg.Time;
    }

    private void Follow(Vector3 way)
    {
        // The camera may set out so many milliseconds later.
        if (Is(LiftMarks.MovesCamera) && _cameraWaits > 0) _cameraWaits -= StepMilliseconds;
        else if (Is(LiftMarks.MovesCamera) && CameraControl.Main is { } camera) camera.CameraMove(way);
        // One that waits for heroes goes home alone, and leaves them their picture.
        if (Is(LiftMarks.MovesRange) && (!Is(LiftMarks.ComesBack) || CarriesMe))
            Pull(Is(LiftMarks.MovesWholeRange) ? RangeEnds.None : Is(LiftMarks.MovesLeftEnd) ? RangeEnds.Left : Is(LiftMarks.MovesRightEnd) ? RangeEnds.Right
                : Is(LiftMarks.MovesTop) ? RangeEnds.Top : Is(LiftMarks.MovesBottom) ? RangeEnds.Bottom : RangeEnds.None, way);
        // In a shaft the picture only rises, but whoever is carried down stays in it.
        else if (way.Y < 0 && StageUpdate.GetMainPlayerVC()?.SceneObject.Get<LockRangeObj>() is { nNoBack: LockRangeObj.BottomShut } && CarriesMe) Pull(RangeEnds.Bottom, way with { X = 0 });
    }

    private static void Pull(RangeEnds end, Vector3 way) =>
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam { nMode = 2, nNoBack = (int)(RangeEnds.Push | end), bSetFocus = false, vDir = way });

    private void Roll(bool on)
    {
        if (_isRolling == on) return;
        _isRolling = on;
        Sound();
    }

    private void Sound()
    {
        if (Is(LiftMarks.IsHeard)) Play(_isRolling ? SetsOut : Stops);
    }

    private void Arrive(Leg leg)
    {
        _isOnWay = false;
        Call(leg.Calls, StageUpdate.GetMainPlayerTrans());
        bool wasLast = ++_leg >= _legs.Count;
        if (wasLast) _leg = Data.bLoop ? 0 : _legs.Count - 1;
        bool isOver = wasLast && !Data.bLoop;
        if (Jumps && !isOver)
        {
            Map.Transform.Position = _home;
            return;
        }
        bool stops = isOver || (Is(LiftMarks.HasWay) ? !Is(LiftMarks.RunsOn) : !Data.bLoop) && _asked-- <= 0;
        if (stops || _legs[_leg].Rest > 0) Roll(false);
        if (isOver) Map.IsRunning = false;
        else if (stops) (Map.IsRunning, Map.bCheckAble, _asked) = (false, true, 0);
        else Map.Start(_legs[_leg].Rest);
    }
}
