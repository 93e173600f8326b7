using Varno.Game.Missions;

namespace Varno.Screens.Missions;

/// <summary>A task: what to do, what it gives, and the way there or to its reward.</summary>
public sealed class MissionCell : ScrollIndexCallback
{
    [Bound] private RewardTierRow row = null!;

    public override void ScrollCellIndex(int idx)
    {
        MissionHelper tasks = MissionHelper.Instance;
        // A new day's login empties the list behind the cells.
        if (idx >= tasks.FilteredDataCount) return;
        MISSION_TABLE task = tasks.GetUIViewData(idx);
        row.Setup(TextOf(task.w_NAME), tasks.GetMissionProgressCount(task.n_ID), tasks.GetMissionProgressTotalCount(task.n_ID), RewardsOf(task), tasks.CheckMissionRewardRetrieved(task.n_ID),
            () => SceneObject.GetAbove<MissionUI>()?.Claim(task), TextOf(task.w_TIP), task.n_UILINK == 0 ? null : () => UILinkHelper.LoadUI(task.n_UILINK));
    }

    private static string TextOf(string key) => TableTexts.IsNone(key) ? "" : VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.MISSIONTEXT_TABLE_DICT, key);

    private static IEnumerable<(int, int)> RewardsOf(MISSION_TABLE task)
    {
        bool isDaily = task.n_TYPE == (int)MissionType.Daily;
        (int Item, int Amount)[] all =
        [
            (VarnoConst.ITEMID_PLAYER_EXP, isDaily ? task.n_EXP : 0), (VarnoConst.ITEMID_DAILY_ACTIVE, isDaily ? task.n_ACTIVITY : 0), (task.n_ITEMID_1, task.n_ITEMCOUNT_1),
            (task.n_ITEMID_2, isDaily ? 0 : task.n_ITEMCOUNT_2), (task.n_ITEMID_3, isDaily ? 0 : task.n_ITEMCOUNT_3), (VarnoConst.ITEMID_AP, task.n_AP), (VarnoConst.ITEMID_EVENTAP, task.n_EP),
        ];
        return all.Where(static r => r.Amount > 0);
    }
}

/// <summary>A kind of tasks without an end: its points, the star that they have earned, and a mark when something waits.</summary>
public sealed class MissionSubButton : Component
{
    private static readonly Color Clay = Color.Hex("C98F6B"), Silver = Color.Hex("DDE3EE"), Gold = Color.Hex("F6C34E");

    [Bound] private Button button = null!;
    [Bound] private Text title = null!, text = null!;
    [Bound] private Image image = null!;
    [Bound] private SceneObject hint = null!, ring = null!;

    private MissionSubType type;

    public void Setup(MissionSubType kind, Action<MissionSubType> clickCb)
    {
        type = kind;
        title.Key = kind switch
        {
            MissionSubType.Stage => "ACHIEVEMENT_GROUP_STAGE",
            MissionSubType.Leveling => "ACHIEVEMENT_GROUP_LEVELING",
            MissionSubType.PVP => "ACHIEVEMENT_GROUP_PVP",
            MissionSubType.Collect => "ACHIEVEMENT_GROUP_COLLECTION",
            MissionSubType.Sign => "SIGN_NAME",
            _ => "ACHIEVEMENT_GROUP_OTHERS",
        };
        button.Clicked.Add(() => clickCb(type));
    }

    public void UpdateContent(bool chosen)
    {
        MissionHelper tasks = MissionHelper.Instance;
        int points = tasks.GetActivityValue(MissionType.Achievement, (int)type), total = tasks.GetSubTypeMissionTotalActivity(type);
        text.Value = points.Grouped();
        int share = total == 0 ? 0 : points * 100 / total;
        image.Color = share >= VarnoConst.ACHIEVEMENT_STEP2 ? Gold : share >= VarnoConst.ACHIEVEMENT_STEP1 ? Silver : Clay;
        hint.IsOn = tasks.HasMissionToRetrieve(MissionType.Achievement, (int)type);
        ring.IsOn = chosen;
    }
}

/// <summary>A line of the month: the points that reach it, and its presents.</summary>
public sealed class MonthActivityCell : ScrollIndexCallback
{
    private const int PRESENTS = 3;

    [Bound] private Text activityText = null!;
    [Bound] private SceneObject ReachImage = null!, done = null!;
    /// <summary>From the line above, and on to the next one: gold as far as the points go.</summary>
    [Bound] private Image[] way = [];
    /// <summary>Three for all, and three more.</summary>
    [Bound] private SceneObject[] places = [], received = [], locks = [];
    [Bound] private CommonIconBase[] arrIcon = [];
    [Bound] private Button receiveBtn = null!;

    private int _line;

    public override void ScrollCellIndex(int idx)
    {
        MissionUI page = SceneObject.GetAbove<MissionUI>()!;
        MissionHelper tasks = MissionHelper.Instance;
        _line = idx;
        MISSION_TABLE free = page.OnGetMissionTable(idx, false)!;
        activityText.Value = free.n_CONDITION_Y.Grouped();
        bool reached = ReachImage.IsOn = tasks.CurrentMonthlyActivityValue >= free.n_CONDITION_Y;
        activityText.Color = Theme.Color(reached ? "ink" : "porcelain");
        way[0].Show(idx > 0);
        way[1].Show(page.OnGetMissionTable(idx + 1, false) is not null);
        (way[0].Color, way[1].Color) = (Theme.Color(reached ? "gold" : "haze"), Theme.Color(tasks.CurrentMonthlyActivityValue > free.n_CONDITION_Y ? "gold" : "haze"));
        bool isReady = page.ReadyOf(idx).Count > 0, isPaid = tasks.CurrentMonthlyActivityPaid;
        receiveBtn.SceneObject.IsOn = isReady;
        done.IsOn = reached && !isReady && tasks.CheckMissionRewardRetrieved(free.n_ID);
        Show(free, 0, isLocked: false);
        Show(page.OnGetMissionTable(idx, true), PRESENTS, isLocked: !isPaid);
    }

    private void Show(MISSION_TABLE? row, int first, bool isLocked)
    {
        (int Item, int Amount)[] presents = row is null ? [] : [(row.n_ITEMID_1, row.n_ITEMCOUNT_1), (row.n_ITEMID_2, row.n_ITEMCOUNT_2), (row.n_ITEMID_3, row.n_ITEMCOUNT_3)];
        bool isReceived = row is not null && MissionHelper.Instance.CheckMissionRewardRetrieved(row.n_ID);
        for (int i = 0; i < PRESENTS; i++)
        {
            bool isThere = places[first + i].IsOn = presents.ElementAtOrDefault(i).Amount > 0;
            if (isThere) CommonUIHelper.SetCommonIcon(arrIcon[first + i], presents[i].Item, presents[i].Amount, ItemDetails.Show);
            received[first + i].IsOn = isThere && isReceived;
            locks[first + i].IsOn = isThere && isLocked && !isReceived;
        }
    }

    public void OnClickRetrieveBtn() => SceneObject.GetAbove<MissionUI>()?.ClaimLine(_line);
}
