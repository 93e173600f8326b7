using Varno.Game.Missions;

namespace Varno.Screens.Events;

/// <summary>A page of prizes: those for so many points, which can be claimed here, or those of places and stages, which only tells.</summary>
public sealed class PrizePage : Component, IPrizeList
{
    private const int AtOnce = 20;

    [Bound] private SceneObject m_scoreRankParent = null!;
    [Bound] private Text m_scoreRankLabel = null!, m_scoreRankText = null!, m_rewardNoteText = null!;
    [Bound] private Button m_getAllBtn = null!;
    [Bound] private LoopScroll list = null!;
    [Bound] private EventStepCell stepCell = null!;
    [Bound] private EventPrizeCell prizeCell = null!;

    private readonly List<NetRewardInfo> rewardList = [];
    private List<MISSION_TABLE> _steps = [];
    private List<(string Title, List<NetRewardInfo> Things)> _prizes = [];
    private Action? _again;
    private string _goal = "";
    private bool _isOpen, _isRanking;
    private int _received;

    /// <param name="title">The key of what is counted, and <paramref name="points"/> how much there is of it.</param>
    /// <param name="goal">The key of a goal, with a place for its points.</param>
    /// <param name="later">The key of why nothing can be claimed yet; empty when it can.</param>
    internal void ShowSteps(string title, int points, string goal, List<MISSION_TABLE> steps, string later = "")
    {
        (_again, _goal, _isOpen, _steps) = (() => ShowSteps(title, points, goal, steps, later), goal, later.Length == 0, steps);
        ShowHead(title, points.Grouped(), later);
        m_getAllBtn.Show(_isOpen);
        m_getAllBtn.Interactable = steps.Exists(EventRewards.CanClaim);
        list.Fill(stepCell.SceneObject, steps.Count, Math.Max(0, steps.FindIndex(s => !MissionHelper.Instance.CheckMissionRewardRetrieved(s.n_ID))));
    }

    /// <param name="title">The key of the head; without one there is no head.</param>
    /// <param name="note">The key of a word about them, if there is one.</param>
    /// <param name="received">So many of the first the player has had.</param>
    internal void ShowPrizes(string title, string value, IEnumerable<(string Title, List<NetRewardInfo> Things)> prizes, string note = "", bool isRanking = false, int received = 0)
    {
        (_again, _prizes, _isRanking, _received) = (null, [.. prizes], isRanking, received);
        ShowHead(title, value, note);
        m_getAllBtn.Show(false);
        list.Fill(prizeCell.SceneObject, _prizes.Count);
    }

    /// <summary>What the places of a ranking bring in the end, below the player's own.</summary>
    internal void ShowPlaces(string own, IEnumerable<(string Title, List<NetRewardInfo> Things)> prizes) => ShowPrizes("GLAZE_OWN_RANK", own, prizes, "EVENT_RANK_NOTE", isRanking: true);

    private void ShowHead(string title, string value, string note)
    {
        m_scoreRankParent.IsOn = title.Length > 0;
        (m_scoreRankLabel.Key, m_scoreRankText.Value) = (title, value);
        m_rewardNoteText.Show(note.Length > 0);
        m_rewardNoteText.Key = note;
    }

    (string Title, List<NetRewardInfo> Things) IPrizeList.Prize(int index) => _prizes[index];
    bool IPrizeList.IsRanking => _isRanking;
    bool IPrizeList.IsReceived(int index) => index < _received;

    internal void Show(RewardTierRow row, int index)
    {
        MISSION_TABLE step = _steps[index];
        row.Setup(Texts.GetStr(_goal, step.n_CONDITION_Y.Grouped()), MissionHelper.Instance.GetMissionProgressCount(step.n_ID), step.n_CONDITION_Y, EventRewards.Things(step),
            MissionHelper.Instance.CheckMissionRewardRetrieved(step.n_ID), () => Claim([step.n_ID], andMore: false), isOpen: _isOpen);
    }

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
            _again?.Invoke();
            RewardScreens.ShowWithLevel(all);
        });
    }
}

/// <summary>So many points are asked for a present.</summary>
public sealed class EventStepCell : ScrollIndexCallback
{
    [Bound] private RewardTierRow row = null!;

    public override void ScrollCellIndex(int idx) => SceneObject.GetAbove<PrizePage>()?.Show(row, idx);
}
