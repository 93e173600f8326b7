using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Varno.Content.Tests;

/// <summary>
/// Lines to the battle server as real ones are: what is said takes a while, in game time, and they can break.
/// How busy the machine is changes nothing: between two frames all that is due comes along, one line after the other, and the server answers it.
/// </summary>
internal sealed class SlowLines : IDisposable
{
    /// <summary>One of the two ways of a line.</summary>
    private sealed class Way(Socket from, Socket to)
    {
        private readonly Queue<(double Due, byte[] Frame)> _waiting = new();
        private byte[] _begun = [];

        /// <summary>So many frames have come in at its beginning, and gone out at its end.</summary>
        public int Heard { get; private set; }
        public int Told { get; private set; }
        public bool IsOver { get; private set; }

        /// <summary>Takes what has come in, and hands on what is due.</summary>
        public void Carry(double delay, Action<byte[]> heard)
        {
            if (IsOver) return;
            bool hasHungUp = false;
            while (from.Poll(0, SelectMode.SelectRead) && !(hasHungUp = from.Available == 0)) Hear(delay, heard);
            // Whoever hangs up is still heard with what he said before.
            for (; _waiting.TryPeek(out var next) && (hasHungUp || next.Due <= GameTime.RealNow); Told++)
                try { to.Send(_waiting.Dequeue().Frame); }
                // Nobody listens at that end any more. What is still to come from there must get through.
                catch (SocketException)
                {
                    IsOver = true;
                    return;
                }
            if (!hasHungUp) return;
            IsOver = true;
            to.Shutdown(SocketShutdown.Send);
        }

        private void Hear(double delay, Action<byte[]> heard)
        {
            byte[] more = new byte[from.Available];
            _begun = [.. _begun, .. more.AsSpan(0, from.Receive(more))];
            while (_begun.Length >= SocketFrame.Edge && SocketFrame.ReadLength(_begun) + 2 * SocketFrame.Edge is var length && _begun.Length >= length)
            {
                heard(_begun[SocketFrame.Edge..(length - SocketFrame.Edge)]);
                _waiting.Enqueue((GameTime.RealNow + delay, _begun[..length]));
                _begun = _begun[length..];
                Heard++;
            }
        }
    }

    private sealed class Line(Socket client, Socket server)
    {
        private readonly Way _up = new(client, server), _down = new(server, client);

        public string Player { get; private set; } = "";
        public bool IsOver { get; private set; }

        public void Carry(double delay)
        {
            try
            {
                _up.Carry(delay, Name);
                _down.Carry(delay, static _ => { });
                // It answers each frame with exactly one.
                for (long since = Stopwatch.GetTimestamp(); !_down.IsOver && _down.Heard < _up.Told; _down.Carry(delay, static _ => { }))
                    if (!server.Poll(100_000, SelectMode.SelectRead) && Stopwatch.GetElapsedTime(since) > Longest) throw new TimeoutException("the battle server doesn't answer");
                IsOver = _up.IsOver && _down.IsOver;
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException) { Cut(); }
        }

        /// <summary>Looks for the login.</summary>
        private void Name(byte[] body)
        {
            if (Player.Length > 0) return;
            foreach (SendProtocol message in SocketPacket.ReadUp(LZ4Helper.DecodeWithHeader(body, 1 << 20)))
                if (FlatBufferCBDeserializer.DeserializeRequest((CB)(byte)message.Type, message.Data ?? []) is RQBattleLogin login) Player = login.Playerid;
        }

        public void Cut()
        {
            IsOver = true;
            client.Dispose();
            server.Dispose();
        }
    }

    private static readonly TimeSpan Longest = TimeSpan.FromMinutes(1);

    private readonly Lock _gate = new();
    private readonly List<Line> _lines = [];
    private readonly int _server;
    private TcpListener? _door;
    private volatile int _rounds;
    private volatile bool _isOver;

    public SlowLines(int server)
    {
        _server = server;
        _door = Open(0);
        Port = ((IPEndPoint)_door.LocalEndpoint).Port;
        new Thread(HelpOut) { IsBackground = true }.Start();
    }

    public int Port { get; }
    /// <summary>Seconds from a game to the server, and from there to a game.</summary>
    public double Delay { get; set; }
    /// <summary>The server hangs: its lines stay open, and nothing comes along them.</summary>
    public bool IsStuck { get; set; }
    /// <summary>Whoever comes is taken, and dropped at once.</summary>
    public bool IsRefusing { get; set; }

    private static TcpListener Open(int port)
    {
        var door = new TcpListener(IPAddress.Loopback, port);
        door.Start();
        return door;
    }

    /// <summary>Carries all that is due. To be called between two frames, when all games stand still.</summary>
    public void Carry()
    {
        _rounds++;
        lock (_gate)
        {
            while (_door?.Pending() == true)
            {
                var server = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
                server.Connect(IPAddress.Loopback, _server);
                Socket client = _door.AcceptSocket();
                client.NoDelay = true;
                var line = new Line(client, server);
                if (IsRefusing) line.Cut();
                else _lines.Add(line);
            }
            if (!IsStuck) _lines.ForEach(line => line.Carry(Delay));
            _lines.RemoveAll(line => line.IsOver);
        }
    }

    /// <summary>Some frames last until a line has ended in good order.</summary>
    private void HelpOut()
    {
        const int Late = 50;
        for (int seen = 0; !_isOver; Thread.Sleep(Late))
        {
            if (seen == _rounds) Carry();
            seen = _rounds;
        }
    }

    /// <summary>Breaks a player's line.</summary>
    public void Cut(string player)
    {
        lock (_gate)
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
            lock (_gate)
            {
                _door?.Dispose();
                _door = value ? null : Open(Port);
                _lines.ForEach(line => line.Cut());
            }
        }
    }

    public void Dispose()
    {
        _isOver = true;
        IsDown = true;
    }
}
