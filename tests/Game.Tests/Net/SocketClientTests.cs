using System.Collections.Concurrent;

namespace Varno.Game.Tests;

/// <summary>A client whose link a test chooses.</summary>
public sealed class TrialSocketClient : SocketClientEx<TrialSocketClient>
{
    public bool IsPolled;
    public int Patience = 30000;
    /// <summary>Closed, it holds attempts up before they succeed.</summary>
    public readonly ManualResetEventSlim Door = new(true);

    public TrialSocketClient() => listAllowContinuousTransmission.Add((int)CC.RQChatSendMessage);

    protected override SocketConnection CreateConnection() =>
        IsPolled ? new SocketConnectionAsync { socketTimeout = Patience } : new HeldConnection(Door) { socketTimeout = Patience };

    protected override (object Key, object? Message) Decode(short type, byte[] data) =>
        ((CC)(byte)type, FlatBufferCCDeserializer.Deserialize((CC)(byte)type, data));

    private sealed class HeldConnection(ManualResetEventSlim door) : SocketConnectionSync
    {
        protected override void OnOpened(System.Net.Sockets.TcpClient client)
        {
            door.Wait();
            base.OnOpened(client);
        }
    }
}

public sealed class SocketClientTests : IDisposable
{
    private const int Frame = 20;

    private readonly List<string> _heard = [];
    private readonly List<string> _log = [];
    private readonly TrialSocketClient _client;
    private SocketPeer? _peer;

    public SocketClientTests()
    {
        Statics.Reset();
        Log.Sink = _log.Add;
        _client = TrialSocketClient.Instance;
    }

    public void Dispose()
    {
        Statics.Reset();
        _peer?.Dispose();
    }

    private void Connect(int port, string host = "127.0.0.1") =>
        _client.ConnectToServer(host, port, ok => _heard.Add("connected " + ok), () => _heard.Add("over"), broke => _heard.Add("error " + broke));

    private static void Run(int frames)
    {
        for (int i = 0; i < frames; i++) EngineHost.RunFrame(Frame / 1000f);
    }

    /// <summary>Frames that take as long as they say: whoever waits for another thread doesn't take a busy machine for a deaf server.</summary>
    private static void Until(Func<bool> done) => SpinWait.SpinUntil(() =>
    {
        Thread.Sleep(Frame);
        Run(1);
        return done();
    }, 60_000);

    private static SendProtocol Busy(int status) => FlatBufferCCHelper.CreateRQSetBusyStatus(status);
    private static SendProtocol Chat(string text) => FlatBufferCCHelper.CreateRQChatSendMessage(2, 1, "", text, "");
    private static SendProtocol Notice(string text) => FlatBufferCCHelper.CreateNTChatMessage(2, "1", "", text);

    private static string Tell(SendProtocol m) => FlatBufferCCDeserializer.DeserializeRequest((CC)m.Type, m.Data!) switch
    {
        RQSetBusyStatus status => "busy" + status.Busy,
        RQChatSendMessage chat => chat.Message,
        var other => other?.GetType().Name ?? "?",
    };

    [Fact]
    public void Messages_go_up_in_turns_and_only_news_replaces_news()
    {
        ConcurrentQueue<string> packets = [];
        _peer = new SocketPeer(up =>
        {
            packets.Enqueue(string.Join(' ', SocketPacket.ReadUp(up).Select(Tell)));
            return _peer!.Frame();
        });
        Assert.False(_client.SendProtocol(Busy(1)));
        Connect(_peer.Port);
        Run(2);
        Assert.Equal(["connected True"], _heard);
        Assert.Equal(("127.0.0.1", _peer.Port), (_client.Host, _client.Port));

        foreach (SendProtocol m in new[] { Busy(1), Chat("a"), Busy(2), Chat("b") }) Assert.True(_client.SendProtocol(m));
        Run(12); // 0.24 s: three turns of 80 ms
        Assert.Equal(["", "a busy2 b", "", ""], packets);
        Assert.InRange(_client.PackageAverageTime, 1, 500);

        _client.Disconnect();
        _client.Disconnect();
        Assert.False(_client.SendProtocol(Busy(1)));
        Run(2);
        Assert.Equal(["connected True", "over"], _heard);
        Assert.Equal("", _client.Host);
    }

    [Fact]
    public void Answers_reach_those_who_wait_and_one_failing_handler_costs_no_other()
    {
        int turn = 0;
        _peer = new SocketPeer(_ => ++turn != 1 ? _peer!.Frame() : _peer!.Frame(new(3, [1]), Notice("a"), new((short)CC.NTChatMessage, [9, 9]), Notice("b")));
        SignalDispatcher.Instance.AddHandler(CC.NTChatMessage, m =>
        {
            _heard.Add(((NTChatMessage)m!).Message);
            throw new InvalidOperationException("broken");
        });
        Connect(_peer.Port);
        Run(4);
        Assert.Equal(["a", "b"], _heard.Where(h => h != "connected True"));
        Assert.Equal(2, _log.Count(l => l.Contains("broken")));
    }

    [Fact]
    public void A_server_may_change_the_key()
    {
        const string key = "a key of 24 characters..", iv = "sixteen letters.";
        int turn = 0;
        _peer = new SocketPeer(_ =>
        {
            if (++turn != 1) return _peer!.Frame(Notice("under the new key"));
            byte[] last = _peer!.Packet(SocketPacket.WriteDown([], key, iv));
            _peer.Cipher = (key, iv);
            return last;
        });
        SignalDispatcher.Instance.AddHandler(CC.NTChatMessage, m => _heard.Add(((NTChatMessage)m!).Message), isOnce: true);
        Connect(_peer.Port);
        Run(8);
        Assert.Equal(["connected True", "under the new key"], _heard);
    }

    public static TheoryData<string> Faults =>
        ["closed", "cut off", "negative length", "hostile length", "foreign key", "made up", "cut packet", "negative message", "silence"];

    [Theory]
    [MemberData(nameof(Faults))]
    public void A_broken_link_ends_in_a_clear_state_and_can_be_opened_again(string fault)
    {
        bool sound = false;
        _client.Patience = fault == "silence" ? 100 : 30000;
        _peer = new SocketPeer(_ => sound ? _peer!.Frame() : fault switch
        {
            "cut off" => Cut(_peer!.Frame()),
            "negative length" => [0xFF, 0xFF, 0xFF, 0xFF, 0, 0, 0, 0],
            "hostile length" => [0xFF, 0xFF, 0xFF, 0x7F, 0, 0, 0, 0],
            "foreign key" => SocketFrame.Wrap(SocketFrame.Encrypt([1, 0, 0, 0, 0, 0], "another key here", "1234567890123456")),
            "made up" => SocketFrame.Wrap("not a packet at all, and no full block"u8),
            "cut packet" => _peer!.Packet([1, 0, 9]),
            "negative message" => _peer!.Packet([1, 0, 1, 0, 0, 0, 6, 0, 0, 0, 0xFF, 0xFF, 0xFF, 0xFF]),
            "silence" => [],
            _ => null,
        });
        Connect(_peer.Port);
        Run(4);
        Assert.Equal(["connected True", "error True", "over"], _heard);
        Assert.False(_client.Connected());

        (sound, _client.Patience) = (true, 30000);
        Connect(_peer.Port);
        Run(10);
        Assert.Equal("connected True", _heard[^1]);
        Assert.True(_client.Connected());
    }

    // Half a frame, and the link closed behind it.
    private byte[] Cut(byte[] frame)
    {
        ThreadPool.QueueUserWorkItem(_ =>
        {
            Thread.Sleep(20);
            _peer!.HangUp();
        });
        return frame[..^5];
    }

    [Fact]
    public void A_damaged_frame_is_dropped_and_nothing_that_waits_is_lost()
    {
        ConcurrentQueue<string> packets = [];
        int turn = 0;
        _peer = new SocketPeer(up =>
        {
            packets.Enqueue(string.Join(' ', SocketPacket.ReadUp(up).Select(Tell)));
            byte[] good = _peer!.Frame(Notice("good"));
            if (++turn != 2) return _peer.Frame();
            byte[] damaged = [.. good];
            damaged[^1] ^= 1;
            ThreadPool.QueueUserWorkItem(_ =>
            {
                Thread.Sleep(50);
                _peer.Push(good);
            });
            return damaged;
        });
        SignalDispatcher.Instance.AddHandler(CC.NTChatMessage, m => _heard.Add(((NTChatMessage)m!).Message));
        Connect(_peer.Port);
        Run(6); // the second turn's answer was damaged
        _client.SendProtocol(Chat("kept"));
        Run(12);
        Assert.Equal(["connected True", "good"], _heard);
        Assert.Contains("kept", packets);
    }

    [Fact]
    public void Refused_and_repeated_attempts_are_answered_at_once()
    {
        _peer = new SocketPeer(_ => _peer!.Frame());
        int port = _peer.Port;
        _client.Door.Reset();
        Connect(port);
        Connect(port);                                              // while the first is under way
        _client.Door.Set();
        Until(() => _heard.Count == 2);
        Assert.Equal(["error False", "connected True"], _heard.Order().Reverse());

        // Out of the handler that hears of the end, without waiting for the old thread.
        _heard.Clear();
        bool again = false;
        _client.ConnectToServer("127.0.0.1", port, null, () => { again = true; Connect(port); }, null);
        Run(2);
        double before = WallClock.Milliseconds;
        _client.Disconnect();
        Run(3);
        Assert.True(again);
        Assert.Equal(["connected True"], _heard);
        Assert.InRange(WallClock.Milliseconds - before, 0, 3000);    // the old one gets 3.1 s

        _peer.Dispose();
        _heard.Clear();
        Run(6);
        Assert.Equal(["error True", "over"], _heard);
        foreach ((string host, int at) in new[] { ("127.0.0.1", port), ("", port), ("127.0.0.1", 70000) })
        {
            _heard.Clear();
            Connect(at, host);
            Run(2);
            Assert.Equal(["connected False"], _heard);
        }
    }

    [Fact]
    public void A_polled_link_takes_frames_however_they_come()
    {
        _client.IsPolled = true;
        string big = new('x', 9000);
        _peer = new SocketPeer(up =>
        {
            string[] asked = [.. SocketPacket.ReadUp(up).Select(Tell)];
            lock (_log) _log.AddRange(asked);
            if (asked.Length == 0) return [];
            byte[] all = [.. _peer!.Frame(Notice("1")), .. _peer.Frame(Notice("2"), Notice("3")), .. Noise(_peer, big), .. _peer.Frame(Notice("4"))];
            ThreadPool.QueueUserWorkItem(_ =>
            {
                foreach (byte[] piece in all.Chunk(1500))
                {
                    Thread.Sleep(1);
                    _peer.Push(piece);
                }
            });
            return [];
        })
        { IsCiphered = false };
        SignalDispatcher.Instance.AddHandler(CC.NTChatMessage, m =>
        {
            string text = ((NTChatMessage)m!).Message;
            _heard.Add(text.Length > 5 ? "long " + text.Length : text);
        });
        Connect(_peer.Port);
        Run(2);
        _client.SendProtocol(Chat("up"));
        Until(() => _heard.Count == 6);
        Assert.Equal(["connected True", "1", "2", "3", "long 9000", "4"], _heard);
        lock (_log) Assert.Contains("up", _log);

        _peer.Push([2, 0, 0, 0, 1, 2, 0, 0, 0, 0]); // a wrong checksum ends this kind of link
        Until(() => _heard.Count == 8);
        Assert.Equal(["error True", "over"], _heard[6..]);
        Connect(_peer.Port);
        Run(2);
        _peer.FallSilent(1);
        Until(() => _heard.Count == 11);
        Assert.Equal(["connected True", "error True", "over"], _heard[8..]);
    }

    [Fact]
    public void Heartbeats_measure_the_battle_server()
    {
        List<double> beats = [];
        _peer = new SocketPeer(up =>
        {
            if (!SocketPacket.ReadUp(up).Any(m => m.Type == (short)CB.RQHeartBeat)) return [];
            lock (beats) beats.Add(GameTime.RealNow);
            return _peer!.Frame(FlatBufferCBHelper.CreateRSHeartBeat());
        })
        { IsCiphered = false };
        CBSocketClient client = CBSocketClient.Instance;
        client.ConnectToServer("127.0.0.1", _peer.Port, ok => client.StartBeating(), null, null);
        int Beats() { lock (beats) return beats.Count; }
        Until(() => Beats() == 3);
        Assert.InRange(client.PackageAverageTime, 1, 500);
        Assert.True(beats[1] - beats[0] >= 0.5 && beats[2] - beats[1] >= 0.5);
    }

    [Fact]
    public void Too_many_waiting_messages_end_the_link()
    {
        _peer = new SocketPeer(_ => _peer!.Frame());
        Connect(_peer.Port);
        Run(2);
        SendProtocol line = Chat("again");
        for (int i = 0; i < 32768; i++) _client.SendProtocol(line);
        Run(6);
        Assert.Equal(["connected True", "error True", "over"], _heard);
        Assert.Contains(_log, l => l.Contains("[SocketClient]Protocol count over limit."));
    }

    // Random letters hardly shrink, so the frame is longer than the first buffer.
    private static byte[] Noise(SocketPeer peer, string text)
    {
        var random = new Random(1);
        return peer.Frame(Notice(string.Concat(text.Select(_ => (char)random.Next('!', '~')))));
    }

    [Fact]
    public void Twenty_thousand_messages_take_less_than_a_second()
    {
        int seen = 0;
        SignalDispatcher.Instance.AddHandler(CC.NTChatMessage, m => seen += ((NTChatMessage)m!).Channel);
        // Processor time: other work on the machine doesn't count.
        TimeSpan start = Environment.CpuUsage.TotalTime;
        for (int packet = 0; packet < 200; packet++)
        {
            SendProtocol[] messages = new SendProtocol[100];
            for (int i = 0; i < messages.Length; i++) messages[i] = Notice("Good morning");
            byte[] frame = SocketFrame.Wrap(SocketFrame.Encrypt(SocketPacket.WriteDown(messages), CodecSettings.EncryptKey, CodecSettings.Iv));
            List<RecvProtocol> received = [];
            SocketPacket.ReadDown(SocketFrame.Decrypt(frame.AsSpan(4, frame.Length - 8), CodecSettings.EncryptKey, CodecSettings.Iv), received, (_, _) => { });
            foreach (RecvProtocol m in received) SignalDispatcher.Instance.Dispatch((CC)m.Type, FlatBufferCCDeserializer.Deserialize((CC)m.Type, m.Data!));
        }
        Assert.Equal(40_000, seen);
        Assert.InRange((Environment.CpuUsage.TotalTime - start).TotalMilliseconds, 0, 1000);
    }
}
