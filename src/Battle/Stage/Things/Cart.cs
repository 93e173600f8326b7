namespace Varno.Battle;

/// <summary>
/// Drives off with whoever gets on. He can't walk on it, but he can jump off, and then flies on a little with its speed. It runs over whoever stands before it.
/// One that leans follows the ground down, holds its one rider, and brakes after its time or when it is called.
/// </summary>
internal sealed class Cart(MapObjEvent map) : MapThing(map)
{
    private const float Climbs = 0.3f, PushTime = 0.3f, Leaning = 0.1f, Shaking = 0.5f, Deepest = 3, Gathers = 4, Near = 0.1f, Apart = 1, Still = 0.001f;

    private readonly List<VarnoCharacter> _riders = [];
    private readonly List<(VarnoCharacter Hero, float Left)> _pushed = [];
    /// <summary>Where it holds its rider; nowhere while he dashes.</summary>
    private VInt3? _held;
    private readonly Riders _carried = new(map.SceneObject);
    private float _time, _lean;
    private bool _brakes;

    /// <summary>Ground has to lie where it goes, also while nobody is near.</summary>
    internal bool Drives => Map.IsRunning;
    private bool Leans => Data.mapEvent == (int)MapEventEnum.RIDET_OBJ;
    private bool Is(CartMarks mark) => ((CartMarks)Data.nType & mark) != 0 && (mark < CartMarks.Rumbles || Leans);
    private Sweep Body => field ??= new(Map.SceneObject) { Climbs = Climbs, Bounces = Is(CartMarks.Bounces), Follows = Is(CartMarks.Follows) ? Deepest : 0, Leans = Leans };
    private MutliMove Drive => Map.Lists.listMutliMove.ElementAtOrDefault(0) ?? new();
    private MutliMove Drag => Map.Lists.listMutliMove.ElementAtOrDefault(1) ?? new();

    public override bool AnswersAlways => !Leans;

    /// <summary>A call brakes one that leans, for good.</summary>
    public override bool Answer() => Leans && (_brakes = true);

    public override void Begin(Transform? cause)
    {
        VarnoCharacter? hero = cause?.SceneObject.Get<VarnoCharacter>();
        if (_brakes || cause is not null && (hero is null || _riders.Contains(hero) || hero.CurMainStatus is not (MainStatus.WALK or MainStatus.IDLE) || StandsBefore(hero))) return;
        if (!Map.IsRunning) Sound(drives: true);
        Map.IsRunning = true;
        if (hero is null) return;
        _riders.Add(hero);
        hero.PlayerReleaseLeftCB();
        hero.PlayerReleaseRightCB();
        hero.RemoveSelfLRCB();
        hero.PlayerPressJumpCB = () => JumpOff(hero);
    }

    /// <summary>Its box reaches above it: whoever stands on the floor beside it touches that, too.</summary>
    private bool StandsBefore(VarnoCharacter hero) => hero.Controller.Collider2D.Bounds.Min.Y < _carried.Box().Max.Y - Climbs;

    /// <summary>Hurts whoever is at its front, and drives on past him.</summary>
    private void RunOver(float way, int skill)
    {
        Bounds own = _carried.Box();
        List<VarnoCharacter> players = Fight.Now.Players;
        for (int i = players.Count - 1; i >= 0; i--)
        {
            Bounds body = players[i].Legs.GetNewNowBounds();
            float ahead = way > 0 ? body.Min.X - own.Max.X : own.Min.X - body.Max.X;
            if (MathF.Abs(ahead) < Near && StandsBefore(players[i]) && body.Max.Y > own.Min.Y) Weight.Hit(players[i].Outside, skill);
        }
    }

    /// <summary>Who rides on it gets on anew.</summary>
    public override void Pass(StateText state)
    {
        state.Pass(Map.Transform);
        (Body.Speed, _time, _brakes) = (state.Pass(Body.Speed), state.Pass(_time), state.Pass(_brakes));
        if (state.IsTold) Sound(Map.IsRunning);
    }

    /// <summary>What it has run into decides where it is, and that may have got out of its way in one game only.</summary>
    public override string Whereabouts
    {
        get
        {
            var state = new StateText();
            state.Pass(Map.Transform);
            state.Pass(Body.Speed);
            return state.ToString();
        }
    }

    /// <summary>Never from under the player.</summary>
    public override bool PutRight(string told, float ago)
    {
        var state = new StateText(told);
        (Vector3 at, Vector2 speed) = (state.Pass(Vector3.Zero), state.Pass(Vector2.Zero));
        if (_riders.Exists(static rider => rider.IsLocalPlayer) || MathF.Abs(at.X + speed.X * ago - Map.Transform.Position.X) < Apart) return false;
        (Map.Transform.Position, Body.Speed, _time) = (at, speed, _time - ago);
        return true;
    }

    private void Sound(bool drives) => Map.SoundSource.PlaySE("BattleSE", drives ? "bt_tram01_lp" : "bt_tram01_stop");

    private void JumpOff(VarnoCharacter hero)
    {
        Free(hero);
        if (hero.bLockInputCtrl) return;
        hero.PlayerPressJumpCB();
        if (!Leans) _pushed.Add((hero, PushTime));
    }

    private void Free(VarnoCharacter hero)
    {
        _riders.Remove(hero);
        _held = null;
        // Whoever has changed to a ride has its keys now.
        if (EngineObject.Exists(hero) && hero.refRideBaseObj is null) hero.ConnectStandardCtrlCB();
    }

    public override void Run()
    {
        Sweep body = Body;
        Vector3 drive = Drive.tMovePos, drag = Drag.tMovePos;
        _time += Step;
        _brakes |= Leans && Drive.fMoveTime > 0 && _time > Drive.fMoveTime;
        if (_brakes) body.Speed.X = Toward(body.Speed.X, 0, drag.Z * Step);
        else if (Is(CartMarks.Drives))
        {
            int side = body.Speed.X < 0 && !Is(CartMarks.OnlyRight) ? -1 : 1;
            if (body.Speed.X * side < drive.X) body.Speed.X = Leans ? drive.X * side : body.Speed.X + drive.X * side * Step;
        }
        body.Speed.Y -= drive.Y * (body.Speed.Y > 0 ? drive.Z : 1) * Step;
        // It stands while a block rests on it, and then gathers speed the same way.
        if (!Leans && body.IsCovered) body.Speed = new(MathF.CopySign(Still, body.Speed.X), 0);
        Vector2 way = body.Way(Step);
        if (Leans) Hold();
        else foreach (VarnoCharacter rider in _riders) Gather(rider);
        Map.Transform.Position += new Vector3(way, 0);
        _carried.Carry(new(way, 0), null);
        if (way.X != 0 && Map.Lists.listMutliAni is [{ nIntParam1: not 0 and var skill }, ..]) RunOver(way.X, skill);
        if (Leans) _held = _riders is [{ CurMainStatus: not MainStatus.DASH } rider] ? rider.Controller.LogicPosition : null;
        if (body.Stands) body.Speed.X = Leans ? Toward(body.Speed.X, 0, drag.X * Step) : body.Speed.X - drag.X * Step;
        if (Leans) Lean(way, drag.Y);
        if (_riders.Count > 0 && (!Leans || Is(CartMarks.Rumbles))) GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, Shaking);
        Push(body.Speed.X);
        for (int i = _riders.Count - 1; i >= 0; i--)
            if (!EngineObject.Exists(_riders[i]) || _riders[i].IsDead() || _riders[i].refRideBaseObj is not null || !Holds(_riders[i])) Free(_riders[i]);
        if (!_brakes || body.Speed.X != 0 || !body.Stands) return;
        Map.IsRunning = false;
        Sound(drives: false);
        while (_riders.Count > 0) Free(_riders[^1]);
    }

    /// <summary>Nothing else moves its rider, but he can dash. He slides to its middle: there he still stands on it when it leans.</summary>
    private void Hold()
    {
        if (_held is not { } place || _riders is not [{ CurMainStatus: not MainStatus.DASH } rider]) return;
        place.x = new VInt3(new Vector3(Toward(place.vec3.X, _carried.Box().Center.X, Gathers * Step), 0, 0)).x;
        Shift(rider, place - rider.Controller.LogicPosition);
    }

    /// <summary>It has driven off as soon as he touched it: he comes in from its edge, until both his feet are on it.</summary>
    private void Gather(VarnoCharacter rider)
    {
        if (!EngineObject.Exists(rider) || rider.IsDead()) return;
        Bounds box = _carried.Box();
        float half = rider.Controller.Collider2D.Bounds.Size.X / 2, x = rider.Controller.LogicPosition.vec3.X;
        Shift(rider, new(new Vector3(Toward(x, Math.Clamp(x, box.Min.X + half, box.Max.X - half), Gathers * Step) - x, 0, 0)));
    }

    private static void Shift(VarnoCharacter rider, VInt3 way)
    {
        rider.Controller.AddLogicPosition(way);
        rider.Transform.LocalPosition += way.vec3;
    }

    private bool Holds(VarnoCharacter hero) => StageResManager.CheckBoundsIntersectNoZEffect(Map.SceneObject.Get<BoxCollider2D>()!.Bounds, hero.Controller.Collider2D.Bounds);

    private static float Toward(float speed, float goal, float change) => speed > goal ? MathF.Max(goal, speed - change) : MathF.Min(goal, speed + change);

    private void Push(float speed)
    {
        if (_pushed.Count == 0 || !IsNewTick()) return;
        for (int i = _pushed.Count - 1; i >= 0; i--)
        {
            (VarnoCharacter hero, float left) = _pushed[i];
            if (EngineObject.Exists(hero)) hero.AddForce(new(new Vector3(speed, 0, 0)));
            if (left > GameLogicUpdateManager.m_fFrameLen) _pushed[i] = (hero, left - GameLogicUpdateManager.m_fFrameLen);
            else _pushed.RemoveAt(i);
        }
    }

    /// <summary>What is seen of it follows the slope, and never farther than so many degrees.</summary>
    private void Lean(Vector2 way, float most)
    {
        if (Map.Transform.FindDeep("look") is not { } look) return;
        float slope = way.X == 0 ? 0 : SteadyMath.Atan2(way.Y / way.X, 1) * 180 / MathF.PI;
        _lean += (Math.Clamp(slope, -most, most) - _lean) * Leaning;
        look.LocalEuler = new(0, 0, _lean);
    }
}
