using Varno.Game.Shop;

namespace Varno.Screens.Missions;

/// <summary>The month: every point of the day's tasks counts here, too. Each line has presents for all, and some for whoever has bought the second plate.</summary>
public sealed partial class MissionUI
{
    [Bound] private LoopScroll scrollRectActivity = null!;
    [Bound] private MonthActivityCell monthActivityCell = null!;
    [Bound] private Text totalActivityText = null!;
    [Bound] private Countdown TimeText = null!;
    [Bound] private SceneObject lockIcon = null!, MonthlyActivityinfo = null!;
    [Bound] private Button AllRetrieveBtn = null!;

    private readonly List<MISSION_TABLE> listMonthActivityPool = [], listMonthActivityPaid = [];

    // What it tells goes with a tap anywhere, and so with Enter.
    public override bool TakesEnter => MonthlyActivityinfo.IsOn;

    private bool HasMonthlyActivityRewardToRetrieve => MonthReady().Count > 0;

    private void PrepareMonthlyActivityData()
    {
        foreach (MISSION_TABLE row in Tables.GetMissionTableByType(MissionType.MonthActivity, Now)) (row.n_CONDITION_X != 0 ? listMonthActivityPaid : listMonthActivityPool).Add(row);
    }

    /// <summary>A line's presents for all, or the others; none outside the track.</summary>
    internal MISSION_TABLE? OnGetMissionTable(int line, bool paid) => (paid ? listMonthActivityPaid : listMonthActivityPool).ElementAtOrDefault(line);

    /// <summary>What can be claimed of one line.</summary>
    internal List<int> ReadyOf(int line) => [.. from paid in (bool[])[false, true] where !paid || Tasks.CurrentMonthlyActivityPaid select OnGetMissionTable(line, paid) into row
        where row is not null && Tasks.CheckMissionCompleted(row.n_ID) && !Tasks.CheckMissionRewardRetrieved(row.n_ID) select row.n_ID];

    private List<int> MonthReady() => [.. Enumerable.Range(0, listMonthActivityPool.Count).SelectMany(ReadyOf)];

    private void OnClickActivityTab()
    {
        SelectedPage = MissionType.MonthActivity;
        MonthlyActivityinfo.IsOn = false;
        ShowMonth();
        scrollRectActivity.Refill();
    }

    private void ShowMonth()
    {
        if (!Exists(this) || SelectedPage != MissionType.MonthActivity) return;
        (pageTasks.IsOn, pageMonth.IsOn) = (false, true);
        totalActivityText.Value = Texts.GetStr("MISSION_MONTH_POINTS", Tasks.CurrentMonthlyActivityValue.Grouped());
        TimeText.Begin(VarnoGameManager.Instance.GetNextMonth());
        lockIcon.IsOn = !Tasks.CurrentMonthlyActivityPaid;
        scrollRectActivity.Renew(monthActivityCell.SceneObject, listMonthActivityPool.Count);
        AllRetrieveBtn.Interactable = HasMonthlyActivityRewardToRetrieve;
        _menu?.UpdateHint();
    }

    internal void ClaimLine(int line)
    {
        PlayUISE(SystemSE.AGREE);
        Claim(ReadyOf(line));
    }

    public void OnClickAllRetrieveBtn()
    {
        PlayUISE(SystemSE.OK);
        Claim(MonthReady());
    }

    public void OnOpenMonthlyActivityinfo(int atv)
    {
        PlayUISE(atv == 1 ? SystemSE.WINDOW_OPEN : SystemSE.WINDOW_CLOSE);
        UIManager.Instance.Unfold(MonthlyActivityinfo, atv == 1);
    }

    /// <summary>The second plate is sold in the shop.</summary>
    public void OnClickPass() => UI.Open(ShopScreens.Shop, shop => shop.Setup(ShopTab.Crystals, 1), closed: ShowMonth);
}
