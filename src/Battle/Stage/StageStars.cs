namespace Varno.Battle;

/// <summary>Which of a stage's three conditions were met; each is a star.</summary>
public sealed class StageStars(StageUpdate stage)
{
    private static VarnoCharacter? Hero => StageUpdate.GetMainPlayerVC();
    private static float Health => Hero is { MaxHp: > 0 } hero ? 100f * hero.Hp / hero.MaxHp : 0;
    private static int Count(int counter) => BattleInfoUI.Instance?.GetCountScore(counter) ?? 0;

    /// <summary>One bit for each.</summary>
    public int Now()
    {
        if (StageRun.Current.IsPvp || !Data.STAGE_TABLE_DICT.TryGetValue(StageHelper.Instance.nLastStageID, out STAGE_TABLE? row)) return 0;
        return Bit(0, row.n_CLEAR1, row.n_CLEAR_VALUE1) | Bit(1, row.n_CLEAR2, row.n_CLEAR_VALUE2) | Bit(2, row.n_CLEAR3, row.n_CLEAR_VALUE3);
    }

    /// <summary>How many fly up at the end.</summary>
    public int Rank() => StageHelper.RankOf(Data.STAGE_TABLE_DICT.GetValueOrDefault(StageHelper.Instance.nLastStageID), Now());

    private int Bit(int place, int kind, int value) => IsMet(kind, value) ? 1 << place : 0;

    private bool IsMet(int kind, int value) => kind switch
    {
        StageHelper.GetsThere => true,
        2 => stage.fStageUseTime < value,
        3 => Health > value,
        4 => stage.nReBornCount <= value,
        5 => BattleInfoUI.Instance?.nGetCampaignScore > value,
        6 => Count(2) >= 1,
        7 => Count(3) >= 1,
        8 or 11 => Count(0) >= value,
        9 => Count(0) + (BattleInfoUI.Instance?.nGetCampaignScore ?? 0) >= value,
        10 => BattleInfoUI.Instance?.fCountDownTimerValue < value,
        12 or 14 or 16 => Count(1) >= value,
        13 => VarnoBattleServerManager.Instance.GetMainPlayerPower() >= value,
        15 => Hero?.selfBuffManager.sBuffStatus.nLaskBlackStack >= value,
        17 => Count(1) <= value,
        _ => false,
    };
}
