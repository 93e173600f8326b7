using Varno.Game.Events;
using Varno.Screens.Heroes;
using Varno.Screens.Rewards;

namespace Varno.Screens.Recruiting;

/// <summary>The potter's wheel: eight prizes, one of which it stops at, and a gauge that brings the main one for certain.</summary>
public sealed class PrizeTopUI : VarnoUIBase
{
    private const int PRIZE_TYPE = 2, Song = 31, MainPrize = 0, SecondPrize = 1;
    private const int Hello = 8, GaugeIsFull = 9, GreatPrize = 16, OtherPrize = 25;
    /// <summary>Tiri's motions.</summary>
    private const int Talks = 1, Cheers = 2, Nods = 4;

    [Bound] private RectTransform[] rectPieces = [];
    [Bound] private ItemIconWithAmount[] prizeIcons = [];
    [Bound] private ItemIconWithAmount mainPrize = null!;
    [Bound] private SceneObject effect_1get = null!, effect_2get = null!, stopBtn = null!;
    [Bound] private Image iconCost = null!;
    [Bound] private Text textCost = null!, textProgress = null!, textDate = null!;
    [Bound] private Gauge imgProgress = null!;
    [Bound] private RectTransform rectLayoutParent = null!;
    [Bound] private StandTalk tiri = null!;
    [Bound] private GachaBtnUnit gachaBtnUnit = null!, gachaBtnUnitGo = null!;
    [Bound] private PrizeAnimController prizeAnimController = null!;

    private readonly float[] pieceRotation = [-360, -45, -90, -135, -180, -225, -270, -315];
    private List<GACHA_TABLE> listGachaReward = [];
    private GACHALIST_TABLE _row = new();
    private GachaRes? gachaRes;
    private int guaranteeValueNow, rewardIdx;
    private bool isPlaying;
    private string _said = "";

    protected override string Speaker => AudioManager.NAVI_MENU;

    protected override void OnCreated()
    {
        base.OnCreated();
        for (int i = 0; i < pieceRotation.Length; i++)
        {
            int other = LooseRandom.Range(0, pieceRotation.Length);
            (pieceRotation[i], pieceRotation[other]) = (pieceRotation[other], pieceRotation[i]);
        }
        for (int i = 0; i < rectPieces.Length; i++) rectPieces[i].LocalEuler = new(0, 0, -pieceRotation[i]);
    }

    /// <summary>The goods stay upright, however the wheel stands. Nobody is asked to stop it before he can.</summary>
    protected override void OnLateFrame()
    {
        stopBtn.IsOn = prizeAnimController.CanSkip;
        for (int i = 0; i < prizeIcons.Length; i++) prizeIcons[i].Transform.LocalEuler = new(0, 0, pieceRotation[i] - prizeAnimController.Transform.LocalEuler.Z);
    }

    protected override void OnEnabled()
    {
        this.Hear<GachaRes>(EventManager.ID.GACHA_PRIZE_START, PrizeStart);
        this.Hear(EventManager.ID.UPDATE_PLAYER_BOX, UpdateLuckyChip);
    }

    public override void Setup()
    {
        PlayOwnMusic("BGM01", Song);
        tiri.ShowTiri();
        Talk();
        GACHALIST_TABLE[] open = [.. ExtendDataHelper.Instance.GetGachaListTableByOpening(VarnoGameManager.Instance.ServerUnixTimeNowUTC, PRIZE_TYPE).OrderBy(row => row.n_SORT).ThenBy(row => row.n_ID)];
        if (open.Length == 0) return;
        _row = open[0];
        iconCost.ShowItem(_row.n_COIN_ID);
        textDate.Value = Tables.IsNullOrEmpty(_row.s_BEGIN_TIME) ? "" : VarnoGameUtility.DisplayDatePeriod(_row.s_BEGIN_TIME, _row.s_END_TIME, VarnoGameUtility.PeriodFormat.ROTATE);
        UpdateLuckyChip();
        listGachaReward = ExtendDataHelper.Instance.GetListGachaByGroup(_row.n_GACHAID_1);
        for (int i = 0; i < prizeIcons.Length && i < listGachaReward.Count; i++) prizeIcons[i].ShowReward(listGachaReward[i].Reward());
        if (listGachaReward.Count > 0) mainPrize.ShowReward(listGachaReward[MainPrize].Reward());
        foreach (GACHALIST_TABLE row in open)
        {
            GachaBtnUnit button = (row == open[^1] ? gachaBtnUnitGo : gachaBtnUnit).SceneObject.Copy(rectLayoutParent).Get<GachaBtnUnit>()!;
            button.SceneObject.IsOn = true;
            button.Setup(row);
            // Arrows begin there, not among the prizes.
            LedTo ??= button.SceneObject.GetBelow<Button>();
        }
        Net.Send(new RetrieveGachaRecordReq(), _ =>
        {
            if (!Exists(this)) return;
            guaranteeValueNow = Net.dicGachaGuaranteeRecord.GetValueOrDefault(_row.n_GROUP);
            SetGuaranteeProgress();
            Talk();
            PlayLine(IsFull ? GaugeIsFull : Hello);
        });
    }

    private bool IsFull => _row.n_LUCKY > 0 && guaranteeValueNow >= _row.n_LUCKY;
    private void Talk() => Say(IsFull ? "WHEEL_TALK_FULL" : "ROULETTE_TALK_DEFAULT", Talks);

    /// <summary>She says nothing twice in a row.</summary>
    private void Say(string words, int mood)
    {
        if (words == _said) return;
        _said = words;
        tiri.Say(Texts.GetStr(words), mood);
    }

    private void UpdateLuckyChip() => textCost.Value = Player.GetItemValue(_row.n_COIN_ID).Grouped();

    private void SetGuaranteeProgress()
    {
        int full = Math.Max(1, _row.n_LUCKY);
        (textProgress.Value, imgProgress.Amount) = ($"{guaranteeValueNow}/{full}", Math.Clamp((float)guaranteeValueNow / full, 0, 1));
    }

    /// <summary>The server has drawn already; the wheel only shows what. Of several prizes it stops at the best.</summary>
    private void PrizeStart(GachaRes answer)
    {
        SetPlaying(true);
        gachaRes = answer;
        UpdateLuckyChip();
        guaranteeValueNow = answer.GachaGuaranteeRecord?.Value ?? guaranteeValueNow;
        List<int> won = [.. answer.RewardEntities?.RewardList.Select(r => r.GachaID) ?? []];
        int slot = won.Contains(_row.n_LUCKY_GACHA) ? MainPrize : listGachaReward.FindIndex(prize => won.Count > 0 && prize.n_ID == won.Min());
        if (slot >= 0) rewardIdx = slot;
        prizeAnimController.StartAnim(pieceRotation[rewardIdx]);
    }

    private void SetPlaying(bool on)
    {
        (isPlaying, rectLayoutParent.SceneObject.IsOn) = (on, !on);
    }

    public void OnClickStopPrizeRotate()
    {
        if (!prizeAnimController.CanSkip) return;
        PlayUISE(SystemSE.OK);
        prizeAnimController.StopAnim(() => StartRoutine(Win()));
    }

    private IEnumerator<Wait?> Win()
    {
        PlayUISE((SystemSE)81);
        if (rewardIdx <= SecondPrize)
        {
            yield return Wait.Seconds(0.3f);
            (rewardIdx == MainPrize ? effect_1get : effect_2get).IsOn = true;
            PlayUISE(SystemSE.UNLOCK);
            Say("WHEEL_TALK_GREAT", rewardIdx == MainPrize ? Cheers : Nods);
            yield return Wait.Seconds(0.2f);
            PlayLine(GreatPrize);
            yield return Wait.Seconds(0.4f);
        }
        else
        {
            yield return Wait.Seconds(0.25f);
            PlayLine(OtherPrize);
            yield return Wait.Seconds(0.15f);
        }
        UI.Open(RewardScreens.Rewards, popup => popup.Setup(gachaRes?.RewardEntities ?? new(), false), () =>
        {
            Talk();
            if (IsFull) PlayLine(GaugeIsFull);
        });
        effect_1get.IsOn = effect_2get.IsOn = false;
        SetGuaranteeProgress();
        SetPlaying(false);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_TOPBAR_DATA);
    }

    public void OnClickRuleBtn() => UI.Open(CommonScrollMsgUI.Id, window => window.Setup(Texts.GetStr("COMMON_RULE"), Texts.GetStr("ROULETTE_RULE")));
    public void OnClickRewardInfoBtn() => UI.Open(PrizeRewardUI.Id, window => window.Setup(_row.n_GACHAID_1));

    // While the wheel turns, every way out only stops it.
    public override void OnClickCloseBtn()
    {
        if (IsStill()) base.OnClickCloseBtn();
    }

    public override bool CanBackToHometop() => IsStill() && base.CanBackToHometop();
    public override bool CanBuy() => IsStill();
    public override bool KeepsSecret => isPlaying;
    public override bool IsEscapeVisible() => !isPlaying && base.IsEscapeVisible();
    // Enter stops it, too: arrows would only lead round and round with its prizes.
    public override bool TakesEnter => isPlaying;
    // Whoever strikes on and on on his way here doesn't turn it yet.
    public override bool IsSerious => !isPlaying;
    public override bool TakesArrows => !isPlaying;

    private bool IsStill()
    {
        if (isPlaying) OnClickStopPrizeRotate();
        return !isPlaying;
    }
}

/// <summary>What is on the wheel, and how likely.</summary>
public sealed class PrizeRewardUI : VarnoUIBase
{
    public static readonly ScreenId<PrizeRewardUI> Id = new("UI_PrizeReward");

    [Bound] private ChanceList chances = null!;

    public void Setup(int pool) => chances.Show([pool]);
}
