using System.Globalization;
using System.Reflection;

namespace Varno.LocalServer;

/// <summary>Events that come every week or month have the dates of one such time in the tables. Here they get those of the present one, for the rules and for whoever logs in.</summary>
internal sealed class RecurringEvents(ServerTables tables)
{
    private const int Week = 7;
    /// <summary>The kind of way that leads to a festival.</summary>
    private const int Festivals = 2;

    private sealed record Dates(string Begin, string End, string Ranking, string Remain);

    private readonly Lock _gate = new();
    /// <summary>What the rows said at first. Operators may add some, or put others in their place.</summary>
    private readonly Dictionary<EVENT_TABLE, Dates> _first = [];

    private static IEnumerable<EVENT_TABLE> Rows(ServerTables tables) =>
        tables.Of<EVENT_TABLE>().Values.Where(e => e.n_RESET_RULE is (int)ResetRule.WeeklyReset or (int)ResetRule.MonthlyReset && !TableTexts.IsNone(e.s_BEGIN_TIME) && !TableTexts.IsNone(e.s_END_TIME));

    /// <summary>Whatever is over, with its last rewards fetched, is the next one from then on.</summary>
    public void GoTo(long now)
    {
        lock (_gate)
            foreach (EVENT_TABLE row in Rows(tables))
            {
                if (!_first.TryGetValue(row, out Dates? first)) _first[row] = first = new(row.s_BEGIN_TIME, row.s_END_TIME, row.s_RANKING_TIME, row.s_REMAIN_TIME);
                (string begin, string end, string ranking, string remain) = first;
                DateTime time = Local(now), over = TableTexts.Date(TableTexts.IsNone(remain) ? end : remain);
                bool isMonthly = row.n_RESET_RULE == (int)ResetRule.MonthlyReset;
                int steps = time < over ? 0 : isMonthly ? Months(over, time) : (int)((time - over).TotalDays / Week);
                if (time >= Move(over)) steps++;
                (row.s_BEGIN_TIME, row.s_END_TIME, row.s_RANKING_TIME, row.s_REMAIN_TIME) = (Later(begin), Later(end), Later(ranking), Later(remain));

                DateTime Move(DateTime date) => isMonthly ? date.AddMonths(steps) : date.AddDays(Week * steps);
                string Later(string date) => TableTexts.IsNone(date) ? date : Move(TableTexts.Date(date)).ToString(TableTexts.DateLayout, CultureInfo.InvariantCulture);
            }
    }

    private static DateTime Local(long time) => DateTimeOffset.FromUnixTimeSeconds(time).UtcDateTime.AddHours(Call.Zone);
    private static int Months(DateTime from, DateTime to) => (to.Year - from.Year) * 12 + to.Month - from.Month;

    /// <summary>Whether a monthly event of this kind was on at a time, however long ago.</summary>
    public static bool WasOn(EventType kind, long time, Call call)
    {
        DateTime then = Local(time);
        return call.Tables.Of<EVENT_TABLE>().Values.Any(e => e.n_TYPE == (int)kind && e.n_RESET_RULE == (int)ResetRule.MonthlyReset && !TableTexts.IsNone(e.s_BEGIN_TIME) && !TableTexts.IsNone(e.s_END_TIME)
            && TableTexts.Date(e.s_BEGIN_TIME) is var begin && Months(begin, then) is var months && begin.AddMonths(months) <= then && then < TableTexts.Date(e.s_END_TIME).AddMonths(months));
    }

    /// <summary>What a client is told at its login, with the operators' events: these rows replace those of its own tables.</summary>
    public static List<NetEventEx> Told(ServerTables tables) => [.. Rows(tables).Select(Tell<NetEventEx>).UnionBy(tables.Operators.Events, told => told.n_ID)];

    /// <summary>The operators' banners, and those that lead to such an event: they come and go with it.</summary>
    public static List<NetBannerEx> Banners(ServerTables tables)
    {
        IEnumerable<NetBannerEx> ofEvents = from banner in tables.Of<BANNER_TABLE>().Values
            join way in tables.Of<HOWTOGET_TABLE>().Values on banner.n_UILINK equals way.n_ID
            where way.n_UILINK == Festivals
            join festival in Rows(tables) on way.n_VALUE_X equals festival.n_ID
            select With(Tell<NetBannerEx>(banner), festival);
        return [.. tables.Operators.Banners.UnionBy(ofEvents, told => told.n_ID)];

        static NetBannerEx With(NetBannerEx told, EVENT_TABLE festival)
        {
            (told.s_BEGIN_TIME, told.s_END_TIME) = (festival.s_BEGIN_TIME, festival.s_END_TIME);
            return told;
        }
    }

    private static T Tell<T>(TemTableBase row) where T : new()
    {
        var told = new T();
        foreach (FieldInfo field in typeof(T).GetFields()) field.SetValue(told, row.GetType().GetProperty(field.Name)?.GetValue(row) ?? field.GetValue(told));
        return told;
    }
}
