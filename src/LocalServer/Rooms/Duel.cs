namespace Varno.LocalServer.Rooms;

/// <summary>
/// Two sides against each other. All who fight say how it has ended, and nobody decides for the other side: whichever says that it has won has done so if the other one has lost, or is gone. A side that is gone has won if the other one has lost.
/// What a side says most of its players say. Whoever leaves it loses for himself alone.
/// </summary>
internal sealed class Duel(BattleRooms rooms, IReadOnlyList<Seat> seats)
{
    /// <summary>However slowly all games load, no duel lasts so long after its first report: whoever is still silent then has nothing to say.</summary>
    private static readonly TimeSpan Longest = TimeSpan.FromMinutes(6);

    private long _reported;
    private readonly Dictionary<string, DuelEnd> _reports = [];
    private readonly HashSet<string> _left = [];
    private bool _isSettled;
    private int? _winner;

    /// <summary>Takes a player's word; only the first one counts.</summary>
    public void Report(string player, DuelEnd says, bool leaves = false)
    {
        if (_isSettled) return;
        if (_reports.Count == 0) _reported = rooms.Now;
        if (_reports.TryAdd(player, says) && leaves) _left.Add(player);
    }

    /// <summary>How it has ended for a player; null as long as somebody may still say something else, or come back to do so.</summary>
    public DuelEnd? EndFor(string player)
    {
        if (!_isSettled && _reports.Count > 0 && (rooms.Is(Longest, _reported) || seats.All(IsDone))) Settle();
        if (!_isSettled) return null;
        if (_left.Contains(player)) return DuelEnd.Lost;
        return _winner is not { } team ? DuelEnd.Drawn : seats.Any(seat => seat.Player == player && seat.Team == team) ? DuelEnd.Won : DuelEnd.Lost;
    }

    /// <summary>Nothing more comes from there.</summary>
    private bool IsDone(Seat seat) =>
        _reports.ContainsKey(seat.Player) || seat.Link is null && (seat.HasGivenUp || Staying(seat.Team).Any() || rooms.Is(BattleRooms.LongestWait, seat.Left));

    /// <summary>Who of a side has told the end and not left before it. With one of them there nobody waits for a friend who is away.</summary>
    private IEnumerable<Seat> Staying(int team) => seats.Where(seat => seat.Team == team && !_left.Contains(seat.Player) && _reports.ContainsKey(seat.Player));

    private void Settle()
    {
        _isSettled = true;
        (DuelEnd? one, DuelEnd? other) = (WordOf(0), WordOf(1));
        _winner = Beats(one, other) ? 0 : Beats(other, one) ? 1 : null;

        static bool Beats(DuelEnd? one, DuelEnd? other) => one == DuelEnd.Won && other is DuelEnd.Lost or null || one is null && other == DuelEnd.Lost;
    }

    /// <summary>What most of those say who have stayed; null if all are gone without a word.</summary>
    private DuelEnd? WordOf(int team)
    {
        DuelEnd[] words = [.. Staying(team).Select(seat => _reports[seat.Player])];
        if (words.Length == 0) return seats.Any(seat => seat.Team == team && _left.Contains(seat.Player)) ? DuelEnd.Lost : null;
        DuelEnd most = words.GroupBy(word => word).MaxBy(same => same.Count())!.Key;
        return words.Count(word => word == most) * 2 > words.Length ? most : DuelEnd.Drawn;
    }
}
