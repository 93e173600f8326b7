namespace Varno.LocalServer;

/// <summary>Who has collected how much in a festival: all players, and the neighbours, who get there bit by bit.</summary>
internal sealed class EventStandings
{
    private readonly List<EventRankingInfo> _places;

    private EventStandings(EVENT_TABLE festival, Call call, float part, long week)
    {
        Dictionary<string, int> found = call.Community.Neighbours().ToDictionary(n => n.Id, n => (int)(part * Goal(n.Id, n.Level, week)));
        foreach ((string id, int count) in call.Store.Collected(festival.n_COUNTER, week)) found[id] = count;
        // What the player has found in this very call isn't kept yet.
        found[call.Player.Id] = MissionRules.Counter(call, festival.n_COUNTER).Count;
        _places = [.. found.Where(f => f.Value > 0).OrderByDescending(f => f.Value).ThenBy(f => f.Key, StringComparer.Ordinal)
            .Select((f, i) => new EventRankingInfo { PlayerID = f.Key, Ranking = i + 1, Score = f.Value })];
    }

    public static EventStandings Now(EVENT_TABLE festival, Call call)
    {
        bool hasDates = !TableTexts.IsNone(festival.s_BEGIN_TIME) && !TableTexts.IsNone(festival.s_END_TIME);
        (long begin, long end) = hasDates ? (TableTexts.UnixTime(festival.s_BEGIN_TIME, Call.Zone), TableTexts.UnixTime(festival.s_END_TIME, Call.Zone)) : (0, 1);
        return new(festival, call, Math.Clamp((float)(call.Now - begin) / Math.Max(1, end - begin), 0, 1), call.Period(ResetRule.WeeklyReset).PreResetTime);
    }

    /// <summary>As it was when the player last played: since then the festival has ended.</summary>
    public static EventStandings AtTheEnd(EVENT_TABLE festival, Call call) => new(festival, call, 1, call.Period(ResetRule.WeeklyReset, call.Player.LastCall).PreResetTime);

    /// <summary>What a neighbour finds in one festival: more at higher levels, and never the same in two weeks.</summary>
    private static int Goal(string id, int level, long week) => (20 + 9 * level) * new Random(HashCode(id, week)).Next(75, 126) / 100;

    // The same on every machine and after every start.
    private static int HashCode(string id, long week) => (int)Crc32.Compute(System.Text.Encoding.ASCII.GetBytes($"{id} {week}"));

    public int PlaceOf(string player) => Of(player)?.Ranking ?? 0;
    public EventRankingInfo? Of(string player) => _places.Find(p => p.PlayerID == player);
    public List<EventRankingInfo> Top(int first, int last) => [.. _places.Skip(first - 1).Take(last - first + 1)];
}
