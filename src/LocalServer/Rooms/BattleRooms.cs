using System.Security.Cryptography;

namespace Varno.LocalServer.Rooms;

/// <summary>The rooms in which players fight together. The match server opens them, the battle server lets their members in. Whoever holds this has all rooms for itself.</summary>
internal sealed class BattleRooms(TimeProvider clock)
{
    /// <summary>How long a room waits for those who were to come, and for those whose lines have broken, and how long a member may be silent.</summary>
    public static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(30), LongestAbsence = TimeSpan.FromMinutes(10), LongestSilence = TimeSpan.FromSeconds(10);

    private readonly Dictionary<string, BattleRoom> _rooms = [];

    /// <summary>Who is in by which link.</summary>
    public Dictionary<string, BattleLink> Players { get; } = [];

    /// <summary>Duels whose end somebody has reported and not yet heard, by that player and the room's short id. Their rooms may be closed.</summary>
    public Dictionary<(string Player, string Room), Duel> Duels { get; } = [];

    /// <summary>In seconds since 1970. What began before has ended with the last servers.</summary>
    public long Began { get; } = clock.GetUtcNow().ToUnixTimeSeconds();

    public TimeProvider Clock => clock;
    public long Now => clock.GetTimestamp();
    public bool Is(TimeSpan past, long since) => clock.GetElapsedTime(since) > past;

    /// <summary>A new room's id: what clients read between the brackets stands for it at the game server.</summary>
    public static string NewId(bool isPvp) => $"{(isPvp ? "PVP" : "PVE")}[{RandomNumberGenerator.GetHexString(12)}]";

    /// <summary>Opens a room for those who have gathered, the first of them as host, and returns its id. They may know it by the id under which they gathered.</summary>
    public string Open(bool isPvp, int stage, IReadOnlyList<Seat> seats, string? id = null, bool isChallenge = false)
    {
        id ??= NewId(isPvp);
        _rooms[id] = new(this, isPvp, stage, seats) { IsChallenge = isChallenge };
        return id;
    }

    public BattleRoom? Find(string? id) => id is null ? null : _rooms.GetValueOrDefault(id);

    /// <summary>The room that a client means by the short id which it sends to the game server.</summary>
    public BattleRoom? FindShort(string id) => Find($"PVE[{id}]") ?? Find($"PVP[{id}]");

    /// <summary>Closes what nobody will come back to, begins where somebody hasn't come, and gives up those who are silent.</summary>
    public void Look()
    {
        foreach ((string id, BattleRoom room) in _rooms)
            if (!room.Look()) _rooms.Remove(id);
    }
}
