using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Screens.Sparring;

/// <summary>The yards for friendly fights: against whoever is there, or against a friend.</summary>
public sealed class PvpRoomSelectUI : VarnoUIBase, ISparringScreen
{
    private const int ForFriends = 4;

    [Bound] private PvpRoomSelectUnit unit = null!;
    [Bound] private RectTransform units = null!;
    [Bound] private SceneObject btnFriendBattleNew = null!;

    private readonly List<PvpRoomSelectUnit> _listUnit = [];

    public int NowSelectIdx { get; private set; }
    private PvpRoomSelectUnit Selected => _listUnit[NowSelectIdx];

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        foreach (STAGE_TABLE stage in Tables.GetListStageByType(StageType.PVP))
        {
            int place = _listUnit.Count;
            PvpRoomSelectUnit yard = unit.SceneObject.Copy(units).Get<PvpRoomSelectUnit>()!;
            yard.SceneObject.IsOn = true;
            yard.Setup(stage, () => OnBtnTypeClick(place));
            _listUnit.Add(yard);
        }
        Select(0);
    }

    private void Select(int place)
    {
        NowSelectIdx = place;
        for (int i = 0; i < _listUnit.Count; i++) _listUnit[i].Choose(i == place);
        btnFriendBattleNew.IsOn = Selected.Stage.n_SECRET == ForFriends && UI.Has(RoomScreens.FriendRoom);
    }

    private void OnBtnTypeClick(int place)
    {
        PlayUISE(SystemSE.CURSOR);
        Select(place);
    }

    /// <summary>Whether the player may fight there; says from which level on, if not.</summary>
    private bool IsReady()
    {
        if (Selected.IsOpen) return Selected.SetMatchInfoOK();
        VarnoGameManager.ShowTipDialog(Texts.GetStr("RESTRICT_PLAYER_RANK", Selected.Stage.n_RANK));
        return false;
    }

    public void OnClickJoinRandom() => Choose(check => check.LetChoose(CheckSelfData));

    /// <summary>With a friend the way leads through a room.</summary>
    public void OnClickFriendBattleNewBtn() => Choose(check => check.FriendBattleMode());

    private void Choose(Action<IGoCheckScreen> then)
    {
        if (!IsReady()) return;
        PlayUISE(SystemSE.OK);
        UI.Open(StageScreens.GoCheck, check =>
        {
            check.Setup(Selected.Stage, StageMode.Normal);
            then(check);
        });
    }

    /// <summary>The hero is chosen: the match server hears of him.</summary>
    private static void CheckSelfData()
    {
        VarnoMatchManager match = VarnoMatchManager.Instance;
        match.UseListedServer();
        match.MatchServerLogin(match.PVPRandomMatching, autoSealBattleSetting: true);
    }

    public void OnClickRuleBtn() => DuelRules.Show(Selected.Stage);
    public void OnClickRewardBtn() => UI.Open(PvpRewardUI.Id);
}

/// <summary>A yard, and whether the player may fight there.</summary>
public sealed class PvpRoomSelectUnit : Component
{
    private const string Pictures = "texture/2d/ui/ui_pvproomselect";
    private const float Grown = 1.08f, Time = .15f;

    [Bound] private Image imgPvpVisual = null!;
    [Bound] private Text textStageName = null!, textLock = null!;
    [Bound] private SceneObject canvasLock = null!, chosen = null!;

    private Action? _clicked;

    public STAGE_TABLE Stage { get; private set; } = new();
    public bool IsOpen { get; private set; }

    public void Setup(STAGE_TABLE stage, Action clicked)
    {
        (Stage, IsOpen, _clicked) = (stage, Player.GetLV() >= stage.n_RANK, clicked);
        canvasLock.IsOn = !IsOpen;
        textLock.Value = Texts.GetStr("RESTRICT_PLAYER_RANK", stage.n_RANK);
        textStageName.Value = VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.STAGETEXT_TABLE_DICT, stage.w_NAME);
        imgPvpVisual.Load(Pictures, stage.s_BG, Color.White);
    }

    public void Choose(bool on)
    {
        chosen.IsOn = on;
        SceneObject.TweenScale(on ? new(Grown, Grown, 1) : Vector3.One, Time);
    }

    public void OnClickUnit() => _clicked?.Invoke();

    /// <summary>Tells the match server's client what is to be played here. False when the stage doesn't say it.</summary>
    public bool SetMatchInfoOK()
    {
        VarnoMatchManager match = VarnoMatchManager.Instance;
        (match.PvpMatchType, match.PvpGameType) = (PVPMatchType.None, PVPGameType.None);
        if (Stage.s_PATH.Split(',') is not [var type, var game, ..] || !Enum.TryParse(type, out PVPMatchType matchType) || !Enum.TryParse(game, out PVPGameType gameType)) return false;
        (match.StageID, match.PvpMatchType, match.PvpGameType) = (Stage.n_ID, matchType, gameType);
        return true;
    }
}

/// <summary>The rules of a duel's stage.</summary>
internal static class DuelRules
{
    public static void Show(STAGE_TABLE stage) => UI.Open(CommonScrollMsgUI.Id, box =>
        box.Setup(Texts.GetStr("COMMON_RULE"), VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.STAGETEXT_TABLE_DICT, stage.w_TIP)));
}
