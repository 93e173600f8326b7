namespace Varno.Battle;

/// <summary>What a stage counts beside the fight.</summary>
public partial class BattleInfoUI
{
    private const int BattlePoints = 0;

    [Bound] private readonly SceneObject battleScore = null!, killScore = null!, contribution = null!;

    private readonly Dictionary<int, int> _counts = [];
    private readonly Dictionary<int, ScoreUIBase> _killScores = [];

    /// <summary>What the stage asks for; where it is 0, beaten foes bring no points.</summary>
    public int nCampaignTotalScore { get; private set; } = 10000;
    public int nGetCampaignScore { get; private set; }
    public int nBattleScore => GetCountScore(BattlePoints);

    public int GetCountScore(int nID) => _counts.GetValueOrDefault(nID);
    public void UpdateCountScoreUI(int nID, int nGetScore) => _counts[nID] = GetCountScore(nID) + nGetScore;

    public void UpdateKillScoreUI(int nGetScore)
    {
        if (nCampaignTotalScore > 0) nGetCampaignScore += nGetScore;
    }

    /// <summary>Everybody who fights one great foe sees his own part.</summary>
    public void ShowStageCounter()
    {
        if (IsContributed || (StageType)(NowStageTable?.n_TYPE ?? 0) == StageType.RaidBoss) Show<ScoreUIBase>(contribution);
    }

    public void ShowBattleScoreUI() => Show<ScoreUIBase>(battleScore);

    /// <summary>A task's score, under the task's number. A new one takes the place of the old one.</summary>
    public void ShowKillScoreUI(int nTotalScore, int nUIID, Callback<ScoreUIBase>? cb = null)
    {
        nCampaignTotalScore = nTotalScore;
        RemoveKillScoreUI(nUIID);
        ScoreUIBase made = _killScores[nUIID] = Show<ScoreUIBase>(killScore.Copy(killScore.Transform.Parent));
        cb?.Invoke(made);
    }

    public void RemoveKillScoreUI(int nUIID)
    {
        if (_killScores.Remove(nUIID, out ScoreUIBase? old)) Remove(old.SceneObject);
    }

    private static T Show<T>(SceneObject widget) where T : ScoreUIBase
    {
        widget.IsOn = true;
        T score = widget.Get<T>()!;
        score.Init();
        return score;
    }
}
