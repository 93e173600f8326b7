namespace Varno.LocalServer.Rooms;

/// <summary>
/// The pace of a duel: both get a step every quarter of a second, as long as both have spoken since the last one. Whoever gets none stands still, so that nobody fights against somebody who can't.
/// </summary>
internal sealed class LockStep(BattleRooms rooms, IReadOnlyList<Seat> seats)
{
    /// <summary>Milliseconds that a game plays on without a step: a stutter is no reason to stand still.</summary>
    public const int Limit = 750;

    private static readonly TimeSpan Between = TimeSpan.FromSeconds(DuelPace.Step), Stutter = TimeSpan.FromMilliseconds(Limit), LongestWait = TimeSpan.FromSeconds(DuelPace.LongestWait);

    /// <summary>By how much a step may reach one player later than the one before it.</summary>
    private static readonly TimeSpan OnTheWay = TimeSpan.FromMilliseconds(150);

    private sealed class Pacer
    {
        /// <summary>He has been in the fight; he has spoken since the last step; he has said that nobody is to wait for him.</summary>
        public bool HasBegun, HasSpoken, IsExcused;
        public TimeSpan KeptWaiting;

        public bool IsAwaited => !HasSpoken && !IsExcused && KeptWaiting < LongestWait;
    }

    private readonly Dictionary<string, Pacer> _players = seats.ToDictionary(seat => seat.Player, _ => new Pacer());
    private long _last, _looked;

    /// <summary>A player fights on, or stands still and waits.</summary>
    public void Speak(string player)
    {
        Pacer pacer = _players[player];
        // He has used up the stutter, too: whoever is late each time, or nearly, would hold his rival for ever. Unless this server was.
        if (!pacer.HasSpoken && _last != 0 && rooms.Is(Stutter - OnTheWay, _last) && !rooms.Is(Stutter, _looked)) pacer.KeptWaiting += Stutter;
        pacer.HasBegun = pacer.HasSpoken = true;
        pacer.IsExcused = false;
    }

    /// <summary>He goes, or is away for a moment. Whoever only falls silent doesn't want that.</summary>
    public void Excuse(string player) => _players[player].IsExcused = true;

    /// <summary>For how many seconds his rival has waited for him in all; none while nobody is to.</summary>
    public double? WaitedFor(string player) => _players[player] is { IsExcused: false } pacer ? pacer.KeptWaiting.TotalSeconds : null;

    /// <summary>True when a step is due.</summary>
    public bool Look()
    {
        if (!_players.Values.All(one => one.HasBegun)) return false;
        // If this server itself has stood still, nobody else has kept anybody waiting.
        TimeSpan passed = _looked == 0 ? default : rooms.Clock.GetElapsedTime(_looked);
        _looked = rooms.Now;
        if (_last != 0 && !rooms.Is(Between, _last)) return false;
        Pacer[] missing = [.. _players.Values.Where(one => one.IsAwaited)];
        if (missing.Length > 0)
        {
            if (rooms.Is(Stutter, _last))
                foreach (Pacer one in missing) one.KeptWaiting += passed < Stutter ? passed : Stutter;
            return false;
        }
        foreach (Pacer one in _players.Values) one.HasSpoken = false;
        _last = _looked;
        return true;
    }
}
