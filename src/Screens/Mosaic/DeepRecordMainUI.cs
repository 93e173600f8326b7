/*
 * Runs the screen on which a crew crosses the hex floor. Setup gives the grid Touch as its
 * handler. A touch then extends a plan, steps over a finished tile without a request of its own,
 * or challenges a new one. The crew, the map and the recorded steps live in
 * DeepRecordHelper.Instance, which also sends the requests, so a step is recorded there before a
 * challenge goes out. Challenge and Walk set _isBusy and Arrive clears it. After most single
 * challenges ChallengeResult plays its animation first and calls Arrive as it ends.
 */
using Varno.Game.Events;
using Varno.Game.Mosaic;
using Varno.Screens.Rewards;

namespace Varno.Screens.Mosaic;

/// <summary>
/// The Mosaic: a crew crosses a floor of six-sided tiles, one step after the other or on a planned way. Whatever must last stands in <see cref="DeepRecordHelper"/>.
/// </summary>
public sealed class DeepRecordMainUI : VarnoUIBase, IMosaicScreen
{
    private const float LookAgain = 10, Fade = 0.25f;
    private const string Sheet = "BGM02", Song = "bgm_sys_dna";

    [Bound] private HexGrid hexGrid = null!;
    [Bound] private CountingText textBattleVal = null!, textExploreVal = null!, textActionVal = null!;
    [Bound] private Text textProgress = null!, textSelectCellName = null!, textSelectCellCost = null!, textSelectCellTip = null!;
    [Bound] private Image imgSelectCellIcon = null!;
    [Bound] private Text[] textJoinPlayerNames = [];
    [Bound] private SceneObject[] ownRank = [];
    [Bound] private ItemIconWithAmount[] prizes = [];
    [Bound] private Button btnGo = null!, RewardBtn = null!;
    [Bound] private Text textGo = null!;
    [Bound] private Toggle toggleAsk = null!, togglePlan = null!;
    [Bound] private Countdown timeLeft = null!;
    [Bound] private ChallengeResult result = null!;
    [Bound] private CanvasGroup ranks = null!, tileInfo = null!;

    /// <summary>
    /// The tile now selected, and the one whose details were last faded in. They are compared in
    /// ShowChosen, so redrawing the same tile doesn't fade the panel again.
    /// </summary>
    private HexCell? _chosen, _told;
    /// <summary>
    /// Set just before a request for a challenge or a walk, and cleared only in Arrive. Meanwhile
    /// touches, the go button, the plan toggle and the timed refresh do nothing.
    /// </summary>
    private bool _isBusy;

    private static DeepRecordHelper Mosaic => DeepRecordHelper.Instance;

    /// <summary>The player lays out a way; nothing happens before it is sent.</summary>
    public bool IsContinuousMovement => togglePlan.IsOn;

    // What a tile brings lies over it: arrows go on from there afterwards.
    public override bool TakesArrows => !_isBusy;

    protected override void OnEnabled() => this.Hear(EventManager.ID.SWITCH_SCENE, CloseUIBase);

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        PlayOwnMusic(Sheet, Song);
        toggleAsk.SetQuietly(Save.LastRecordMoveChk);
        togglePlan.SetQuietly(false);
        RewardBtn.Show(UI.Has(EventScreens.Rewards));
        if (Mosaic.MapInfo is { } map) timeLeft.Begin(map.ResetTime);
        hexGrid.Setup(Touch);
        // The grid has to be set up before a tile is looked up in it, and LedTo below reads the
        // _chosen that this call sets.
        Choose(hexGrid[HexGrid.Standing]);
        LedTo = _chosen?.SceneObject.GetBelow<Button>();
        UpdateRecordVal();
        CallLater(nameof(RefreshUI), LookAgain, LookAgain);
    }

    /// <summary>The server is asked when what is known has grown old. A plan is disturbed only once its floor has been swept.</summary>
    public void RefreshUI()
    {
        if (!_isBusy && (!IsContinuousMovement || Mosaic.IsExpired) && UI.IsOpen(MosaicScreens.Floor)) Mosaic.RetrieveRecordGridInfoReq(false);
    }

    public void UpdateRecordVal()
    {
        // Leaves everything as it was while the helper has no crew or no map, or once the screen
        // is gone; replies and timers can come that late.
        if (!Exists(this) || Mosaic.PlayerInfo is not { } crew || Mosaic.MapInfo is not { } map) return;
        textBattleVal.Set(crew.BattlePoint);
        textExploreVal.Set(crew.ExplorePoint);
        textActionVal.Set(crew.ActionPoint);
        textProgress.Value = $"{crew.FinishPositionList.Count}/{map.GridPositionList.Count}";
        ShowRanks(crew);
        hexGrid.Refresh(_chosen, IsContinuousMovement);
        ShowChosen();
    }

    /// <summary>
    /// Puts the other crews and the player's own into one list, lowest rank number first. OrderBy
    /// is stable and the own crew is appended last, so at an equal rank it stands behind the
    /// others.
    /// </summary>
    private void ShowRanks(NetRecordGridPlayerInfo crew)
    {
        (int Rank, string Name, bool IsOwn)[] all =
        [
            .. (Mosaic.OtherPlayerList ?? []).Select(p => ((int)p.Rank, p.NickName, false)).Append((crew.Rank, Net.playerInfo.netPlayerInfo?.Nickname ?? "", true)).OrderBy(p => p.Item1),
        ];
        bool isNew = false;
        // Runs over the labels, not the crews: spare labels are emptied and crews beyond the last
        // label are left out. ownRank is read with the same index and needs as many entries.
        for (int i = 0; i < textJoinPlayerNames.Length; i++)
        {
            string line = i < all.Length ? $"{all[i].Rank}  {Player.NameOf(all[i].Name)}" : "";
            // Compared before the label is overwritten. The list fades in only if some line has
            // changed, not at each timed refresh.
            isNew |= textJoinPlayerNames[i].Value != line;
            textJoinPlayerNames[i].Value = line;
            ownRank[i].IsOn = i < all.Length && all[i].IsOwn;
        }
        if (isNew) ranks.FadeIn(Fade);
    }

    // Tiles.

    private void Touch(HexCell cell)
    {
        if (_isBusy) return;
        if (IsContinuousMovement)
        {
            Plan(cell);
            return;
        }
        // Has to be read before Choose, which makes the touched tile the chosen one; afterwards
        // each touch would look like a second one.
        bool again = cell == _chosen;
        Choose(cell);
        // A tile out of reach is only selected and described. Near the crew, a finished tile is
        // stepped on at once, and a new one is challenged on the first touch or, with the asking
        // toggle on, on the second.
        if (!HexGrid.IsNear(cell)) PlayUISE(SystemSE.SELECT);
        else if (cell.IsFinished) Step(cell);
        // Whoever wants to be asked presses the button, or touches the tile once more.
        else if (again || !toggleAsk.IsOn) Challenge();
        else PlayUISE(SystemSE.PICK);
    }

    private void Choose(HexCell? cell)
    {
        _chosen = cell;
        hexGrid.Refresh(cell, IsContinuousMovement);
        ShowChosen();
    }

    /// <summary>
    /// Redraws price, button and details from _chosen and the plan. A price above the remaining
    /// points only changes the colour, as 4 with 3 points left; the button stays usable, and
    /// Challenge or Walk refuses with a message.
    /// </summary>
    private void ShowChosen()
    {
        bool plans = IsContinuousMovement;
        int steps = Mosaic.PlayerInfo?.ActionPoint ?? 0, cost = plans ? WayCost() : CostOf([_chosen]);
        textSelectCellCost.Value = Texts.GetStr(plans ? "RECORD_SCREEN_WALKNEED" : "RECORD_SCREEN_ACTIONNEED", cost);
        textSelectCellCost.Color = Theme.Color(cost > steps ? "copper" : "mint");
        textGo.Key = plans ? "RECORD_WALK" : "RECORD_CHALLENGE";
        // A plan needs at least one recorded step. A single move needs a chosen tile that is
        // unfinished and near, the same test that OnClickGo makes.
        btnGo.Interactable = !_isBusy && (plans ? Mosaic.ListMovePoint.Count > 0 : _chosen is { IsFinished: false } tile && HexGrid.IsNear(tile));
        // Without a chosen tile the price and the button above are still brought up to date, while
        // the details keep what they last showed.
        if (_chosen is not { } cell) return;
        if (cell != _told) tileInfo.FadeIn(Fade);
        _told = cell;
        textSelectCellName.Value = cell.Title;
        textSelectCellTip.Value = cell.Tip();
        imgSelectCellIcon.Sprite = Theme.Picture("icons/" + HexCell.IconOf(cell.Kind));
        prizes.ShowPrizes(cell.Prizes);
    }

    /// <summary>
    /// For finished tiles. The step is recorded first because Choose redraws the grid; SaveMovement
    /// is called later, when a plan begins or the screen is removed.
    /// </summary>
    private void Step(HexCell cell)
    {
        PlayUISE(SystemSE.TURN);
        Mosaic.AddMovementInfo(cell.Place.X, cell.Place.Y);
        Choose(cell);
    }

    /// <summary>
    /// Returns true once the floor has expired, so that the caller stops. The reset and the way
    /// home wait in the message's callback, not here.
    /// </summary>
    private bool IsOver()
    {
        if (!Mosaic.IsExpired) return false;
        VarnoGameManager.Instance.ShowConfirmMsg("EVENT_OUTDATE", () =>
        {
            Mosaic.ForceReset();
            UIManager.Instance.BackToHometop(true, true, null);
        });
        return true;
    }

    public void OnClickGo()
    {
        if (IsContinuousMovement) Walk();
        else if (_chosen is { IsFinished: false } cell && HexGrid.IsNear(cell)) Challenge();
    }

    /// <summary>
    /// Expects a chosen tile that is near and unfinished; Touch and OnClickGo both check that
    /// before they call.
    /// </summary>
    private void Challenge()
    {
        // IsOver stands last because it opens a message, which should appear only if a challenge
        // would otherwise begin.
        if (_isBusy || _chosen is not { } cell || IsOver()) return;
        if (CostOf([cell]) > Mosaic.PlayerInfo!.ActionPoint)
        {
            VarnoGameManager.ShowTipDialogByKey("RECORD_MESSAGE_ACTIONLCK");
            return;
        }
        PlayUISE(SystemSE.GO);
        // Set before the request goes out, so a second touch can't send another one while the
        // first is under way.
        _isBusy = true;
        // Read before the request, so the result shows what the tile offered when it was
        // challenged.
        List<GACHA_TABLE> held = cell.Prizes;
        // The request below is given nothing but a callback, so the tile reaches the helper
        // through this recorded step.
        Mosaic.AddMovementInfo(cell.Place.X, cell.Place.Y);
        Mosaic.ChallengeRecordGridReq(res =>
        {
            // The reply may come after the screen has been closed; then there is nothing left to
            // draw on.
            if (!Exists(this)) return;
            Mosaic.AddLogFlag(cell.Kind switch
            {
                RecordGridLatticeType.Ability => DeepRecordHelper.GridRefreshEvent.Ability,
                RecordGridLatticeType.Random => DeepRecordHelper.GridRefreshEvent.Random,
                _ => DeepRecordHelper.GridRefreshEvent.Battle,
            });
            // This code goes straight to Arrive without a result window. With any other code the
            // window is shown, and Arrive runs when its animation ends.
            if (res.Code == (int)Code.RECORDGRID_CHALLENGE_FINISHED) Arrive();
            else result.Show(cell, res, held, Arrive);
        });
    }

    /// <summary>The crew stands where the server has put it.</summary>
    private void Arrive()
    {
        if (!Exists(this)) return;
        // Cleared before UpdateRecordVal, since ShowChosen works out from it whether the go button
        // can be pressed. _chosen is set directly because UpdateRecordVal redraws grid and details
        // anyway.
        _isBusy = false;
        _chosen = hexGrid[HexGrid.Standing];
        UpdateRecordVal();
    }

    // A way over several tiles.

    public void OnPlan(bool isOn)
    {
        if (_isBusy)
        {
            // isOn is the value the toggle has just taken, so its opposite puts it back while a
            // request is under way.
            togglePlan.SetQuietly(!isOn);
            return;
        }
        // Steps over finished tiles are told before a plan begins; a plan that isn't sent is forgotten.
        if (isOn) Mosaic.SaveMovement();
        else Mosaic.ListMovePoint.Clear();
        Choose(hexGrid[HexGrid.Standing]);
    }

    /// <summary>
    /// Places without a tile drop out in CostOf. With FreeMoves at 1, a way of new tiles costing 2,
    /// 3 and 1 with a finished one among them costs 4: the finished tile is dropped first, then the
    /// 2 is skipped.
    /// </summary>
    private int WayCost() => CostOf(Mosaic.ListMovePoint.Select(place => hexGrid[place]));

    /// <summary>The steps that some tiles take, one after the other. A surprise may carry the crew over the first ones.</summary>
    private static int CostOf(IEnumerable<HexCell?> way) => way.OfType<HexCell>().Where(cell => !cell.IsFinished).Skip(Mosaic.FreeMoves).Sum(cell => cell.Cost);

    private void Plan(HexCell cell)
    {
        // Touching the tile where the crew stands wipes the plan. A tile that is near or already
        // planned goes to AddMovementInfo; any other touch is ignored, without a sound or a new
        // selection.
        if (cell == hexGrid[Mosaic.PlayerInfo!.CurrentPositionInfo]) Mosaic.ListMovePoint.Clear();
        else if (HexGrid.IsNear(cell) || Mosaic.ListMovePoint.Exists(p => p.X == cell.Place.X && p.Y == cell.Place.Y)) Mosaic.AddMovementInfo(cell.Place.X, cell.Place.Y);
        else return;
        PlayUISE(SystemSE.PICK);
        Choose(cell);
    }

    private void Walk()
    {
        if (_isBusy || Mosaic.ListMovePoint.Count == 0 || IsOver()) return;
        // The whole way has to be affordable before any of it is sent. With a price of 5 and 4
        // points left a message appears and the plan stays as it is.
        if (WayCost() > Mosaic.PlayerInfo!.ActionPoint)
        {
            VarnoGameManager.ShowTipDialogByKey("RECORD_MESSAGE_ACTIONLCK");
            return;
        }
        PlayUISE(SystemSE.GO);
        _isBusy = true;
        Mosaic.ChallengeMultiRecordGridReq(_ =>
        {
            if (!Exists(this)) return;
            // The plan is emptied and its mode switched off before Arrive, which redraws price,
            // button and grid from both.
            Mosaic.ListMovePoint.Clear();
            togglePlan.SetQuietly(false);
            Arrive();
            if (Mosaic.ListMultiMoveLog.Count > 0) UI.Open(DeepRecordLogUI.Id, log => log.Setup(RecordGridLogType.MultiMove));
        });
    }

    // What stands around the floor.

    public void OnAsk(bool isOn) => Save.LastRecordMoveChk = isOn;
    public void OnClickRuleBtn() => Mosaic.OpenRuleUI();
    public void OnClickRewardBtn() => Mosaic.OpenRewardUI();
    public void OnClickTeamSetBtn() => Mosaic.OpenDeepRecordTeamSetUI();
    public void OnClickLogBtn() => UI.Open(DeepRecordLogUI.Id, log => log.Setup(RecordGridLogType.Battle));

    protected override void OnRemoved()
    {
        // An unsent plan is dropped before SaveMovement runs, so it isn't saved as steps taken.
        // Outside plan mode the recorded steps are kept for that call.
        if (IsContinuousMovement) Mosaic.ListMovePoint.Clear();
        Mosaic.SaveMovement();
        VarnoPlayerLocalData.Instance.Save();
        base.OnRemoved();
    }
}

/// <summary>What a new tile brought. Where there is a fight, the leader runs at whatever waits there, and one of them stays. It goes by itself, and faster once it is touched.</summary>
public sealed class ChallengeResult : Component
{
    /// <summary>In seconds: how long they run, how long one of them flies, and when all is over.</summary>
    private const float Run = .4f, Flight = .35f, Time = 1.8f;
    /// <summary>
    /// How far each side runs towards the other, how high a beaten opponent is thrown, and how many
    /// times faster it goes once touched. At 5 the whole 1.8 seconds take 0.36.
    /// </summary>
    private const float Reach = 70, Throw = 150, Haste = 5;

    [Bound] private Image imgIcon = null!, shine = null!;
    [Bound] private CommonIconBase leader = null!;
    [Bound] private RectTransform fighter = null!;
    [Bound] private SceneObject words = null!;
    [Bound] private Text title = null!, tip = null!;
    [Bound] private ItemIconWithAmount[] brought = [];

    /// <summary>
    /// Doubles as the sign that an animation is playing: while it is null, OnFrame does nothing.
    /// </summary>
    private Action? _done;
    /// <summary>
    /// The resting places, read once at creation. Pose always starts from them, so its offsets
    /// don't add up from frame to frame.
    /// </summary>
    private Vector2 _own, _foe;
    private float _played, _pace;
    private bool _isFight, _isWon;

    protected override void OnCreated() => (_own, _foe) = (fighter.AnchoredPosition, imgIcon.RectTransform.AnchoredPosition);

    internal void Show(HexCell cell, ChallengeRecordGridRes res, List<GACHA_TABLE> prizes, Action done)
    {
        SceneObject.IsOn = true;
        // Any code but success counts as lost here, which means no prizes, no shine and the words
        // for a defeat.
        _isWon = res.Code == (int)Code.RECORDGRID_CHALLENGE_SUCCESS;
        // Every kind except these two is treated as a fight. The others begin with _played already
        // at Run, so the run-up is skipped and the words stand there at once.
        _isFight = cell.Kind is not (RecordGridLatticeType.Ability or RecordGridLatticeType.Random);
        (_done, _pace, _played) = (done, 1, _isFight ? 0 : Run);
        imgIcon.Sprite = Theme.Picture("icons/" + HexCell.IconOf(cell.Kind));
        if (DeepRecordHelper.Instance.PlayerInfo is { CharacterList: [var hero, ..] }) HexPlayerCell.Draw(leader, hero);
        title.Key = cell.Kind switch
        {
            RecordGridLatticeType.Ability => "RECORD_LEARNT",
            RecordGridLatticeType.Random => "RECORD_SURPRISE",
            _ => _isWon ? "RECORD_WON" : "RECORD_LOST",
        };
        // An ability tile without a row, or a surprise without an event in the reply, falls
        // through to the plain words for won or lost.
        tip.Value = cell.Kind switch
        {
            RecordGridLatticeType.Ability when cell.Row is { } row => DeepRecordHelper.GetAbilityTip(row),
            RecordGridLatticeType.Random when res.PlayerInfo.RandomEventList is [var met, ..] => DeepRecordHelper.GetRandomLatticeMsg(met.ID),
            _ => Texts.GetStr(_isWon ? "RECORD_WON_TIP" : "RECORD_LOST_TIP"),
        };
        brought.ShowPrizes(_isWon ? prizes : []);
        VarnoUIBase.PlayUISE(_isFight ? SystemSE.FIGHT : SystemSE.RESULT);
        // Puts everything in place right away, so that nothing is left from the pose in which the
        // previous result ended.
        Pose();
    }

    protected override void OnFrame()
    {
        if (_done is null) return;
        // Taken before the time moves on, so the sound of the meeting is played in the one frame
        // that crosses Run. Without a fight it is true from the start and that sound is left out.
        bool hadMet = _played >= Run;
        _played += GameTime.RealDelta * _pace;
        if (!hadMet && _played >= Run) VarnoUIBase.PlayUISE(_isWon ? SystemSE.FIGHT_WON : SystemSE.FIGHT_LOST);
        Pose();
        if (_played >= Time) End();
    }

    /// <summary>They meet in the middle, and whoever loses flies off; the leader comes back from there.</summary>
    private void Pose()
    {
        // run goes from 0 to 1 in the first 0.4 seconds, after from 0 to 1 between 0.4 and 0.75;
        // both then stay at 1 until the end.
        float run = Tweens.Curve(Ease.QuadIn, Math.Clamp(_played / Run, 0, 1)), after = Tweens.Curve(Ease.CubicOut, Math.Clamp((_played - Run) / Flight, 0, 1));
        (float won, float lost) = !_isFight ? (0, 0) : _isWon ? (after, 0f) : (0f, after);
        // Grows to Reach at the meeting and shrinks back as after rises. At 0.2 seconds QuadIn
        // gives 0.25, so each side has moved 17.5.
        float ahead = _isFight ? Reach * run * (1 - after) : 0;
        words.IsOn = _played >= Run;
        fighter.AnchoredPosition = _own + new Vector2(ahead, 0);
        fighter.LocalEuler = new(0, 0, 14 * lost);
        imgIcon.RectTransform.AnchoredPosition = _foe + new Vector2(-ahead, won * Throw);
        imgIcon.RectTransform.LocalEuler = new(0, 0, -200 * won);
        imgIcon.Color = imgIcon.Color.Fade(1 - won);
        // Only a win shines: at full strength when they meet, then fading out during the flight.
        shine.Color = shine.Color.Fade(_isWon ? (1 - after) * (_played >= Run ? 1 : 0) : 0);
    }

    public void OnClickSkip() => _pace = Haste;

    private void End()
    {
        VarnoUIBase.PlayUISE(SystemSE.WINDOW_CLOSE);
        SceneObject.IsOn = false;
        // The callback is taken out and the field emptied before it is called, so it runs once,
        // and a new Show started from inside it would keep its own callback.
        Action? done = _done;
        _done = null;
        done?.Invoke();
    }
}
