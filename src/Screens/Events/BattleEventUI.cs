using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Missions;
using Varno.Game.Stages;

namespace Varno.Screens.Events;

/// <summary>A week's event with battles of its own: how long it is on, who leads, and where the player stands. Whatever is open over the page follows it into a new day.</summary>
public abstract class BattleEventUI<TPrizes, TRecords>(ScreenId<TPrizes> prizes, ScreenId<TRecords> records) : VarnoUIBase, IRankedEventScreen where TPrizes : class where TRecords : class
{
    private const int Leaders = 10;

    [Bound] private Countdown EventTimeText = null!;
    [Bound] private Text textRank = null!;
    [Bound] private RankPanelMini m_rankPanelMini = null!;
    [Bound] private SceneObject prizeHint = null!;

    private int _begin, _end;
    /// <summary>The choice before a battle that this page has opened. Other ways may lead to one, too.</summary>
    private IGoCheckScreen? _check;

    /// <summary>0 until the server has told of the event; the ways on wait for that.</summary>
    protected int EventId { get; private set; }
    protected int Place { get; private set; }
    protected abstract STAGE_TABLE Stage { get; }
    /// <summary>Whoever and whatever has fought counts no more.</summary>
    protected abstract (List<string> Heroes, List<string> Weapons) Used { get; }
    protected bool IsOn => VarnoGameManager.Instance.ServerUnixTimeNowUTC is var now && now >= _begin && now <= _end;

    public override bool TakesEnter => true;

    protected override void OnEnabled() => this.Hear(EventManager.ID.CHANGE_DAY, Ask);

    /// <summary>Asks the server how the event stands.</summary>
    protected abstract void Ask();
    protected abstract void Show(TPrizes window);
    protected abstract void Show(TRecords window);
    /// <summary>The server has told how the event stands, and the page knows it.</summary>
    protected void Follow(EVENT_TABLE row, int begin, int end)
    {
        (EventId, _begin, _end) = (row.n_ID, begin, end);
        EventStageMain.PlaySong(this, row);
        EventClock.Show(EventTimeText, end, Ask);
        ShowPrizeHint();
        RenewPrizes();
        if (UI.Find(records) is { } open) Show(open);
        if (Exists(_check)) Prepare(_check);
        Net.Send(new RetrieveEventRankingReq { EventID = EventId, StartRanking = 1, StopRanking = Leaders }, answer =>
        {
            if (Exists(this)) m_rankPanelMini.Setup(answer.EventRankingList, EventId);
        });
        Net.Send(new RetrievePersonnelEventRankingReq { EventID = EventId }, answer =>
        {
            if (!Exists(this)) return;
            Place = answer.EventRanking?.Ranking ?? 0;
            textRank.Value = EventRewards.Place(Place);
            RenewPrizes();
        });
    }

    private void ShowPrizeHint()
    {
        if (Exists(this)) prizeHint.IsOn = MissionHelper.Instance.HasPrize(ExtendDataHelper.Instance.EVENT_TABLE_DICT.GetValueOrDefault(EventId));
    }

    private void RenewPrizes()
    {
        if (UI.Find(prizes) is { } open) Show(open);
    }

    /// <summary>Says so when the event is over.</summary>
    protected bool CheckTime()
    {
        if (!IsOn) VarnoGameManager.Instance.ShowConfirmMsg("EVENT_OUTDATE");
        return IsOn;
    }

    /// <param name="back">Leads here again after the battle.</param>
    protected void GoToGoCheck(StageHelper.STAGE_END_GO back)
    {
        PlayUISE(SystemSE.OK);
        UI.Open(StageScreens.GoCheck, check =>
        {
            Prepare(_check = check);
            StageHelper.Instance.nStageEndGoUI = back;
        });
    }

    private void Prepare(IGoCheckScreen check)
    {
        check.Setup(Stage, StageMode.Normal);
        check.SetOccasion(Occasion);
    }

    protected StageOccasion Occasion => new(_begin, _end, StageOccasion.Ids(Used.Heroes), StageOccasion.Ids(Used.Weapons));

    public void OnClickRules()
    {
        if (EventId != 0) UI.Open(RuleBonusDialog.Id, dialog => dialog.Setup(Stage));
    }

    public void OnClickBattleRecord()
    {
        if (EventId != 0) UI.Open(records, Show);
    }

    public void OnClickReward()
    {
        if (EventId != 0) UI.Open(prizes, Show, closed: ShowPrizeHint);
    }
}
