using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Screens.Sparring;

/// <summary>The yards for friendly fights, one beside the other: against whoever is there, or with friends. The chosen one stands in the middle.</summary>
public sealed class PvpRoomSelectUI : VarnoUIBase, ISparringScreen, IBeginDrag, IDrag, IEndDrag, IWheel
{
    private const int ForFriends = 4;
    private const float Apart = 900, Snap = .15f;

    [Bound] private PvpRoomSelectUnit unit = null!;
    [Bound] private RectTransform units = null!;
    [Bound] private SceneObject btnFriendBattleNew = null!;
    [Bound] private Button before = null!, after = null!;
    [Bound] private Text note = null!;

    private readonly List<PvpRoomSelectUnit> _listUnit = [];
    private int _turns;
    private float _at;

    public int NowSelectIdx { get; private set; }
    private PvpRoomSelectUnit Selected => _listUnit[NowSelectIdx];

    public override bool TakesEnter => true;
    public override bool IsChosen(Selectable control) => control.SceneObject.GetAbove<PvpRoomSelectUnit>() == Selected;

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        foreach (STAGE_TABLE stage in Tables.GetListStageByType(StageType.PVP))
        {
            int place = _listUnit.Count;
            PvpRoomSelectUnit yard = unit.SceneObject.Copy(units).Get<PvpRoomSelectUnit>()!;
            yard.SceneObject.IsOn = true;
            yard.Transform.LocalPosition = new(Apart * place, 0, 0);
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
        note.Value = PvpMatchUI.NoteFor(Selected.Stage);
        (before.Interactable, after.Interactable) = (place > 0, place < _listUnit.Count - 1);
        Tweens.Cancel(_turns);
        _turns = Tweens.Value(this, _at, -Apart * place, Snap, Turn).With(Ease.CubicOut).IgnoreTimeScale().Id;
    }

    private void Turn(float at)
    {
        _at = at;
        units.LocalPosition = units.LocalPosition with { X = at };
    }

    /// <summary>The arrows.</summary>
    public void OnOffset(int add)
    {
        int place = Math.Clamp(NowSelectIdx + add, 0, _listUnit.Count - 1);
        if (place != NowSelectIdx) PlayUISE(SystemSE.CURSOR);
        Select(place);
    }

    public void OnBeginDrag(PointerEvent e) => Tweens.Cancel(_turns);
    public void OnDrag(PointerEvent e) => Turn(_at + e.Delta.X / UiSpace.PixelsPerPoint);
    /// <summary>Whichever is nearest to the middle then.</summary>
    public void OnEndDrag(PointerEvent e) => OnOffset((int)MathF.Round(-_at / Apart) - NowSelectIdx);

    public void OnWheel(float turn) => OnOffset(-Math.Sign(turn));

    private void OnBtnTypeClick(int place)
    {
        PlayUISE(SystemSE.CURSOR);
        Select(place);
    }

    /// <summary>Whether the player may fight there; says from which level on, if not.</summary>
    private bool IsReady()
    {
        if (Selected.IsOpen) return VarnoMatchManager.Instance.Choose(Selected.Stage);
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
    public void OnClickRewardBtn() => UI.Open(PvpRewardUI.Id, boxes => boxes.Setup(MultiPlayGachaType.PVP_DAILY));
}

/// <summary>A yard, and whether the player may fight there.</summary>
public sealed class PvpRoomSelectUnit : Component
{
    private const string Pictures = "texture/2d/ui/ui_pvproomselect";
    private const float Grown = 1.08f, Time = .15f;

    [Bound] private Image imgPvpVisual = null!, imgPvpAmount = null!;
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
        imgPvpAmount.Load(Pictures, stage.s_ICON, Color.White);
    }

    public void Choose(bool on)
    {
        chosen.IsOn = on;
        SceneObject.TweenScale(on ? new(Grown, Grown, 1) : Vector3.One, Time);
    }

    public void OnClickUnit() => _clicked?.Invoke();
}

/// <summary>The rules of a duel's stage.</summary>
internal static class DuelRules
{
    public static void Show(STAGE_TABLE stage) => UI.Open(CommonScrollMsgUI.Id, box =>
        box.Setup(Texts.GetStr("COMMON_RULE"), VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.STAGETEXT_TABLE_DICT, stage.w_TIP)));
}
