namespace Varno.Game;

/// <summary>The rules of missions.</summary>
public sealed partial class MissionHelper : Singleton<MissionHelper>
{
    /// <summary>The missions that a list shows.</summary>
    public enum MissionStatus { RUNNING = 1, DONE = 2, ALL = 3 }

    /// <summary>The missions of new players count as one more tab.</summary>
    private const int NewPlayerTab = 15;

    public void ResetMonthlyActivityCounterID() => Later.Call();

    /// <summary>The missions of a tab, in the order of the table.</summary>
    public List<MISSION_TABLE> GetMissionByTypeAndSubType(MissionType type, int subType) =>
        [.. VarnoDataManager.Instance.MISSION_TABLE_DICT.Values.Where(m => m.n_TYPE == (int)type && m.n_SUB_TYPE == subType)];

    /// <summary>How far the player has come with what a counter counts.</summary>
    public int GetMissionCounter(int counterId) => PlayerNetManager.Instance.dicMissionProgress.GetValueOrDefault(counterId)?.netMissionProgressInfo?.Count ?? 0;

    /// <summary>Whether the player still has a mission for new players; those made after the player began don't count.</summary>
    public bool CheckHasNewPlayerEvent()
    {
        PlayerNetManager net = PlayerNetManager.Instance;
        int begun = net.playerInfo.netPlayerInfo?.PlayerCreateTime ?? 0;
        return VarnoDataManager.Instance.MISSION_TABLE_DICT.Values.Any(m => m is { n_TYPE: (int)MissionType.Activity, n_SUB_TYPE: NewPlayerTab } &&
            (TableTexts.IsNone(m.s_CREATE_TIME) || TableTexts.UnixTime(m.s_CREATE_TIME, 0) < begun) &&
            net.dicMission.GetValueOrDefault(m.n_ID)?.netMissionInfo is null or { Received: 0 });
    }
}
