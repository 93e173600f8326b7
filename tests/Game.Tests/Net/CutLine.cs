using System.Net;
using System.Net.Sockets;

namespace Varno.Game.Tests;

/// <summary>A line to the game server that breaks when a test wants it to: the server has done what it was asked for, and nobody hears of it.</summary>
internal sealed class CutLine : IDisposable
{
    private readonly TcpListener _door = new(IPAddress.Loopback, 0);
    private readonly int _server;
    private int _lost;

    public CutLine(string server)
    {
        _server = new Uri(server).Port;
        _door.Start();
        _ = Serve();
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)_door.LocalEndpoint).Port}";

    /// <summary>So many of the next answers don't arrive.</summary>
    public void Lose(int answers) => _lost = answers;

    private async Task Serve()
    {
        try
        {
            while (true) _ = Relay(await _door.AcceptTcpClientAsync());
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException) { }
    }

    private async Task Relay(TcpClient guest)
    {
        using var server = new TcpClient();
        using (guest)
            try
            {
                await server.ConnectAsync(IPAddress.Loopback, _server);
                (NetworkStream near, NetworkStream far) = (guest.GetStream(), server.GetStream());
                _ = near.CopyToAsync(far).ContinueWith(_ => server.Dispose(), TaskScheduler.Default);
                var part = new byte[1 << 16];
                while (await far.ReadAsync(part) is > 0 and int length)
                {
                    if (_lost > 0)
                    {
                        _lost--;
                        return;
                    }
                    await near.WriteAsync(part.AsMemory(0, length));
                }
            }
            catch (Exception e) when (e is IOException or SocketException or ObjectDisposedException) { }
    }

    public void Dispose() => _door.Dispose();
}
