namespace Varno.Battle;

/// <summary>What a stage counts beside the fight.</summary>
public partial class BattleInfoUI
{
    private const int BattlePoints = 0;

    [Bound] private readonly SceneObject counters = null!, battleScore = null!, killScore = null!, darkScore = null!, contribution = null!, foundThings = null!, foundGifts = null!;

    private readonly Dictionary<int, int> _counts = [];
    private readonly Dictionary<int, ScoreUIBase> _killScores = [];

    /// <summary>What the stage asks for; where it is 0, beaten foes bring no points.</summary>
    public int nCampaignTotalScore { get; private set; } = 10000;
    public int nGetCampaignScore { get; private set; }
    public int nBattleScore => GetCountScore(BattlePoints);

    public int GetCountScore(int nID) => _counts.GetValueOrDefault(nID);
    public void UpdateCountScoreUI(int nID, int nGetScore) => _counts[nID] = GetCountScore(nID) + nGetScore;

    /// <summary>A foe has fallen, who was worth so much.</summary>
    public void UpdateKillScoreUI(int nGetScore)
    {
        if (nCampaignTotalScore > 0) nGetCampaignScore += nGetScore;
        if (Asks(StarGoal.Beaten)) UpdateCountScoreUI(BattlePoints, 1);
    }

    private bool Asks(StarGoal goal) => NowStageTable is { } row && ((StarGoal)row.n_CLEAR1 == goal || (StarGoal)row.n_CLEAR2 == goal || (StarGoal)row.n_CLEAR3 == goal);

    /// <summary>What this stage counts. Everybody who fights one great foe sees his own part.</summary>
    public void ShowStageCounter()
    {
        if (StageRun.Current.IsPvp) ShowEnemyHint();
        if (StageRun.Current.IsPvp || NowStageTable is not { } row) return;
        if (IsContributed) Show(contribution);
        if (VarnoBattleServerManager.Instance.tStageUiDataScriptObj.GetStageUiData(row) is not { } asked) return;
        switch (asked.nUIType)
        {
            case StageUiData.STAGE_UI_ENUM.ShowKillScoreUI: ShowKillScoreUI(Math.Max(row.n_CLEAR_VALUE1, Math.Max(row.n_CLEAR_VALUE2, row.n_CLEAR_VALUE3)), asked.nParam0); break;
            case StageUiData.STAGE_UI_ENUM.ShowGetItemUI: (Show(foundThings) as CountScoreUI)?.ShowPicture(asked.sPicture); break;
            case StageUiData.STAGE_UI_ENUM.ShowBattleScoreUI:
                if (asked.bParam0) nCampaignTotalScore = 0;
                ShowBattleScoreUI();
                break;
            case StageUiData.STAGE_UI_ENUM.ShowGetItemUI2:
                string[] pictures = asked.sPicture.Split(',');
                if (asked.bParam0) (Show(foundThings) as CountScoreUI)?.ShowPicture(pictures[0]);
                if (asked.bParam1) (Show(foundGifts) as CountScoreUI)?.ShowPicture(pictures[^1]);
                break;
            case StageUiData.STAGE_UI_ENUM.ShowContributionNowNum: Show(contribution); break;
        }
    }

    public void ShowBattleScoreUI() => Show(battleScore);

    /// <summary>A task's score, under the task's number. A new one takes the place of the old one.</summary>
    public void ShowKillScoreUI(int nTotalScore, int nUIID, Callback<ScoreUIBase>? cb = null)
    {
        nCampaignTotalScore = nTotalScore;
        RemoveKillScoreUI(nUIID);
        SceneObject look = Asks(StarGoal.Soot) ? darkScore : killScore;
        ScoreUIBase made = _killScores[nUIID] = Show(look.Copy(look.Transform.Parent));
        cb?.Invoke(made);
    }

    public void RemoveKillScoreUI(int nUIID)
    {
        if (_killScores.Remove(nUIID, out ScoreUIBase? old)) Remove(old.SceneObject);
    }

    private static ScoreUIBase Show(SceneObject widget)
    {
        widget.IsOn = true;
        ScoreUIBase score = widget.Get<ScoreUIBase>()!;
        score.Init();
        return score;
    }
}
