using Varno.Game.Events;
using Varno.Screens.Recruiting;
using Varno.Screens.Rewards;

namespace Varno.Screens.Events;

/// <summary>Explains a stage of a festival or challenge: its rules, and whom and what it favours.</summary>
public sealed class RuleBonusDialog : VarnoUIBase
{
    public static readonly ScreenId<RuleBonusDialog> Id = new("UI_RuleBonus");

    public enum RuleType { RULE = 0, BONUS = 1, CHALLENGE = 2 }

    private const int Encore = 2;

    [Bound] private Toggle m_ruleTab = null!, m_bonusTab = null!, m_challengeTab = null!;
    [Bound] private Text m_ruleText = null!, m_bossRushTip = null!;
    [Bound] private SceneObject m_wrapRect = null!, m_scrollViewRect = null!;
    [Bound] private RectTransform groups = null!, guests = null!;
    [Bound] private BonusGroup m_labelRankRef = null!;

    private STAGE_TABLE m_stageTable = null!;

    private bool IsRush => m_stageTable.n_TYPE == (int)StageType.BossRush;

    public void Setup(STAGE_TABLE stageTable)
    {
        m_stageTable = stageTable;
        m_challengeTab.Show(StageEntry.IsFestival(stageTable) && stageTable.n_SUB == Encore);
        int count = IsRush ? AddUsed() : AddFavoured();
        m_bonusTab.Show(count > 0);
        m_bossRushTip.Show(IsRush);
        if (!IsRush) guests.OffsetMax = Vector2.Zero;
        else
        {
            m_bonusTab.SceneObject.GetBelow<Text>(includeOff: true)!.Key = "POINT_ADDITION";
            m_bossRushTip.Value = Texts.GetStr("POINT_ADDITION_TIP", VarnoConst.BOSSRUSH_BOOST);
        }
        m_ruleTab.IsOn = true;
        if (m_bonusTab.SceneObject.IsOn || m_challengeTab.SceneObject.IsOn) return;
        // The rules alone need no tab.
        m_ruleTab.Show(false);
        m_wrapRect.Rect!.OffsetMax = Vector2.Zero;
    }

    public void ForceBonusTab() => m_bonusTab.IsOn = true;

    public void OnTab(int tab)
    {
        // Before anybody has won here there are only words about it.
        bool isBonus = (RuleType)tab == RuleType.BONUS && groups.ChildCount > 0;
        (m_wrapRect.IsOn, m_scrollViewRect.IsOn) = (!isBonus, isBonus);
        string rule = (RuleType)tab == RuleType.CHALLENGE ? Texts.GetStr("CHALLENGE_STAGE_TIP") : (RuleType)tab == RuleType.BONUS ? m_bossRushTip.Value
            : m_stageTable.w_TIP.IsNullString() ? Texts.GetStr("EVENT_STAGE_RULE_LIMITED") : VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.STAGETEXT_TABLE_DICT, m_stageTable.w_TIP);
        m_ruleText.Value = rule.Replace("\\n", "\n");
    }

    /// <summary>Who brings more of something, then who hits harder; the best first.</summary>
    private int AddFavoured()
    {
        InfoLabel[] labels = [.. InfoLabel.Of(m_stageTable.n_ID).Where(l => l.bonusType is BonusType.BONUS_DROPAMOUNT or BonusType.BONUS_SPFORCES).OrderBy(l => l.bonusType).ThenByDescending(l => l.sValue).ThenBy(l => l.eventTable?.n_ID)];
        foreach (IGrouping<(BonusType Type, int Value, int Item), InfoLabel> group in labels.GroupBy(l => (l.bonusType, l.sValue, l.eventTable?.n_DROP_ITEM ?? 0)))
            Add(group.Key.Type == BonusType.BONUS_DROPAMOUNT && group.Key.Item != 0 ? Tables.GetItemName(group.Key.Item) : Texts.GetStr(Tables.dicBonusIcon[group.Key.Type].m_localization), $"+{group.Key.Value.Percent()}",
                group.Select(l => l.eventTable).OfType<EVENT_TABLE>().Where(e => e.n_SP_TYPE != 0).Select(e => Thing((SpType)e.n_SP_TYPE == SpType.Character ? RewardType.Character : RewardType.Weapon, e.n_SP_ID)));
        return labels.Length;
    }

    /// <summary>In a boss rush points are added for every hero and weapon that has won there.</summary>
    private int AddUsed()
    {
        EVENT_TABLE? rush = ExtendDataHelper.Instance.EVENT_TABLE_DICT.Values.FirstOrDefault(e => e.n_TYPE == (int)EventType.EVENT_BOSSRUSH && e.n_TYPE_Y == m_stageTable.n_MAIN);
        if (rush is not { n_POINT: not 0 }) return 0;
        if (Net.dicBossRushInfo.GetValueOrDefault(rush.n_ID)?.netBRInfo is { } record)
        {
            Add(Texts.GetStr("CLEAR_CHARACTER"), "", Used(record.UsedCharacterIDList, RewardType.Character));
            Add(Texts.GetStr("CLEAR_WEAPON"), "", Used(record.UsedWeaponIDList, RewardType.Weapon));
        }
        return 1;
    }

    private static IEnumerable<NetRewardInfo> Used(IEnumerable<string> ids, RewardType type) => ids.Select(id => int.TryParse(id, out int number) ? number : 0).Where(id => id > 0).Select(id => Thing(type, id));
    private static NetRewardInfo Thing(RewardType type, int id) => new() { RewardType = (sbyte)type, RewardID = id, Amount = 1 };

    private void Add(string title, string value, IEnumerable<NetRewardInfo> things)
    {
        SceneObject group = m_labelRankRef.SceneObject.Copy(groups);
        group.IsOn = true;
        group.Get<BonusGroup>()!.Setup(title, value, things);
    }
}

/// <summary>A bonus, and the heroes and weapons that have it.</summary>
public sealed class BonusGroup : Component
{
    [Bound] private Text textTitle = null!, textValue = null!;
    [Bound] private RectTransform icons = null!;
    [Bound] private BonusGuest m_iconRef = null!;

    public void Setup(string title, string value, IEnumerable<NetRewardInfo> things)
    {
        (textTitle.Value, textValue.Value) = (title, value);
        foreach (NetRewardInfo thing in things)
        {
            SceneObject icon = m_iconRef.SceneObject.Copy(icons);
            icon.IsOn = true;
            icon.Get<BonusGuest>()!.Setup(thing);
        }
    }
}

/// <summary>A hero or weapon with its name. A tap tells more.</summary>
public sealed class BonusGuest : Component
{
    [Bound] private ItemIconWithAmount icon = null!;
    [Bound] private Text textName = null!;

    public void Setup(NetRewardInfo thing)
    {
        icon.ShowReward(thing);
        icon.ClearAmount();
        textName.Value = thing.Name();
    }
}
