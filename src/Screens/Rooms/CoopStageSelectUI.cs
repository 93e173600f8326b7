using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Screens.Stages;

namespace Varno.Screens.Rooms;

/// <summary>The stages that Menders share. From here they find a room, open one, or try it on their own.</summary>
public sealed class CoopStageSelectUI : VarnoUIBase, ICoopScreen
{
    private const int None = -1;
    private const float Speed = 3000;

    [Bound] private LoopScroll selectList = null!;
    [Bound] private CoopStageSelectUIUnit selectUnit = null!;
    [Bound] private CoopStageInfo info = null!;
    [Bound] private BonusInfoSub bonusSub = null!;
    [Bound] private StarConditionComponent starConditionComponent = null!;
    [Bound] private Button imgCreateSingleRoom = null!;
    [Bound] private SceneObject goRightPanel = null!, goBottomPanel = null!, noStage = null!, refusal = null!;
    [Bound] private Text textNoStage = null!;

    private bool isConnecting;

    public int LinkSelectStageMainId { private get; set; } = None;
    public int LinkSelectStageSubId { private get; set; } = None;
    internal List<STAGE_TABLE> Stages { get; private set; } = [];
    internal int NowSelect { get; private set; }

    private static VarnoMatchManager Match => VarnoMatchManager.Instance;
    private STAGE_TABLE Selected => Stages[NowSelect];
    /// <summary>A room is being opened. A link that was lost meanwhile brings none.</summary>
    private bool IsBusy => isConnecting && !Match.Disconnect;

    /// <summary>Between the stages and the button that opens a room stand all the prizes.</summary>
    public override bool TakesEnter => true;

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        Stages = SharedStages();
        goRightPanel.IsOn = goBottomPanel.IsOn = bonusSub.SceneObject.IsOn = Stages.Count > 0;
        noStage.IsOn = Stages.Count == 0;
        textNoStage.Value = Texts.GetStr("COOP_NO_STAGE", VarnoConst.OPENRANK_STAGE_CORP);
        if (Stages.Count == 0) return;
        // Without a link, the one that was just played.
        NowSelect = Math.Max(0, Stages.FindIndex(s => LinkSelectStageMainId == None ? s.n_ID == StageHelper.Instance.nLastStageID : s.n_MAIN == LinkSelectStageMainId && (LinkSelectStageSubId == None || s.n_SUB == LinkSelectStageSubId)));
        UpdateTab(NowSelect);
    }

    /// <summary>Those for which the player's level is high enough.</summary>
    private static List<STAGE_TABLE> SharedStages() => Tables.GetListStageByType(StageType.TeamUp).FindAll(stage =>
        stage.n_RANK <= Player.GetLV() && StageEntry.Required(stage) is var first && (first == 0 || Data.STAGE_TABLE_DICT.ContainsKey(first)));

    /// <summary>Goes to one of the stages without a sound.</summary>
    public void UpdateTab(int nowIdx)
    {
        NowSelect = nowIdx;
        selectList.Fill(selectUnit.SceneObject, Stages.Count, Math.Max(0, nowIdx - 1));
        selectList.Snap(true, 0, nowIdx, Speed, _ => { }, Come);
        LedTo = Array.Find(selectList.SceneObject.GetAllBelow<CoopStageSelectUIUnit>(), unit => unit.NowIdx == nowIdx)?.SceneObject.GetBelow<Button>();
        ShowSelected();
    }

    private void Come(RectTransform cell)
    {
        int place = cell.SceneObject.Get<CoopStageSelectUIUnit>()!.NowIdx;
        if (place == NowSelect) return;
        NowSelect = place;
        foreach (CoopStageSelectUIUnit unit in selectList.SceneObject.GetAllBelow<CoopStageSelectUIUnit>()) unit.SetChosen(unit.NowIdx == place, true);
        PlayUISE(SystemSE.SELECT);
        ShowSelected();
    }

    private void ShowSelected()
    {
        StandBefore(Selected.s_BG);
        info.Setup(Selected, bonusSub);
        starConditionComponent.Setup(MissionCondition.TeamUpStageStarReached, Selected.n_MAIN, 0);
        ShowButtons();
    }

    /// <summary>While the row moves nobody knows which stage it will be.</summary>
    private void ShowButtons()
    {
        refusal.IsOn = Selected.n_SINGLEPLAY != 1;
        imgCreateSingleRoom.Interactable = selectList.IsResting && !refusal.IsOn;
    }

    protected override void OnFrame()
    {
        if (Stages.Count > 0) ShowButtons();
    }

    public void OnClickRoomSelectBtn() => UI.Open(RoomSelectUI.Id, rooms => rooms.Setup(Stages, NowSelect));

    public void OnClickCreateRoomBtn() => UI.Open(CreateRoomUI.Id, dialog =>
    {
        dialog.Chosen = stage => UpdateTab(Stages.IndexOf(stage));
        dialog.SetupRoomTypeDouble(Stages, NowSelect);
    });

    public void OnClickRefused() => VarnoGameManager.ShowTipDialogByKey("COOP_ROOM_MEMBER_NOT_ENOUGH");

    /// <summary>Opens a room for one.</summary>
    public void OnClickCreateSingleRoom()
    {
        if (IsBusy) return;
        isConnecting = true;
        if (Match.Disconnect) Match.UseListedServer();
        Match.MatchServerLogin(() =>
        {
            Match.SingleMatch = true;
            isConnecting = Match.CreateCoopRoom(Selected, false, "", "", 1, answer =>
            {
                isConnecting = false;
                Match.OnCreateRoomMainUI(answer, Selected, null);
            });
        }, autoSealBattleSetting: true);
    }

    public override void OnClickCloseBtn()
    {
        if (IsBusy) return;
        Match.MatchServerLogout();
        base.OnClickCloseBtn();
    }
}
