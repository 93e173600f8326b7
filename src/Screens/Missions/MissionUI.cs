using Varno.Game.Events;
using Varno.Game.Home;
using Varno.Game.Missions;
using Varno.Screens.Stages;
using static Varno.Game.Missions.MissionHelper;

namespace Varno.Screens.Missions;

/// <summary>The tasks: those of the day with its points, those without an end, those of an event, and the track of the month.</summary>
public sealed partial class MissionUI : VarnoUIBase, ITaskScreen
{
    private const int Rewards = 30, Work = 47, Rest = 48;
    /// <summary>In the order of their buttons.</summary>
    private static readonly MissionStatus[] Statuses = [MissionStatus.ALL, MissionStatus.RUNNING, MissionStatus.DONE];

    [Bound] private RectTransform storageRoot = null!, groups = null!, eventBanner = null!;
    [Bound] private MissionSubButton subButtonCloner = null!;
    [Bound] private SceneObject tiri = null!, objTopDailyBanner = null!, pageTasks = null!, pageMonth = null!, emptyNote = null!;
    [Bound] private StarConditionComponent starConditionComp = null!;
    [Bound] private LoopScroll scrollRectMission = null!;
    [Bound] private MissionCell missionCell = null!;
    [Bound] private Text textBottom = null!;
    [Bound] private Countdown timeLeft = null!;
    [Bound] private Button btnRetrieveAll = null!;

    private readonly Dictionary<MissionSubType, MissionSubButton> dicSubButton = [];
    private MissionType SelectedPage;
    private MissionStatus SelectedStatus;
    private MissionSubType SelectedAchievementSubType;
    private int SelectedActivitySubType, _entries;
    private StorageComponent? _menu;

    public int FirstEvent { private get; set; }

    private static MissionHelper Tasks => MissionHelper.Instance;
    private static long Now => VarnoGameManager.Instance.ServerUnixTimeNowUTC;
    private static bool IsDailyOpen => UIOpenChk.GetOpenState(UIOpenChk.ChkUIEnum.OPENRANK_DAILY_MISSION, out _) == UIOpenChk.OpenStateEnum.OPEN;
    private int SubType => SelectedPage switch
    {
        MissionType.Achievement => (int)SelectedAchievementSubType,
        MissionType.Activity => SelectedActivitySubType,
        _ => 0,
    };

    protected override string Speaker => AudioManager.NAVI_MENU;

    protected override void OnEnabled()
    {
        this.Hear(EventManager.ID.CHANGE_DAY, () => { if (IsVisible) UIManager.Instance.BackToHometop(true, true); });
        this.Hear(EventManager.ID.UPDATE_SHOP, ShowMonth);
        // Some tasks count crystals, and the top bar takes some.
        RefreshWhenItemsChange();
        this.Hear(EventManager.ID.PLAYER_LEVEL_UP, Grow);
        this.Hear<IconHintChk.HINT_TYPE>(EventManager.ID.UPDATE_HOMETOP_HINT, _ => _menu?.UpdateHint());
    }

    public override void Setup() => Setup(MissionType.Daily, MissionStatus.RUNNING, MissionSubType.Stage);

    public void Setup(MissionType type, MissionStatus status, MissionSubType subType)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        (SelectedPage, SelectedStatus, SelectedAchievementSubType) = (type, status, subType);
        PrepareMonthlyActivityData();
        CreateSubTypeButton();
        BuildMenu(Entries(), type == MissionType.Activity ? OpenEvents().FindIndex(e => e.n_TYPE_X == FirstEvent) : 0);
        if (HasTiri && IsDailyOpen) Greet();
    }

    /// <summary>Tiri keeps the tasks of the day and of events. Those without an end look after themselves.</summary>
    private bool HasTiri => SelectedPage is MissionType.Daily or MissionType.Activity;

    private void Greet()
    {
        bool waits = Tasks.HasMissionToRetrieve(MissionType.Daily, 0) || Tasks.HasMissionToRetrieve(MissionType.Achievement, 0);
        PlayLine(waits ? Rewards : Tasks.DisplayDailySuggest ? Work : Rest);
    }

    /// <summary>What a task asks for may have been done on the page to which it leads.</summary>
    protected override void OnReturned()
    {
        if (GameServerService.Instance.DayChange)
        {
            UIManager.Instance.BackToHometop(true, true);
            return;
        }
        if (_menu is null) return;
        ShowPage();
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_HINT, IconHintChk.HINT_TYPE.MISSION);
    }

    private void ShowPage()
    {
        if (SelectedPage == MissionType.MonthActivity) ShowMonth();
        else UpdateMissionList();
    }

    // The menu.

    private void BuildMenu(List<StorageInfo> entries, int tab)
    {
        _entries = entries.Count;
        int first = Math.Max(0, entries.FindIndex(e => e.Param is [MissionType page, ..] && page == SelectedPage));
        StorageGenerator.Load("StorageComp00", entries, first, Math.Max(0, tab), storageRoot, menu => _menu = ((SceneObject)menu!).GetBelow<StorageComponent>());
    }

    /// <summary>What a task pays may bring the level from which on there are others.</summary>
    private void Grow()
    {
        if (Entries().Count != _entries) RenewMenu();
    }

    private void RenewMenu()
    {
        if (_menu is null) return;
        Remove(_menu.Transform.Parent!.SceneObject);
        BuildMenu(Entries(), SelectedPage switch
        {
            MissionType.Achievement => Array.IndexOf(Statuses, SelectedStatus),
            MissionType.Activity => OpenEvents().FindIndex(e => e.n_TYPE_X == SelectedActivitySubType),
            _ => 0,
        });
    }

    private List<StorageInfo> Entries()
    {
        List<StorageInfo> entries = [];
        if (IsDailyOpen) entries.Add(new("MISSION_DAILY", ClickCb: _ => Turn(MissionType.Daily, MissionStatus.RUNNING), isNewChecker: _ => Tasks.HasMissionToRetrieve(MissionType.Daily, 0)
            || Tasks.HasMissionToRetrieve(MissionCondition.ActivityReached), isSuggestChecker: _ => Tasks.DisplayDailySuggest) { Param = [MissionType.Daily], Icon = "task" });
        entries.Add(With(new("MISSION_ACHIEVEMENT", SubCount: 3, isNewChecker: _ => Tasks.HasMissionToRetrieve(MissionType.Achievement, 0)) { Param = [MissionType.Achievement], Icon = "star" },
            Status("MISSION_ACHIEVEMENT_ALL", Statuses[0]), Status("MISSION_ACHIEVEMENT_RESEARCHING", Statuses[1]), Status("MISSION_ACHIEVEMENT_CLEAR", Statuses[2])));
        List<EVENT_TABLE> events = OpenEvents();
        if (events.Count > 0) entries.Add(With(new("MISSION_EVENT", SubCount: events.Count, isNewChecker: _ => events.Exists(e => Tasks.HasMissionToRetrieve(MissionType.Activity, e.n_TYPE_X)))
            { Param = [MissionType.Activity], Icon = "time" }, [.. events.Select(Event)]));
        if (UIOpenChk.GetOpenState(UIOpenChk.ChkUIEnum.OPENRANK_MONTHLY_ACTIVE, out _) == UIOpenChk.OpenStateEnum.OPEN && listMonthActivityPool.Count > 0)
            entries.Add(new("MONTHLY_ACTIVE", ClickCb: _ => OnClickActivityTab(), isNewChecker: _ => HasMonthlyActivityRewardToRetrieve) { Param = [MissionType.MonthActivity], Icon = "moon" });
        return entries;

        StorageInfo Status(string key, MissionStatus status) => new(key, ClickCb: _ => Turn(MissionType.Achievement, status));
        StorageInfo Event(EVENT_TABLE e) => new(e.w_NAME, ClickCb: _ => Turn(MissionType.Activity, MissionStatus.RUNNING, e.n_TYPE_X), isNewChecker: _ => Tasks.HasMissionToRetrieve(MissionType.Activity, e.n_TYPE_X));
        static StorageInfo With(StorageInfo entry, params StorageInfo[] below)
        {
            below.CopyTo(entry.Sub, 0);
            return entry;
        }
    }

    /// <summary>In the order of their rows: the first steps come before festivals.</summary>
    private static List<EVENT_TABLE> OpenEvents() =>
        [.. ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_MISSION, Now).Where(e => Tasks.HasNewAccountEventMission(MissionType.Activity, e.n_TYPE_X)).OrderBy(e => e.n_ID)];

    private void CreateSubTypeButton()
    {
        foreach (MissionSubType type in Enum.GetValues<MissionSubType>())
        {
            if (type == MissionSubType.None || Tasks.GetMissionByTypeAndSubType(MissionType.Achievement, (int)type).Count == 0) continue;
            MissionSubButton button = subButtonCloner.SceneObject.Copy(groups).Get<MissionSubButton>()!;
            button.SceneObject.IsOn = true;
            button.Setup(type, SubTypeMissionCB);
            dicSubButton[type] = button;
        }
    }

    private void SubTypeMissionCB(MissionSubType type)
    {
        if (type != SelectedAchievementSubType) PlayUISE(SystemSE.TAB);
        SelectedAchievementSubType = type;
        UpdateMissionList();
        scrollRectMission.Refill();
    }

    // Tasks.

    private void Turn(MissionType page, MissionStatus status, int sub = 0)
    {
        (SelectedPage, SelectedStatus, SelectedActivitySubType) = (page, status, sub);
        UpdateMissionList();
        scrollRectMission.Refill();
    }

    /// <summary>Shows what has become of the tasks on the page that is open.</summary>
    public void UpdateMissionList()
    {
        if (!Exists(this) || SelectedPage == MissionType.MonthActivity) return;
        Tasks.CollectUIViewData(SelectedPage, SelectedStatus, SubType);
        (pageTasks.IsOn, pageMonth.IsOn) = (true, false);
        tiri.IsOn = HasTiri;
        (objTopDailyBanner.IsOn, groups.SceneObject.IsOn) = (SelectedPage == MissionType.Daily, SelectedPage == MissionType.Achievement);
        ShowEventBanner();
        emptyNote.IsOn = Tasks.FilteredDataCount == 0;
        scrollRectMission.Renew(missionCell.SceneObject, Tasks.FilteredDataCount);
        btnRetrieveAll.Interactable = SelectedStatus != MissionStatus.DONE && (Tasks.HasMissionToRetrieve(SelectedPage, SubType)
            || SelectedPage == MissionType.Daily && Tasks.HasMissionToRetrieve(MissionCondition.ActivityReached));
        if (SelectedPage == MissionType.Daily) starConditionComp.Setup(MissionCondition.ActivityReached, 0, 0, UpdateMissionList);
        foreach ((MissionSubType type, MissionSubButton button) in dicSubButton) button.UpdateContent(type == SelectedAchievementSubType);
        ShowBottom();
        _menu?.UpdateHint();
    }

    /// <summary>Each event has a banner over its tasks.</summary>
    private void ShowEventBanner()
    {
        eventBanner.SceneObject.IsOn = SelectedPage == MissionType.Activity;
        string wanted = ShownEvent?.s_IMG ?? "";
        if (!eventBanner.SceneObject.IsOn || eventBanner.ChildCount > 0 && eventBanner.Child(0).SceneObject.Name == wanted) return;
        for (int i = eventBanner.ChildCount - 1; i >= 0; i--) RemoveNow(eventBanner.Child(i).SceneObject);
        if (wanted.IsNullString()) return;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(AssetBundleScriptableObject.Instance.m_uiPath + wanted, wanted, template =>
        {
            if (template is null || !Exists(this) || ShownEvent?.s_IMG != wanted || eventBanner.ChildCount > 0) return;
            SceneObject banner = template.Copy(eventBanner);
            banner.Name = wanted;
            banner.Rect!.Stretch();
        });
    }

    private EVENT_TABLE? ShownEvent => ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_MISSION, Now).Find(e => e.n_TYPE_X == SelectedActivitySubType);

    /// <summary>How long the page stays as it is, or what its tasks have given so far.</summary>
    private void ShowBottom()
    {
        long closes = SelectedPage == MissionType.Activity && ShownEvent is { } shown && !TableTexts.IsNone(shown.s_END_TIME) ? Tables.ServerDateToUTC(shown.s_END_TIME) : 0;
        long end = SelectedPage switch
        {
            MissionType.Daily => VarnoGameManager.Instance.GetNextDay(),
            MissionType.Activity when closes == 0 && Tasks.GetMissionByTypeAndSubType(SelectedPage, SubType).Exists(task => task.n_RESET_RULE == (int)ResetRule.MonthlyReset)
                => VarnoGameManager.Instance.GetNextMonth(),
            _ => closes,
        };
        timeLeft.SceneObject.IsOn = end > 0;
        // A new day or month begins by itself, an event's end may come in the middle of one.
        if (end > 0) timeLeft.Begin(end, closes > 0 ? RenewMenu : null);
        textBottom.Value = SelectedPage == MissionType.Achievement ? Texts.GetStr("MISSION_POINTS", Tasks.GetActivityValue(MissionType.Achievement).Grouped()) : "";
    }

    // Claiming.

    internal void Claim(MISSION_TABLE task)
    {
        if (task.n_EP > 0 && Player.GetEventStamina() + task.n_EP > VarnoConst.EP_MAX)
        {
            VarnoGameManager.ShowTipDialogByKey("EPMAX_MESSAGE");
            return;
        }
        PlayUISE(SystemSE.AGREE);
        Claim([task.n_ID]);
    }

    public void OnRetrieveAll()
    {
        List<int> ids = Waiting(out bool tooMuchEnergy);
        if (ids.Count == 0)
        {
            if (tooMuchEnergy) VarnoGameManager.ShowTipDialogByKey("EPMAX_MESSAGE");
            return;
        }
        PlayUISE(SystemSE.OK);
        Claim(ids, () => Waiting(out _));
    }

    /// <summary>Those of the open group; those of the day bring points, which bring presents.</summary>
    private List<int> Waiting(out bool tooMuchEnergy)
    {
        List<int> tasks = Tasks.GetMissionCouldBeRetrievedListIncludePredict(SelectedPage, SubType, out tooMuchEnergy);
        if (tasks.Count > 0 || SelectedPage != MissionType.Daily) return tasks;
        int points = StarRewards.Held(MissionCondition.ActivityReached, 0, 0);
        return [.. StarRewards.Of(MissionCondition.ActivityReached, 0, 0).Where(present => StarRewards.StateOf(present, points) == StarConditionComponentUnit.RewardState.REACH).Select(present => present.n_ID)];
    }

    /// <summary>Claims tasks, and as long as MORE names some, those too; then shows all that they gave, energy and a new level with it.</summary>
    private void Claim(List<int> ids, Func<List<int>>? more = null)
    {
        List<NetRewardInfo> all = [];
        (int energy, int festival) = (Player.GetStamina(), Player.GetEventStamina());
        Send(ids);

        void Send(List<int> next) => VarnoGameManager.Instance.ReceiveMissionRewardReq(next, rewards =>
        {
            all.InsertRange(0, rewards);
            if (more?.Invoke() is { Count: > 0 } further) Send(further);
            else Show();
        }, failed: () =>
        {
            // What came before was paid.
            if (all.Count > 0 && Exists(this)) Show();
        });

        void Show()
        {
            VarnoGameManager.AddAPEPToRewardList(all, Player.GetStamina() - energy, Player.GetEventStamina() - festival);
            if (all.Count == 0) VarnoGameManager.Instance.DisplayLvPerform(null);
            else RewardScreens.ShowWithLevel(all);
            ShowPage();
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_HINT, IconHintChk.HINT_TYPE.MISSION);
        }
    }
}
