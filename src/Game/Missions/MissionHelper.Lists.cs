using Varno.Game.Events;
using Varno.Game.Guild;
using Varno.Game.Home;

namespace Varno.Game.Missions;

/// <summary>The lists of the mission screen, what can be collected, and the marks that tell of it.</summary>
public sealed partial class MissionHelper
{
    /// <summary>The missions that a list shows.</summary>
    public enum MissionStatus { RUNNING = 1, DONE = 2, ALL = 3 }

    /// <summary>How many missions one claim takes.</summary>
    private const int ClaimAtOnce = 20;

    private readonly List<MISSION_TABLE> listTemporaryMissionDataForUIView = [];

    public int FilteredDataCount => listTemporaryMissionDataForUIView.Count;
    public MISSION_TABLE GetUIViewData(int idx) => listTemporaryMissionDataForUIView[idx];

    /// <summary>Fills the list on the screen: what can be collected, then what is under way, then what is done.</summary>
    public void CollectUIViewData(MissionType type, MissionStatus status, int subType)
    {
        List<MISSION_TABLE> ready = [], running = [], done = [];
        foreach (MISSION_TABLE row in GetMissionDataByType(type))
        {
            if (!IsForPlayer(row) || !MissionGoals.IsOpen(_player, row)) continue;
            // Rows without a tab stand under every one.
            if (type is MissionType.Achievement or MissionType.Activity && row.n_SUB_TYPE != subType && row.n_SUB_TYPE != 0) continue;
            if (GetMissionNetInfo(row.n_ID) is { } record) (record.Received == 1 ? done : ready).Add(row);
            else if (MissionGoals.IsComplete(_player, row)) ready.Add(row);
            else if (row.n_END_RANK == 0 || _player.Level <= row.n_END_RANK) running.Add(row);
        }
        // The newest of what is finished comes first.
        ready.Reverse();
        done.Reverse();
        listTemporaryMissionDataForUIView.Clear();
        if (status != MissionStatus.DONE) listTemporaryMissionDataForUIView.AddRange([.. ready, .. running]);
        if (status != MissionStatus.RUNNING) listTemporaryMissionDataForUIView.AddRange(done);
    }

    /// <summary>Whether a reward of a kind waits; sub-kind 0 takes them all.</summary>
    public bool HasMissionToRetrieve(MissionType type, int subType)
    {
        List<EVENT_TABLE> events = OpenMissionEvents();
        return Rows.Values.Any(m => IsOf(m, type, subType) && IsForPlayer(m) && IsInOpenEvent(m, events) && IsToRetrieve(m));
    }

    public bool HasMissionToRetrieve(MissionCondition condition)
    {
        List<EVENT_TABLE> events = OpenMissionEvents();
        return Rows.Values.Any(m => m.n_CONDITION == (int)condition && IsInOpenEvent(m, events) && IsToRetrieve(m));
    }

    public List<MISSION_TABLE> GetMissionCouldBeRetrievedList(MissionType type, int subType)
    {
        long now = Now;
        return [.. Rows.Values.Where(m => IsOf(m, type, subType) && Tables.IsOpeningDate(m.s_BEGIN_TIME, m.s_END_TIME, now) && IsToRetrieve(m))];
    }

    /// <summary>
    /// What one claim collects, with the missions that the claim itself completes. Missions whose festival energy would go to waste are left out,
    /// and <paramref name="staminaExcluded"/> tells of it.
    /// </summary>
    public List<int> GetMissionCouldBeRetrievedListIncludePredict(MissionType type, int subType, out bool staminaExcluded)
    {
        staminaExcluded = false;
        var claimed = new List<int>();
        int held = Player.GetEventStamina();
        try
        {
            for (int pass = 0; pass < ClaimAtOnce && claimed.Count <= ClaimAtOnce; pass++)
            {
                List<MISSION_TABLE> found = GetMissionCouldBeRetrievedList(type, subType);
                int energy = held;
                for (int i = found.Count - 1; i >= 0; i--)
                {
                    if (found[i].n_EP < 1) continue;
                    energy += found[i].n_EP;
                    if (energy <= VarnoConst.EP_MAX) continue;
                    found.RemoveAt(i);
                    staminaExcluded = true;
                }
                if (found.Count == 0) break;
                foreach (MISSION_TABLE row in found.Take(Math.Max(1, ClaimAtOnce - claimed.Count)))
                {
                    claimed.Add(row.n_ID);
                    held += row.n_EP;
                    _player.Foreseen[row.n_ID] = new() { MissionID = row.n_ID, Received = 1 };
                }
            }
        }
        finally { _player.Foreseen.Clear(); }
        return claimed;
    }

    /// <summary>The mark of the home screen's mission button.</summary>
    public bool DisplayHint
    {
        get
        {
            List<EVENT_TABLE> events = OpenMissionEvents();
            long now = Now;
            bool isDaily = _player.Level >= VarnoConst.OPENRANK_DAILY_MISSION;
            return Rows.Values.Any(m => Tables.IsOpeningDate(m.s_BEGIN_TIME, m.s_END_TIME, now) && IsForPlayer(m) && (MissionType)m.n_TYPE switch
            {
                MissionType.Daily => isDaily,
                MissionType.Weekly or MissionType.Achievement => true,
                MissionType.Activity => IsInOpenEvent(m, events),
                MissionType.MonthActivity => _player.Level >= VarnoConst.OPENRANK_MONTHLY_ACTIVE && (m.n_CONDITION_X != PaidRow || CurrentMonthlyActivityPaid),
                _ => false,
            } && IsToRetrieve(m));
        }
    }

    /// <summary>Whether the stars of a kind of stage have earned something. It waits where these stages are chosen.</summary>
    public bool HasStarPresent(MissionCondition kind) => Rows.Values.Any(m => m.n_TYPE == (int)MissionType.Activity && m.n_CONDITION == (int)kind && IsToRetrieve(m));

    /// <summary>Whether an event has a prize for points that can be claimed now. The Three Fronts pay when their fights are over.</summary>
    public bool HasPrize(EVENT_TABLE? e) => e is { n_POINT: > 0 } && (e.n_TYPE != (int)EventType.EVENT_TOTALWAR || !Tables.IsOpeningDate(e.s_BEGIN_TIME, e.s_END_TIME, Now)) &&
        GetMissionByTypeAndSubType(e.n_TYPE == (int)EventType.EVENT_CRUSADE ? MissionType.CrusadeStepClear : MissionType.EventScoreReward, e.n_POINT).Exists(IsToRetrieve);

    /// <summary>The same for any event that has its place on the page of festivals.</summary>
    public bool HasFestivalPrize => ExtendDataHelper.Instance.EVENT_TABLE_DICT.Values.Any(e => (EventType)e.n_TYPE is not (EventType.EVENT_RAID_BOSS or EventType.EVENT_TOTALWAR or EventType.EVENT_CRUSADE) &&
        Tables.IsShown(e) && HasPrize(e));

    /// <summary>Asks for what players have done in events of which the login doesn't tell: their prizes are marked before anybody opens the page.</summary>
    public static void AskForScores()
    {
        (Net.nRaidBossScore, Net.nTWSuppressScore, Net.nTWLightningScore, Net.nTWCrusadeScore) = (0, 0, 0, 0);
        foreach (EVENT_TABLE e in ExtendDataHelper.Instance.EVENT_TABLE_DICT.Values.Where(Tables.IsShown))
            if (e.n_TYPE == (int)EventType.EVENT_TOTALWAR) Net.Send(new RetrieveTotalWarInfoReq(), _ => Mark());
            // The hill's own page gives thanks, and shows them.
            else if (e.n_TYPE == (int)EventType.EVENT_RAID_BOSS) Net.Send(new RetrievePersonnelEventRankingReq { EventID = e.n_ID }, answer =>
            {
                Net.nRaidBossScore = answer.EventRanking?.Score ?? 0;
                Mark();
            });
        if (GuildSystem.Instance.HasGuild) CrusadeSystem.Instance.RetrieveCrusadeInfo(Mark);

        static void Mark() => GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_HINT, IconHintChk.HINT_TYPE.FESTIVAL);
    }

    /// <summary>The fainter mark: something is left to do today.</summary>
    public bool DisplayDailySuggest => _player.Level is var level && level >= VarnoConst.OPENRANK_DAILY_MISSION &&
        GetMissionDataByType(MissionType.Daily).Exists(m => m.n_END_RANK > level && IsForPlayer(m) && !MissionGoals.IsComplete(_player, m));

    /// <summary>Whether an event's tab has anything for this player.</summary>
    public bool HasNewAccountEventMission(MissionType type, int subType) => GetMissionByTypeAndSubType(type, subType).Exists(m =>
        (m.n_END_RANK == 0 || _player.Level < m.n_END_RANK) && IsForPlayer(m) &&
        (m is not { n_TYPE: (int)MissionType.Activity, n_SUB_TYPE: NewPlayerTab } || !CheckMissionRewardRetrieved(m.n_ID)));

    private bool IsToRetrieve(MISSION_TABLE row) => !CheckMissionRewardRetrieved(row.n_ID) && MissionGoals.IsComplete(_player, row);

    private static bool IsOf(MISSION_TABLE row, MissionType type, int subType) => row.n_TYPE == (int)type && (subType == 0 || row.n_SUB_TYPE == subType);

    private static List<EVENT_TABLE> OpenMissionEvents() => ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_MISSION, Now);

    private static bool IsInOpenEvent(MISSION_TABLE row, List<EVENT_TABLE> events) =>
        row.n_TYPE != (int)MissionType.Activity || events.Exists(e => e.n_TYPE_X == row.n_SUB_TYPE);
}
