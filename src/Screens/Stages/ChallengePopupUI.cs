using Varno.Game.Events;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Game.Weapons;
using Varno.Screens.Rewards;

namespace Varno.Screens.Stages;

/// <summary>Tells about a stage before it is played: what its stars ask for, what it brings and takes. Whoever has all stars may also sweep it.</summary>
public sealed class ChallengePopupUI : VarnoUIBase, IStageScreen
{
    private const int MostSweeps = 10;
    private const string Endless = "∞";
    /// <summary>So far to the right the window leaves a boss his place at the left.</summary>
    private const float Aside = 260;

    [Bound] private Text textTitle = null!, textAmountExp = null!, textAmountZ = null!, textAmountSP = null!, textCost = null!, textCount = null!, textSecret = null!;
    [Bound] private Text textSweepOnce = null!, textSweepMulti = null!, textBrings = null!;
    [Bound] private Image imgIconStage = null!;
    [Bound] private Text[] textClear = [];
    [Bound] private SceneObject[] imgClear = [];
    [Bound] private RectTransform window = null!, rewardContent = null!;
    [Bound] private ItemIconWithAmount rewardIcon = null!;
    [Bound] private SceneObject countInfo = null!, secretInfo = null!, sweepInfo = null!, bonusInfo = null!;
    [Bound] private BonusInfoTag bonusTag = null!;
    [Bound] private BonusInfoSub bonusSub = null!;
    [Bound] private Toggle scenarioInfo = null!;
    [Bound] private Button btnBossIntro = null!, sweepMany = null!;

    private readonly List<ItemIconWithAmount> listReward = [];
    private STAGE_TABLE stageTable = null!;
    private List<InfoLabel> _bonuses = [];
    private int multiSweepCount;
    private bool _hasSwept;

    /// <summary>Whoever strikes on through what a sweep has brought doesn't sweep again: it would take all his energy.</summary>
    public override bool IsSerious => _hasSwept;

    private static StageHelper Stages => StageHelper.Instance;
    private StageInfo? Known => Net.dicStage.GetValueOrDefault(stageTable.n_ID);
    private int Stars => Known?.netStageInfo?.Star ?? 0;
    private int Secrets => Known?.StageSecretList.Count ?? 0;

    public void Setup(STAGE_TABLE stage)
    {
        stageTable = stage;
        window.AnchoredPosition = new(UI.IsOpen(EventScreens.Boss) ? Aside : 0, 0);
        textTitle.Value = StageTexts.InFull(stage);
        imgIconStage.Load(AssetBundleScriptableObject.Instance.m_iconStageBg, stage.s_ICON, Color.White);
        scenarioInfo.SetQuietly(Save.LastRepeatScenario);
        scenarioInfo.Show(StageHelper.CanRepeatStory(stage) && Known is not null);
        countInfo.IsOn = StageEntry.IsLimited(stage);
        secretInfo.IsOn = stage.n_SECRET > 0;
        sweepInfo.IsOn = Known is not null;
        btnBossIntro.Show(!stage.w_BOSS_INTRO.IsNullString() && UI.Has(StageScreens.BossIntro));
        string[] goals = Stages.GetStageClearMsg(stage);
        for (int i = 0; i < textClear.Length; i++)
        {
            textClear[i].Value = goals[i];
            imgClear[i].IsOn = (Stars & 1 << i) != 0;
        }
        ShowBonuses();
        UpdateAmounts();
    }

    /// <summary>A new day brings new tries, and may end a festival.</summary>
    protected override void OnEnabled() => this.Hear(EventManager.ID.CHANGE_DAY, () =>
    {
        ShowBonuses();
        UpdateAmounts();
    });

    /// <summary>The source of a prize may lead to the same stage, and its tries may have been used there.</summary>
    protected override void OnReturned() => UpdateAmounts();

    /// <summary>What the stage has more of at the moment.</summary>
    private void ShowBonuses()
    {
        _bonuses = bonusSub.SetupInfo(stageTable.n_ID);
        bonusTag.infoSub = bonusSub;
        bonusTag.ClearContent();
        bonusTag.Setup(_bonuses);
        bonusInfo.IsOn = _bonuses.Count > 0;
        if (bonusInfo.IsOn) bonusTag.StartRolling();
    }

    public void OnClickBonus() => bonusTag.OnTagClick();

    /// <summary>What there is more of stands out.</summary>
    private void ShowAmount(Text text, int amount, BonusType type)
    {
        int raised = InfoLabel.Raised(amount, type, _bonuses);
        (text.Value, text.Color) = ($"+{raised.Grouped()}", Theme.Color(raised > amount ? "celadon" : "ink"));
    }

    /// <summary>What another clear brings and takes; a sweep or a refill changes it.</summary>
    private void UpdateAmounts()
    {
        if (!Exists(this)) return;
        bool cleared = Known is not null;
        (int exp, int money, int rewards) = cleared ? (stageTable.n_GET_EXP, stageTable.n_GET_MONEY, stageTable.n_GET_REWARD)
            : (stageTable.n_FIRST_EXP, stageTable.n_FIRST_MONEY, stageTable.n_FIRST_REWARD);
        ShowAmount(textAmountExp, exp, BonusType.BONUS_EXP);
        ShowAmount(textAmountZ, money, BonusType.BONUS_GOLD);
        ShowAmount(textAmountSP, stageTable.n_PROF, BonusType.BONUS_PROF);
        textCost.Value = $"{StageHelper.Instance.Cost(stageTable)}";
        bool isLimited = StageEntry.IsLimited(stageTable);
        int left = isLimited ? Math.Max(0, stageTable.n_PLAY_COUNT - (Known?.netStageInfo?.ClearCount ?? 0)) : MostSweeps;
        textCount.Value = isLimited ? $"{left}/{stageTable.n_PLAY_COUNT}" : Endless;
        textSecret.Value = $"{Secrets}/{stageTable.n_SECRET}";
        multiSweepCount = Math.Min(left, MostSweeps);
        textSweepOnce.Value = Texts.GetStr("STAGE_SWEEP", 1);
        textSweepMulti.Value = Texts.GetStr("STAGE_SWEEP", multiSweepCount);
        // Without tries the other button sells some.
        sweepMany.Show(multiSweepCount > 1);
        textBrings.Key = StageTexts.Brings(stageTable, !cleared);
        ShowRewards(rewards);
    }

    public void OnClickSecretBtn() => VarnoGameManager.ShowTipDialog(Texts.GetStr("SECRET_ELEMENT_TIP", Secrets, stageTable.n_SECRET), SystemSE.WINDOW_OPEN3, SystemSE.WINDOW_CLOSE);

    public void OnClickBossIntroBtn() => UI.Open(StageScreens.BossIntro, intro => intro.Setup(stageTable.n_ID));

    private void ShowRewards(int group)
    {
        foreach (ItemIconWithAmount old in listReward) Remove(old.SceneObject);
        listReward.Clear();
        foreach (GACHA_TABLE prize in ExtendDataHelper.Instance.GetListGachaByGroup(group))
        {
            ItemIconWithAmount icon = rewardIcon.SceneObject.Copy(rewardContent).Get<ItemIconWithAmount>()!;
            icon.SceneObject.IsOn = true;
            icon.ShowPrize(prize);
            listReward.Add(icon);
        }
    }

    public void OnClickRepeatScenario(bool on)
    {
        PlayUISE(SystemSE.SELECT);
        Save.LastRepeatScenario = on;
        VarnoPlayerLocalData.Instance.Save();
    }

    public void OnClickGoCheck()
    {
        if (!IsAllowed(1)) return;
        Stages.nLastStageRuleID = Stages.nLastStageRuleID_Status = 0;
        if (stageTable.n_STAGE_RULE > 0 && Tables.GetStageRuleUI(stageTable.n_STAGE_RULE, out STAGE_RULE_TABLE? rule))
        {
            UI.Open(CommonUI.Id, box => box.SetupYesNoByKey("COMMON_TIP", rule.s_TIP, "STAGE_GO", "COMMON_CANCEL", () => GoByRule(rule), null));
            return;
        }
        PlayUISE(SystemSE.OK);
        UI.Open(StageScreens.GoCheck, check =>
        {
            check.Setup(stageTable, StageMode.Normal);
            SetStageEndGoUI();
        });
    }

    /// <summary>A rule that chooses hero and weapons leaves nothing to check.</summary>
    private void GoByRule(STAGE_RULE_TABLE rule)
    {
        PlayUISE(SystemSE.GO);
        Stages.nLastStageID = stageTable.n_ID;
        SetStageEndGoUI();
        Net.StageStartReq(stageTable.n_ID, stageTable.s_STAGE, Stages.GetStageCrc(stageTable.n_ID), key =>
        {
            // Whoever isn't let in goes elsewhere with his own hero.
            Stages.nLastStageRuleID = Stages.nLastStageRuleID_Status = rule.n_ID;
            StageDoor.Enter(stageTable, key);
        });
    }

    private bool IsAllowed(int count)
    {
        if (Stages.IsStageConditionOK(stageTable, out StageHelper.StageJoinCondition why, count)) return true;
        Stages.DisplayConditionInfo(stageTable, why, UpdateAmounts);
        return false;
    }

    /// <summary>Where the player comes back to.</summary>
    private void SetStageEndGoUI()
    {
        if (stageTable.n_TYPE == (int)StageType.BossChallenge) Stages.nStageEndGoUI = StageHelper.STAGE_END_GO.BOSSCHALLENGE;
        if (stageTable.n_TYPE == (int)StageType.Scenario) Stages.nStageEndGoUI = StageHelper.STAGE_END_GO.STORYSTAGESELECT;
    }

    public void OnClickSweep(int count)
    {
        if (EquipHelper.Instance.ShowEquipmentLimitReachedDialog() || VarnoBattleServerManager.Instance.CheckCardCountMax()) return;
        if (!Stages.HasAllStars(stageTable))
        {
            VarnoGameManager.ShowTipDialogByKey("RESTRICT_SWEEP_STAR");
            return;
        }
        count = SweepCount(Math.Min(count, multiSweepCount), Player.GetStamina(), StageHelper.Instance.Cost(stageTable));
        if (!IsAllowed(Math.Max(1, count))) return;
        PlayUISE(SystemSE.AGREE);
        _hasSwept = true;
        VarnoGameManager.Instance.StageSweepReq(stageTable.n_ID, count, rewards =>
        {
            UpdateAmounts();
            if (rewards.RewardList.Count == 0) VarnoGameManager.Instance.DisplayLvPerform(null);
            else RewardScreens.ShowWithLevel(rewards.RewardList);
        });
    }

    /// <summary>As many as the energy allows; who hasn't enough for one hears of it.</summary>
    public static int SweepCount(int wanted, int energy, int cost) => cost > 0 && energy >= cost && energy < (long)wanted * cost ? energy / cost : wanted;
}
