using System.Net.Sockets;

namespace Varno.LocalServer.Rooms;

/// <summary>Plays the battle server: takes players into the rooms that were opened for them, and carries what they tell each other.</summary>
public sealed class BattleServer : SocketServer
{
    private readonly Func<string, string, bool> _isLoggedIn;
    private readonly BattleRooms _rooms;

    /// <param name="isLoggedIn">Whether the game server gave this player (first) this service token (second).</param>
    /// <param name="report">Receives a line when a rule failed; without it, standard error does.</param>
    public BattleServer(Func<string, string, bool> isLoggedIn, Action<string>? report = null) : this(isLoggedIn, new BattleRooms(TimeProvider.System), report) { }

    internal BattleServer(Func<string, string, bool> isLoggedIn, BattleRooms rooms, Action<string>? report = null) : base(report) => (_isLoggedIn, _rooms) = (isLoggedIn, rooms);

    private protected override SocketLink Take(TcpClient client) => new BattleLink(client, _isLoggedIn, _rooms);
}
