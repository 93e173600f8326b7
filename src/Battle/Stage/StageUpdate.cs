namespace Varno.Battle;

/// <summary>Runs a stage: loads it, starts it when everybody is ready, and steps its events.</summary>
public sealed partial class StageUpdate : Component, IManagedUpdateBehavior
{
    static StageUpdate() => Statics.OnReset(() => (Running, bWaitReconnect, Seed, Speaker) = (null, false, null, null));

    /// <summary>The one that is there; none outside a stage.</summary>
    internal static StageUpdate? Running { get; private set; }

    public static string gStageName => StageRun.Current.StageKey;
    public static int gDifficulty => StageRun.Current.Difficulty;
    /// <summary>This client decides what the foes do, as always when nobody else plays.</summary>
    public static bool bIsHost { get => StageRun.Current.IsHost; set => StageRun.Current.IsHost = value; }
    /// <summary>Several players share the stage.</summary>
    public static bool gbGeneratePvePlayer => StageRun.Current.IsCoop;
    /// <summary>Two teams pull at a flag until the time is over.</summary>
    internal static bool IsFlagFight => Row is { } row && StageEntry.IsFlagFight(row);
    /// <summary>Players fight each other.</summary>
    public static bool gbRegisterPvpPlayer { get => StageRun.Current.IsPvp; set => StageRun.Current.IsPvp = value; }
    public static bool gbIsNetGame => gbGeneratePvePlayer || gbRegisterPvpPlayer;
    /// <summary>The connection was lost, and this client tries to come back.</summary>
    public static bool bWaitReconnect { get; set; }

    /// <summary>The stage plays: everybody is ready and the clock runs.</summary>
    public static bool gbStageReady => Running is { _isReady: true } && GameLogicUpdateManager.Instance.isStart;

    private readonly StageLoader _loader;
    internal StageGroups Groups => _loader.Groups;
    private bool _isReady, _hasBegun, _isLoaded, _countsTime = true;
    private float _unstepped;

    public StageUpdate() => (_loader, Locks, _victory, Events, Outcome) = (new(this), new(this), new(this), new(this), new(this));

    /// <summary>Closes parts of the stage around its players.</summary>
    public StageLocks Locks { get; }

    /// <summary>The stage has been decided. Nothing takes that back.</summary>
    public bool IsEnd { get; set => field |= value; }
    /// <summary>Seconds that it was played.</summary>
    public float fStageUseTime { get; set; }
    /// <summary>The stage's clock runs.</summary>
    public bool gbAddStageUseTime
    {
        get => _countsTime;
        set
        {
            _countsTime = value;
            BattleInfoUI.Instance?.SwitchStageCountDownTime(value);
        }
    }
    /// <summary>An event of the stage ends it, not the last foe.</summary>
    public bool bIsHaveEventStageEnd { get; set; }
    /// <summary>The buttons of the pad that are shown: shoot, jump, dash and both skills from the lowest bit on.</summary>
    public int nBtnStatus { get; set; } = 0xFF;
    /// <summary>The secrets that were found.</summary>
    public List<sbyte> listStageSecret { get; } = [];
    /// <summary>Scripts that run at this moment.</summary>
    public int nRunStageCtrlCount { get; set; }

    protected override void OnCreated()
    {
        Running = this;
        Fight.Begin();
        StageLoads.Begin();
        VarnoBattleServerManager.Instance.SetCurrentTowerInfo(Row);
        if (!gbIsNetGame) VarnoBattleServerManager.Instance.ListMemberInfo.Clear();
        StageHelper.Instance.eLastStageResult = StageResult.Win;
        this.HearAlways<VarnoCharacter>(EventManager.ID.STAGE_PLAYER_SPWAN_ED, RegisterPlayer);
        this.HearAlways<VarnoCharacter, bool>(EventManager.ID.STAGE_PLAYER_DESTROY_ED, UnRegisterPlayer);
        this.HearAlways<BulletBase>(EventManager.ID.STAGE_BULLET_REGISTER, RegisterBullet);
        this.HearAlways<BulletBase>(EventManager.ID.STAGE_BULLET_UNREGISTER, UnRegisterBullet);
        this.HearAlways<EventManager.RegisterStageParam>(EventManager.ID.REGISTER_STAGE_PARAM, RegisterStageParam);
        this.HearAlways(EventManager.ID.STAGE_ALLOK, StageStart);
        this.HearAlways(EventManager.ID.BATTLE_START, BattleStart);
        this.HearAlways(EventManager.ID.STAGE_END_REPORT, ShowStageRewardUI);
        this.HearAlways(EventManager.ID.SWITCH_SCENE, BackAllBullet);
        this.HearAlways(EventManager.ID.SWITCH_SCENE, FxManager.Instance.EndAll);
        this.HearAlways<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, CountCall);
        UpdateManager.Instance.AddUpdate(this);
        SceneObject.GetOrAdd<ShotPictures>();
        if (gStageName.Length > 0) StartRoutine(Load());
    }

    protected override void OnRemoved()
    {
        if (UpdateManager.HasInstance) UpdateManager.Instance.RemoveUpdate(this);
        if (Running != this) return;
        (StageHelper.Instance.nLastStageRuleID, StageHelper.Instance.nLastStageRuleID_Status) = (0, 0);
        BattleInfoUI.Instance?.OnClickCloseBtn();
        // A script may have hidden it.
        if (UIManager.HasInstance) UIManager.Instance.JoystickPanelParent.SceneObject.IsOn = true;
        (Running, bWaitReconnect) = (null, false);
        Fight.Begin();
    }

    /// <summary>Every frame: the stage's own clock, its events in even steps, and what is near enough to be switched on.</summary>
    public void UpdateFunc()
    {
        HearEarly();
        if (!_isReady || IsEnd) return;
        WatchWayBack();
        WatchMembers();
        float passed = GameTime.Delta;
        if (_hasPlayer && _countsTime) fStageUseTime += passed;
        List<EventPointBase> events = Fight.Now.Stepped;
        for (_unstepped += passed; _unstepped >= EventPointBase.Step; _unstepped -= EventPointBase.Step)
        {
            for (int i = events.Count - 1; i >= 0; i--)
                if (i < events.Count) Guard(events[i]);
            foreach (VarnoCharacter hero in Fight.Now.Players) hero.Tracks.Next();
        }
        if (CameraControl.StillPlace is { } camera) Groups.Follow(camera.X);
    }

    /// <summary>A fault of one event stops no other.</summary>
    private static void Guard(EventPointBase point)
    {
        try { point.UpdateEventBase(); }
        catch (Exception e) { Log.Error($"{point.GetType().Name} \"{point.SceneObject.Name}\"", e); }
    }

    public static void RegisterEventUpdate(EventPointBase e) => AddOnce(Fight.Now.Stepped, e);
    public static void RemoveEventUpdate(EventPointBase e) => Fight.Now.Stepped.Remove(e);

    private static void AddOnce<T>(List<T> list, T item) where T : class
    {
        if (!list.Contains(item)) list.Add(item);
    }

    private void RegisterStageParam(EventManager.RegisterStageParam p)
    {
        const int BeforeSecrets = 1;
        if (p.nMode != 0) return;
        listStageSecret.Add((sbyte)p.nStageSecret);
        // Stars ask for each of them by a counter of its own.
        BattleInfoUI.Instance?.UpdateCountScoreUI(BeforeSecrets + p.nStageSecret, 1);
    }

    /// <summary>A number by which all players find the same thing.</summary>
    public static int GetNetSerialID() => Fight.Now.NextNetId++;

    /// <summary>The result is shown.</summary>
    public static bool IsRewardUI() => StageRun.Current.IsResultShown;

    /// <summary>Keeps a text for the result screen of this battle.</summary>
    public static void AddPerGameSavaData(string text) => StageRun.Current.Results.Add(text);
}
