namespace Varno.Battle;

/// <summary>Which of a stage's three conditions were met; each is a star.</summary>
public sealed class StageStars(StageUpdate stage)
{
    private static VarnoCharacter? Hero => StageUpdate.GetMainPlayerVC();
    private static float Health => Hero is { MaxHp: > 0 } hero ? 100f * hero.Hp / hero.MaxHp : 0;
    private static int Count(int counter) => BattleInfoUI.Instance?.GetCountScore(counter) ?? 0;
    /// <summary>Those that the player has won here before stay his.</summary>
    private static int Kept => PlayerNetManager.Instance.dicStage.GetValueOrDefault(StageHelper.Instance.nLastStageID)?.netStageInfo?.Star ?? 0;

    /// <summary>One bit for each.</summary>
    public int Now()
    {
        if (StageRun.Current.IsPvp || StageHelper.Instance.LastStage is not { } row) return 0;
        return Bit(0, row.n_CLEAR1, row.n_CLEAR_VALUE1) | Bit(1, row.n_CLEAR2, row.n_CLEAR_VALUE2) | Bit(2, row.n_CLEAR3, row.n_CLEAR_VALUE3);
    }

    /// <summary>Whether whoever gets up now loses a star by that: he has been mended as often as it allows, and has never won it.</summary>
    public bool OneStaysDown => StageHelper.Instance.LastStage is { } row
        && (IsAtLimit(0, row.n_CLEAR1, row.n_CLEAR_VALUE1) || IsAtLimit(1, row.n_CLEAR2, row.n_CLEAR_VALUE2) || IsAtLimit(2, row.n_CLEAR3, row.n_CLEAR_VALUE3));

    private bool IsAtLimit(int place, int goal, int value) => (StarGoal)goal == StarGoal.SeldomMended && value == stage.nReBornCount && (Kept & 1 << place) == 0;

    /// <summary>How many fly up at the end.</summary>
    public int Rank() => StageHelper.RankOf(StageHelper.Instance.LastStage, Now());

    private int Bit(int place, int goal, int value) => IsMet((StarGoal)goal, value) ? 1 << place : 0;

    private bool IsMet(StarGoal goal, int value) => goal switch
    {
        StarGoal.GetsThere => true,
        StarGoal.InTime => stage.fStageUseTime < value,
        StarGoal.KeepsHealth => Health > value,
        StarGoal.SeldomMended => stage.nReBornCount <= value,
        StarGoal.ScoreAbove => BattleInfoUI.Instance?.nGetCampaignScore > value,
        StarGoal.FirstSecret => Count(2) >= 1,
        StarGoal.SecondSecret => Count(3) >= 1,
        StarGoal.Collected or StarGoal.Beaten => Count(0) >= value,
        StarGoal.Score => Count(0) + (BattleInfoUI.Instance?.nGetCampaignScore ?? 0) >= value,
        StarGoal.ClockBelow => BattleInfoUI.Instance?.fCountDownTimerValue < value,
        StarGoal.Saved or StarGoal.Broken or StarGoal.Carried => Count(1) >= value,
        StarGoal.Damage => VarnoBattleServerManager.Instance.GetMainPlayerPower() >= value,
        StarGoal.Soot => Hero?.selfBuffManager.sBuffStatus.nLaskBlackStack >= value,
        StarGoal.LostAtMost => Count(1) <= value,
        _ => false,
    };
}
