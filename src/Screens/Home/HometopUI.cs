using Varno.Game.Account;
using Varno.Game.Guild;
using Varno.Game.Heroes;
using Varno.Game.Missions;
using Varno.Game.Stages;
using HINT_TYPE = Varno.Game.Home.IconHintChk.HINT_TYPE;
using STAGE_END_GO = Varno.Game.Stages.StageHelper.STAGE_END_GO;

namespace Varno.Screens.Home;

/// <summary>The home screen, between all battles: what the player has, and the ways to everything else.</summary>
public partial class HometopUI : VarnoUIBase, IHomeScreen
{
    public static readonly ScreenId<HometopUI> Id = new("UI_Hometop");

    /// <summary>The sheets of ways that share one place.</summary>
    public enum Board { MAIN, PVE, EQUIP, PVP, LAB, CHAR, GUILD, COUNT }

    private const long SecondsBetweenMailChecks = 300;

    [Bound] protected HometopResidentUI hometopResidentUI = null!;
    [Bound] protected Text powerText = null!;
    /// <summary>Its width when closed and when open; the arrow stands at its end.</summary>
    [TemplateField] public Vector2 windowWidth;
    [Bound] protected RectTransform leftWindowBg = null!;
    [Bound] protected RectTransform goLeftWindow = null!;
    [Bound] protected RectTransform leftArrow = null!;
    /// <summary>What waits behind the side window while it is closed.</summary>
    [Bound] private SceneObject foldedMarks = null!;
    [Bound] protected ModelRotateDrag objDrag = null!;
    [Bound] protected SceneObject objChat = null!;
    [Bound] protected HometopChatUI chat = null!;
    [Bound] protected List<Canvas> arrayBoard = null!;
    [Bound] protected Button missionBtn = null!;

    private bool alreadySetup, isWindowsOpen = true;
    private int _power;
    private Selectable? _wayToBoard;
    /// <summary>A page has covered it since it last looked at what the player has.</summary>
    private bool _isOld;
    private long lastMailChkTime;

    /// <summary>Catches no touches while the guild is asked for.</summary>
    public CanvasGroup OwnCanvasGroup => Group;
    public Board nowBoard { get; private set; }

    public override bool TakesEnter => false;
    /// <summary>To the next stage; from the other boards back to the main one first.</summary>
    public override Button? GoesOn => nowBoard == Board.MAIN ? missionBtn : WayBack(nowBoard);

    private static GenericEventManager Events => GenericEventManager.Instance;

    protected override void OnCreated()
    {
        base.OnCreated();
        UpdateWindowSize();
        ShowBoard();
        UIManager.Instance.StartRoutine(CharacterHelper.Instance.CheckCharacterUpgrades(null));
    }

    protected override void OnEnabled()
    {
        this.Hear<bool>(EventManager.ID.UPDATE_HOMETOP_CANVAS, SetCanvas);
        this.Hear<int>(EventManager.ID.UPDATE_BATTLE_POWER, OnUpdateBattlePower);
        this.Hear(EventManager.ID.UPDATE_BANNER, RefreshBanner);
        this.Hear(EventManager.ID.UPDATE_RESOLUTION, ShowChat);
        // The new day begins here as soon as nothing lies over it.
        this.Hear(EventManager.ID.CHANGE_DAY, () => _isOld = true);
        // Some festivals wait for a level, and a guild brings its siege.
        this.Hear(EventManager.ID.PLAYER_LEVEL_UP, RefreshBanner);
        this.Hear<bool>(EventManager.ID.GUILD_ID_CHANGED, _ => CheckEvent());
    }

    /// <summary>Fills the screen once; later calls change nothing.</summary>
    public void Setup(HometopSceneController controller, bool dayChange)
    {
        if (alreadySetup) return;
        alreadySetup = true;
        _EscapeEvent = EscapeEvent.CUSTOM;
        objDrag.SetModelTransform(controller.GetCharacterPos());
        hometopResidentUI.UpdateValue();
        OnUpdateBattlePower(Player.GetBattlePower());
        LoadBanner();
        CheckEvent();
        VarnoGameManager.Instance.IsGamePause = false;
        // Some of the screens that the player comes back to have music of their own.
        if (dayChange || StageHelper.Instance.nStageEndGoUI is not (STAGE_END_GO.BOSSCHALLENGE or STAGE_END_GO.ACTIVITYEVENT
            or STAGE_END_GO.WOLRDBOSS or STAGE_END_GO.CRUSADE or STAGE_END_GO.TOTALWAR)) Events.NotifyEvent(EventManager.ID.SD_HOME_BGM);
    }

    /// <summary>Runs whenever the player sees this screen again.</summary>
    public void OnUpdateHometopData()
    {
        _isOld = false;
        if (GameServerService.Instance.DayChange)
        {
            UIManager.Instance.BackToHometop(true, true);
            return;
        }
        hometopResidentUI.UpdateValue();                    // words and numbers may be in another language by now
        VesaPROManager.Describe();
        OnUpdateBattlePower(_power);
        chat.RefreshMessage();
        foreach (HometopLockerChk locked in SceneObject.GetAllBelow<HometopLockerChk>()) locked.ChkIsOpen();
        CheckMail();
        Recheck(HINT_TYPE.RESEARCH, HINT_TYPE.FRIEND, HINT_TYPE.GUIDE, HINT_TYPE.GALLERY, HINT_TYPE.MISSION, HINT_TYPE.STORY, HINT_TYPE.FESTIVAL, HINT_TYPE.COOP, HINT_TYPE.CHALLENGES, HINT_TYPE.STAGES, HINT_TYPE.KILN, HINT_TYPE.NEWS);
        // One that a duel has brought was shown nowhere else.
        VarnoGameManager.Instance.DisplayLvPerform(null);
        // The board of a new day is read first.
        if (!UI.IsOpen(TitleScreens.Notices)) VarnoGameManager.Instance.DisplayPowerupPerform();
        Recheck(HINT_TYPE.CHARACTER, HINT_TYPE.EQUIP, HINT_TYPE.WEAPON, HINT_TYPE.CHIP, HINT_TYPE.PARCEL, HINT_TYPE.FSSKILL, HINT_TYPE.RESEARCHALL);
        ShowChat();
        // The last one may have been claimed meanwhile.
        if (_hasFirstSteps != MissionHelper.Instance.CheckHasNewPlayerEvent()) CheckEvent();
    }

    private void CheckMail()
    {
        long now = WallClock.UnixSeconds;
        bool mayHaveMail = Net.dicMail.Count == 0 && now - lastMailChkTime >= SecondsBetweenMailChecks;
        // A guild may have invited the player meanwhile, also if mail waits already.
        bool mayBeInvited = Player.GetLV() >= VarnoConst.OPENRANK_GUILD && !GuildSystem.Instance.HasGuild && now - GuildSystem.Instance.StateAsked >= SecondsBetweenMailChecks;
        if (mayHaveMail)
        {
            lastMailChkTime = now;
            Net.Send(new RetrieveNewMailCountReq(), _ =>
            {
                Recheck(HINT_TYPE.MAIL);
                // The player has asked for nothing, and presses on.
                if (!mayBeInvited) UIManager.Instance.HearAgain();
            });
        }
        if (mayBeInvited) GuildSystem.Instance.ReqCheckGuildState(UIManager.Instance.HearAgain);
    }

    /// <summary>Lets marks look again.</summary>
    private static void Recheck(params ReadOnlySpan<HINT_TYPE> hints)
    {
        foreach (HINT_TYPE hint in hints) Events.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_HINT, hint);
    }

    /// <summary>On the busiest day, too, all ways stay free: the chat takes the room that they leave above it, be it for a single line.</summary>
    private void ShowChat()
    {
        const float Air = 12;
        objChat.IsOn = Save.Setting.Community;
        RectTransform bar = (RectTransform)chat.Transform.Parent!;
        chat.Room = bar.ToLocal(leftWindowBg.ToWorld(new(leftWindowBg.Rect.Min, 0))).Y - bar.Rect.Min.Y - Air;
    }

    public void OnUpdateBattlePower(int power) => powerText.Value = (_power = power).Grouped();

    /// <summary>Not every page that the player comes from was opened here. Between two pages he isn't at home yet, and a new day waits until he has read what he is told.</summary>
    protected override void OnFrame()
    {
        if (_isOld && IsVisible && UIManager.Instance is { IsLoading: false, bLockTutorial: false, LastUI: var top } && (top == this || !GameServerService.Instance.DayChange)) OnUpdateHometopData();
        if (IsVisible && (Now > _nextNews || Now < _newsOf)) RefreshBanner();
    }

    public override void SetCanvas(bool enable)
    {
        base.SetCanvas(enable);
        _isOld |= !enable;
        if (!enable && _leavesBoard)
        {
            _leavesBoard = false;
            UpdateBoard(Board.MAIN);
        }
        if (bannerComponent is { } banners) banners.Pause = !enable;
        Events.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_RENDER, enable);
    }

    /// <summary>The back key: to the main board, then the side window, then the title.</summary>
    public override void DoCustomEscapeEvent()
    {
        if (nowBoard != Board.MAIN) OnClickClose_SubBoard();
        else if (isWindowsOpen) OnClickBtnLeft();
        else
            VarnoGameManager.Instance.ShowCommonMsg("RETURN_LOGIN_CONFIRM", VarnoGameManager.LeaveToTitle, null, SystemSE.WINDOW_CLOSE);
    }

    public void OnClickBtnLeft()
    {
        isWindowsOpen = !isWindowsOpen;
        PlayUISE(isWindowsOpen ? SystemSE.SIDE_OPEN : SystemSE.SIDE_CLOSE);
        UpdateWindowSize();
        UIManager.Instance.CoverPress();
    }

    private void UpdateWindowSize()
    {
        leftWindowBg.SizeDelta = leftWindowBg.SizeDelta with { X = isWindowsOpen ? windowWidth.Y : windowWidth.X };
        goLeftWindow.LocalScale = new(isWindowsOpen ? 1 : 0, 1, 1);
        leftArrow.LocalScale = new(isWindowsOpen ? -1 : 1, 1, 1);
        foldedMarks.IsOn = !isWindowsOpen;
    }

    public void UpdateBoard(Board nextBoard)
    {
        if (nextBoard == nowBoard) return;
        if (IsVisible) UIManager.Instance.CoverPress();
        // Arrows begin on the first way of a board that is open, and whoever comes back stands on the one that he has taken.
        if (nowBoard == Board.MAIN) _wayToBoard = LedTo;
        LedTo = nextBoard == Board.MAIN ? _wayToBoard : FirstOpen(nextBoard) ?? WayBack(nextBoard);
        nowBoard = nextBoard;
        ShowBoard();
    }

    private Button? FirstOpen(Board board) =>
        arrayBoard[(int)board].SceneObject.GetAllBelow<HometopWay>().FirstOrDefault(way => way.SceneObject.GetBelow<HometopLockerChk>() is null)?.SceneObject.Get<Button>();

    private Button? WayBack(Board board) => arrayBoard[(int)board].SceneObject.GetAllBelow<Button>().FirstOrDefault(way => way.SceneObject.Name == "BackBtn");

    private void ShowBoard()
    {
        for (int i = 0; i < arrayBoard.Count; i++) arrayBoard[i].ComponentEnabled = i == (int)nowBoard;
    }
}
