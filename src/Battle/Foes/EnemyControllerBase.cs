using System.Globalization;

namespace Varno.Battle;

/// <summary>
/// What all foes have in common: a row of the table, weapons made of its skills, a box that moves through the stage, hits and the end.
/// One comes out of the pool of its model, is told its row and its place, and goes back when it has fallen.
/// </summary>
public abstract partial class EnemyControllerBase : StageNetSyncObj, ILogicUpdate, IManagedFixedUpdateBehavior, IManagedLateUpdateBehavior, ICatchesUp
{
    /// <summary>Variants of one class, chosen by its row.</summary>
    public enum AI_STATE { mob_001, mob_002, mob_003, mob_004, mob_005 }

    private const int Numbers = 100;
    /// <summary>Seen from the side, turned a little toward the viewer.</summary>
    private protected const float SideView = 130;
    private const float FrontView = 172, Appears = 0.8f, Tremble = 0.15f, TrembleSpeed = 80;

    private readonly FoeNews _news;
    private protected VInt3 TakenSinceDecision => _news.TakenSince;
    internal FoeWeapons Weapons { get; }
    /// <summary>Whom it has called, by the names that they had then: an object may come again as somebody else.</summary>
    private readonly List<(EnemyControllerBase Mob, string Id)> _called = [];
    private SoundEmitter? _source;
    private string _bornEffect = "";
    private Vector3 _bornPlace;
    private Vector2 _fellAt;
    private float _shakes;
    private readonly Flinch _flinch;

    /// <summary>The number of the last one whom it has called.</summary>
    private protected int LastCalled { get; set; }
    private int _numbered;

    protected EnemyControllerBase()
    {
        (Motion, _news, Weapons, _flinch) = (new(this), new(this), new(this), new(this));
        GuardTransform = [];
    }

    public int EnemyID;
    public MOB_TABLE? EnemyData;
    /// <summary>It is in the stage.</summary>
    public bool InGame { get; private set; }
    public AI_STATE AiState { get; private set; }
    public readonly VarnoTimer AiTimer = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    public FoeMotion Motion { get; }
    public Controller2D Controller { get; private set; } = null!;
    public Animator? Animator { get; private set; }
    protected CharacterMaterial? Look { get; private set; }
    /// <summary>What it watches.</summary>
    public EnemyAutoAimSystem? Eyes { get; private set; }
    public WeaponStruct[] EnemyWeapons = [];
    /// <summary>Stands for whoever a foe calls, where its room names nobody else.</summary>
    protected internal const int Summons = 999;
    public VarnoCharacter? Target;
    /// <summary>Where its target stood at the last decision.</summary>
    public VInt3 TargetPos;
    public int[]? PartHp;
    /// <summary>The stage wants it to stay on its ledge.</summary>
    public bool DisableMoveFall;
    /// <summary>Its end shakes the camera.</summary>
    public bool bDeadShock = true;
    /// <summary>Its end has been shown.</summary>
    public bool DeadPlayCompleted = true;
    public bool IsStun { get; private set; }

    /// <summary>What it adds to the wind that takes everybody along, in thousandths of a unit a second, until it calms it or goes.</summary>
    protected VInt3 OwnWind
    {
        get;
        set
        {
            VarnoBattleUtility.GlobalVelocityExtra += value - field;
            field = value;
        }
    }

    /// <summary>It goes on as it is, whatever stuns, holds or slows others.</summary>
    protected virtual bool IsStubborn => false;
    /// <summary>It fights on where it stands.</summary>
    public bool IsRooted { get; private set; }
    /// <summary>A stun holds it. Great foes go on.</summary>
    protected bool IsHeld => IsStun && EnemyData is { n_TYPE: 0 };
    internal bool bNeedDead;
    /// <summary>How far it reached above its feet when it first came.</summary>
    internal float? FirstTop { get; set; }

    /// <summary>Sheet and cue of a hit that does nothing, of its end, and of its landing.</summary>
    public string[] GuardSE = [], ExplodeSE = [];
    /// <inheritdoc cref="GuardSE"/>
    public string[] FallDownSE = [];

    /// <summary>How many foes it may have called; -1 for any number.</summary>
    [TemplateField] public int MaxAllowedSubMob = -1;
    /// <summary>Those that it has called stay when it goes.</summary>
    [TemplateField] public bool KeepSpawnedMob;
    /// <summary>How it bursts.</summary>
    [TemplateField] public string Burst = "FX_MOB_EXPLODE0";
    /// <summary>Its model falls apart.</summary>
    [TemplateField] public bool Breaks = true;
    /// <summary>It is seen from the front, and only leans to the side that it looks to.</summary>
    [TemplateField] public bool FacesViewer;

    /// <summary>It turns its other side to the viewer: to the left it is the mirror image of itself.</summary>
    [TemplateField] public bool IsMirrored;
    /// <summary>The same for what is drawn looking to the left, such as somebody who strikes with his left hand: to the right it is the mirror image.</summary>
    [TemplateField] public bool IsLeftHanded;

    private string Pieces => itemName + ".pieces";
    private bool _isBroken;
    private SolidPart[] Solids => field ??= SceneObject.GetAllBelow<SolidPart>(includeOff: true);
    private protected CatchPlayerTool[] Hands => field ??= SceneObject.GetAllBelow<CatchPlayerTool>(includeOff: true);

    /// <summary>It stands by the heroes, and nobody shoots at it.</summary>
    public virtual bool IsFriend => false;
    /// <summary>Its bar stays away, whoever hits it.</summary>
    public virtual bool HidesHealth => false;
    /// <summary>It comes, fights and falls as Wardens do, whatever its row calls it: some of those are helpers.</summary>
    internal virtual bool IsWarden => false;
    /// <summary>Where it is seen while it holds nobody: nobody is lost behind something large.</summary>
    protected virtual FigureRow RowAlone => IsWarden || IsBoss ? FigureRow.Back : FigureRow.Middle;
    /// <summary>The fight is about it, says its row.</summary>
    public bool IsBoss => EnemyData is { } row && VarnoTableHelper.Instance.IsBoss(row);
    /// <summary>Whom its attacks hit.</summary>
    protected internal static int targetMask => VarnoLayerManager.Instance.EnemyUseMask;
    protected internal static int friendMask => VarnoLayerManager.Instance.PlayerUseMask;

    protected override void OnCreated()
    {
        Controller = SceneObject.Get<Controller2D>()!;
        ModelTransform = Transform.Find("model");
        ModelPlace = ModelTransform?.LocalPosition ?? default;
        Animator = SceneObject.GetBelow<Animator>(includeOff: true);
        Look = SceneObject.GetBelow<CharacterMaterial>(includeOff: true);
        if (Look is not null) Look.DefaultDissolveValue = 1;
        SceneObject.GetBelow<Figure>(includeOff: true)?.SceneObject.Add<GroundShadow>();
        // Whatever part is hit leads back here.
        foreach (Collider2D part in SceneObject.GetAllBelow<Collider2D>(includeOff: true)) part.SceneObject.GetOrAdd<StageObjParam>().tLinkSOB = this;
        (AllowAutoAim, AimTransform, AutoAimType) = (true, Transform, AimTargetType.Enemy);
        PartAttribute.Fill(this);
        var eyes = new SceneObject("AutoAimSystem");
        eyes.Transform.SetParent(Transform, keepWorld: false);
        Eyes = eyes.Add<EnemyAutoAimSystem>();
        if (Breaks && itemName.Length > 0 && ModelTransform is { } model) EnemyDieCollider.Prepare(Pieces, model);
        FxManager.Instance.PreloadFx(Glance.Spark, 4);
        FxManager.Instance.PreloadFx(Glance.Opening, 2);
        if (Entrance is not { } door) return;
        FxManager.Instance.PreloadFx(door.Effect, 2);
        FxManager.Instance.PreloadFx(GoesInLight, 2);
    }

    /// <summary>Takes over a row: health, weapons and what works by itself.</summary>
    public virtual void UpdateEnemyID(int id)
    {
        EnemyID = id;
        MOB_TABLE row = EnemyData = Data.MOB_TABLE_DICT[id];
        VarnoTableHelper tables = VarnoTableHelper.Instance;
        BeginLife(row.n_HP);
        (GuardSE, ExplodeSE) = (tables.ParseSE(row.s_BLOCK_SE), tables.ParseSE(row.s_DIE_SE));
        Eyes?.UpdateAimRange(row.f_CHECK_RANGE, row.f_CHECK_RANGE);
        AiState = Enum.TryParse(row.s_AI, out AI_STATE state) ? state : AI_STATE.mob_001;
        DeadPlayCompleted = !IsWarden;
        // What it takes into its hands now has to stand there, too.
        SeenIn = FigureRow.Front;
        // Whoever hides in something is told now how he will live there.
        Motion.AvoidsPits = false;
        ReadBirth(row.s_BORNFX);
        EnemyWeapons = FoeWeapons.Of(tables.GetEnemyAllSkillData(row));
        tRefPassiveskill = new();
        foreach (int passive in (ReadOnlySpan<int>)[row.n_INITIAL_SKILL1, row.n_INITIAL_SKILL2, row.n_INITIAL_SKILL3])
            if (passive != 0) tRefPassiveskill.AddPassivesSkill(passive, RefPassiveskill.AllSlots, 1, false);
        selfBuffManager.Init(this);
    }

    /// <summary>"NAME,X,Y,SIZE": what is seen when it appears.</summary>
    private void ReadBirth(string text)
    {
        if (text.Split(',') is not [var name, var x, var y, var size, ..]) return;
        (_bornEffect, _bornPlace) = (name, new(Number(x), Number(y), Number(size)));
        FxManager.Instance.PreloadFx(name, 2);

        static float Number(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out float n) ? n : 0;
    }

    /// <summary>Enters the stage, or leaves it and goes back to its pool.</summary>
    public virtual void SetActive(bool active)
    {
        if (active == InGame) return;
        if (IsStun) SetStun(false, true);
        if (!active) _fellAt = GetDamageTextPos();
        InGame = Controller.ComponentEnabled = active;
        if (Controller.Collider2D is { } body) body.ComponentEnabled = active;
        if (active) Enter();
        else Leave();
    }

    /// <summary>Whether players may aim at one of its kind, as its class said when it was made. Its earlier lives don't count.</summary>
    private bool? _isAimable;

    private void Enter()
    {
        (AllowAutoAim, IsInvincible) = (_isAimable ??= AllowAutoAim, false);
        Transform.SetParent(null);
        SceneObject.IsOn = true;
        Eyes?.Open();
        (IsHidden, IsRooted, bWaitNetStatus, Target, TargetPos, bNeedDead, _isBroken, LastCalled, _numbered, _shakes) = (false, false, false, null, VInt3.zero, false, false, 0, 0, 0);
        GuardTransform!.Clear();
        Motion.Begin();
        _flinch.Forget();
        Controller.SetLogicPosition(new(Transform.LocalPosition));
        PutSolids();
        _news.Listen();
        GameLogicUpdateManager.Instance.AddUpdate(this);
        UpdateManager.Instance.AddFixedUpdate(this);
        UpdateManager.Instance.AddLateUpdate(this);
        Activate = StageHelper.Instance.bEnemyActive;
        AiTimer.TimerStart();
        _came = GameLogicUpdateManager.GameFrame;
        if (_bornEffect.Length > 0 && FxManager.Instance.PlayReturn<FxBase>(_bornEffect, Transform, Quaternion.Identity) is { } birth)
            (birth.Transform.LocalPosition, birth.Transform.LocalScale) = (_bornPlace with { X = direction == CharacterDirection.LEFT ? _bornPlace.X : -_bornPlace.X, Z = 0 }, new(_bornPlace.Z));
        if (IsBoss) AudioManager.Instance.IsBossAppear = true;
        if (Entrance is { } door) Knock(door.Effect, door.Seconds);
        else StepOut();
    }

    /// <summary>Its hold on heroes ends with it, though it may take a moment to fade.</summary>
    private void Leave()
    {
        Hp = 0;
        // What others have done to it is nothing to the next one of its kind.
        ClearDmgStack();
        if (_isBehindDoor) ShowBody(true);
        _acts = 0;
        UpdateHurtAction();
        Activate = bNeedDead = false;
        AiTimer.TimerStop();
        StopSteps();
        selfBuffManager.StopLoopSE();
        ReleaseAll();
        if (IsBoss) AudioManager.Instance.IsBossAppear = Fight.Now.Foes.Exists(static other => other.mEnemy is { InGame: true, IsBoss: true });
        OnGone();
        if (KeepSpawnedMob) _called.Clear();
        else DestroyAllSpawnedMob();
        if (!_isBroken && Look is { } look && SceneObject.IsOnInHierarchy)
        {
            // Fists and arms have models of their own. They go with it, and are whole for the next one.
            foreach (CharacterMaterial part in SceneObject.GetAllBelow<CharacterMaterial>())
                if (part != look && part.GetDissolveValue() < 1) part.Disappear(part.AppearX, look.DissolveTime);
            look.Disappear(Return);
        }
        else Return();
    }

    /// <summary>From now on nothing of its own hurts, moves or holds anybody, nor says that it will.</summary>
    private protected void ReleaseAll()
    {
        Weapons.End();
        SoundSource.StopAll();
        OwnWind = VInt3.zero;
        if (WallJumpLock.HasInstance) WallJumpLock.Instance.End(this);
        FxManager.Instance.EndOf(this);
        foreach (CatchPlayerTool hand in Hands) hand.ReleaseTarget();
    }

    private void Return()
    {
        if (InGame || !Exists(this)) return;
        // The next one made of it must not be taken for somebody who lies there.
        Fight.Now.Fallen.Remove(this);
        SceneObject.IsOn = false;
        // Whoever is made of it next fades in, too.
        Look?.DisappearX();
        FxManager.Instance.EndOn(Transform);
        TakeHold(WallSide.Down);
        SummonEventID = Summons;
        base.BackToPool();
    }

    /// <summary>It has come into the stage: whatever lasted from another life is reset here.</summary>
    protected virtual void OnSpawned() { }
    /// <summary>It leaves the stage, in whatever way.</summary>
    protected virtual void OnGone() { }

    private void StopSteps()
    {
        _news.Forget();
        GameLogicUpdateManager.Instance.RemoveUpdate(this);
        UpdateManager.Instance.RemoveFixedUpdate(this);
        UpdateManager.Instance.RemoveLateUpdate(this);
    }

    protected override void OnRemoved()
    {
        if (InGame) StopSteps();
        VarnoTimerManager.ReturnTimer(AiTimer);
        base.OnRemoved();
    }

    public override void BackToPool()
    {
        IsStun = false;
        SetActive(false);
    }

    public virtual void SetPositionAndRotation(Vector3 position, bool back)
    {
        Transform.Position = position;
        Controller.SetLogicPosition(new(position));
        PutSolids();
        Face(back ? -1 : 1);
    }

    private void PutSolids()
    {
        foreach (SolidPart part in Solids) part.Put(Controller.LogicPosition.vec3);
    }

    /// <summary>It has gone on for a tick, with whoever it carries.</summary>
    internal void MoveSolids()
    {
        foreach (SolidPart part in Solids) part.Follow(Controller.LogicPosition.vec3);
    }

    /// <summary>How far its model turns to look to a side; 180 looks at the viewer.</summary>
    protected virtual float View => FacesViewer ? FrontView : SideView;

    /// <summary>Looks to the right (1) or to the left (-1).</summary>
    protected virtual void Face(int side)
    {
        direction = side < 0 ? CharacterDirection.LEFT : CharacterDirection.RIGHT;
        if (ModelTransform is not { } model) return;
        model.LocalEuler = new(0, side < 0 ? -View : View, 0);
        if (IsMirrored || IsLeftHanded) model.LocalScale = model.LocalScale with { X = (IsLeftHanded ? -side : side) * MathF.Abs(model.LocalScale.X) };
        if (Surface != WallSide.Down) Hang(model);
    }

    // Ticks.

    public virtual void LogicUpdate() => BaseLogicUpdate();

    /// <summary>What every foe does in a tick: buffs, weapons, and the way that it goes.</summary>
    protected void BaseLogicUpdate(bool ignoreFrameLength = false)
    {
        if (!Activate) return;
        if (bNeedDead && Hp > 0) Kill();
        bNeedDead = false;
        if (!InGame || IsAwaited()) return;
        selfBuffManager.UpdateBuffTime();
        Motion.MoveSpeedMultiplier = IsStubborn ? 1 : selfBuffManager.sBuffStatus.fMoveSpeed * 0.01f + 1;
        if (Animator is { } animator && EnemyData is { n_TYPE: 0 }) animator.Speed = IsStun && !PlaysStun ? 0 : Motion.MoveSpeedMultiplier;
        Weapons.PassTime();
        CheckDmgStackByRecordNO();
        if (InGame) Motion.Move(ignoreFrameLength);
    }

    /// <summary>It has a motion for being stunned, which goes on.</summary>
    protected virtual bool PlaysStun => false;

    /// <summary>The hero who takes it along.</summary>
    protected virtual VarnoCharacter? SitsOn => null;
    /// <summary>Of several, the one who plays here.</summary>
    private protected VarnoCharacter? Held
    {
        get
        {
            VarnoCharacter? held = SitsOn;
            foreach (CatchPlayerTool hand in Hands)
                if (hand.IsCatching && held is not { IsLocalPlayer: true }) held = hand.TargetVC;
            return held;
        }
    }

    public virtual void LateUpdateFunc()
    {
        if (!InGame) return;
        SeenIn = Held is { } hero ? RowOf(hero) : RowAlone;
        _news.BeginDecided();
        if (!InGame) return;
        Controller.Show();
        foreach (SolidPart part in Solids) part.Stay();
        _flinch.Show();
        // In a talk or a pause it stands still.
        if (_shakes <= 0 || !Activate) return;
        _shakes -= GameTime.Delta;
        Shake();
    }

    /// <summary>Its boxes go along, so it does so alike for everybody.</summary>
    private void Shake() => Transform.LocalPosition += new Vector3(Tremble * SteadyMath.Sin(_shakes * TrembleSpeed), 0, 0);

    /// <summary>A step between two ticks: shots meet it where it is by then.</summary>
    public void FixedUpdateFunc()
    {
        if (!InGame) return;
        Controller.Place();
        foreach (SolidPart part in Solids) part.Stay();
        if (_shakes > 0 && Activate) Shake();
    }

    /// <summary>It joins the fight: from now on an arrow at the picture's edge leads to it.</summary>
    protected void JoinFight()
    {
        if (Fight.Now.Foes.Find(entry => entry.mEnemy == this) is { } entry) entry.nEnemyBitParam |= (int)(StageUpdate.EnemyCtrlID.Marks.ShowHint | StageUpdate.EnemyCtrlID.Marks.Joined);
        BattleInfoUI.Instance?.ShowEnemyHint();
    }

    public void ActiveShake(float time) => _shakes = time;

    /// <summary>A blow holds it as long as whoever strikes it.</summary>
    internal void HitStop(float direction) => _flinch.Begin(direction, VarnoBattleUtility.HitStopTime);

    // Hits.

    /// <summary>What shows that a hit has bounced off.</summary>
    internal Glance Glance => field ??= new(this);

    /// <summary>A lid or shield keeps off whatever comes that way.</summary>
    public virtual bool IsGuarded(Vector3 way) => false;

    /// <summary>What closes it all around, if that can be seen on it.</summary>
    public virtual Transform? ClosedBy => null;

    public override int Hurt(HurtPassParam hit) => BaseHurt(hit);

    protected int BaseHurt(HurtPassParam hit)
    {
        // No shell saves whoever has no health left.
        if (Hp > 0 && (GuardTransform!.Contains(hit.nSubPartID) || IsGuarded(hit.S_Direction))) return Hp;
        int passes = selfBuffManager.ReduceDmgByEnergyShield(hit.dmg);
        (hit.IsBorne, hit.dmg) = (hit.IsBorne || passes < hit.dmg, passes);
        // He is whole again before the hit, so that all of it counts.
        if (Hp > 0 && hit.dmg >= Hp && StaysUp) Hp = MaxHp + hit.dmg;
        Hp -= hit.dmg;
        if (!InGame) return Hp;
        UpdateHurtAction();
        IsHidden = Hp < 1;
        if (Hp < 1) DeadBehavior(hit);
        else
        {
            if (!IsInvincible) LookOf(hit.nSubPartID)?.Hurt();
            _flinch.Begin(hit.S_Direction.X);
        }
        return Hp;
    }

    /// <summary>Where everybody fights one boss no hit brings him down, however hard it is.</summary>
    private bool StaysUp => BattleInfoUI.Instance is { TakesShares: true } && EnemyData is { } row && Tables.IsBoss(row);

    /// <summary>What flashes when that part is hit. Some parts have a model of their own.</summary>
    protected virtual CharacterMaterial? LookOf(int part) => Look;

    /// <summary>Passes where and how it stands, and how many it has called. A class adds what only its own foes have.</summary>
    public virtual void Pass(StateText state)
    {
        // For the others it has come long ago.
        if (!state.Pass(IsComing) && IsComing) StepOut();
        (Vector3 at, bool back) = (state.Pass(Controller.LogicPosition.vec3), state.Pass(direction == CharacterDirection.LEFT));
        if ((WallSide)state.Pass((int)Surface) is var surface && surface != Surface) TakeHold(surface);
        if (state.IsTold)
        {
            SetPositionAndRotation(at, back);
            // A new copy has no floor before its first move, and would fall.
            Controller.Move(VInt3.zero);
        }
        (int hp, int healed, int lost) = (state.Pass(Hp), state.Pass(HealHp), state.Pass(DmgHp));
        LastCalled = state.Pass(LastCalled);
        VInt3 wind = new(state.Pass(OwnWind.vec3));
        int[] parts = PartHp ?? [];
        for (int i = 0, count = state.Count(parts.Length); i < count; i++)
            if (i < parts.Length) parts[i] = state.Pass(parts[i]);
            else state.Pass(0);
        Weapons.PassWaiting(state);
        string buffs = state.Pass(JsonHelper.Serialize(selfBuffManager.listBuffs.ConvertAll(buff => (BuffRecord)buff)));
        if (!state.IsTold) return;
        if (JsonHelper.TryDeserialize(buffs, out List<BuffRecord>? told)) selfBuffManager.SyncByNetBuff(told.ConvertAll(PerBuff.Of), bIgnoreWaitNetSync: true);
        OwnWind = wind;
        TakeHealth(hp, healed, lost);
    }

    /// <summary>All whom it may know are there by now, for somebody who has come back.</summary>
    protected internal virtual void Recognise()
    {
        if (Hp < 1 && InGame) Kill();
    }

    /// <summary>What any player may tell of it, by the number of the status. All else the host decides.</summary>
    public virtual bool IsForAll(int status) => false;

    /// <summary>It falls, whatever health it has and whatever shell.</summary>
    public void Kill()
    {
        Hp = 0;
        Hurt(new() { nSubPartID = -1 });
    }

    public virtual void DeadBehavior(HurtPassParam hit)
    {
        Break();
        if (hit.wpnType != WeaponType.Dummy && bDeadShock) GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, 1f);
        BackToPool();
        CallItsEvent();
    }

    /// <summary>It bursts, and whoever waits for that hears of it.</summary>
    protected internal void Break()
    {
        if (ExplodeSE is [{ Length: > 0 } sheet, var cue, ..]) PlaySE(sheet, cue);
        Explosion();
    }

    /// <summary>Calls what the stage has tied to its end, once.</summary>
    protected internal void CallItsEvent()
    {
        if (SceneObject.Get<StageObjParam>() is not { nEventID: not 0 } param) return;
        int id = param.nEventID;
        param.nEventID = 0;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = id });
    }

    protected virtual void Explosion()
    {
        FxManager.Instance.Play(Entrance is null ? Burst : GoesInLight, AimPosition, Quaternion.Identity);
        if (!Breaks || ModelTransform is not { } model || !PoolManager.Instance.IsPreload(Pieces)) return;
        _isBroken = true;
        PoolManager.Instance.GetPoolObj<EnemyDieCollider>(Pieces)?.ActiveExplosion(model, Controller.collisionMask | Controller.collisionMaskThrough);
    }

    /// <summary>Shots meet it, or go by.</summary>
    protected void TakePart(bool on) => AllowAutoAim = Controller.Collider2D.ComponentEnabled = on;

    public override Vector3 HitBack(int BackPos, Vector3 dir)
    {
        if (EnemyData is not { n_TYPE: 0 }) return default;
        var way = new Vector3(BackPos * 5 * dir.X, 0, 0);
        HitBackV3(way);
        return way;
    }

    public override void HitBackV3(Vector3 vHitBackNet) => Motion.AddForce(new(vHitBackNet));

    public override void SetStun(bool enable, bool bCheckOtherObj) => IsStun = enable && !IsStubborn;
    public override void SetNoMove(bool enable, bool bCheckOtherObj) => IsRooted = enable && !IsStubborn;

    /// <summary>Calls another foe, which goes with it; none when there are enough. Some must be told something before they come.</summary>
    public EnemyControllerBase? SpawnSubMob(int id, Vector3 position, int direction, Action<EnemyControllerBase>? before = null)
    {
        _called.RemoveAll(static one => !IsThere(one));
        if (MaxAllowedSubMob != -1 && _called.Count >= MaxAllowedSubMob || StageResManager.GetCalled(id) is not { } row) return null;
        // Each has a number of its own, the same for all players.
        if (StageUpdate.StageSpawnEnemyByMob(row, string.Create(CultureInfo.InvariantCulture, $"{sNetSerialID}.{++LastCalled}")) is not { } mob) return null;
        mob.SetPositionAndRotation(position, direction == -1);
        before?.Invoke(mob);
        mob.SetActive(true);
        Adopt(mob);
        return mob;
    }

    /// <summary>
    /// Each decision brings numbers of its own for those whom it calls. One whom only some players have seen, because a shot has hit a hero there and a wall here, shifts no others.
    /// </summary>
    internal int NextNumbers() => _numbered = (Math.Max(LastCalled, _numbered) / Numbers + 1) * Numbers;

    /// <summary>From now on it goes with this one.</summary>
    internal void Adopt(EnemyControllerBase mob)
    {
        _called.Add((mob, mob.sNetSerialID));
        Welcome(mob);
    }

    /// <summary>One whom it has called is there, perhaps since before this player was. Whoever sends others on errands remembers them here.</summary>
    protected virtual void Welcome(EnemyControllerBase mob) { }

    /// <summary>One of its shots that wait somewhere is on its way, perhaps since before this player was there.</summary>
    protected internal virtual void Follow(LocateBullet shot) { }

    private static bool IsThere((EnemyControllerBase Mob, string Id) called) => Exists(called.Mob) && called.Mob.InGame && called.Mob.sNetSerialID == called.Id;

    public void DestroyAllSpawnedMob() => DestroyAllSpawnedMob(withShots: false);

    private protected void DestroyAllSpawnedMob(bool withShots)
    {
        foreach ((EnemyControllerBase Mob, string Id) one in _called.ToArray())
        {
            if (!IsThere(one)) continue;
            if (withShots) one.Mob.EndShots();
            one.Mob.Kill();
        }
        _called.Clear();
    }

    /// <summary>What it has shot ends where it is, and nothing follows from that.</summary>
    private protected void EndShots()
    {
        foreach (BulletBase shot in Fight.Now.Bullets.ToArray())
        {
            if (shot.refPBMShooter != selfBuffManager) continue;
            shot.BackCallback = null;
            shot.BackToPool();
        }
    }

    // Decisions and orders.

    /// <summary>Whether this client may decide now what comes next.</summary>
    protected bool CheckHost()
    {
        if (StageUpdate.bIsHost) return !bWaitNetStatus;
        return bWaitNetStatus = false;
    }

    public void UploadEnemyStatus(int status, int number = 0, string? text = null) => _news.Decide(status, number, text);

    /// <summary>A decision has come, with what it says beside its number.</summary>
    internal virtual void Hear(int status, NetSyncData? said) { }

    public virtual void ObjCtrl(SceneObject? target, StageCtrlInsTruction instruction) => _news.Obey(instruction);

    public virtual void enemylock()
    {
        if (InGame) Activate = false;
    }

    public virtual void Unlock()
    {
        // Bosses can be aimed at from now on. What nobody can hurt stays as it is.
        if (IsWarden || IsBoss) AllowAutoAim = true;
        if (InGame && Hp > 0) Activate = true;
    }

    /// <summary>Shows itself before the fight: the stage goes on when it is there.</summary>
    public virtual void BossIntro(Action done)
    {
        if (IsBoss) Tweens.Call(this, Appears, done);
    }

    /// <summary>A hero comes into its sight. Whom it fights already stays its target.</summary>
    internal void Spot(VarnoCharacter hero)
    {
        if (Target is not { Hp: > 0 } prey || !Exists(prey)) Target = hero;
    }

    internal virtual void LoseSight(VarnoCharacter hero)
    {
        if (Target == hero) Target = null;
    }

    // What a stage tells some foes.
    public virtual bool IsImmunityDeadArea() => false;
    /// <summary>Between something heavy and a wall.</summary>
    public virtual bool CanBeCrushed => true;
    public virtual void SetPatrolPath(bool loop, int speed, Vector3[] points) { }
    public virtual void SetEventCtrlID(int id) { }
    public virtual void SetFloatParameter(float value) { }
    /// <summary>Whom it calls: those who wait for that in its room.</summary>
    public void SetSummonEventID(int id) => SummonEventID = id == 0 ? SummonEventID : id;
    protected internal int SummonEventID { get; private set; } = Summons;
    public virtual void SetStageCustomParams(int type, int[] values) { }

    public override string GetSOBName() => EnemyData?.s_NAME ?? "";
    public override bool IsAlive() => InGame && Hp > 0;
    public override int GetNowRecordNO() => -1;
    public override int GetDOD(int weapon) => EnemyData?.n_DODGE ?? 0;
    public override int GetDEF(int weapon) => EnemyData?.n_DEF ?? 0;
    public override int GetReduceZorPercent(int weapon) => EnemyData?.n_ZOR_RESIST ?? 0;
    public override int GetReduceZorDmgPercent(int weapon) => EnemyData?.n_CRIDMG_RESIST ?? 0;
    public override int GetBlock() => EnemyData?.n_PARRY ?? 0;
    public override int GetBlockDmgPercent() => EnemyData?.n_PARRY_DEF ?? 0;

    /// <summary>Over its head; for giants as high as there is room below their health bar. The number of the last hit stays where it fell.</summary>
    public override Vector2 GetDamageTextPos()
    {
        const float farthest = 3.6f;
        if (!InGame) return _fellAt;
        Vector3 at = AimPosition;
        return new(at.X, Controller.Collider2D is { } body ? Math.Clamp(body.Bounds.Max.Y, at.Y, at.Y + farthest) : at.Y);
    }

    // Sounds.
    public SoundEmitter SoundSource
    {
        get
        {
            if (Exists(_source)) return _source;
            if ((_source = SceneObject.Get<SoundEmitter>()) is not null) return _source;
            _source = SceneObject.Add<SoundEmitter>();
            _source.Initial(IsBoss ? VarnoSSType.BOSS : VarnoSSType.ENEMY);
            return _source;
        }
    }

    public override void PlaySE(string s_acb, string cueName, float delay = 0, bool ForceTrigger = false)
    {
        // What goes on sounding is heard when the stage is there.
        if (UIManager.Instance.IsLoading && CueInfo.GetCueType(cueName) == CueType.CT_NORMAL) return;
        if (ForceTrigger) SoundSource.ForcePlaySE(s_acb, cueName);
        else SoundSource.PlaySE(s_acb, cueName, delay);
    }
}
