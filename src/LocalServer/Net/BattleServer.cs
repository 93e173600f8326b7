using System.Net.Sockets;

namespace Varno.LocalServer;

/// <summary>Plays the battle server: takes players in, answers their heartbeats, and says of every room that it is closing.</summary>
/// <param name="isLoggedIn">Whether the game server gave this player (first) this service token (second).</param>
/// <param name="report">Receives a line when a rule failed; without it, standard error does.</param>
public sealed class BattleServer(Func<string, string, bool> isLoggedIn, Action<string>? report = null) : SocketServer(report)
{
    private readonly Dictionary<string, BattleLink> _players = [];

    private protected override SocketLink Take(TcpClient client) => new BattleLink(client, isLoggedIn, _players);
}
