namespace Varno.Battle;

/// <summary>Moves solids along straight legs, with a rest before each, and takes along whoever stands on them: lifts, doors and whatever travels.</summary>
internal sealed class Lift(MapObjEvent map) : MapThing(map)
{
    private readonly record struct Leg(Vector3 To, float Time, float Rest, int Calls);

    private const float Hardly = 0.0005f;
    /// <summary>Where the names of its sounds stand: when it sets out, when it stops, and when a door is unlocked.</summary>
    private const int SetsOut = 2, Stops = 3, Unlocks = 4;
    private const int StepMilliseconds = 16;
    /// <summary>The lower end of the picture, as those who move it name it.</summary>
    private const int Bottom = 16;
    /// <summary>How near to its home somebody waits for it, beside and below it, how high above it a rider may jump, and the seconds after which it turns back.</summary>
    private const float Waits = 4, Jumping = 3, Missed = 1, Sole = 0.2f;
    /// <summary>How long one that rises stands still for whoever has stepped off it into a niche, how far into it, and how far below its floor he may be.</summary>
    private const float Patience = 6, Niche = 2.5f, Lower = 1.7f;

    private readonly List<Leg> _legs = [];
    private readonly Riders _riders = new(map.SceneObject);
    private Vector3 _from, _home;
    private float _passed, _missed, _aboard, _held;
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

    // One that waits for heroes comes back for whoever has missed it.

    public override void Idle()
    {
        _riders.TakeUp();
        CountAboard();
        // At home it waits for whoever is there.
        if (_leg > 0) LookBack();
    }

    private void LookBack()
    {
        if (!Is(LiftMarks.ComesBack) || !StageUpdate.bIsHost || !IsMissed()) return;
        TurnBack();
        Map.TellEvent("");
    }

    /// <summary>Its own way home; after that only the empty one follows that every loop has.</summary>
    private int WayHome => _legs.Count - 2;

    /// <summary>Nobody is on it, and somebody has stood for a moment where it began.</summary>
    private bool IsMissed()
    {
        _missed = (_leg < WayHome || _leg == WayHome && !_isOnWay) && IsAwaited(HeroMovement.Width) ? _missed + Step : 0;
        return _missed > Missed;
    }

    /// <summary>Nobody is on it, or so near beside it, and somebody is where it began.</summary>
    private bool IsAwaited(float beside)
    {
        Bounds box = _riders.Box();
        Vector3 home = _home - Map.Transform.Position;
        return !IsAnybody(box.Min, box.Max, beside, Jumping) && IsAnybody(box.Min + home - new Vector3(0, Waits, 0), box.Max + home, Waits, Jumping);
    }

    /// <summary>On its way up nobody is on it, and somebody stands beside it, to whom it would else only come back from the top. To whoever stands higher it still comes.</summary>
    private bool IsHolding()
    {
        bool isLeft = Is(LiftMarks.ComesBack) && _isOnWay && _leg < WayHome && _legs[_leg].To.Y > _from.Y && _riders.Box() is var box
            && !IsAnybody(box.Min, box.Max, 0, Jumping) && !IsAtEdge() && IsAnybody(new(box.Min.X, box.Max.Y - Lower, 0), box.Max, Niche, 0);
        _held = isLeft ? _held + Step : 0;
        return _held > 0 && _held <= Patience;
    }

    /// <summary>Somebody stands on its very edge, with one foot, and with nothing below his middle. Whoever has the other foot on the street is only about to get on, and would fall behind it.</summary>
    private bool IsAtEdge()
    {
        Bounds box = _riders.Box();
        foreach (VarnoCharacter hero in Fight.Now.Players)
            if (hero is { bIsNpcCpy: false, Hp: > 0, Legs.Collisions.below: true } && IsWithin(hero, box.Min, box.Max, HeroMovement.Width / 2, Sole)
                && !Physics2D.Ray(new(hero.Transform.Position.X, hero.Transform.Position.Y + Sole), -Vector2.UnitY, 2 * Sole, Layers.Mask("Block", "SemiBlock")).Found) return true;
        return false;
    }

    /// <summary>It is about to sink, and whoever is on it has one foot on the street still, which would keep him up there.</summary>
    private bool IsHeldBack()
    {
        if (_legs[0].To.Y >= _home.Y) return false;
        Bounds box = _riders.Box();
        bool isHeld = false;
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            if (hero is not { bIsNpcCpy: false, Hp: > 0 } || !IsWithin(hero, box.Min, box.Max, 0, Jumping)) continue;
            if (!_riders.StandsBeside(hero.Legs)) return false;
            isHeld = true;
        }
        return isHeld;
    }

    /// <summary>Whoever gets on shortly before it goes home has its whole rest to get off, as if he had come with it.</summary>
    private bool IsJustBoarded => _aboard > 0 && _aboard <= _legs[_leg].Rest;

    /// <summary>For how long somebody has been on it where it rests before it goes home.</summary>
    private void CountAboard() => _aboard = Is(LiftMarks.ComesBack) && _leg == WayHome && !_isOnWay && _riders.Box() is var box && IsAnybody(box.Min, box.Max, 0, Jumping) ? _aboard + Step : 0;

    private static bool IsAnybody(Vector3 min, Vector3 max, float beside, float above)
    {
        foreach (VarnoCharacter hero in Fight.Now.Players)
            if (hero is { bIsNpcCpy: false, Hp: > 0 } && IsWithin(hero, min, max, beside, above)) return true;
        return false;
    }

    private static bool IsWithin(VarnoCharacter hero, Vector3 min, Vector3 max, float beside, float above) =>
        hero.Transform.Position is var at && at.X > min.X - beside && at.X < max.X + beside && at.Y > min.Y && at.Y < max.Y + above;

    private bool CarriesMe => StageUpdate.GetMainPlayerVC() is { Hp: > 0 } me && _riders.Box() is var box && IsWithin(me, box.Min, box.Max, HeroMovement.Width, Jumping);

    /// <summary>From where it turns back it is home so much sooner.</summary>
    private float TimeOf(Leg leg)
    {
        float whole = Is(LiftMarks.ComesBack) ? Vector3.Distance(_leg == 0 ? _home : _legs[_leg - 1].To, leg.To) : 0;
        return whole > 0 ? leg.Time * Math.Min(1, Vector3.Distance(_from, leg.To) / whole) : leg.Time;
    }

    private void TurnBack()
    {
        (_leg, _isOnWay, _missed) = (WayHome, false, 0);
        Map.Start(0);
    }

    public override void Hear(string[] what)
    {
        if (Is(LiftMarks.ComesBack) && Map.IsRunning) TurnBack();
    }

    private void Follow(Vector3 way)
    {
        // The camera may set out so many milliseconds later.
        if (Is(LiftMarks.MovesCamera) && _cameraWaits > 0) _cameraWaits -= StepMilliseconds;
        else if (Is(LiftMarks.MovesCamera) && VarnoSceneManager.Instance.MainCamera?.SceneObject.Get<CameraControl>() is { } camera) camera.CameraMove(way);
        // One that waits for heroes goes home alone, and leaves them their picture.
        if (Is(LiftMarks.MovesRange) && (!Is(LiftMarks.ComesBack) || CarriesMe))
            Pull(Is(LiftMarks.MovesWholeRange) ? 0 : Is(LiftMarks.MovesLeftEnd) ? 2 : Is(LiftMarks.MovesRightEnd) ? 4 : Is(LiftMarks.MovesTop) ? 8 : Is(LiftMarks.MovesBottom) ? Bottom : 0, way);
        // In a shaft the picture only rises, but whoever is carried down stays in it.
        else if (way.Y < 0 && StageUpdate.GetMainPlayerVC()?.SceneObject.Get<LockRangeObj>() is { nNoBack: LockRangeObj.BottomShut } && CarriesMe) Pull(Bottom, way with { X = 0 });
    }

    private static void Pull(int edge, Vector3 way) =>
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam { nMode = 2, nNoBack = 1 + edge, bSetFocus = false, vDir = way });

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
