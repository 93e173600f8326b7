using Varno.Game.Events;
using Varno.Game.Guild;
using Varno.Game.Missions;
using Varno.Game.Mosaic;

namespace Varno.Screens.Events;

/// <summary>What there is to win: the boxes of a festival, presents for whoever has collected much or stands high in a ranking, and what its stage may leave behind.</summary>
public sealed class EventRewardDialog : VarnoUIBase, IEventRewardScreen
{
    public static readonly ScreenId<EventRewardDialog> Id = new("UI_EventReward");

    public enum TabType { Gacha, Score, Rank, Stage, SpeedPower, SpeedChallenge, DeepRecord, None }

    [Bound] private Toggle[] m_rewardToggles = [];
    [Bound] private SceneObject tabRow = null!, foundHint = null!;
    [Bound] private RectTransform pages = null!;
    [Bound] private BoxGachaTab m_boxGachaGroup = null!;
    [Bound] private PrizePage m_basicRewardGroup = null!;
    [Bound] private Text m_eventTimeText = null!;

    private readonly Dictionary<TabType, string> _ranks = [];
    private EVENT_TABLE? m_eventTable;
    private STAGE_TABLE? m_stageTable;
    private TabType _now = TabType.None;
    private bool _isUpgrade;

    private bool IsRush => m_eventTable?.n_TYPE == (int)EventType.EVENT_BOSSRUSH;
    private bool IsSiege => m_eventTable?.n_TYPE == (int)EventType.EVENT_CRUSADE;

    /// <summary>Whoever strikes on and on on his way here empties no box yet. Once he has begun he goes on as fast as he likes.</summary>
    public override bool IsSerious => _now == TabType.Gacha && !m_boxGachaGroup.HasBegun;

    protected override void OnEnabled()
    {
        // With a new week or month everybody collects anew.
        this.Hear(EventManager.ID.CHANGE_DAY, ShowTab);
        this.Hear(EventManager.ID.UPDATE_PLAYER_BOX, ShowHint);
    }

    /// <summary>Whoever has gone where something is found brings it back.</summary>
    protected override void OnReturned() => ShowTab();

    /// <summary>A festival's rewards, with those of the stage that is on show.</summary>
    public void Setup(EVENT_TABLE eventTable, STAGE_TABLE stageTable, EventRankingInfo? eventRankingInfo)
    {
        (m_eventTable, m_stageTable) = (eventTable, stageTable);
        _ranks[TabType.Rank] = EventRewards.Place(eventRankingInfo?.Ranking ?? 0);
        ShowTabs((TabType.Gacha, eventTable.n_BOXGACHA != 0), (TabType.Score, eventTable.n_POINT != 0), (TabType.Rank, eventTable.n_RANKING != 0),
            (TabType.Stage, ExtendDataHelper.Instance.GetFirstGachaTableByGroup(stageTable.n_GET_REWARD, out _)));
    }

    /// <summary>The two rankings of the Candle Run, by their places, and first that of the mode on show; an event may bring better prizes.</summary>
    public void SpeedEventSetup(EVENT_TABLE? eventTable, STAGE_TABLE? stageTable, int powerRank, int challengeRank, int mode, bool isEvent)
    {
        (m_eventTable, m_stageTable, _isUpgrade) = (eventTable, stageTable, isEvent);
        (_ranks[TabType.SpeedPower], _ranks[TabType.SpeedChallenge]) = (EventRewards.Place(powerRank), EventRewards.Place(challengeRank));
        // The event's own dates only tell when a week has to end for that.
        if (isEvent) m_eventTimeText.Key = "CANDLE_TWICE";
        ShowTabs(mode == 0 ? [(TabType.SpeedPower, true), (TabType.SpeedChallenge, true)] : [(TabType.SpeedChallenge, true), (TabType.SpeedPower, true)]);
    }

    /// <summary>The ranking of the Mosaic.</summary>
    public void DeepRecordSetup()
    {
        _ranks[TabType.DeepRecord] = EventRewards.Place(DeepRecordHelper.Instance.PlayerInfo?.Rank ?? 0);
        ShowTabs((TabType.DeepRecord, true));
    }

    private void ShowTabs(params (TabType Tab, bool IsThere)[] tabs)
    {
        foreach (Toggle toggle in m_rewardToggles) toggle.Show(false);
        foreach ((TabType tab, bool isThere) in tabs) m_rewardToggles[(int)tab].Show(isThere);
        if (Array.Find(tabs, t => t.IsThere) is { IsThere: true } first) m_rewardToggles[(int)first.Tab].IsOn = true;
        if (tabs.Count(t => t.IsThere) > 1) return;
        // One tab alone would only repeat what its page says: the page takes its place.
        tabRow.IsOn = false;
        pages.OffsetMax = Vector2.Zero;
    }

    public void OnTab(int tab)
    {
        if (_now == (TabType)tab) return;
        if (_now != TabType.None) PlayUISE(SystemSE.TAB);
        _now = (TabType)tab;
        ShowTab();
    }

    private void ShowTab()
    {
        if (_now == TabType.None) return;
        ShowHint();
        bool isBox = _now == TabType.Gacha;
        (m_basicRewardGroup.SceneObject.IsOn, m_boxGachaGroup.SceneObject.IsOn) = (!isBox, isBox);
        if (isBox) m_boxGachaGroup.Open(m_eventTable!);
        else ShowList();
    }

    /// <summary>The mark that has called the player here goes on to the tab where presents wait: the boxes come first.</summary>
    private void ShowHint() => foundHint.IsOn = MissionHelper.Instance.HasPrize(m_eventTable);

    private void ShowList()
    {
        switch (_now)
        {
            case TabType.Score: m_basicRewardGroup.ShowSteps(Points.Title, Found, Points.Goal, EventRewards.Of(IsSiege ? MissionType.CrusadeStepClear : MissionType.EventScoreReward, m_eventTable!.n_POINT)); break;
            case TabType.Stage: m_basicRewardGroup.ShowPrizes("", "", EventRewards.Finds(m_stageTable!)); break;
            default: m_basicRewardGroup.ShowPlaces(_ranks.GetValueOrDefault(_now, ""), EventRewards.OfPlaces(RankKind, RankGroup)); break;
        }
    }

    private MissionType RankKind => _now switch
    {
        TabType.Rank => IsRush ? MissionType.BossRushReward : IsSiege ? MissionType.CrusadeRanking : MissionType.EventRankingReward,
        TabType.DeepRecord => MissionType.RecordGridRanking,
        _ => _isUpgrade ? MissionType.TAStageRankingUpgrade : MissionType.TAStageRanking,
    };

    private int RankGroup => _now switch { TabType.Rank => m_eventTable!.n_RANKING, TabType.SpeedPower => 1, TabType.SpeedChallenge => 2, _ => 0 };

    private (string Title, string Goal) Points => IsRush ? ("TOTALWAR_RANK_POINT", "RUSH_POINTS") : IsSiege ? ("RAID_CONTRIBUTION", "GUILD_SIEGE_REACH") : ("EVENT_FOUND", "EVENT_COLLECT");

    /// <summary>How much has been collected, or scored.</summary>
    private int Found => IsRush ? MissionHelper.Instance.GetBossRushScore(m_eventTable!.n_ID) : IsSiege ? (int)Math.Min(int.MaxValue, CrusadeSystem.Instance.PlayerInfoCache?.Score ?? 0) : MissionHelper.Instance.GetMissionCounter(m_eventTable!.n_COUNTER);
}
