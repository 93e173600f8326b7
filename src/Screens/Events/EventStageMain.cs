using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Missions;
using Varno.Game.Shop;
using Varno.Game.Stages;
using Varno.Screens.Recruiting;
using Varno.Screens.Rewards;
using Varno.Screens.Stages;

namespace Varno.Screens.Events;

/// <summary>The festivals that are on, and the chores of the day: their stages step by step, what has been collected, and the ways to what that brings.</summary>
public sealed class EventStageMain : VarnoUIBase, IFestivalScreen
{
    private const int MarketSong = 36, Leaders = 10;
    /// <summary>What the golden button's word leaves free at its right, with a price and without.</summary>
    private const float BesideCost = 196, Alone = 44;
    /// <summary>The width of a stage's name beside the choice of an encore, and without one.</summary>
    private const float BesideEncore = 404, Whole = 788;

    [Bound] private RectTransform storageRoot = null!, rewardContent = null!;
    [Bound] private Image picture = null!, iconFound = null!, rank = null!;
    [Bound] private Image[] energyIcons = [];
    [Bound] private Text textClosed = null!, textEvent = null!, m_stageTitle = null!, textStep = null!, textGo = null!, textBrings = null!, m_difficultyDialog = null!, m_limitedEventScore = null!, m_limitedEventRank = null!, textHeld = null!, m_bossRushClearTime = null!, m_bossRushScore = null!, m_bossRushBonus = null!;
    [Bound] private Text m_energyUseCount = null!, m_challengeCount = null!, m_reportEnergyCount = null!, textRecover = null!;
    [Bound] private Countdown m_eventTime = null!, m_limitedEventCountdown = null!;
    [Bound] private Text[] textClear = [];
    [Bound] private SceneObject[] imgClear = [], m_difficultyBarMeter = [], m_difficultyBarLock = [];
    [Bound] private SceneObject timePlate = null!, m_eventReport = null!, rushReport = null!, rushScoreRow = null!, foundRow = null!, heldRow = null!, rankRow = null!, m_energyUseGroup = null!, m_dailyChallengeCountGroup = null!, m_difficultyGroup = null!, m_challengeToggleGroup = null!, cost = null!, rewardHint = null!, storyAgain = null!, encoreLight = null!;
    [Bound] private Button m_difficultyPlus = null!, m_difficultyMinus = null!, m_btnReward = null!, m_btnShop = null!, m_btnTasks = null!, m_btnSweep = null!, btnGo = null!;
    [Bound] private Toggle m_toggleNormal = null!, m_toggleEncore = null!, imgScenarioOn = null!;
    [Bound] private ItemIconWithAmount m_rewardIcon = null!;
    [Bound] private RankPanelMini rankPanel = null!;

    private readonly List<ItemIconWithAmount> m_listReward = [];
    private StorageComponent? _menu;
    private List<StageFamily> _families = [];
    private StageFamily _family = null!;
    private bool _isChallenge, _isChanging;
    private EventRankingInfo? m_eventRankingInfo;

    private static StageHelper Stages => StageHelper.Instance;
    private STAGE_TABLE Stage => _isChallenge ? _family.Challenge! : _family.Steps[_family.Chosen - 1];
    private int Level => Player.GetLV();

    public override bool TakesEnter => true;

    protected override void OnEnabled()
    {
        this.Hear(EventManager.ID.CHARGE_STAMINA, NotifyChargeStamina);
        // A sweep may bring the level for the next step.
        this.Hear(EventManager.ID.PLAYER_LEVEL_UP, () => { if (_family is not null) ShowStage(); });
        this.Hear(EventManager.ID.CHANGE_DAY, Renew);
    }

    /// <summary>A new day may bring other stages, and some festivals begin in the middle of one.</summary>
    private void Renew() => Setup(_family?.Main ?? 0);

    /// <summary>Opens at a family of stages; 0 is the first.</summary>
    public void Setup(int mainId)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        for (int i = storageRoot.ChildCount - 1; i >= 0; i--) Remove(storageRoot.Child(i).SceneObject);
        _families = StageFamily.All();
        CancelCalls(nameof(Renew));
        if (StageFamily.UntilNext is > 0 and var left) CallLater(nameof(Renew), left + 1);
        if (_families.Count == 0) return;
        RemoveExpiredTimedEventDifficultyData();
        List<StorageInfo> entries = [.. _families.Select(f => new StorageInfo(f.Event?.w_NAME ?? $"EVENT_TAB_{f.Main}", ClickCb: _ => Turn(f), isNewChecker: _ => MissionHelper.Instance.HasPrize(f.Event)) { Icon = f.Icon })];
        // Who comes for nothing special sees first what he can play.
        int shown = _families.FindIndex(f => f.Main == mainId);
        if (shown < 0) shown = _families.FindIndex(f => f.IsOn && f.Steps[0].n_RANK <= Player.GetLV());
        StorageGenerator.Load("StorageComp00", entries, Math.Max(0, shown), 0, storageRoot, menu => _menu = ((SceneObject)menu!).GetBelow<StorageComponent>());
    }

    protected override void OnReturned()
    {
        if (_family is null) return;
        UpdateReport();
        ShowStage();
    }

    /// <summary>What the player has chosen in festivals that are gone is forgotten.</summary>
    private void RemoveExpiredTimedEventDifficultyData()
    {
        foreach (int main in Save.DicEventStageDifficulties.Keys.Where(main => !_families.Exists(f => f.Main == main)).ToArray()) Save.DicEventStageDifficulties.Remove(main);
    }

    private void Turn(StageFamily family)
    {
        if (family == _family) return;
        // Whoever comes back from an encore finds it open while he has tries left.
        bool isBack = _family is null && family.Challenge is { } encore && encore.n_ID == Stages.nLastStageID && (!Net.dicStage.ContainsKey(encore.n_ID) || Stages.GetAvailableChallengeCount(encore) > 0);
        (_family, _isChallenge, _isChanging) = (family, isBack, true);
        EVENT_TABLE? festival = family.Event;
        textEvent.Key = festival?.w_NAME ?? $"EVENT_TAB_{family.Main}";
        bool isAlways = festival is null || VarnoGameUtility.IsResidentEvent(festival.s_BEGIN_TIME, festival.s_END_TIME);
        m_eventTime.Stop();
        timePlate.IsOn = !isAlways && family.IsOn;
        if (timePlate.IsOn) m_eventTime.Begin(Tables.ServerDateToUTC(festival!.s_END_TIME), () =>
        {
            timePlate.IsOn = false;
            ShowStage();
        });
        m_btnShop.Show(festival is { n_SHOP: > 0 });
        m_btnTasks.Show(festival is { n_MISSION: > 0 });
        m_challengeToggleGroup.IsOn = family.Challenge is not null;
        m_stageTitle.RectTransform.OffsetMax = m_stageTitle.RectTransform.OffsetMax with { X = m_stageTitle.RectTransform.OffsetMin.X + (family.Challenge is null ? Whole : BesideEncore) };
        m_difficultyGroup.IsOn = family.Steps.Count > 1;
        (isBack ? m_toggleEncore : m_toggleNormal).IsOn = true;
        _isChanging = false;
        PlaySong(this, festival);
        rankPanel.SceneObject.IsOn = false;
        UpdateReport();
        ShowStage();
    }

    /// <summary>A festival may bring its own music.</summary>
    internal static void PlaySong(VarnoUIBase page, EVENT_TABLE? festival)
    {
        // The rows that the server tells have none; it stands in the client's own.
        if (festival is not null && Data.EVENT_TABLE_DICT.TryGetValue(festival.n_ID, out EVENT_TABLE? own) && own.s_BGM.Split(',') is [var sheet, var cue]) page.PlayOwnMusic(sheet, cue);
        else page.PlayOwnMusic(AudioManager.BGM01, MarketSong);
    }

    private void ShowStage()
    {
        STAGE_TABLE stage = Stage;
        StandBefore(stage.s_BG);
        picture.Load(AssetBundleScriptableObject.Instance.m_iconStageBg, stage.s_ICON, Color.White);
        m_stageTitle.Value = StageTexts.Name(stage);
        encoreLight.IsOn = _isChallenge;
        int stars = Net.dicStage.GetValueOrDefault(stage.n_ID)?.netStageInfo?.Star ?? 0;
        string[] goals = Stages.GetStageClearMsg(stage);
        for (int i = 0; i < textClear.Length; i++) (textClear[i].Value, imgClear[i].IsOn) = (goals[i], (stars & 1 << i) != 0);
        rank.Show(Stages.IsCleared(stage));
        rank.LoadCommon(StageTexts.RankPicture(StageHelper.RankOf(stage, stars)), Color.White);
        imgScenarioOn.SetQuietly(Save.LastRepeatScenario);
        storyAgain.IsOn = StageHelper.CanRepeatStory(stage) && Net.dicStage.ContainsKey(stage.n_ID);
        m_btnReward.Show(IsRewardAvailable());
        m_btnSweep.Show(!_isChallenge && !_family.IsRush && _family.IsOn && Net.dicStage.ContainsKey(stage.n_ID));
        cost.IsOn = StageHelper.Instance.Cost(stage) > 0;
        m_energyUseCount.Value = $"{StageHelper.Instance.Cost(stage)}";
        textGo.RectTransform.OffsetMax = textGo.RectTransform.OffsetMax with { X = cost.IsOn ? -BesideCost : -Alone };
        textClosed.Value = WhyClosed(stage);
        btnGo.Interactable = textClosed.Value.Length == 0;
        RefreshDifficultyMeter();
        UpdateEnergyValue();
        DisplayRewardList();
    }

    private string WhyClosed(STAGE_TABLE stage)
    {
        if (!_family.IsOn) return Texts.GetStr("EVENT_OUTDATE");
        if (Level < stage.n_RANK) return Texts.GetStr("RESTRICT_PLAYER_RANK", stage.n_RANK);
        // Steps may share a name.
        int first = _family.Steps.FindIndex(step => step.n_ID == StageEntry.Required(stage));
        return first < 0 || Stages.IsUnlocked(stage) ? Stages.Needs(stage) : Texts.GetStr("EVENT_STEP_CLOSED", first + 1);
    }

    // The steps.

    private void RefreshDifficultyMeter()
    {
        int now = _family.Chosen, all = _family.Steps.Count;
        textStep.Value = _isChallenge ? Texts.GetStr("SPEEDRUN_CHALLENGE") : Texts.GetStr("EVENT_STEP", now, all);
        // An encore has no steps.
        for (int i = 0; i < m_difficultyBarMeter.Length; i++) (m_difficultyBarMeter[i].IsOn, m_difficultyBarLock[i].IsOn) = (i < now, i < all && !_isChallenge);
        m_difficultyMinus.Show(!_isChallenge);
        m_difficultyPlus.Show(!_isChallenge);
        (m_difficultyMinus.Interactable, m_difficultyPlus.Interactable) = (now > 1, now < all);
        STAGE_TABLE? next = _isChallenge || !_family.IsOn ? null : _family.Steps.ElementAtOrDefault(now);
        bool isReady = next is { n_RANK: > 0, n_CP: > 0 } && Stages.IsUnlocked(next) && Level >= next.n_RANK && Player.GetBattlePower() >= next.n_CP;
        m_difficultyDialog.Value = isReady ? Texts.GetStr("RECOMMEND_NEW_DIFFICULTY") : "";
    }

    public void OnClickDifficultyPlus()
    {
        if (_family.Steps.ElementAtOrDefault(_family.Chosen) is not { } next) return;
        if (Level < next.n_RANK) VarnoGameManager.ShowTipDialog(Texts.GetStr("RESTRICT_PLAYER_RANK", next.n_RANK));
        else Step(1);
    }

    public void OnClickDifficultyMinus()
    {
        if (_family.Chosen > 1) Step(-1);
    }

    private void Step(int by)
    {
        PlayUISE(SystemSE.SELECT);
        _family.Chosen += by;
        ShowStage();
    }

    public void OnClickChallenge(bool isChallenge)
    {
        if (_isChanging || isChallenge == _isChallenge) return;
        PlayUISE(SystemSE.CURSOR);
        _isChallenge = isChallenge;
        ShowStage();
    }

    // Energy and tries.

    private void NotifyChargeStamina()
    {
        if (_family is null) return;
        UpdateEnergyValue();
        UpdateReport();
    }

    /// <summary>Festivals take their own energy, everything else a number of tries.</summary>
    private void UpdateEnergyValue()
    {
        STAGE_TABLE stage = Stage;
        bool isLimited = StageEntry.IsLimited(stage), isFestival = StageEntry.IsFestival(stage);
        m_dailyChallengeCountGroup.IsOn = isLimited && btnGo.Interactable;
        m_challengeCount.Value = isLimited ? $"{(Net.dicStage.ContainsKey(stage.n_ID) || !isFestival ? Stages.GetAvailableChallengeCount(stage) : stage.n_PLAY_COUNT)}/{stage.n_PLAY_COUNT}" : "";
        // An encore takes none.
        m_energyUseGroup.IsOn = isFestival && !_isChallenge;
        foreach (Image icon in energyIcons) icon.ShowItem(isFestival ? VarnoConst.ITEMID_EVENTAP : VarnoConst.ITEMID_AP);
        if (!isFestival) return;
        int energy = Player.GetEventStamina();
        m_reportEnergyCount.Value = $"{energy}/{VarnoConst.EP_MAX}";
        m_reportEnergyCount.Color = Theme.Color(energy > VarnoConst.EP_MAX ? "mint" : "porcelain");
        bool isFull = energy >= VarnoConst.EP_MAX;
        textRecover.Show(!isFull);
        m_limitedEventCountdown.Show(!isFull);
        if (isFull) m_limitedEventCountdown.Stop();
        else m_limitedEventCountdown.Begin(Player.NextEventStamina(), UpdateEnergyValue);
    }

    public void OnClickAddEventEP()
    {
        if (_family.IsOn) UI.Open(ShopScreens.Refill, refill => refill.Setup(ChargeType.EventActionPoint, 0), closed: NotifyChargeStamina);
        else VarnoGameManager.ShowTipDialogByKey("CANNOT_BUY_EVENT_STAMINA");
    }

    // What has been collected.

    private void UpdateReport()
    {
        if (!Exists(this) || _family.Event is not { } festival)
        {
            m_eventReport.IsOn = false;
            return;
        }
        m_eventReport.IsOn = true;
        rushReport.IsOn = _family.IsRush;
        if (_family.IsRush) ShowRush(festival);
        int coin = _family.Coin;
        foundRow.IsOn = festival.n_COUNTER > 0;
        m_limitedEventScore.Value = MissionHelper.Instance.GetMissionCounter(festival.n_COUNTER).Grouped();
        heldRow.IsOn = coin > 0;
        if (coin > 0) iconFound.ShowItem(coin);
        textHeld.Value = Player.GetItemValue(coin).Grouped();
        rankRow.IsOn = festival.n_RANKING > 0;
        m_limitedEventRank.Key = "NOT_FINISHED";
        rewardHint.IsOn = MissionHelper.Instance.HasPrize(festival);
        _menu?.UpdateHint();
        m_eventRankingInfo = null;
        if (festival.n_RANKING <= 0) return;
        Net.Send(new RetrievePersonnelEventRankingReq { EventID = festival.n_ID }, answer =>
        {
            if (!Exists(this) || _family.Event != festival) return;
            m_eventRankingInfo = answer.EventRanking;
            if (answer.EventRanking is { Ranking: > 0 } own) m_limitedEventRank.Value = own.Ranking.Grouped();
        });
        Net.Send(new RetrieveEventRankingReq { EventID = festival.n_ID, StartRanking = 1, StopRanking = Leaders }, answer =>
        {
            if (!Exists(this) || _family.Event != festival) return;
            rankPanel.SceneObject.IsOn = true;
            rankPanel.Setup(answer.EventRankingList, festival.n_ID);
        });
    }

    /// <summary>The best win, and how many points it has brought.</summary>
    private void ShowRush(EVENT_TABLE rush)
    {
        rushScoreRow.IsOn = rush.n_POINT != 0;
        NetBREventInfo? best = Net.dicBossRushInfo.GetValueOrDefault(rush.n_ID)?.netBRInfo;
        (m_bossRushClearTime.Value, m_bossRushScore.Value) = best is null ? (Texts.GetStr("NOT_FINISHED"), "0") : (best.ClearTime.Clocked(), best.Score.Grouped());
        m_bossRushBonus.Value = Texts.GetStr("PERCENT", $"+{(best?.TotalBonus ?? 0) * VarnoConst.BOSSRUSH_BOOST}");
    }

    /// <summary>What the next clear brings: the first one has prizes of its own.</summary>
    private void DisplayRewardList()
    {
        foreach (ItemIconWithAmount old in m_listReward) Remove(old.SceneObject);
        m_listReward.Clear();
        bool isFirst = !Net.dicStage.ContainsKey(Stage.n_ID);
        textBrings.Key = StageTexts.Brings(Stage, isFirst);
        foreach (GACHA_TABLE prize in ExtendDataHelper.Instance.GetListGachaByGroup(isFirst ? Stage.n_FIRST_REWARD : Stage.n_GET_REWARD)) AddIcon().ShowPrize(prize);
        AddSum(VarnoConst.ITEMID_MONEY, isFirst ? Stage.n_FIRST_MONEY : Stage.n_GET_MONEY, BonusType.BONUS_GOLD);
        AddSum(VarnoConst.ITEMID_PLAYER_EXP, isFirst ? Stage.n_FIRST_EXP : Stage.n_GET_EXP, BonusType.BONUS_EXP);
    }

    private void AddSum(int id, int amount, BonusType more)
    {
        amount = InfoLabel.Raised(amount, more, InfoLabel.Of(Stage.n_ID));
        if (amount > 0) AddIcon().ShowReward(new() { RewardType = (sbyte)RewardType.Item, RewardID = id, Amount = amount });
    }

    private ItemIconWithAmount AddIcon()
    {
        ItemIconWithAmount icon = m_rewardIcon.SceneObject.Copy(rewardContent).Get<ItemIconWithAmount>()!;
        icon.SceneObject.IsOn = true;
        m_listReward.Add(icon);
        return icon;
    }

    private bool IsRewardAvailable() =>
        _family.Event is { } festival && (festival.n_BOXGACHA != 0 || festival.n_POINT != 0 || festival.n_RANKING != 0 || ExtendDataHelper.Instance.GetFirstGachaTableByGroup(Stage.n_GET_REWARD, out _));

    // Ways on.

    public void OnClickRules()
    {
        if (_family.Event is null) UI.Open(CommonScrollMsgUI.Id, window => window.Setup(Texts.GetStr("COMMON_RULE"), Texts.GetStr($"EVENT_RULE_{_family.Main}")));
        else UI.Open(RuleBonusDialog.Id, dialog => dialog.Setup(Stage));
    }

    /// <summary>Who has won here already.</summary>
    public void OnClickBonus() => UI.Open(RuleBonusDialog.Id, dialog =>
    {
        dialog.Setup(Stage);
        dialog.ForceBonusTab();
    });

    public void OnClickReward() => UI.Open(EventRewardDialog.Id, dialog => dialog.Setup(_family.Event!, Stage, m_eventRankingInfo), closed: UpdateReport);
    public void OnClickShop() => UILinkHelper.LoadUI(_family.Event!.n_SHOP);
    public void OnClickMission() => UILinkHelper.LoadUI(_family.Event!.n_MISSION);

    public void OnClickRepeatScenario(bool on)
    {
        PlayUISE(SystemSE.SELECT);
        Save.LastRepeatScenario = on;
    }

    /// <summary>Says why a stage can't be played now.</summary>
    private bool CheckBeforeStart()
    {
        if (!_family.IsOn)
        {
            VarnoGameManager.ShowTipDialogByKey("EVENT_OUTDATE");
            return false;
        }
        if (Stages.IsStageConditionOK(Stage, out StageHelper.StageJoinCondition why, 1)) return true;
        Stages.DisplayConditionInfo(Stage, why, NotifyChargeStamina);
        return false;
    }

    public void OnClickDeploy()
    {
        if (!CheckBeforeStart()) return;
        Stages.nLastStageRuleID = Stages.nLastStageRuleID_Status = 0;
        STAGE_TABLE stage = Stage;
        if (StageEntry.IsFestival(stage) && StageHelper.Instance.Cost(stage) > 0) UI.Open(EPRatioDialog.Id, dialog => dialog.Setup(stage, null));
        else UI.Open(StageScreens.GoCheck, check =>
        {
            check.Setup(stage, StageMode.Normal);
            (Stages.nStageEndGoUI, Stages.activityEventStageMainID) = (StageHelper.STAGE_END_GO.ACTIVITYEVENT, stage.n_MAIN);
        });
    }

    public void OnClickSweep()
    {
        if (!CheckBeforeStart() || Game.Rooms.VarnoBattleServerManager.Instance.CheckCardCountMax()) return;
        if (!Net.dicStage.ContainsKey(Stage.n_ID)) VarnoGameManager.ShowTipDialogByKey("SWEEP_CORP_RESTRICT");
        // Without a broom there is nothing to choose: the player hears where one is found.
        else if (Player.GetItemValue(VarnoConst.ITEMID_SWEEP) == 0 && Tables.GetItem(VarnoConst.ITEMID_SWEEP, out ITEM_TABLE? broom)) UI.Open(ItemScreens.Sources, sources => sources.Setup(broom, 1));
        else UI.Open(SweepDialog.Id, dialog => dialog.Setup(Stage, NotifyChargeStamina));
    }

    /// <summary>The steps that were chosen are remembered.</summary>
    protected override void OnRemoved()
    {
        VarnoPlayerLocalData.Instance.Save();
        base.OnRemoved();
    }
}
