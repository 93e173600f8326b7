namespace Varno.AssetBuilder;

/// <summary>What a stage holds, and about how long it takes.</summary>
internal static class StageFacts
{
    private const float ColumnsASecond = 2.5f, SecondsAFoe = 5, SecondsABoss = 55;

    public static (string Told, int Seconds) Of(StagePlan plan)
    {
        int columns = plan.Rooms.Sum(r => Math.Max(r.Width, r.Height)), fights = 0, bosses = 0, foes = 0;
        foreach (StageRoom room in plan.Rooms)
            foreach (StageOrder order in room.Orders.Values.Where(o => room.Find(o.Letter) is not null))
            {
                if (order.Kind == "fight") fights++;
                if (order.Kind == "boss") bosses += 1 + order.Steps.Count(s => s[0] == "then");
                if (order.Kind == "foe") foes += room.Cells.Count(c => c.Letter == order.Letter);
                foes += order.Steps.Where(s => s[0] is "wave" or "help" or "with").Sum(s => s.Parts(1).Count());
            }
        int seconds = (int)(columns / ColumnsASecond + SecondsAFoe * foes + SecondsABoss * bosses);
        return ($"{columns} columns, {fights} fights, {foes} foes, {bosses} bosses; about {seconds / 60}:{seconds % 60:00}", seconds);
    }
}
