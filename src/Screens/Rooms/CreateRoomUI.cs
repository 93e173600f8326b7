using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Screens.Stages;

namespace Varno.Screens.Rooms;

/// <summary>Opens a room for two: for which stage, from which level on, under which name, and for whom.</summary>
public sealed class CreateRoomUI : VarnoUIBase
{
    public static readonly ScreenId<CreateRoomUI> Id = new("UI_CreateRoom");

    private const int LevelStep = 5;
    private const short Seats = 2;

    [Bound] private Text textStage = null!, textLevel = null!, textNeeds = null!;
    [Bound] private InputField inputRoomName = null!;
    [Bound] private Toggle togglePublic = null!;
    [Bound] private Button createBtn = null!, levelBack = null!, levelNext = null!;

    private List<STAGE_TABLE> listStageData = [];
    private List<int> listLvReq = [];
    private int selectStageIdx, condition;

    /// <summary>Told when the player comes back from the room, or got none.</summary>
    public Callback? RoomRefreshCB { private get; set; }

    /// <summary>Told for which stage a room is opened: the page below goes there, too.</summary>
    public Action<STAGE_TABLE>? Chosen { private get; set; }

    private static VarnoMatchManager Match => VarnoMatchManager.Instance;
    private STAGE_TABLE NowStage => listStageData[selectStageIdx];

    /// <summary>The name of a room that its owner didn't name.</summary>
    public static string DefaultName => Texts.GetStr("ROOM_TITLE", Player.NameOf(Net.playerInfo.netPlayerInfo?.Nickname ?? ""), "");

    public void SetupRoomTypeDouble(List<STAGE_TABLE> p_listStageData, int p_selectStageIdx)
    {
        listStageData = p_listStageData.FindAll(s => s.n_RANK <= Player.GetLV());
        selectStageIdx = Math.Max(0, listStageData.IndexOf(p_listStageData[p_selectStageIdx]));
        inputRoomName.Value = DefaultName;
        SetStageIdx(0);
    }

    /// <summary>Goes on to another stage. It brings its own level.</summary>
    public void SetStageIdx(int by)
    {
        selectStageIdx = (selectStageIdx + by + listStageData.Count) % listStageData.Count;
        textStage.Value = StageTexts.NameAndMode(NowStage);
        textNeeds.Value = StageHelper.Instance.Needs(NowStage);
        createBtn.Interactable = textNeeds.Value.Length == 0;
        listLvReq = GetLvReqList(NowStage);
        condition = 0;
        SetLvIdx(0);
    }

    /// <summary>From the stage's own level to the highest one.</summary>
    internal static List<int> GetLvReqList(STAGE_TABLE stage)
    {
        List<int> levels = [];
        for (int level = stage.n_RANK; level <= Tables.GetExpMaxLevel(); level += LevelStep) levels.Add(level);
        return levels;
    }

    public void SetLvIdx(int by)
    {
        condition = Math.Clamp(condition + by, 0, Math.Max(0, listLvReq.Count - 1));
        textLevel.Value = Texts.GetStr("ROOM_FROM_LEVEL", listLvReq.ElementAtOrDefault(condition));
        (levelBack.Interactable, levelNext.Interactable) = (condition > 0, condition < listLvReq.Count - 1);
    }

    public void OnClickBtnCreateRoom()
    {
        if (!VarnoMatchManager.MayEnter(NowStage)) return;
        if (inputRoomName.Value.Trim().Length == 0) inputRoomName.Value = DefaultName;
        createBtn.Interactable = false;
        if (Match.Disconnect) Match.UseListedServer();
        Match.MatchServerLogin(() =>
        {
            if (Exists(this)) Create();
        }, autoSealBattleSetting: true);
    }

    private void Create()
    {
        Match.SingleMatch = false;
        STAGE_TABLE stage = NowStage;
        Callback? refresh = RoomRefreshCB;
        Chosen?.Invoke(stage);
        createBtn.Interactable = !Match.CreateCoopRoom(stage, togglePublic.IsOn, $"{listLvReq.ElementAtOrDefault(condition)},", inputRoomName.Value, Seats, answer =>
        {
            Match.OnCreateRoomMainUI(answer, stage, refresh);
            if (Exists(this)) OnClickCloseBtn();
        });
    }
}
