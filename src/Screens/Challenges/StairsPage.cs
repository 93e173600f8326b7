using Varno.Game.Events;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Screens.Heroes;
using Varno.Screens.Rewards;
using Varno.Screens.Stages;

namespace Varno.Screens.Challenges;

/// <summary>The Hot Stairs: floors one above the other, and at the right what waits on the chosen one.</summary>
public sealed class StairsPage : ChallengePage
{
    private const int Visible = 7;
    private const float BannerTime = 4, BannerWait = 0.8f, GlideTime = 0.3f;

    [Bound] private Toggle[] DiffBtn = [];
    [Bound] private TabMark[] DiffMark = [];
    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private TowerFloorUnit unit = null!;
    [Bound] private Text FloorNameText = null!, FloorPowerText = null!, textCost = null!, DailyRewardText = null!, TotalRewardText = null!, TowerLevelUpText = null!;
    [Bound] private SceneObject[] rules = [], BossInfoRoots = [];
    [Bound] private Image[] StageRuleIconImage = [], BossIconRoots = [];
    [Bound] private Text[] StageRuleText = [], BossNameText = [];
    [Bound] private Gauge[] BossHPImage = [];
    [Bound] private SceneObject calm = null!, first = null!, LevelUpImage = null!, RewardRoot = null!;
    [Bound] private ItemIconWithAmount[] IconRoots = [];
    [Bound] private Button GetRewardBtn = null!, WaitingBtn = null!;
    [Bound] private CommonIconBase rewardIcon = null!;

    private int _main;
    private STAGE_TABLE? _waited;

    private static StageHelper Stages => StageHelper.Instance;
    private static VarnoBattleServerManager Battle => VarnoBattleServerManager.Instance;

    /// <summary>The floors of the column that is shown, the highest first.</summary>
    public List<STAGE_TABLE> Floors { get; private set; } = [];
    public STAGE_TABLE? Chosen { get; private set; }

    public override bool IsThere => TowerMain != 0;
    public override int Level => VarnoConst.OPENRANK_TOWER;

    /// <summary>The stairs that are open now, by the number that their floors share.</summary>
    private static int TowerMain => ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_TOWER, VarnoGameManager.Instance.ServerUnixTimeNowUTC).FirstOrDefault()?.n_TYPE_Y ?? 0;

    private IEnumerable<STAGE_TABLE> Column(int column) => Tables.GetListStageByMain(_main).Where(floor => floor.n_DIFFICULTY == column + 1).OrderByDescending(floor => floor.n_SUB);

    public override void Open()
    {
        _main = TowerMain;
        if (Battle.CurrentDifficultyType < 0) Battle.CurrentDifficultyType = Reached;
        for (int i = 0; i < DiffBtn.Length; i++)
        {
            STAGE_TABLE? first = Column(i).LastOrDefault();
            DiffBtn[i].Show(first is not null);
            if (first is not null) DiffMark[i].Show(Stages.IsUnlocked(first) ? null : Needs(Data.STAGE_TABLE_DICT[StageEntry.Required(first)]), false);
            DiffBtn[i].SetQuietly(i == Battle.CurrentDifficultyType);
        }
        ShowColumn();
        ShowStones();
        Celebrate();
    }

    /// <summary>Names the column, too: the same floor of another one may be cleared.</summary>
    private string Needs(STAGE_TABLE floor) => Texts.GetStr("RESTRICT_PRE_STAGE", $"{Title(floor)} · {DiffBtn[floor.n_DIFFICULTY - 1].SceneObject.GetBelow<Text>()!.Value}");

    /// <summary>The first column in which a floor waits; without one the last in which any is cleared.</summary>
    private int Reached
    {
        get
        {
            int[] columns = [0, 1, 2];
            int waiting = Array.FindIndex(columns, column => Column(column).Any(floor => !Stages.IsCleared(floor) && Stages.IsUnlocked(floor)));
            return waiting >= 0 ? waiting : Math.Max(0, Array.FindLastIndex(columns, column => Column(column).Any(Stages.IsCleared)));
        }
    }

    public void OnChangeDifficultyType(int column)
    {
        if (column == Battle.CurrentDifficultyType) return;
        Battle.CurrentDifficultyType = column;
        ShowColumn();
    }

    private void ShowColumn()
    {
        Floors = [.. Column(Battle.CurrentDifficultyType)];
        // A new day opens the page again: whoever looks at another floor still does.
        int shown = Chosen is { } floor && floor != _waited && Floors.Contains(floor) ? Floors.IndexOf(floor) : Waiting;
        _waited = Floors[Waiting];
        Choose(Floors[shown]);
        scrollRect.Fill(unit.SceneObject, Floors.Count, Math.Max(0, shown - Visible / 2));
    }

    /// <summary>The lowest floor that isn't cleared yet; after the last one, the top.</summary>
    private int Waiting => Math.Max(0, Floors.FindLastIndex(floor => !Stages.IsCleared(floor)));

    /// <summary>Glides back to the floor that waits, and chooses it.</summary>
    public void OnClickWaiting()
    {
        VarnoUIBase.PlayUISE(SystemSE.PICK);
        Choose(Floors[Waiting]);
        scrollRect.Refresh();
        float to = Math.Clamp((float)(Waiting - Visible / 2) / (Floors.Count - Visible), 0, 1);
        Tweens.Value(this, scrollRect.Normalized.Y, to, GlideTime, (float at) => scrollRect.Normalized = new(0, at)).With(Ease.QuadOut);
    }

    internal void Choose(STAGE_TABLE floor)
    {
        Chosen = floor;
        StandBefore(floor.s_BG);
        (FloorNameText.Value, FloorPowerText.Value, textCost.Value) = (Title(floor), floor.n_CP.Grouped(), $"{StageHelper.Instance.Cost(floor)}");
        ShowRules(floor);
        ShowBosses(floor);
        first.IsOn = !Stages.IsCleared(floor);
        IconRoots.ShowPrizes(ExtendDataHelper.Instance.GetListGachaByGroup(floor.n_FIRST_REWARD));
        // Whoever looks at the floor that waits is there already.
        WaitingBtn.Show(Floors.Count > Visible && floor != Floors[Waiting] && !Floors.TrueForAll(Stages.IsCleared));
    }

    internal static string Title(STAGE_TABLE floor) => $"{Texts.GetStr("TOWER_LEVEL", floor.n_SUB)}  {StageTexts.Name(floor)}";

    private void ShowRules(STAGE_TABLE floor)
    {
        STAGE_RULE_TABLE? rule = Data.STAGE_RULE_TABLE_DICT.GetValueOrDefault(floor.n_STAGE_RULE);
        int[] skills = rule is null ? [] : [rule.n_PASSIVE_SKILL1, rule.n_PASSIVE_SKILL2, rule.n_PASSIVE_SKILL3];
        for (int i = 0; i < rules.Length; i++)
        {
            SKILL_TABLE? skill = Data.SKILL_TABLE_DICT.GetValueOrDefault(skills.ElementAtOrDefault(i));
            rules[i].IsOn = skill is not null;
            if (skill is null) continue;
            StageRuleText[i].Value = VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.SKILLTEXT_TABLE_DICT, skill.w_TIP);
            StageRuleIconImage[i].Load(AssetBundleScriptableObject.Instance.GetIconSkill(skill.s_ICON), skill.s_ICON, Color.White);
        }
        calm.IsOn = rule is null;
    }

    /// <summary>What is left of each boss since the last try. On a cleared floor nobody is left.</summary>
    private void ShowBosses(STAGE_TABLE floor)
    {
        MOB_TABLE[] bosses = [.. Towers.Bosses(floor).Select(Data.MOB_TABLE_DICT.GetValueOrDefault).OfType<MOB_TABLE>()];
        for (int i = 0; i < BossInfoRoots.Length; i++)
        {
            BossInfoRoots[i].IsOn = i < bosses.Length;
            if (i >= bosses.Length) continue;
            BossIconRoots[i].Load(AssetBundleScriptableObject.Instance.m_iconBossHead, bosses[i].s_ICON, Color.White);
            BossNameText[i].Key = "BOSS_NAME_" + Towers.Namesake(bosses[i]);
            BossHPImage[i].Jump(Stages.IsCleared(floor) ? 0 : (float)VarnoBattleServerManager.GetTowerBossHP(floor.n_ID, bosses[i]) / bosses[i].n_HP);
        }
    }

    /// <summary>Whoever comes back from a floor that was new hears that it is cleared.</summary>
    private void Celebrate()
    {
        int begun = Battle.CurrentMaxFloor;
        Battle.CurrentMaxFloor = 0;
        if (!Data.STAGE_TABLE_DICT.TryGetValue(begun, out STAGE_TABLE? floor) || !Stages.IsCleared(floor)) return;
        TowerLevelUpText.Value = Texts.GetStr("TOWER_LEVEL_CLEAR", floor.n_SUB);
        Tweens.Call(this, BannerWait, () =>
        {
            VarnoUIBase.PlayUISE(SystemSE.RESULT);
            LevelUpImage.IsOn = true;
            Tweens.Call(this, BannerTime, () => LevelUpImage.IsOn = false);
        });
    }

    public void OnClickGoCheck()
    {
        if (Chosen is not { } floor) return;
        if (!Stages.IsStageConditionOK(floor, out StageHelper.StageJoinCondition why, 1))
        {
            Stages.DisplayConditionInfo(floor, why, null);
            return;
        }
        VarnoUIBase.PlayUISE(SystemSE.OK);
        UI.Open(StageScreens.GoCheck, check =>
        {
            check.Setup(floor, StageMode.Normal);
            Battle.CurrentMaxFloor = !Stages.IsCleared(floor) ? floor.n_ID : 0;
            Stages.nStageEndGoUI = StageHelper.STAGE_END_GO.BOSSCHALLENGE;
        });
    }

    public void OnClickRules() => UI.Open(CommonScrollMsgUI.Id, box => box.Setup(Texts.GetStr("COMMON_RULE"), Texts.GetStr("TOWER_RULE")));

    // The stones that come every day.

    private void ShowStones()
    {
        int stone = VarnoConst.TOWER_DAILY_REWARD_DUMMY, held = Player.GetItemValue(stone);
        DailyRewardText.Value = Texts.GetStr("TOWER_DAILY", Stages.DailyStones);
        TotalRewardText.Value = "×" + held.Grouped();
        GetRewardBtn.Interactable = held > 0;
        RewardRoot.IsOn = ExtendDataHelper.Instance.ITEM_TABLE_DICT.ContainsKey(stone);
        rewardIcon.SetupItem(stone, 0, _ => ItemDetails.Show(stone));
    }

    public void OnGetReward() => Net.Send(new TransferBackupItemReq(), res =>
    {
        if (!Exists(this)) return;
        ShowStones();
        RewardScreens.Show(res.RewardEntities?.RewardList);
    });
}

/// <summary>A floor in its column: hotter the higher it lies.</summary>
public sealed class TowerFloorUnit : ScrollIndexCallback
{
    private static readonly Color Warm = Color.Hex("E8A83E"), Hot = Color.Hex("CC2A38");
    /// <summary>Of each column's house.</summary>
    private static readonly Color[] Bricks = [Color.Hex("A8838C"), Color.Hex("B5603C"), Color.Hex("8A4FA8")];

    [Bound] private SceneObject chosen = null!, ClearImage = null!, LockImage = null!;
    [Bound] private Image heat = null!, bossIcon = null!, wall = null!, roof = null!, foot = null!;
    [Bound] private Text FloorText = null!, nameText = null!;

    private int _index;

    private StairsPage? Stairs => SceneObject.GetAbove<StairsPage>();

    public override void ScrollCellIndex(int idx)
    {
        _index = idx;
        if (Stairs is not { } stairs || stairs.Floors.ElementAtOrDefault(idx) is not { } floor) return;
        bool isClear = StageHelper.Instance.IsCleared(floor);
        (ClearImage.IsOn, LockImage.IsOn, chosen.IsOn) = (isClear, !isClear && !StageHelper.Instance.IsUnlocked(floor), floor == stairs.Chosen);
        (FloorText.Value, nameText.Value) = ($"{floor.n_SUB}", StageTexts.Name(floor));
        heat.Color = Color.Lerp(Warm, Hot, 1 - (float)idx / Math.Max(1, stairs.Floors.Count - 1));
        wall.Color = roof.Color = foot.Color = Bricks[floor.n_DIFFICULTY - 1];
        roof.Show(idx == 0);
        foot.Show(idx == stairs.Floors.Count - 1);
        string? boss = Towers.Bosses(floor).Select(Data.MOB_TABLE_DICT.GetValueOrDefault).FirstOrDefault()?.s_ICON;
        bossIcon.Show(boss is not null);
        if (boss is not null) bossIcon.Load(AssetBundleScriptableObject.Instance.m_iconBossHead, boss, Color.White);
    }

    public void OnClickUnit()
    {
        if (Stairs is not { } stairs || stairs.Floors[_index] == stairs.Chosen) return;
        VarnoUIBase.PlayUISE(SystemSE.PICK);
        stairs.Choose(stairs.Floors[_index]);
        SceneObject.GetAbove<LoopScroll>()?.Refresh();
    }
}
