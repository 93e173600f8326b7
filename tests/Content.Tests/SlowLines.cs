using System.Net;
using System.Net.Sockets;

namespace Varno.Content.Tests;

/// <summary>Lines to the battle server as real ones are: what is said takes a while, in game time, and they can break.</summary>
internal sealed class SlowLines : IDisposable
{
    private sealed record Line(TcpClient Client, TcpClient Server)
    {
        public string Player { get; set; } = "";

        public void Cut()
        {
            Client.Dispose();
            Server.Dispose();
        }
    }

    private readonly List<Line> _lines = [];
    private readonly int _server;
    private TcpListener _door;

    public SlowLines(int server)
    {
        _server = server;
        _door = Open(0);
        Port = ((IPEndPoint)_door.LocalEndpoint).Port;
    }

    public int Port { get; }
    /// <summary>Seconds from a game to the server, and from there to a game.</summary>
    public double Delay { get; set; }
    /// <summary>The server hangs: its lines stay open, and nothing comes along them.</summary>
    public bool IsStuck { get; set; }

    private TcpListener Open(int port)
    {
        var door = new TcpListener(IPAddress.Loopback, port);
        door.Start();
        _ = Task.Run(() => Accept(door));
        return door;
    }

    private async Task Accept(TcpListener door)
    {
        try
        {
            while (true)
            {
                TcpClient client = await door.AcceptTcpClientAsync();
                var server = new TcpClient { NoDelay = true };
                client.NoDelay = true;
                await server.ConnectAsync(IPAddress.Loopback, _server);
                var line = new Line(client, server);
                lock (_lines) _lines.Add(line);
                new Thread(() => Carry(line, client, server, Name)) { IsBackground = true }.Start();
                new Thread(() => Carry(line, server, client, null)) { IsBackground = true }.Start();
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException or InvalidOperationException) { }
    }

    /// <summary>Looks for the login among the first frames.</summary>
    private static void Name(Line line, byte[] said)
    {
        for (int at = 0; at + SocketFrame.Edge < said.Length; at += SocketFrame.ReadLength(said.AsSpan(at)) + 2 * SocketFrame.Edge)
        {
            byte[] body = said[(at + SocketFrame.Edge)..(at + SocketFrame.Edge + SocketFrame.ReadLength(said.AsSpan(at)))];
            foreach (SendProtocol message in SocketPacket.ReadUp(LZ4Helper.DecodeWithHeader(body, 1 << 20)))
                if (FlatBufferCBDeserializer.DeserializeRequest((CB)(byte)message.Type, message.Data ?? []) is RQBattleLogin login) line.Player = login.Playerid;
        }
    }

    private void Carry(Line line, TcpClient from, TcpClient to, Action<Line, byte[]>? first)
    {
        var waiting = new Queue<(double Due, byte[] Bytes)>();
        var buffer = new byte[1 << 16];
        try
        {
            Socket ear = from.Client;
            while (true)
            {
                while (!IsStuck && waiting.TryPeek(out var next) && next.Due <= GameTime.RealNow)
                    if (!Tell(waiting.Dequeue().Bytes)) return;
                // Game time goes on meanwhile.
                if (waiting.Count > 0 && !ear.Poll(1000, SelectMode.SelectRead)) continue;
                int count = ear.Receive(buffer);
                if (count == 0) break;
                byte[] said = buffer[..count];
                if (line.Player.Length == 0) first?.Invoke(line, said);
                waiting.Enqueue((GameTime.RealNow + Delay, said));
            }
            // Whoever hangs up is still heard with what he said before.
            while (waiting.TryDequeue(out var last) && Tell(last.Bytes)) { }
            to.Client.Shutdown(SocketShutdown.Send);
            return;
        }
        catch (Exception e) when (IsBroken(e)) { }
        line.Cut();

        // Nobody listens at that end any more. What is still to come from there must get through.
        bool Tell(byte[] said)
        {
            try
            {
                to.GetStream().Write(said);
                return true;
            }
            catch (Exception e) when (IsBroken(e)) { return false; }
        }
    }

    private static bool IsBroken(Exception e) => e is IOException or SocketException or ObjectDisposedException or InvalidOperationException or NullReferenceException;

    /// <summary>Breaks a player's line.</summary>
    public void Cut(string player)
    {
        lock (_lines)
            foreach (Line line in _lines)
                if (line.Player == player) line.Cut();
    }

    /// <summary>Nobody reaches the server, until it is back.</summary>
    public bool IsDown
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (!value) _door = Open(Port);
            else
            {
                _door.Dispose();
                lock (_lines) _lines.ForEach(line => line.Cut());
            }
        }
    }

    public void Dispose()
    {
        _door.Dispose();
        lock (_lines) _lines.ForEach(line => line.Cut());
    }
}
