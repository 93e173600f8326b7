namespace Varno.Shared;

/// <summary>Purchases whose price rises through the day, in up to five steps.</summary>
public static class Refills
{
    /// <summary>What the next purchase costs and gives after those of today; nothing once all steps are used up.</summary>
    public static (int Cost, int Amount) Next(BUYSTEP_TABLE? prices, int bought)
    {
        if (prices is null) return default;
        int reached = 0;
        foreach ((int count, int cost) in Steps(prices))
        {
            if (count == 0 || cost == 0) break;
            reached += count;
            if (bought < reached) return (cost, prices.n_BUY_COUNT);
        }
        return default;
    }

    /// <summary>How many purchases a day has.</summary>
    public static int Allowed(BUYSTEP_TABLE? prices) => prices is null ? 0 : Steps(prices).Sum(step => step.Count);

    private static IEnumerable<(int Count, int Cost)> Steps(BUYSTEP_TABLE p) =>
        [(p.n_STEP1, p.n_STEP1_COST), (p.n_STEP2, p.n_STEP2_COST), (p.n_STEP3, p.n_STEP3_COST), (p.n_STEP4, p.n_STEP4_COST), (p.n_STEP5, p.n_STEP5_COST)];
}
