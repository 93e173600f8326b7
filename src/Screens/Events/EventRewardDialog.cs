using Varno.Game.Events;
using Varno.Game.Guild;
using Varno.Game.Missions;
using Varno.Game.Mosaic;
using Varno.Screens.Recruiting;

namespace Varno.Screens.Events;

/// <summary>What there is to win: the boxes of a festival, presents for whoever has collected much or stands high in a ranking, and what its stage may leave behind.</summary>
public sealed class EventRewardDialog : VarnoUIBase, IEventRewardScreen, IPrizeList
{
    public static readonly ScreenId<EventRewardDialog> Id = new("UI_EventReward");

    public enum TabType { Gacha, Score, Rank, Stage, SpeedPower, SpeedChallenge, DeepRecord, None }

    private const int AtOnce = 20, Visible = 6;

    [Bound] private Toggle[] m_rewardToggles = [];
    [Bound] private BoxGachaTab m_boxGachaGroup = null!;
    [Bound] private SceneObject m_basicRewardGroup = null!, m_scoreRankParent = null!, m_rewardNoteText = null!;
    [Bound] private Text m_scoreRankLabel = null!, m_scoreRankText = null!, m_eventTimeText = null!;
    [Bound] private Button m_getAllBtn = null!;
    [Bound] private LoopScroll list = null!;
    [Bound] private EventStepCell stepCell = null!;
    [Bound] private EventPrizeCell prizeCell = null!;

    private readonly List<NetRewardInfo> rewardList = [];
    private readonly Dictionary<TabType, string> _ranks = [];
    private EVENT_TABLE? m_eventTable;
    private STAGE_TABLE? m_stageTable;
    private TabType _now = TabType.None;
    private bool _isUpgrade;
    private List<MISSION_TABLE> _steps = [];
    private List<(string Title, List<NetRewardInfo> Things)> _prizes = [];

    private bool IsRush => m_eventTable?.n_TYPE == (int)EventType.EVENT_BOSSRUSH;
    private bool IsSiege => m_eventTable?.n_TYPE == (int)EventType.EVENT_CRUSADE;

    /// <summary>A festival's rewards, with those of the stage that is on show.</summary>
    public void Setup(EVENT_TABLE eventTable, STAGE_TABLE stageTable, EventRankingInfo? eventRankingInfo)
    {
        (m_eventTable, m_stageTable) = (eventTable, stageTable);
        _ranks[TabType.Rank] = Rank(eventRankingInfo?.Ranking ?? 0);
        ShowTabs((TabType.Gacha, eventTable.n_BOXGACHA != 0), (TabType.Score, eventTable.n_POINT != 0), (TabType.Rank, eventTable.n_RANKING != 0),
            (TabType.Stage, ExtendDataHelper.Instance.GetFirstGachaTableByGroup(stageTable.n_GET_REWARD, out _)));
    }

    /// <summary>The two rankings of the Candle Run, by their places; an event may bring better prizes.</summary>
    public void SpeedEventSetup(EVENT_TABLE? eventTable, STAGE_TABLE? stageTable, int powerRank, int challengeRank, bool isEvent)
    {
        (m_eventTable, m_stageTable, _isUpgrade) = (eventTable, stageTable, isEvent);
        (_ranks[TabType.SpeedPower], _ranks[TabType.SpeedChallenge]) = (Rank(powerRank), Rank(challengeRank));
        if (eventTable is not null && !VarnoGameUtility.IsResidentEvent(eventTable.s_BEGIN_TIME, eventTable.s_END_TIME))
            m_eventTimeText.Value = VarnoGameUtility.DisplayDatePeriod(eventTable.s_BEGIN_TIME, eventTable.s_END_TIME, VarnoGameUtility.PeriodFormat.ROTATE);
        ShowTabs((TabType.SpeedPower, true), (TabType.SpeedChallenge, true));
    }

    /// <summary>The ranking of the Mosaic.</summary>
    public void DeepRecordSetup()
    {
        _ranks[TabType.DeepRecord] = Rank(DeepRecordHelper.Instance.PlayerInfo?.Rank ?? 0);
        ShowTabs((TabType.DeepRecord, true));
    }

    private static string Rank(int place) => place > 0 ? place.Grouped() : "–";

    private void ShowTabs(params (TabType Tab, bool IsThere)[] tabs)
    {
        foreach (Toggle toggle in m_rewardToggles) toggle.Show(false);
        foreach ((TabType tab, bool isThere) in tabs) m_rewardToggles[(int)tab].Show(isThere);
        if (Array.Find(tabs, t => t.IsThere) is { IsThere: true } first) m_rewardToggles[(int)first.Tab].IsOn = true;
    }

    public void OnTab(int tab)
    {
        if (_now == (TabType)tab) return;
        if (_now != TabType.None) PlayUISE(SystemSE.TAB);
        _now = (TabType)tab;
        bool isBox = _now == TabType.Gacha;
        (m_basicRewardGroup.IsOn, m_boxGachaGroup.SceneObject.IsOn) = (!isBox, isBox);
        if (isBox) m_boxGachaGroup.Open(m_eventTable!);
        else ShowList();
    }

    private void ShowList()
    {
        m_getAllBtn.Show(_now == TabType.Score);
        m_rewardNoteText.IsOn = _now == TabType.Rank;
        m_scoreRankParent.IsOn = _now != TabType.Stage;
        if (_now == TabType.Score)
        {
            _steps = EventRewards.Of(IsSiege ? MissionType.CrusadeStepClear : MissionType.EventScoreReward, m_eventTable!.n_POINT);
            m_scoreRankLabel.Key = IsSiege ? "RAID_CONTRIBUTION" : "EVENT_FOUND";
            m_scoreRankText.Value = Found.Grouped();
            m_getAllBtn.Interactable = _steps.Exists(EventRewards.CanClaim);
            list.Fill(stepCell.SceneObject, Visible, _steps.Count, Math.Max(0, _steps.FindIndex(s => !MissionHelper.Instance.CheckMissionRewardRetrieved(s.n_ID))));
            return;
        }
        m_scoreRankLabel.Key = "EVENT_STAGE_RANKING";
        m_scoreRankText.Value = _ranks.GetValueOrDefault(_now, "");
        _prizes = _now == TabType.Stage
            ? [.. ExtendDataHelper.Instance.GetListGachaByGroup(m_stageTable!.n_GET_REWARD).Select(prize => prize.Reward()).Select(reward => (reward.Name(), new List<NetRewardInfo> { reward }))]
            : [.. EventRewards.Of(RankKind, RankGroup).Select(row => (Texts.GetStr("EVENT_PLACE", EventRewards.Places(row)), EventRewards.Rewards(row)))];
        list.Fill(prizeCell.SceneObject, Visible, _prizes.Count);
    }

    private MissionType RankKind => _now switch
    {
        TabType.Rank => IsRush ? MissionType.BossRushReward : IsSiege ? MissionType.CrusadeRanking : MissionType.EventRankingReward,
        TabType.DeepRecord => MissionType.RecordGridRanking,
        _ => _isUpgrade ? MissionType.TAStageRankingUpgrade : MissionType.TAStageRanking,
    };

    private int RankGroup => _now switch { TabType.Rank => m_eventTable!.n_RANKING, TabType.SpeedPower => 1, TabType.SpeedChallenge => 2, _ => 0 };

    /// <summary>How much has been collected, or scored.</summary>
    private long Found => IsRush ? MissionHelper.Instance.GetBossRushScore(m_eventTable!.n_ID) : IsSiege ? CrusadeSystem.Instance.PlayerInfoCache?.Score ?? 0 : MissionHelper.Instance.GetMissionCounter(m_eventTable!.n_COUNTER);

    internal MISSION_TABLE Step(int index) => _steps[index];
    internal string Goal(MISSION_TABLE step) => Texts.GetStr(IsSiege ? "GUILD_SIEGE_REACH" : "EVENT_COLLECT", step.n_CONDITION_Y.Grouped());
    (string Title, List<NetRewardInfo> Things) IPrizeList.Prize(int index) => _prizes[index];

    internal void Claim(MISSION_TABLE step) => Claim([step.n_ID], andMore: false);

    public void OnGetAllReward() => Claim(Receivable, andMore: true);

    private List<int> Receivable => [.. _steps.Where(EventRewards.CanClaim).Take(AtOnce).Select(s => s.n_ID)];

    /// <summary>One request takes a few; what all of them bring is shown together.</summary>
    private void Claim(List<int> ids, bool andMore)
    {
        if (ids.Count == 0) return;
        VarnoGameManager.Instance.ReceiveMissionRewardReq(ids, rewards =>
        {
            rewardList.AddRange(rewards);
            if (!Exists(this)) return;
            // Nothing new means that the server sees it otherwise: asking again wouldn't change that.
            if (andMore && Receivable is { Count: > 0 } next && !next.SequenceEqual(ids))
            {
                Claim(next, andMore);
                return;
            }
            List<NetRewardInfo> all = [.. rewardList];
            rewardList.Clear();
            if (_now == TabType.Score) ShowList();
            if (all.Count > 0) UI.Open(RewardScreens.Rewards, popup => popup.Setup(all, 0), closed: () => VarnoGameManager.Instance.DisplayLvPerform(null));
        });
    }
}

/// <summary>So much has to be collected for a present.</summary>
public sealed class EventStepCell : ScrollIndexCallback
{
    [Bound] private RewardTierRow row = null!;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<EventRewardDialog>() is not { } dialog) return;
        MISSION_TABLE step = dialog.Step(idx);
        row.Setup(dialog.Goal(step), MissionHelper.Instance.GetMissionProgressCount(step.n_ID), step.n_CONDITION_Y, EventRewards.Things(step),
            MissionHelper.Instance.CheckMissionRewardRetrieved(step.n_ID), () => dialog.Claim(step));
    }
}
