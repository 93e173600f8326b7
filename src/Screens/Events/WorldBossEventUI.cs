using Varno.Game.Events;
using Varno.Game.Shop;
using Varno.Game.Stages;
using Varno.Screens.Rewards;
using Varno.Screens.Stages;

namespace Varno.Screens.Events;

/// <summary>The Walking Hill: how much is left of it, who has just been there, and what the player has done to it.</summary>
public sealed class WorldBossEventUI() : BattleEventUI<WorldBossRewardUI, WorldBossRecordUI>(WorldBossRewardUI.Id, WorldBossRecordUI.Id), IWalkingHillScreen
{
    [Bound] private BossPicture boss = null!;
    [Bound] private SceneObject EventInfoRoot = null!, BossHpBarRoot = null!, BottomPanel = null!;
    [Bound] private Text BossThText = null!, textPlace = null!, BossHpBarText = null!, TextChallengeNum = null!, TextContributionNum = null!, TextBonusNum = null!;
    [Bound] private Gauge BossHpBar = null!;
    [Bound] private Button BtnDeploy = null!, AddBtn = null!;
    [Bound] private BattleSituation BattleSituationRoot = null!;

    private RetrieveRaidBossInfoRes? tGetResCache;
    private List<STAGE_TABLE> listStages = [];

    private NetRBPlayerInfo Own => tGetResCache!.RBPlayerInfo!;
    private NetRBBossInfo Hill => tGetResCache!.RBBossInfo!;
    protected override STAGE_TABLE Stage => Hills.At(listStages, Hill.BossStep);
    protected override (List<string> Heroes, List<string> Weapons) Used => (Own.UsedCharacterIDList, Own.UsedWeaponIDList);

    protected override void Ask() => Net.Send(new RetrieveRaidBossInfoReq(), answer =>
    {
        if (Exists(this)) Show(answer);
    });

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        EventInfoRoot.IsOn = BossHpBarRoot.IsOn = BottomPanel.IsOn = BattleSituationRoot.SceneObject.IsOn = false;
        // Hundredths of a percent.
        TextBonusNum.Value = Texts.GetStr("PERCENT", $"+{Player.GetRaidBossBonus() / 100f:0.0}");
        Ask();
    }

    private void Show(RetrieveRaidBossInfoRes res)
    {
        EVENT_TABLE? row = ExtendDataHelper.Instance.EVENT_TABLE_DICT.GetValueOrDefault(res.EventID);
        listStages = row is null ? [] : Hills.Places(row, Data.STAGE_TABLE_DICT.Values);
        if (listStages.Count == 0 || res.RBPlayerInfo is null || res.RBBossInfo is null)
        {
            VarnoGameManager.Instance.ShowMessageAndReturnTitle("SEQUENCE_INVALID");
            return;
        }
        tGetResCache = res;
        EventInfoRoot.IsOn = BossHpBarRoot.IsOn = BottomPanel.IsOn = true;
        TextContributionNum.Value = Own.Score.Grouped();
        UpdateBossInfo();
        BattleSituationRoot.Show(res.RBOnTimeRecordList);
        Follow(row!, res.StartTime, res.EndTime);
        UpdateRBPlayerInfo(Own);
        if (res.RewardEntities?.RewardList is { Count: > 0 } thanks) RewardPopupUI.ThankHelper(thanks);
    }

    protected override void Show(WorldBossRewardUI window) => window.Setup(EventId, Own.Score, Hill.BossStep, Stage, Place);
    protected override void Show(WorldBossRecordUI window) => window.Setup(tGetResCache!.RBBattleRecordList, Own.Score);

    public bool CanUseMoreTries => tGetResCache is null || Own.BattleCount < Occasion.FightsLeft;

    /// <summary>The tries may have changed.</summary>
    public void UpdateRBPlayerInfo(NetRBPlayerInfo? player)
    {
        if (tGetResCache is null || player is null) return;
        tGetResCache.RBPlayerInfo = player;
        TextChallengeNum.Value = $"{player.BattleCount}/{VarnoConst.DAILY_RAID_COUNT}";
        bool isOpen = Player.GetLV() >= Stage.n_RANK;
        BtnDeploy.SceneObject.GetBelow<Text>()!.Value = isOpen ? Texts.GetStr("STAGE_PREPARE") : Texts.GetStr("RESTRICT_PLAYER_RANK", Stage.n_RANK);
        AddBtn.Interactable = isOpen;
        BtnDeploy.Interactable = isOpen && player.BattleCount > 0 && IsOn;
    }

    private void UpdateBossInfo()
    {
        StandBefore(Stage.s_BG);
        boss.Show(Stage.w_BOSS_INTRO);
        long all = Hills.Health(Stage, Data.MOB_TABLE_DICT.Values);
        BossHpBar.Amount = all > Hill.TotalHP ? (float)Hill.TotalHP / all : 1;
        BossHpBarText.Value = $"{Hill.TotalHP.Grouped()}/{all.Grouped()}";
        (BossThText.Value, textPlace.Value) = (Texts.GetStr("HILL_STEP", Hill.BossStep), StageTexts.Name(Stage));
    }

    /// <summary>Others may have driven it back while the player got ready. He has asked for nothing, and presses on.</summary>
    protected override void OnReturned()
    {
        if (tGetResCache is not null && IsOn) LookAtHill(UIManager.Instance.HearAgain);
    }

    /// <summary>The hill may have gone on while the player looked at it.</summary>
    public void OnGoToGoCheckUI()
    {
        if (tGetResCache is not null && Own.BattleCount > 0 && CheckTime()) LookAtHill(() => GoToGoCheck(StageHelper.STAGE_END_GO.WOLRDBOSS));
    }

    private void LookAtHill(Action seen) => Net.Send(new CheckRaidBossInfoReq(), res =>
    {
        if (!Exists(this)) return;
        tGetResCache!.RBBossInfo = res.RBBossInfo ?? Hill;
        UpdateBossInfo();
        seen();
    });

    public void OnAddChallengeNum()
    {
        if (tGetResCache is not null && CheckTime()) UI.Open(ShopScreens.Refill, refill => refill.Setup(ChargeType.RaidBossChallenge, 0));
    }
}
