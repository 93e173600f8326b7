namespace Varno.Shared;

/// <summary>What matches earn: openings of a box of prizes, at certain counts.</summary>
public static class SparringPrizes
{
    /// <summary>The openings that all reached steps have earned.</summary>
    public static int Earned(IEnumerable<PVP_REWARD_TABLE> steps, Func<int, int> counter) => steps.Where(step => step.n_CONDITION_X <= counter(step.n_COUNTER)).Sum(step => step.n_GACHACOUNT);

    /// <summary>Whether a box is that of season matches; the others are those of friendly fights.</summary>
    public static bool IsOfSeason(PVP_REWARD_TABLE step) => step.n_TYPE is (int)MultiPlayGachaType.ARENA_DAILY or (int)MultiPlayGachaType.ARENA_WEEKLY;
}
