using Varno.Game.Tutorial;

namespace Varno.Game.Missions;

/// <summary>Answers what screens ask about missions: which there are, how far the player is, what waits to be collected.</summary>
public sealed partial class MissionHelper : ManagedSingleton<MissionHelper>
{
    /// <summary>The missions of new players count as one more tab.</summary>
    private const int NewPlayerTab = 15;

    private readonly CachedBelongings _player = new();

    private static Dictionary<int, MISSION_TABLE> Rows => Data.MISSION_TABLE_DICT;
    private static long Now => VarnoGameManager.Instance.ServerUnixTimeNowUTC;
    private static int Created => Net.playerInfo.netPlayerInfo?.PlayerCreateTime ?? 0;

    public override void Initialize()
    {
        Dispose();
        ResetMonthlyActivityCounterID();
    }

    public override void Dispose() => listTemporaryMissionDataForUIView.Clear();

    public override void Reset()
    {
        base.Reset();
        Initialize();
        if (VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_HOMETOP) return;
        TutorialUI.requiredTutorialItemID.Clear();
        TutorialUI.ClearTutorialFlag();
    }

    public int GetMissionCounter(int counterID) => _player.Counter(counterID);
    public NetMissionInfo? GetMissionNetInfo(int missionID) => _player.Mission(missionID);
    public bool CheckMissionRewardRetrieved(int missionID) => _player.Mission(missionID) is { Received: > 0 };
    public int GetBossRushScore(int eventID) => _player.Score(MissionCondition.BossRushScoreReached, eventID);

    private static bool IsForPlayer(MISSION_TABLE row) => Tables.IsTimeAfterDate(row.s_CREATE_TIME, Created);

    public int GetMissionProgressCount(int missionID) => Rows.TryGetValue(missionID, out MISSION_TABLE? row) ? MissionGoals.Progress(_player, row) : 0;
    public int GetMissionProgressTotalCount(int missionID) => Rows.TryGetValue(missionID, out MISSION_TABLE? row) ? MissionGoals.Target(row) : MissionGoals.NoTarget;
    public bool CheckMissionCompleted(int missionID) => Rows.TryGetValue(missionID, out MISSION_TABLE? row) && MissionGoals.IsComplete(_player, row);

    public List<MISSION_TABLE> GetMissionDataByType(MissionType type) => [.. Rows.Values.Where(m => m.n_TYPE == (int)type)];
    public List<MISSION_TABLE> GetMissionByTypeAndSubType(MissionType type, int subType) =>
        [.. Rows.Values.Where(m => m.n_TYPE == (int)type && m.n_SUB_TYPE == subType)];

    /// <summary>Whether the player still has a mission for new players; those made after the player began don't count.</summary>
    public bool CheckHasNewPlayerEvent() => GetMissionByTypeAndSubType(MissionType.Activity, NewPlayerTab)
        .Exists(m => GetMissionNetInfo(m.n_ID) is null or { Received: 0 } && IsOlderThanPlayer(m.s_CREATE_TIME));

    // Every list of events asks this: a date that can't be read must not take them all away.
    private static bool IsOlderThanPlayer(string date)
    {
        try { return TableTexts.IsNone(date) || TableTexts.UnixTime(date, 0) < Created; }
        catch (FormatException) { return false; }
    }
}
