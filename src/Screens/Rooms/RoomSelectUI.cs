using Varno.Game.Rooms;
using Varno.Screens.Stages;

namespace Varno.Screens.Rooms;

/// <summary>The rooms that are open for a shared stage, or for all of them.</summary>
public sealed class RoomSelectUI : RoomListUI
{
    public static readonly ScreenId<RoomSelectUI> Id = new("UI_RoomSelect");

    /// <summary>Seconds until all stages can be searched again.</summary>
    private const float SearchPause = 5;
    private const float Fade = 0.5f;

    [Bound] private LoopScroll stageList = null!;
    [Bound] private RoomSelectUIUnit roomUnit = null!;
    [Bound] private RoomStageTab stageTab = null!;
    [Bound] private Button btnRefreshAll = null!;
    [Bound] private Text textRewardCount = null!;

    internal List<STAGE_TABLE> Stages { get; private set; } = [];
    internal int NowSelect { get; private set; }
    /// <summary>The rooms of all stages are listed, and none of these is marked, until the player chooses one.</summary>
    internal bool ShowsAll { get; private set; }

    public void Setup(List<STAGE_TABLE> stages, int selectIdx)
    {
        (Stages, NowSelect, ShowsAll) = (stages, selectIdx, false);
        StandBefore(stages.ElementAtOrDefault(selectIdx)?.s_BG);
        stageList.Fill(stageTab.SceneObject, stages.Count, Math.Max(0, selectIdx - 2));
        ShowRewardCount();
        Match.UseListedServer();
        Begin(() => UIManager.Instance.CloseLoadingUI(null, Fade));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        this.Hear(CM.RSPVEPrepareRoomList, OnRooms);
        this.Hear(EventManager.ID.CHANGE_DAY, ShowRewardCount);
    }

    /// <summary>How often the day still pays for company.</summary>
    private void ShowRewardCount() => textRewardCount.Value = $"{Game.Stages.StageHelper.Instance.GetCoopRewardCount()}/{VarnoConst.CORP_REWARD_COUNT}";

    internal void Choose(int stage)
    {
        if (stage == NowSelect && !ShowsAll) return;
        PlayUISE(SystemSE.TAB);
        (NowSelect, ShowsAll) = (stage, false);
        StandBefore(Stages[stage].s_BG);
        stageList.Refresh();
        OnClickBtnRefresh();
    }

    public override void OnClickBtnRefresh()
    {
        if (ShowsAll) Match.SearchCoopRoomListV2(Stages.Select(s => (short)s.n_TYPE), Stages.Select(s => s.n_ID));
        else Match.SearchCoopRoomList(Stages[NowSelect]);
    }

    public void OnClickFindAll()
    {
        btnRefreshAll.Interactable = false;
        Tweens.Call(this, SearchPause, () => btnRefreshAll.Interactable = true);
        ShowsAll = true;
        stageList.Refresh();
        OnClickBtnRefresh();
    }

    private void OnRooms(object? message)
    {
        if (message is not RSPVEPrepareRoomList list) return;
        Show(list.Roomcount, i => new(list.Roomid(i), list.Leader(i), list.Condition(i), list.Roomname(i), list.Capacity(i), list.Current(i), list.Ip(i), list.Port(i)), roomUnit);
    }

    /// <summary>For which stage a room is.</summary>
    internal STAGE_TABLE StageOf(RoomData room) => Data.STAGE_TABLE_DICT.GetValueOrDefault(room.StageId) ?? Stages[NowSelect];

    protected override void Knock(RoomData room) => Match.SelectStageData = StageOf(room);

    protected override void Enter(RoomData room, bool isChallenge)
    {
        VarnoBattleServerManager.Instance.bCurrentCoopChallengeMode = isChallenge;
        UI.Open(RoomScreens.CoopRoom, screen => screen.Setup(StageOf(room), false, room.RoomId, null, OnClickBtnRefresh));
    }

    public void OnClickBtnCreateRoom() => UI.Open(CreateRoomUI.Id, dialog =>
    {
        dialog.RoomRefreshCB = OnClickBtnRefresh;
        dialog.Chosen = stage => Choose(Stages.IndexOf(stage));
        dialog.SetupRoomTypeDouble(Stages, NowSelect);
    });
}

/// <summary>A stage whose rooms can be looked at.</summary>
public sealed class RoomStageTab : Component, ILoopCell
{
    [Bound] private Text textName = null!;
    [Bound] private SceneObject hard = null!, chosen = null!;

    private int _index;

    private RoomSelectUI Page => SceneObject.GetAbove<RoomSelectUI>(includeOff: true)!;

    public void ScrollCellIndex(int p_idx)
    {
        _index = p_idx;
        STAGE_TABLE stage = Page.Stages[p_idx];
        textName.Value = StageTexts.Name(stage);
        hard.IsOn = stage.n_DIFFICULTY > 1;
        chosen.IsOn = p_idx == Page.NowSelect && !Page.ShowsAll;
    }

    public void OnClick() => Page.Choose(_index);
}

/// <summary>A room that is open. Not everybody is strong enough for each.</summary>
public sealed class RoomSelectUIUnit : Component, ILoopCell
{
    [Bound] private Text textRoomName = null!, textLeader = null!, textRoomLevel = null!, textStage = null!, textSeats = null!;
    [Bound] private Button joinBtn = null!;

    private int _index;

    private RoomSelectUI Page => SceneObject.GetAbove<RoomSelectUI>(includeOff: true)!;

    public void ScrollCellIndex(int p_idx)
    {
        _index = p_idx;
        RoomData room = Page.Rooms[p_idx];
        textRoomName.Value = room.RoomName;
        textLeader.Value = Player.NameOf(room.Leader);
        textStage.Value = StageTexts.NameAndMode(Page.StageOf(room));
        textSeats.Value = $"{room.Current}/{room.Capacity}";
        textRoomLevel.Value = Texts.GetStr("ROOM_FROM_LEVEL", room.Level ?? 0);
        joinBtn.Interactable = room.Level <= Player.GetLV();
    }

    public void OnClickBtnJoinRoomBtn() => Page.Join(Page.Rooms[_index]);
}
