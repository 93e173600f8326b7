using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Missions;
using Varno.Game.Shop;
using Varno.Game.Stages;
using Varno.Screens.Stages;

namespace Varno.Screens.Events;

/// <summary>The Walking Hill: how much is left of it, who has just been there, and what the player has done to it.</summary>
public sealed class WorldBossEventUI : VarnoUIBase, IWalkingHillScreen
{
    private const int Leaders = 10;

    [Bound] private BossPicture boss = null!;
    [Bound] private SceneObject EventInfoRoot = null!, BossHpBarRoot = null!, BottomPanel = null!, prizeHint = null!;
    [Bound] private Text BossThText = null!, textPlace = null!, BossHpBarText = null!, TextChallengeNum = null!, TextContributionNum = null!, TextScoreNum = null!, TextBonusNum = null!;
    [Bound] private Countdown EventTimeText = null!;
    [Bound] private Gauge BossHpBar = null!;
    [Bound] private Button BtnDeploy = null!;
    [Bound] private RankPanelMini m_rankPanelMini = null!;
    [Bound] private BattleSituation BattleSituationRoot = null!;

    private RetrieveRaidBossInfoRes? tGetResCache;
    private List<STAGE_TABLE> listStages = [];
    private int nRankNum;
    /// <summary>The choice before a battle that this page has opened. Other ways may lead to one, too.</summary>
    private IGoCheckScreen? _check;

    private NetRBPlayerInfo Own => tGetResCache!.RBPlayerInfo!;
    private NetRBBossInfo Hill => tGetResCache!.RBBossInfo!;
    private STAGE_TABLE Stage => Hills.At(listStages, Hill.BossStep);

    public override bool TakesEnter => true;

    /// <summary>A new day has new tries, a new week another hill.</summary>
    protected override void OnEnabled() => this.Hear(EventManager.ID.CHANGE_DAY, Ask);

    private void Ask() => Net.Send(new RetrieveRaidBossInfoReq(), Player.RetrieveRaidBossInfoCB);

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        EventInfoRoot.IsOn = BossHpBarRoot.IsOn = BottomPanel.IsOn = BattleSituationRoot.SceneObject.IsOn = false;
        // Hundredths of a percent.
        TextBonusNum.Value = Texts.GetStr("PERCENT", $"+{Player.GetRaidBossBonus() / 100f:0.0}");
        Ask();
    }

    public void UpdateRetrieveRaidBossInfoRes(RetrieveRaidBossInfoRes res)
    {
        EVENT_TABLE? row = ExtendDataHelper.Instance.EVENT_TABLE_DICT.GetValueOrDefault(res.EventID);
        listStages = row is null ? [] : Hills.Places(row, Data.STAGE_TABLE_DICT.Values);
        if (listStages.Count == 0 || res.RBPlayerInfo is null || res.RBBossInfo is null)
        {
            VarnoGameManager.Instance.ShowMessageAndReturnTitle("SEQUENCE_INVALID");
            return;
        }
        tGetResCache = res;
        EventStageMain.PlaySong(this, row);
        EventInfoRoot.IsOn = BossHpBarRoot.IsOn = BottomPanel.IsOn = true;
        EventClock.Show(EventTimeText, res.EndTime, Ask);
        (TextContributionNum.Value, TextScoreNum.Value) = (Own.Score.Grouped(), EventRewards.Place(0));
        boss.Show(Stage.w_BOSS_INTRO);
        ShowPrizeHint();
        UpdateBossInfo();
        UpdateRBPlayerInfo(Own);
        BattleSituationRoot.Show(res.RBOnTimeRecordList);
        RenewWindows();
        Net.Send(new RetrieveEventRankingReq { EventID = res.EventID, StartRanking = 1, StopRanking = Leaders }, answer => Player.RetrieveRaidBossEventRankingCB(answer.EventRankingList));
        Net.Send(new RetrievePersonnelEventRankingReq { EventID = res.EventID }, answer => Player.RetrieveSelfRaidBossEventRankingInfoCB(answer.EventRanking));
        if (res.RewardEntities?.RewardList is { Count: > 0 } thanks) UI.Open(RewardScreens.Rewards, popup => popup.Setup(thanks, 0));
    }

    public void UpdateRetrieveRaidBossEventRankingRes(List<EventRankingInfo> ranking) => m_rankPanelMini.Setup(ranking, tGetResCache!.EventID);

    public void UpdateSelfEventRankingInfo(EventRankingInfo? own)
    {
        nRankNum = own?.Ranking ?? 0;
        TextScoreNum.Value = EventRewards.Place(nRankNum);
        if (UI.Find(WorldBossRewardUI.Id) is { } prizes) Show(prizes);
    }

    /// <summary>Whatever is open over the page knows of the new day, too.</summary>
    private void RenewWindows()
    {
        if (UI.Find(WorldBossRewardUI.Id) is { } prizes) Show(prizes);
        if (UI.Find(WorldBossRecordUI.Id) is { } records) Show(records);
        if (Exists(_check)) Prepare(_check);
    }

    private void Show(WorldBossRewardUI prizes) => prizes.Setup(tGetResCache!.EventID, Own.Score, Hill.BossStep, Stage, nRankNum);
    private void Show(WorldBossRecordUI records) => records.Setup(tGetResCache!.RBBattleRecordList, Own.Score);

    private void Prepare(IGoCheckScreen check)
    {
        _check = check;
        check.Setup(Stage, StageMode.Normal);
        check.SetOccasion(new(tGetResCache!.StartTime, tGetResCache.EndTime, EventRecords.Ids(Own.UsedCharacterIDList), EventRecords.Ids(Own.UsedWeaponIDList)));
    }

    /// <summary>The tries may have changed.</summary>
    public void UpdateRBPlayerInfo(NetRBPlayerInfo? player)
    {
        if (tGetResCache is null || player is null) return;
        tGetResCache.RBPlayerInfo = player;
        TextChallengeNum.Value = $"{player.BattleCount}/{VarnoConst.DAILY_RAID_COUNT}";
        BtnDeploy.Interactable = player.BattleCount > 0;
    }

    private void UpdateBossInfo()
    {
        StandBefore(Stage.s_BG);
        long all = Hills.Health(Stage, Data.MOB_TABLE_DICT.Values);
        BossHpBar.Amount = all > Hill.TotalHP ? (float)Hill.TotalHP / all : 1;
        BossHpBarText.Value = $"{Hill.TotalHP.Grouped()}/{all.Grouped()}";
        (BossThText.Value, textPlace.Value) = (Texts.GetStr("HILL_STEP", Hill.BossStep), StageTexts.Name(Stage));
    }

    private bool IsOn
    {
        get
        {
            long now = VarnoGameManager.Instance.ServerUnixTimeNowUTC;
            if (now >= tGetResCache!.StartTime && now <= tGetResCache.EndTime) return true;
            VarnoGameManager.Instance.ShowConfirmMsg("EVENT_OUTDATE");
            return false;
        }
    }

    /// <summary>The hill may have gone on while the player looked at it.</summary>
    public void OnGoToGoCheckUI()
    {
        if (tGetResCache is null || Own.BattleCount == 0 || !IsOn) return;
        Net.Send(new CheckRaidBossInfoReq(), res =>
        {
            if (!Exists(this)) return;
            PlayUISE(SystemSE.OK);
            tGetResCache.RBBossInfo = res.RBBossInfo ?? Hill;
            UpdateBossInfo();
            UI.Open(StageScreens.GoCheck, check =>
            {
                Prepare(check);
                StageHelper.Instance.nStageEndGoUI = StageHelper.STAGE_END_GO.WOLRDBOSS;
            });
        });
    }

    public void OnAddChallengeNum()
    {
        if (tGetResCache is not null && IsOn) UI.Open(ShopScreens.Refill, refill => refill.Setup(ChargeType.RaidBossChallenge, 0));
    }

    // Ways on; all of them need to know where the hill stands.

    public void OnClickRules()
    {
        if (tGetResCache is not null) UI.Open(RuleBonusDialog.Id, dialog => dialog.Setup(Stage));
    }

    public void OnClickBattleRecord()
    {
        if (tGetResCache is not null) UI.Open(WorldBossRecordUI.Id, Show);
    }

    public void OnClickReward()
    {
        if (tGetResCache is not null) UI.Open(WorldBossRewardUI.Id, Show, closed: ShowPrizeHint);
    }

    private void ShowPrizeHint()
    {
        if (Exists(this)) prizeHint.IsOn = tGetResCache is { } now && ExtendDataHelper.Instance.EVENT_TABLE_DICT.TryGetValue(now.EventID, out EVENT_TABLE? row) && MissionHelper.Instance.HasPrize(row);
    }
}
