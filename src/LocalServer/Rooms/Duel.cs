namespace Varno.LocalServer.Rooms;

/// <summary>Two players against each other. Both say how it has ended, and neither decides for the other: whoever says that he has won has done so if the other one has lost, or is gone. Who is gone has won if the other one has lost.</summary>
internal sealed class Duel(BattleRooms rooms, IReadOnlyList<Seat> seats)
{
    /// <summary>However slowly both games load, no duel lasts so long after its first report: whoever is still silent then has nothing to say.</summary>
    private static readonly TimeSpan Longest = TimeSpan.FromMinutes(6);

    private long _reported;
    private readonly Dictionary<string, DuelEnd> _reports = [];
    private bool _isSettled;
    private string? _winner;

    /// <summary>Takes a player's word; only the first one counts.</summary>
    public void Report(string player, DuelEnd says)
    {
        if (_isSettled) return;
        if (_reports.Count == 0) _reported = rooms.Now;
        _reports.TryAdd(player, says);
    }

    /// <summary>How it has ended for a player; null as long as the other one may still say something else, or come back to do so.</summary>
    public DuelEnd? EndFor(string player)
    {
        if (!_isSettled && _reports.Count > 0 && (rooms.Is(Longest, _reported) || seats.All(seat => _reports.ContainsKey(seat.Player) || seat.Link is null && rooms.Is(BattleRooms.LongestWait, seat.Left))))
        {
            _isSettled = true;
            _winner = _reports.FirstOrDefault(report => report.Value == DuelEnd.Won).Key ?? seats.FirstOrDefault(seat => !_reports.ContainsKey(seat.Player))?.Player;
            if (_reports.Any(report => report.Key != _winner && report.Value != DuelEnd.Lost)) _winner = null;
        }
        return !_isSettled ? null : _winner is null ? DuelEnd.Drawn : _winner == player ? DuelEnd.Won : DuelEnd.Lost;
    }
}
