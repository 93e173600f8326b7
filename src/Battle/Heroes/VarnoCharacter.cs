namespace Varno.Battle;

/// <summary>
/// The one class of heroes who fight. It holds what a hero is doing and the order of a tick; what he consists of are classes of their own.
/// What is special about one hero stands in his <see cref="CharacterControlBase"/>, which takes over some of the <see cref="Hooks"/>.
/// </summary>
public abstract partial class VarnoCharacter : StageObjBase, ILogicUpdate, IManagedUpdateBehavior, IManagedFixedUpdateBehavior, IManagedLateUpdateBehavior
{
    /// <summary>Who locks the keys, as bits.</summary>
    private const int NetEvent = 1, StageEvent = 2, DeadArea = 4;
    /// <summary>What a character's row says that he can do.</summary>
    [Flags] private enum Ability { Dash = 1, AirDash = 2, DoubleJump = 4, Hovering = 8 }

    public int CharacterID;
    public CHARACTER_TABLE? CharacterData;
    /// <summary>Under this name his player's keys are kept.</summary>
    public string UserID = "";
    public string sPlayerName = "";
    /// <summary>All that he was built from.</summary>
    public PlayerBuilder.PlayerBuildParam SetPBP = new();
    public Setting PlayerSetting = new(true);
    /// <summary>The device's own player steers him.</summary>
    public virtual bool IsLocalPlayer { get; set; }

    public HeroHooks Hooks { get; }
    public KeyHandling Keys { get; }
    public DirectionKeys Ways { get; }
    public ScriptedKeys Script { get; }
    public Motion Motion { get; }
    public Dashing Dash { get; }
    public Jumping Jump { get; }
    public Hovering Hover { get; }
    public IceSlide Ice { get; }
    public Ledges Ledges { get; }
    public WeaponSlots Slots { get; }
    public WeaponMeshes Meshes { get; }
    public SkillKeys SkillKeys { get; }
    public HeroPassives Passives { get; }
    public Shooting Shots { get; }
    public Aiming Aim { get; }
    public Charge Charge { get; }
    public Slashes Slashes { get; }
    public Strikes Strikes { get; }
    public Wounds Wounds { get; }
    public Death Death { get; }
    public Arrival Arrival { get; }
    public Exit Exit { get; }
    public Holds Holds { get; }
    public HeroLooks Looks { get; }
    public HeroSounds Sounds { get; }
    private readonly Falling _falling;
    private readonly WeaponSwitch _switch;

    /// <summary>The class of this one hero.</summary>
    public CharacterControlBase? Control { get; private set; }
    public Controller2D Controller { get; private set; } = null!;
    public AnimatorBase Animator { get; private set; } = null!;
    public CharacterMaterial? CharacterMaterials;
    /// <summary>His body, when it hits.</summary>
    public CollideBullet? BulletCollider;
    public PlayerAutoAimSystem? PlayerAutoAimSystem;
    public IAimTarget? IAimTargetLogicUpdate;
    /// <summary>Whom his attacks hit.</summary>
    public int TargetMask;

    /// <summary>The skill that ran has ended; its pose goes with the tick.</summary>
    public bool SkillEnd;
    public bool LockInput = true, LockWeapon, LockSkill, ReverseRightAndLeft, BanAutoAim;
    /// <summary>He lives on without his player's records.</summary>
    public bool bNeedUpdateAlways;
    /// <summary>Nobody plays him, or not now: who leads looks after him. A friend who comes or falls still has a player.</summary>
    internal virtual bool IsLeftAlone => bNeedUpdateAlways;
    /// <summary>Nothing has come from his player for a moment: his game may stand still.</summary>
    internal virtual bool IsSilent => false;
    public int nLockInputCtrl;
    public bool UsingVehicle, IsJacking, ReleaseJack, IsTeleporting;
    public RideBaseObj? refRideBaseObj;
    public ObjInfoBar? objInfoBar;
    /// <summary>Hits on him can be heard.</summary>
    public bool UseHitSE = true;
    /// <summary>Where he stood last on ground that stays where it is, and where he was in the last frame.</summary>
    public Vector3 vLastStandPt, vLastMovePt;
    internal Tracks Tracks { get; } = new();

    protected VarnoCharacter()
    {
        (Hooks, Keys, Ways, Script) = (new(this), new(this), new(this), new(this));
        (Motion, Dash, Jump, Hover, Ice, Ledges, _falling) = (new(this), new(this), new(this), new(this), new(this), new(this), new(this));
        (Slots, Meshes, SkillKeys, Passives, _switch) = (new(this), new(this), new(this), new(this), new(this));
        (Shots, Aim, Charge, Slashes, Strikes, Holds) = (new(this), new(this), new(this), new(this), new(this), new(this));
        (Wounds, Death, Arrival, Exit, Looks, Sounds) = (new(this), new(this), new(this), new(this), new(this), new(this));
        GuardTransform = [];
    }

    protected override void OnCreated()
    {
        SceneObject.GetOrAdd<StageObjParam>().tLinkSOB = this;
        Controller = SceneObject.Get<Controller2D>()!;
        // He can't be hit before he has arrived.
        if (Controller is not null && SceneObject.Get<BoxCollider2D>() is { } box) box.ComponentEnabled = false;
    }

    protected override void OnEnabled()
    {
        UpdateManager.Instance.AddUpdate(this);
        UpdateManager.Instance.AddFixedUpdate(this);
        UpdateManager.Instance.AddLateUpdate(this);
        GameLogicUpdateManager.Instance.AddUpdate(this);
    }

    protected override void OnDisabled()
    {
        Sounds.StopAllLoopSE();
        StopSteps();
    }

    private void StopSteps()
    {
        UpdateManager.Instance.RemoveUpdate(this);
        UpdateManager.Instance.RemoveFixedUpdate(this);
        UpdateManager.Instance.RemoveLateUpdate(this);
        GameLogicUpdateManager.Instance.RemoveUpdate(this);
    }

    protected override void OnStarted()
    {
        if (Controller is null) return;
        FindParts();
        Initialize();
        GenericEventManager.Instance.AttachEvent<SceneObject, StageCtrlInsTruction>(EventManager.ID.STAGE_OBJ_CTRL, ObjCtrl);
        GenericEventManager.Instance.AttachEvent<string, bool, float, float>(EventManager.ID.STAGE_CONTINUE_PLATER, ContinueCall);
        selfBuffManager.Init(this);
        if (tRefPassiveskill is { } passives && passives.HaveFlyMode() && passives.GetFlyParam(out SKILL_TABLE? flight)) Hover.Grant(flight!);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_PLAYER_SPWAN_ED, this);
        vLastStandPt = vLastMovePt = Transform.Position;
        if (Hp >= 1) return;
        // Whoever comes back dead lies there from the beginning.
        ForgetHolds();
        PlayerDead(false);
        Death.Hide();
    }

    private void FindParts()
    {
        Animator = SceneObject.GetOrAdd<AnimatorBase>();
        Animator.Bind();
        SceneObject.GetOrAdd<Body2D>();
        if (Transform.FindDeep("AutoAimSystem", contains: true) is { } finder) PlayerAutoAimSystem = finder.SceneObject.GetOrAdd<PlayerAutoAimSystem>();
        Meshes.FindHands();
        Aim.FindLine();
        CharacterMaterials = SceneObject.GetBelow<CharacterMaterial>(includeOff: true);
        BulletCollider = SceneObject.GetBelow<CollideBullet>(includeOff: true);
        if (IsLocalPlayer) TargetMask = VarnoLayerManager.Instance.PlayerUseMask;
        if (PlayerAutoAimSystem is not { } aim) return;
        aim.targetMask = TargetMask;
        aim.Init(IsLocalPlayer, PlayerSetting.AutoAim != 0);
    }

    /// <summary>Takes rows and slots over and lets him arrive.</summary>
    protected virtual void Initialize()
    {
        CharacterData = Data.CHARACTER_TABLE_DICT[CharacterID];
        tRefPassiveskill ??= new();
        Control = SceneObject.Get<CharacterControlBase>();
        ConnectStandardCtrlCB();
        Slots.InitWeaponStruct();
        Control?.SlotsReady();
        ModelTransform = Transform.FindDeep("model", contains: true);
        AimTransform = Transform.FindDeep("Bip", contains: true);
        (Activate, AllowAutoAim, AutoAimType) = (true, true, AimTargetType.Player);
        Charge.Prepare();
        Aim.UpdateAimRangeByWeapon(Slots.Weapon);
        Sounds.NameSheets(CharacterData);
        if (direction is not (CharacterDirection.LEFT or CharacterDirection.RIGHT)) direction = CharacterDirection.RIGHT;
        UpdateDirection();
        Motion.SetNormalHitBox();
        Dash.ResetDashChance();
        var able = (Ability)CharacterData.n_ABILITY;
        (Dash.OnGround, Dash.InAir) = (able.HasFlag(Ability.Dash), able.HasFlag(Ability.AirDash));
        (Jump.Twice, Hover.IsAble) = (able.HasFlag(Ability.DoubleJump), able.HasFlag(Ability.Hovering));
        FxManager.Instance.PreloadFx("obj_player_die", 5);
        FxManager.Instance.PreloadFx("DistortionFx", 3);
        SetStatus(MainStatus.TELEPORT_IN, SubStatus.TELEPORT_POSE);
    }

    /// <summary>Forgets what a skill, a push or the ground had done to his way of moving, and gives him back his keys, unless something holds him.</summary>
    public void InitImportantVar()
    {
        Motion.Reset();
        Ice.Forget();
        SkillEnd = true;
        if (CurrentActiveSkill == WeaponSlots.Strike) Meshes.EnableCurrentWeapon();
        else if (CurrentActiveSkill != -1) Control?.ClearSkill();
        CurrentActiveSkill = -1;
        nLockInputCtrl = 0;
        (LockInput, Shots.IsLocked, Dashing) = (Holds.HaveKeys, false, false);
        Hover.UpdateFlyDirection(0);
        BulletCollider?.BackToPool();
        Control?.ExtraVariableInit();
    }

    /// <summary>Hits that still wait here don't count any more.</summary>
    internal void ForgetHits()
    {
        ClearDmgStack();
        if (IsLocalPlayer) Fight.Now.HitLimit.Forget();
    }

    /// <summary>Frees him of all bans and holds.</summary>
    internal void ForgetHolds()
    {
        Holds.Forget();
        LockInput = LockWeapon = LockSkill = ReverseRightAndLeft = false;
        SetBanAutoAim(false);
    }

    /// <summary>Takes him out of the battle. His object stays.</summary>
    public virtual void SetActiveFalse()
    {
        StopSteps();
        Forget();
        SceneObject.IsOn = false;
    }

    private void Forget()
    {
        GenericEventManager.Instance.DetachEvent<SceneObject, StageCtrlInsTruction>(EventManager.ID.STAGE_OBJ_CTRL, ObjCtrl);
        GenericEventManager.Instance.DetachEvent<string, bool, float, float>(EventManager.ID.STAGE_CONTINUE_PLATER, ContinueCall);
    }

    protected override void OnRemoved()
    {
        InputStorage.Instance.RemoveInputData(UserID);
        Forget();
        base.OnRemoved();
    }

    /// <summary>Gives all keys and hooks back to him and to the class of this one hero.</summary>
    public void ConnectStandardCtrlCB()
    {
        Hooks.BindKeys();
        Hooks.BindRest();
        Control?.OverrideDelegateEvent();
    }

    /// <summary>Gives him the class that only he has.</summary>
    public void CreateCharacterControl(Type type)
    {
        Control = (CharacterControlBase)SceneObject.Add(type);
        Sounds.TakeRelay(type.Name);
        Control.LinkEntityReference(this);
    }
}
