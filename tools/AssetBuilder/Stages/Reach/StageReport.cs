/*
 * Turns each stage plan into a report of faults, notes and ways, as StageReach finds them. Of
 * looks reports up in BuildCache by the texts that a stage rests on and passes Check as the means
 * to make one.
 */
namespace Varno.AssetBuilder;

/// <summary>What the reach check has found in a stage. It is kept until the stage's text changes.</summary>
internal sealed record StageReport(List<string> Faults, List<string> Notes, string Ways)
{
    /// <summary>Checks all stages at once.</summary>
    public static IEnumerable<(StagePlan Plan, StageReport Report)> Of(IReadOnlyList<StagePlan> plans, Source[] sources)
    {
        var reports = new StageReport[plans.Count];
        // Each run writes only its own slot, so no lock is needed and the reports keep the order
        // of the plans.
        Parallel.For(0, plans.Count, i =>
        {
            // A variant stands on the ground of another text.
            string key = BuildCache.Key("reach" + BuildCache.Ways, sources.Where(s => s.Path == plans[i].File || s.Name == plans[i].Name || plans[i].IsVariant && s.Name.StartsWith(plans[i].Name, StringComparison.Ordinal)).Select(s => (s.Path, (ReadOnlyMemory<byte>)s.Bytes)));
            byte[] kept = BuildCache.Get(key, () => System.Text.Encoding.UTF8.GetBytes(JsonHelper.Serialize(Check(plans[i]))));
            reports[i] = JsonHelper.Deserialize<StageReport>(kept)!;
        });
        return plans.Zip(reports);
    }

    private static StageReport Check(StagePlan plan)
    {
        var report = new StageReport([], [], "");
        try
        {
            List<(StageRoom, StageMover)> movers = [.. plan.Rooms.SelectMany(r => r.Orders.Values.Where(o => char.IsAsciiDigit(o.Letter) && r.Find(o.Letter) is not null).Select(o => (r, new StageMover(r, o))))];
            var reach = new StageReach(plan, movers, report.Faults.Add);
            reach.Run();
            report.Notes.AddRange(reach.Notes);
            // The copy shares the lists already filled; only Ways is new.
            return report with { Ways = reach.Ways.Write() };
        }
        catch (StageFault f) { report.Faults.Add(f.Message); }
        // Reached after a StageFault: the faults told before it are kept, while Notes and Ways
        // stay empty.
        return report;
    }
}
