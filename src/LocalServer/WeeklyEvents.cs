using System.Globalization;
using System.Reflection;

namespace Varno.LocalServer;

/// <summary>Events that come every week have the dates of one week in the tables. Here they get those of the week that it is, for the rules and for whoever logs in.</summary>
internal sealed class WeeklyEvents(ServerTables tables)
{
    private const int Days = 7;
    private const long Week = Days * 24 * 3600;

    private sealed record Dates(EVENT_TABLE Row, string Begin, string End, string Ranking, string Remain);

    private readonly Lock _gate = new();
    private readonly List<Dates> _all = [.. Rows(tables).Select(e => new Dates(e, e.s_BEGIN_TIME, e.s_END_TIME, e.s_RANKING_TIME, e.s_REMAIN_TIME))];

    private static IEnumerable<EVENT_TABLE> Rows(ServerTables tables) =>
        tables.Of<EVENT_TABLE>().Values.Where(e => e.n_RESET_RULE == (int)ResetRule.WeeklyReset && !TableTexts.IsNone(e.s_BEGIN_TIME) && !TableTexts.IsNone(e.s_END_TIME));

    /// <summary>Whatever is over, with its last rewards fetched, is the next one from then on.</summary>
    public void GoTo(long now)
    {
        lock (_gate)
            foreach ((EVENT_TABLE row, string begin, string end, string ranking, string remain) in _all)
            {
                long past = now - TableTexts.UnixTime(TableTexts.IsNone(remain) ? end : remain, Call.Zone);
                int days = past < 0 ? 0 : Days * (int)(past / Week + 1);
                (row.s_BEGIN_TIME, row.s_END_TIME, row.s_RANKING_TIME, row.s_REMAIN_TIME) = (Later(begin, days), Later(end, days), Later(ranking, days), Later(remain, days));
            }
    }

    private static string Later(string date, int days) => TableTexts.IsNone(date) ? date : TableTexts.Date(date).AddDays(days).ToString(TableTexts.DateLayout, CultureInfo.InvariantCulture);

    /// <summary>What a client is told at its login: these rows replace those of its own tables.</summary>
    public static List<NetEventEx> Told(ServerTables tables) => [.. Rows(tables).Select(row =>
    {
        var told = new NetEventEx();
        foreach (FieldInfo field in typeof(NetEventEx).GetFields()) field.SetValue(told, typeof(EVENT_TABLE).GetProperty(field.Name)?.GetValue(row) ?? field.GetValue(told));
        return told;
    })];
}
