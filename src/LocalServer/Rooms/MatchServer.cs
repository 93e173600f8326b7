using System.Net.Sockets;

namespace Varno.LocalServer.Rooms;

/// <summary>Plays the match server, on which players gather before a battle.</summary>
public sealed class MatchServer : SocketServer
{
    private readonly Gathering _gathering;

    internal MatchServer(Gathering gathering, Action<string>? report = null) : base(report) => _gathering = gathering;

    private protected override SocketLink Take(TcpClient client) => new MatchLink(client, _gathering);
}
