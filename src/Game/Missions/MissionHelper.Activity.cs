using Varno.Game.Events;

namespace Varno.Game.Missions;

/// <summary>The points that missions give, and the month's own count with its two rows of rewards.</summary>
public sealed partial class MissionHelper
{
    /// <summary>Marks the month's missions whose rewards have to be bought.</summary>
    private const int PaidRow = 1;

    /// <summary>0 until it has been looked up.</summary>
    private int currentMonthlyCounterID;

    /// <summary>The points of the received missions of a kind.</summary>
    public int GetActivityValue(MissionType type) => MissionGoals.ActivityPoints(_player, type);
    public int GetActivityValue(MissionType type, int subType) => MissionGoals.ActivityPoints(_player, type, subType);

    /// <summary>All points that the achievements of a tab can give. Achievements without a tab belong to none.</summary>
    public int GetSubTypeMissionTotalActivity(MissionSubType subType) =>
        subType == MissionSubType.None ? 0 : GetMissionByTypeAndSubType(MissionType.Achievement, (int)subType).Sum(m => m.n_ACTIVITY);

    /// <summary>The counter of this month's activity; 0 when there is none.</summary>
    public int CurrentMonthlyActivityCounterID => currentMonthlyCounterID != 0 ? currentMonthlyCounterID :
        currentMonthlyCounterID = Tables.GetMissionTableByType(MissionType.MonthActivity, Now).Find(m => m.n_COUNTER != 0)?.n_COUNTER ?? 0;

    public int CurrentMonthlyActivityValue => GetMissionCounter(CurrentMonthlyActivityCounterID);

    /// <summary>Another month has another counter.</summary>
    public void ResetMonthlyActivityCounterID() => currentMonthlyCounterID = 0;

    /// <summary>What the shop sells for the second row of rewards.</summary>
    public bool IsMonthlyActivityRow(SHOP_TABLE row) => ExtendDataHelper.Instance.GetEventTableByCounter(CurrentMonthlyActivityCounterID)?.n_TYPE_X == row.n_ID;

    /// <summary>Whether the second row of rewards was bought; last month's purchase no longer counts.</summary>
    public bool CurrentMonthlyActivityPaid =>
        ExtendDataHelper.Instance.GetEventTableByCounter(CurrentMonthlyActivityCounterID) is { } month &&
        Tables.IsOpeningDate(month.s_BEGIN_TIME, month.s_END_TIME, Now) &&
        Net.dicShop.GetValueOrDefault(month.n_TYPE_X)?.netShopRecord is { } bought &&
        !VarnoGameManager.Instance.IsPassedResetDate(bought.LastShopTime, ResetRule.MonthlyReset);
}
