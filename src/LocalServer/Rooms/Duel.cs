namespace Varno.LocalServer.Rooms;

/// <summary>How a duel has ended for a player, as season records tell it.</summary>
public enum DuelEnd { Lost, Won, Drawn }

/// <summary>Two players against each other. Both say how it has ended, and neither decides for the other: whoever says that he has won has done so if the other one has lost, or is gone.</summary>
internal sealed class Duel(BattleRooms rooms, IReadOnlyList<Seat> seats)
{
    /// <summary>No duel lasts so long: whoever is still silent then has nothing to say.</summary>
    private static readonly TimeSpan Longest = TimeSpan.FromMinutes(4);

    private readonly long _begun = rooms.Now;
    private readonly Dictionary<string, DuelEnd> _reports = [];
    private bool _isSettled;
    private string? _winner;

    /// <summary>Takes a player's word; only the first one counts.</summary>
    public void Report(string player, DuelEnd says)
    {
        if (!_isSettled) _reports.TryAdd(player, says);
    }

    /// <summary>How it has ended for a player; null as long as the other one may still say something else, or come back to do so.</summary>
    public DuelEnd? EndFor(string player)
    {
        if (!_isSettled && (rooms.Is(Longest, _begun) || seats.All(seat => _reports.ContainsKey(seat.Player) || seat.Link is null && rooms.Is(BattleRooms.LongestWait, seat.Left))))
        {
            _isSettled = true;
            _winner = _reports.FirstOrDefault(report => report.Value == DuelEnd.Won).Key;
            if (_reports.Any(report => report.Key != _winner && report.Value != DuelEnd.Lost)) _winner = null;
        }
        return !_isSettled ? null : _winner is null ? DuelEnd.Drawn : _winner == player ? DuelEnd.Won : DuelEnd.Lost;
    }
}
