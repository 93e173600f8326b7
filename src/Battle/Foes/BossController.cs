using System.Globalization;

namespace Varno.Battle;

/// <summary>
/// What all bosses have in common: how they come, choose and fall. A boss's class lists his moves, each of them announced, done, and paid for with a moment
/// in which he stands open. Idle is his status 0.
/// </summary>
public abstract partial class BossController : PhasedEnemy
{
    private const int AsLongAsNeeded = -1;
    /// <summary>Half a minute of ticks.</summary>
    private const int LongestWait = 600;
    private const int Moment = 6;
    private const float OnFloor = 0.3f, LandingShake = 1.5f, Chest = 1.7f, Behind = 1.5f, Bang = 0.38f;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;

    private int _debut = AsLongAsNeeded, _death = AsLongAsNeeded, _bodyHurts;
    private bool _stands, _isFree, _falls, _takesAll;
    private Action? _shown;
    /// <summary>The tick in which he began to touch somebody, and the last one in which he did.</summary>
    [Tick] private int _touched, _touches;

    /// <summary>He falls into the stage from so high above his place.</summary>
    [TemplateField] public float ComesFrom = 8;
    /// <summary>For <see cref="BodySlot"/>: whoever runs into him isn't hurt.</summary>
    protected const int NoBody = -1;
    /// <summary>The slot that hurts whoever runs into him.</summary>
    protected int BodySlot;
    /// <summary>Where he fights: from wall to wall, and from the floor upward.</summary>
    protected Arena Room { get; private set; }
    /// <summary>How often the host has decided. Whoever takes over from him goes on there.</summary>
    protected int Decisions { get; private set; }
    internal override bool IsWarden => true;
    /// <summary>Milliseconds from one move to the next.</summary>
    protected virtual int Pause => 0;

    protected override void OnCreated()
    {
        base.OnCreated();
        Motion.MaxGravity = VarnoBattleUtility.FP_MaxGravity * 2;
        _body.Waits = GivesWay;
        if (ModelTransform is { } model) model.LocalPosition = model.LocalPosition with { Z = Behind };
    }

    /// <summary>Whoever has been touched is safe for a moment. So while he strikes, his touch leaves the blow a moment to land, unless his body is the blow.</summary>
    private bool GivesWay()
    {
        int now = GameLogicUpdateManager.GameFrame;
        if (now > _touches + 1) _touched = now;
        _touches = now;
        return IsStriking && _bodyHurts == BodySlot && now < _touched + Moment;
    }

    private readonly SlowGaze _gaze = new();

    protected BossController() => (AimPoint, Breaks) = (new(0, Chest, 0), false);

    /// <summary>Chance inside a move: every player's copy draws the same.</summary>
    protected SRandom Dice { get; } = new(1);

    /// <summary>What he does next. Only the host asks; all players' copies do it.</summary>
    protected abstract Enum NextMove();

    // What a boss lists in Statuses.

    /// <summary>He lands, stands there while others talk, shows what he can, and fights. Whoever <see cref="Comes"/> in another way says so after it.</summary>
    /// <param name="hello">Heard as he bangs his fists together.</param>
    protected void Enters<S>(S debut, string? hello = null) where S : struct, Enum
    {
        _debut = Number(debut);
        On(debut, "fall_loop").Until(() => Grounded || Motion.IgnoreGravity).Then(1);
        On(debut, 1, "landing").Enter(Land).Then(2);
        On(debut, 2, "idle_loop").Enter(BeSeen).Until(() => _isFree).Then(3);
        Phase shows = On(debut, 3, "debut");
        if (hello is not null) shows.At(Bang, () => Sound(hello));
        shows.Then(StartFight);
    }

    /// <summary>He stands and chooses.</summary>
    protected Phase Rests<S>(S idle) where S : struct, Enum => On(idle, "idle_loop").Enter(StopX).Each(Choose);

    /// <summary>
    /// A move that plays NAME_start, NAME_loop and NAME_end. The middle is returned: there he strikes.
    /// He turns to his target before it and never while it lasts, so whoever has seen it coming can get away.
    /// </summary>
    protected Phase Move<S>(S status, string name, string? ending = null, Action? warns = null) where S : struct, Enum
    {
        On(status, name + "_start").Enter(() => { UpdateDirection(); warns?.Invoke(); }).Then(1);
        On(status, 2, ending ?? name + "_end").Enter(StopX).Then(() => Go(0, 0));
        Phase act = On(status, 1, name + "_loop");
        act.Then(2);
        return act;
    }

    /// <summary>A leap that lasts until he stands on the ground again, which shakes.</summary>
    protected void Lands<S>(S leap, Phase flight) where S : struct, Enum => flight.Until(() => Grounded).Then(() => { Go(leap, 2); Land(); });

    /// <summary>His end, with what happens at parts of its clip. Those who go quietly only stand there beaten, "hurt_loop".</summary>
    protected Phase Dies<S>(S death, string clip = "dead") where S : struct, Enum
    {
        _death = Number(death);
        return On(death, clip).Enter(StopX);
    }

    // Coming.

    protected override void OnSpawned()
    {
        (_shown, _stands, _isFree, _falls, _takesAll, AllowAutoAim, Decisions) = (null, false, false, false, false, false, 0);
        IsAway = false;
        (_done, _chosen, _rested) = ((None, None), (None, None), null);
        _gaze.Forget();
        _help.Forget();
        _dealt.Clear();
        Room = Arena.Around(this, Room);
        // His class may say that he comes in another way.
        bool hasMoves = List();
        Controller.SetLogicPosition(Controller.LogicPosition + new VInt3(new Vector3(0, ComesFrom, 0)));
        IsFlying = IsBehindStreet = false;
        if (IsBoss) ClearFallen();
        // His motions sound from there, also before he has played anything himself.
        _ = SoundSource;
        Begin(hasMoves ? _debut : 0);
    }

    /// <summary>The ground shakes under him.</summary>
    protected void Land()
    {
        Effect("fxuse_boss_landing", NowPos);
        Sound("boss_landing");
        Shake(LandingShake);
    }

    private void BeSeen()
    {
        _stands = true;
        _gathers?.Invoke(float.MaxValue);
        if (_hidesHealth) BattleInfoUI.Instance?.SetHiddenBossBar(_hidesHealth = false);
        _shown?.Invoke();
        _shown = null;
    }

    /// <summary>The stage's script goes on when he stands there.</summary>
    public override void BossIntro(Action done)
    {
        if (_stands) done();
        else _shown = done;
    }

    public override void Unlock()
    {
        base.Unlock();
        _isFree = true;
    }

    /// <summary>He comes even while the stage holds its foes.</summary>
    public override void LogicUpdate()
    {
        if (_takesAll) TakeAll();
        if (_callsEvery > 0 && HasCompany && _isFree && Activate && Hp > 0) CallHelp(_callsEvery);
        if (Activate || !InGame || !IsIn(_debut))
        {
            if (Exists(Target)) _gaze.Follow(Target);
            GetReady();
            base.LogicUpdate();
            return;
        }
        Motion.Move(false);
        PlayPhase();
    }

    /// <summary>Nobody can hurt him before the fight.</summary>
    public override int Hurt(HurtPassParam hit) => Hp > 0 && !_isFree && IsIn(_debut) ? Hp : base.Hurt(hit);

    /// <summary>No move holds the fight up for ever. Only before it, and in his end, he waits as long as it takes.</summary>
    private protected override int Patience => IsBoss && !IsIn(_debut) && !IsIn(_death) ? LongestWait : base.Patience;

    // Choosing.

    /// <summary>He keeps whom he means, wherever that one goes.</summary>
    internal override void LoseSight(VarnoCharacter hero) { }

    private void Choose()
    {
        if (!Grounded && !Motion.IgnoreGravity || AiTimer.GetMillisecond() < Pause || !CheckHost()) return;
        Target = NextTarget();
        if (Target is not null) DecideNext();
    }

    /// <summary>All others hear what choosing has changed in him, such as his place in a fixed round: whoever leads after this player goes on from there.</summary>
    protected void DecideNext()
    {
        string[] before = FoeMemory.Of(this);
        int next = NextThatReaches();
        var stance = new StateText();
        PassStance(stance);
        FoeMemory.PassChanges(this, stance, before);
        UploadEnemyStatus(next, number: Decisions + 1, text: stance.ToString());
    }

    /// <summary>For whom his next move is: whoever is nearest. Only the host asks.</summary>
    protected virtual VarnoCharacter? NextTarget() => NearestOfAll;

    /// <summary>For those who don't mind whom they meet: any hero who can be aimed at.</summary>
    protected static VarnoCharacter? Anybody()
    {
        VarnoCharacter[] heroes = [.. Fight.Now.Players.Where(static hero => hero is { Hp: > 0, AllowAutoAim: true })];
        return heroes.Length == 0 ? null : heroes[VarnoBattleUtility.Random(0, heroes.Length)];
    }

    /// <summary>Passes what stays on him from one move to the next, such as a lid that is open. Each decision says it, so that nobody who has missed something has it wrong for long.</summary>
    protected virtual void PassStance(StateText state) { }

    public override void Pass(StateText state)
    {
        if (state.Pass(_isFree && !IsIn(_debut)) && IsIn(_debut)) BeginFight();
        base.Pass(state);
        float gone = state.Pass(Look?.GetDissolveValue() ?? 0);
        if (state.IsTold && gone > 0.5f) Look?.DisappearX();
        else if (state.IsTold) Look?.AppearX();
        PassStance(state);
        int shaken = state.Pass(WallJumpLock.LeftFor(this));
        if (state.IsTold && shaken != WallJumpLock.LeftFor(this)) LockWalls(shaken);
        int carries = state.Pass(Array.IndexOf(Hands, _carries));
        if (state.IsTold) _carries = Hands.ElementAtOrDefault(carries);
    }

    /// <summary>In his entrance he gets ready for the fight: no copy leaves that out.</summary>
    internal override bool HasCourse => base.HasCourse && !IsIn(_debut);

    /// <summary>For everybody else he has shown himself already.</summary>
    private void BeginFight()
    {
        BeSeen();
        Unlock();
        StartFight();
    }

    /// <summary>All copies begin a move with what its decision said, so they share its chance, too.</summary>
    protected override void Begin(int status)
    {
        if (IsIn(_debut) && status != _debut) BeginFight();
        if (Heard?.sParam0 is { Length: > 0 } stance and not Anew) Hear(new StateText(stance));
        Dice.Seed(Fight.SeedOf(string.Create(CultureInfo.InvariantCulture, $"{status},{TargetPos.x},{TargetPos.y},{Heard?.SelfPosX},{Heard?.nParam0}")));
        if (GoesOnWith is > 0 and var phase)
        {
            Go(status, phase);
            return;
        }
        // Late news cuts a move short. The host was done with it, so its end counts here, too.
        if (Heard is { } said && said.SelfPosY * 0.001f < Room.Min.Y + OnFloor)
        {
            if (IsAtRest) _rested = Footing;
            else if (_rested is { } rested) (Footing, OwnWind) = (rested, VInt3.zero);
        }
        _chosen = (_chosen.Last, status);
        if (Heard is { nParam0: > 0 and var number }) Decisions = number;
        _isQuiet = true;
        base.Begin(status);
    }

    private void Hear(StateText stance)
    {
        PassStance(stance);
        // The host knows it.
        if (!StageUpdate.bIsHost) FoeMemory.PassChanges(this, stance, []);
    }

    /// <summary>What moves change and their ends undo: whether he is there, can be hurt, is aimed at, and needs no ground.</summary>
    private (bool IsAway, bool IsInvincible, bool IsAimedAt, bool IsFlying, bool Floats) Footing
    {
        get => (IsAway, IsInvincible, AllowAutoAim, IsFlying, Motion.IgnoreGravity);
        set => (IsAway, IsInvincible, AllowAutoAim, IsFlying, Motion.IgnoreGravity) = value;
    }

    /// <summary>The same when he last stood on the floor and waited. Whoever always hovers never did.</summary>
    private (bool IsAway, bool IsInvincible, bool IsAimedAt, bool IsFlying, bool Floats)? _rested;

    /// <summary>While a decision begins, all copies turn to where the host has seen the target.</summary>
    protected override void UpdateDirection(int force = 0)
    {
        float way = TargetPos.vec3.X - NowPos.X;
        if (force == 0 && (Heard is not null || !Exists(Target))) force = MathF.Abs(way) > Same ? MathF.Sign(way) : Side;
        base.UpdateDirection(force);
    }

    /// <summary>He looks at whom he means, while he does nothing else.</summary>
    protected void Watch()
    {
        if (Exists(Target)) UpdateDirection();
    }

    /// <summary>What has a side looks where he does.</summary>
    protected void Effect(string name, Vector3 at) => FxManager.Instance.Play(name, at, Side < 0 ? HeroLooks.ReversedQuaternion : Quaternion.Identity);
    protected static void Effect(string name, Transform on) => FxManager.Instance.Play(name, on, Quaternion.Identity);
    protected void Sound(string cue) => PlaySE("BossSE", cue);

    protected static void Shake(float strength) => GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, strength);
}
