using Varno.LocalServer.Friends;

namespace Varno.LocalServer.Events;

/// <summary>Who stands where in an event: players, and neighbours who get on bit by bit.</summary>
internal sealed class EventStandings
{
    private readonly List<EventRankingInfo> _places;

    /// <param name="isRace">The lowest score wins, as in a race. Otherwise the highest does.</param>
    public EventStandings(IEnumerable<KeyValuePair<string, int>> scores, bool isRace = false) =>
        _places = [.. scores.Where(s => s.Value > 0).OrderBy(s => isRace ? s.Value : -s.Value).ThenBy(s => s.Key, StringComparer.Ordinal)
            .Select((s, i) => new EventRankingInfo { PlayerID = s.Key, Ranking = i + 1, Score = s.Value })];

    /// <summary>Of the neighbours at a time; more at higher levels, and never quite the same in two periods.</summary>
    /// <param name="goal">What somebody of a level reaches in the end.</param>
    public static Dictionary<string, int> OfNeighbours(long period, Func<int, int> goal) =>
        Neighbours.All.ToDictionary(n => n.Id, n => goal(n.Level) * new Random(Seed(n.Id, period)).Next(75, 126) / 100);

    // The same on every machine and after every start.
    public static int Seed(string id, long period) => (int)Crc32.Compute(System.Text.Encoding.ASCII.GetBytes($"{id} {period}"));

    /// <summary>The places that somebody may see at a time, wherever they are.</summary>
    public static (int First, int Last) Asked(int first, int last)
    {
        const int Most = 100;
        first = Math.Clamp(first, 1, int.MaxValue - Most);
        return (first, Math.Clamp(last, first - 1, first + Most - 1));
    }

    public EventRankingInfo? Of(string player) => _places.Find(p => p.PlayerID == player);
    public List<EventRankingInfo> Top(int first, int last) => [.. _places.Skip(first - 1).Take(last - first + 1)];

    /// <summary>The ranking has ended: the player gets what the place is worth.</summary>
    public void Pay(MissionType kind, int group, string what, Call call) => Pay(kind, group, Of(call.Player.Id)?.Ranking ?? 0, what, call);

    /// <summary>Sends what a place is worth by mail. The letter names it, and the event by the key of its text.</summary>
    public static void Pay(MissionType kind, int group, int place, string what, Call call)
    {
        MISSION_TABLE? prize = call.Tables.Of<MISSION_TABLE>().Values.FirstOrDefault(m =>
            m.n_TYPE == (int)kind && m.n_SUB_TYPE == group && place >= m.n_CONDITION_Y && (place <= m.n_CONDITION_Z || m.n_CONDITION_Z < 0));
        if (place > 0 && prize is not null) Send(Things(prize), what, call, place);
    }

    public static IEnumerable<(RewardType, int, int)> Things(MISSION_TABLE prize) =>
        new[] { (prize.n_ITEMID_1, prize.n_ITEMCOUNT_1), (prize.n_ITEMID_2, prize.n_ITEMCOUNT_2), (prize.n_ITEMID_3, prize.n_ITEMCOUNT_3) }.Where(t => t.Item1 > 0).Select(t => (RewardType.Item, t.Item1, t.Item2));

    /// <summary>An event is over: sends what it still has for the player. What comes several times is sent as one.</summary>
    public static void Send(IEnumerable<(RewardType Type, int Id, int Amount)> things, string what, Call call, int place = 0)
    {
        const int EventIsOver = 2;
        foreach (NetMailInfo mail in MailRules.SendAll(call, EventIsOver, things.GroupBy(t => (t.Type, t.Id), t => t.Amount).Select(t => (t.Key.Type, t.Key.Id, t.Sum())))) (mail.About, mail.Place) = (what, place);
    }
}
