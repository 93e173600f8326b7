using System.Net;
using System.Net.Sockets;

namespace Varno.Game.Tests;

/// <summary>A place for a server that comes and goes: nobody else on this machine is given the same one meanwhile.</summary>
internal sealed class KeptPort : IDisposable
{
    private readonly Socket _place = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);

    public KeptPort() => _place.Bind(new IPEndPoint(IPAddress.Loopback, 0));

    public int Number => ((IPEndPoint)_place.LocalEndPoint!).Port;

    public void Dispose() => _place.Dispose();
}
