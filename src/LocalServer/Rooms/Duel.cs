namespace Varno.LocalServer.Rooms;

/// <summary>How a duel has ended for a player, as season records tell it.</summary>
internal enum DuelEnd { Lost, Won, Drawn }

/// <summary>Two players against each other. Both say whether they have won, and neither decides for the other: if both say so, nobody has.</summary>
internal sealed class Duel(BattleRooms rooms, IReadOnlyList<Seat> seats)
{
    /// <summary>No duel lasts so long: whoever is still silent then has nothing to say.</summary>
    private static readonly TimeSpan Longest = TimeSpan.FromMinutes(4);

    private readonly long _begun = rooms.Now;
    private readonly Dictionary<string, bool> _reports = [];
    private bool _isSettled;
    private string? _winner;

    /// <summary>Takes a player's word; only the first one counts.</summary>
    public void Report(string player, bool hasWon)
    {
        if (!_isSettled) _reports.TryAdd(player, hasWon);
    }

    /// <summary>How it has ended for a player; null as long as the other one is there and may still say something else.</summary>
    public DuelEnd? EndFor(string player)
    {
        if (!_isSettled && (rooms.Is(Longest, _begun) || seats.All(seat => seat.Link is null || _reports.ContainsKey(seat.Player))))
        {
            _isSettled = true;
            _winner = _reports.Where(report => report.Value).Select(report => report.Key).ToArray() is [var only] ? only : null;
        }
        return !_isSettled ? null : _winner is null ? DuelEnd.Drawn : _winner == player ? DuelEnd.Won : DuelEnd.Lost;
    }
}
