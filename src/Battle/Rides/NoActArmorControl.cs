namespace Varno.Battle;

/// <summary>
/// A deck that unfolds when somebody comes near and takes whoever steps on its middle along, in four directions. He fights on as usual;
/// only his feet are its own. A stage's script puts him off again, and it flies on without him.
/// </summary>
public sealed class NoActArmorControl : RideBaseObj, ILogicUpdate, IManagedFixedUpdateBehavior, IManagedLateUpdateBehavior
{
    private enum Model { Parked, Open }
    private enum Cue { Boards = 33, Leaves = 34, Opens = 47 }

    private const string Sheet = "BattleSE02", Unfolds = "fxuse_transform_vh003", Flies = "fxduring_ferry";
    private const float Middle = 0.2f, Half = 1.5f;
    /// <summary>A pilot who is so far away has been brought back to safe ground.</summary>
    private const float Gone = 2.5f;
    /// <summary>So high above the deck, or so deep in it, he doesn't stand on it any more.</summary>
    private const float Loose = 0.5f;
    /// <summary>Ground that is so far below a hero doesn't carry him.</summary>
    private const float Deep = 3;
    /// <summary>With nobody so near for so many ticks it goes back to its berth.</summary>
    private const float Near = 12;
    private const int Patience = 40;
    /// <summary>So many ticks it remembers, and so far above or below its deck somebody stood on it all the same.</summary>
    private const int Remembers = 20;
    private const float Sole = 0.15f;
    /// <summary>So far it goes in a tick only to where its pilot is already.</summary>
    private const float Leap = 1;
    /// <summary>Thousandths of a unit a second.</summary>
    private const int Speed = 5000;
    /// <summary>It opens when somebody is so near.</summary>
    private const float Opens = 2.5f;

    private Animator? _animator;
    private Riders _riders = null!;
    private VInt3 _velocity, _force;
    private Model _model;
    private int _percent, _alone;
    private bool _hums, _leaves;
    private VInt3 _berth;
    /// <summary>Where it was in the last ticks. A friend's word is as old as his line is slow.</summary>
    private readonly Queue<Vector3> _track = new();
    private Vector3? _told;
    /// <summary>Who has fallen as its pilot, until he has got up.</summary>
    private VarnoCharacter? _fallen;

    /// <summary>What buffs make of its pilot's speed counts for it, too.</summary>
    private float Pace => (1 + (MasterPilot?.selfBuffManager.sBuffStatus.fMoveSpeed ?? 0) * 0.01f) * _percent / 100;

    public void Init(int ride, string sync, bool back)
    {
        VEHICLE_TABLE row = Data.VEHICLE_TABLE_DICT[ride];
        (nRideID, sNetSerialID, _percent, Hp, MaxHp) = (ride, sync, row.n_SPEED, row.n_HP, row.n_HP);
        Controller = SceneObject.Get<Controller2D>()!;
        ModelTransform = Transform.FindDeep("model");
        _animator = SceneObject.GetBelow<Animator>();
        _riders = new(Transform.FindDeep("deck")!.SceneObject) { ByTicks = true };
        selfBuffManager.Init(this);
        FxManager.Instance.PreloadFx(Flies, 1);
        _berth = new(Transform.Position);
        if (ModelTransform is { } model) model.LocalEuler = new(0, back ? 180 : 0, 0);
        SetStatus(Model.Parked);
        Activate = true;
        GameLogicUpdateManager.Instance.AddUpdate(this);
        UpdateManager.Instance.AddFixedUpdate(this);
        UpdateManager.Instance.AddLateUpdate(this);
    }

    private void SetStatus(Model model)
    {
        _model = model;
        _animator?.Play(NameHash.Of(model == Model.Open ? "opens" : "idle_loop"), 0, 0);
    }

    public void FixedUpdateFunc() => Controller.Place();

    public void LateUpdateFunc()
    {
        Controller.Show();
        StandWithPilot();
        if (IsAdrift && Beside() is { } friend)
        {
            LosePilot();
            Take(friend);
        }
        Hum((MasterPilot is { } pilot && Exists(pilot) ? !pilot.IsDead() : _velocity != VInt3.zero) && !VarnoGameManager.Instance.IsGamePause);
        if (MasterPilot is not null || !bCanRide) return;
        float x = Transform.Position.X;
        if (FindRider(Middle) is { } hero) Take(hero);
        else if (_model == Model.Parked && Fight.Now.Players.Exists(p => MathF.Abs(p.Transform.Position.X - x) < Opens && MathF.Abs(p.Transform.Position.Y - Transform.Position.Y) < Opens))
        {
            SetStatus(Model.Open);
            FxManager.Instance.Play(Unfolds, Transform.Position, Quaternion.Identity);
            SoundSource.PlaySE(Sheet, (int)Cue.Opens, 1);
        }
    }

    /// <summary>Its pilot has fallen or left the game on the way. Whoever still stands on it would walk overboard as soon as he wants to go on.</summary>
    private bool IsAdrift => MasterPilot is { } pilot
        ? pilot.IsLeftAlone || pilot.IsSilent && !VarnoBattleServerManager.Instance.CheckPlayerIsInGame(pilot.sPlayerID)
        : bCanRide && Controller.LogicPosition != _berth;

    /// <summary>Who stands on it beside its pilot, and could steer it in his place. The last one finds it by himself when he has got up.</summary>
    private VarnoCharacter? Beside()
    {
        foreach (VarnoCharacter hero in Fight.Now.Players)
            if (hero is { refRideBaseObj: null, bIsNpcCpy: false, IsLeftAlone: false, Hp: > 0 } && (MasterPilot is not null || hero != _fallen)
                && (hero.Controller.LogicPosition - Controller.LogicPosition).vec3 is var way && MathF.Abs(way.X) < Half && MathF.Abs(way.Y) < Sole) return hero;
        return null;
    }

    /// <summary>Whoever goes overboard comes back to the last land below him: where he got on may be the whole way behind his friend.</summary>
    private Vector3? LandBelow(VarnoCharacter hero)
    {
        Vector3 at = hero.Controller.LogicPosition.vec3;
        return Physics2D.Ray(new(at.X, at.Y + Loose), -Vector2.UnitY, Near, Layers.Mask("Block", "SemiBlock"), Transform) is { Found: true, Distance: > 0 } ground && ReturnPoints.Lasts(ground.Collider!) ? new(ground.Point, 0) : null;
    }

    /// <summary>What carries it is seen below it, and heard: with a pilot who stands, and as it leaves without one.</summary>
    private void Hum(bool on)
    {
        Jet(Flies, on);
        if (on == _hums) return;
        _hums = on;
        SoundSource.PlaySE(Sheet, on ? "bt_ferry_lp" : "bt_ferry_stop");
    }

    protected override bool Board(VarnoCharacter pilot)
    {
        (MasterPilot, pilot.refRideBaseObj) = (pilot, this);
        pilot.StopPlayer();
        HeroHooks keys = pilot.Hooks;
        Callback none = HeroHooks.DoNothingCB, stop = () => _velocity.x = 0, float_ = () => _velocity.y = 0;
        (keys.PlayerPressLeftCB, keys.PlayerHeldLeftCB, keys.PlayerReleaseLeftCB) = (none, () => Steer(CharacterDirection.LEFT, -Speed), stop);
        (keys.PlayerPressRightCB, keys.PlayerHeldRightCB, keys.PlayerReleaseRightCB) = (none, () => Steer(CharacterDirection.RIGHT, Speed), stop);
        (keys.PlayerHeldUpCB, keys.PlayerReleaseUpCB) = (() => _velocity.y = Paced(Speed), float_);
        (keys.PlayerPressDownCB, keys.PlayerHeldDownCB, keys.PlayerReleaseDownCB) = (none, () => _velocity.y = -Paced(Speed), float_);
        keys.RemoveSelfDashJumpCB();
        (keys.PlayerReleaseJumpCB, keys.PlayerReleaseDashCB, keys.CheckDashLockEvt) = (none, none, static () => true);
        if (pilot.IsLocalPlayer) Follow(Controller);
        TakeRange(pilot);
        pilot.PlaySE(Sheet, "bt_rexride01");
        return true;
    }

    internal override bool HoldsFeet => true;

    private int Paced(int speed) => (int)MathF.Round(speed * Pace);

    private void Steer(CharacterDirection side, int speed)
    {
        _velocity.x = Paced(speed);
        MasterPilot!.direction = side;
        MasterPilot.UpdateDirection();
    }

    public override void AddForce(VInt3 force) => _force += force;

    public override void SetStun(bool enable, bool bCheckOtherObj)
    {
        if (enable) _velocity = VInt3.zero;
        MasterPilot?.SetStun(enable, false);
    }

    public override void StopRideObj() => _velocity = VInt3.zero;

    public void LogicUpdate()
    {
        if (_leaves && !VarnoBattleUtility.IsInsideScreen(Transform.Position - Half * Vector3.UnitX))
        {
            Hum(false);
            Remove(SceneObject);
            return;
        }
        selfBuffManager.UpdateBuffTime();
        if (MasterPilot is { } pilot && (!Exists(pilot) || pilot.IsDead()))
        {
            _fallen = pilot;
            LosePilot();
        }
        else if (MasterPilot is { IsStun: true }) _velocity = VInt3.zero;
        else if (MasterPilot is null && bCanRide && Controller.LogicPosition != _berth) WaitForSomebody();
        VInt3 before = Controller.LogicPosition;
        VarnoCharacter? beside = Beside();
        if (MasterPilot is { } rider && Exists(rider)) StayTogether(rider.Controller);
        VInt3 way = (_velocity + VarnoBattleUtility.GlobalVelocityExtra + _force) * GameLogicUpdateManager.m_fFrameLen;
        if (_told is { } place) way = new VInt3(place) - Controller.LogicPosition;
        _told = null;
        way.y = Math.Max(way.y, Math.Min(0, _berth.y - Controller.LogicPosition.y));
        Controller.Move(way);
        _force = VInt3.zero;
        // Whoever stands on it is carried by what moves now, not by what is drawn, also where it has just stopped.
        Transform.LocalPosition = Controller.LogicPosition.vec3;
        VInt3 moved = Controller.LogicPosition - before;
        // After a hitch of its pilot's line it makes up for it at once, and would be gone from under whoever stands there.
        if (moved.vec3.Length() > Leap) beside?.Controller.SetLogicPosition(beside.Controller.LogicPosition + moved);
        else _riders.Carry(moved.vec3, null);
        if (beside is not null && LandBelow(beside) is { } land) beside.vLastStandPt = land;
        _track.Enqueue(Transform.LocalPosition);
        if (_track.Count > Remembers) _track.Dequeue();
    }

    /// <summary>His player's word of where he is. It goes there and takes along whoever stands beside him: by his keys alone, which come late or several at once, it would be elsewhere before long.</summary>
    internal void Follow(Vector3 pilot) => _told = pilot;

    /// <summary>How far it has carried somebody since he stood at that place by his player's word; none if it wasn't there lately.</summary>
    /// <param name="seen">Where he stood here until now: of several moments that one counts from which he is nearest to it.</param>
    internal Vector3? CarriedSince(Vector3 feet, Vector3 seen)
    {
        Vector3? best = null;
        foreach (Vector3 then in _track)
            if (MathF.Abs(feet.Y - then.Y) < Sole && MathF.Abs(feet.X - then.X) < Half && Controller.LogicPosition.vec3 - then is var way
                && (best is not { } other || Vector3.Distance(feet + way, seen) < Vector3.Distance(feet + other, seen))) best = way;
        return best;
    }

    /// <summary>No blow pushes him off the middle. When he is put elsewhere, it comes along.</summary>
    private void StayTogether(Controller2D rider)
    {
        VInt3 at = Controller.LogicPosition, his = rider.LogicPosition;
        if (Vector3.Distance(his.vec3, at.vec3) > Gone) Controller.SetLogicPosition(his);
        else if (MathF.Abs(his.vec3.X - at.vec3.X) > Middle || MathF.Abs(his.vec3.Y - at.vec3.Y) > Loose) rider.SetLogicPosition(at);
    }

    public override void UnRide(bool bDisable)
    {
        if (MasterPilot is not { } pilot) return;
        pilot.PlaySE(Sheet, "bt_rexride03");
        (bCanRide, _leaves, MasterPilot, pilot.refRideBaseObj) = (false, true, null, null);
        pilot.ConnectStandardCtrlCB();
        pilot.PlayerPressJumpCB();
        if (pilot.IsLocalPlayer) Follow(pilot.Controller);
        ForgetRange();
        foreach (Collider2D part in SceneObject.GetAllBelow<Collider2D>(includeOff: true)) part.ComponentEnabled = false;
        Controller.collisionMask = Controller.collisionMaskThrough = 0;
        // Nothing stops it any more: it would cut through the street along which he goes on.
        _velocity = new(Paced(Speed), Paced(Speed) / 2, 0);
    }

    public override void LosePilot()
    {
        if (MasterPilot is { } pilot && Exists(pilot))
        {
            pilot.refRideBaseObj = null;
            pilot.ConnectStandardCtrlCB();
            if (pilot.IsLocalPlayer) Follow(pilot.Controller);
        }
        (MasterPilot, _velocity) = (null, VInt3.zero);
        ForgetRange();
    }

    /// <summary>Its pilot may get up where he fell. If he comes back somewhere else, he finds it where he found it first, or below him if he has no ground under his feet: it is there before anybody sees him, and takes him once he stands.</summary>
    private void WaitForSomebody()
    {
        if (_fallen is { Hp: > 0 } pilot && Exists(pilot) && pilot.sPlayerID == GameServerService.Instance.PlayerIdentify && IsElsewhere(pilot.Transform.Position))
        {
            Vector3 at = pilot.Controller.LogicPosition.vec3;
            if (!Street.Below(at, Deep, Loose).Found) Controller.SetLogicPosition(pilot.Controller.LogicPosition);
            else
            {
                _fallen = null;
                GoToBerth();
            }
            return;
        }
        foreach (VarnoCharacter hero in Fight.Now.Players)
            if (Vector3.Distance(hero.Transform.Position, Transform.Position) < Near)
            {
                _alone = 0;
                return;
            }
        if (++_alone >= Patience) GoToBerth();
    }

    /// <summary>Also right beside the deck: he would drop past it before he is far away.</summary>
    private bool IsElsewhere(Vector3 pilot) => MathF.Abs(pilot.X - Transform.Position.X) > Half || Vector3.Distance(pilot, Transform.Position) > Gone;

    private void GoToBerth()
    {
        _alone = 0;
        Controller.SetLogicPosition(_berth);
        SetStatus(Model.Parked);
    }

    protected override void OnRemoved()
    {
        GameLogicUpdateManager.Instance.RemoveUpdate(this);
        UpdateManager.Instance.RemoveFixedUpdate(this);
        UpdateManager.Instance.RemoveLateUpdate(this);
        base.OnRemoved();
    }
}
