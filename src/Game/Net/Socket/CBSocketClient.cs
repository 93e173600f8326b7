namespace Varno.Game;

/// <summary>The client of the battle server. A heartbeat measures its response time.</summary>
public sealed class CBSocketClient : SocketClientEx<CBSocketClient>
{
    private const float BeatPause = 0.5f;
    private const double LongestSilence = 60;
    /// <summary>Seconds in which each packet must have had its answer. Stalls of the game itself don't count.</summary>
    private const float LongestDeafness = 10;
    /// <summary>Seconds between two answers on a slow line.</summary>
    private const float LongestPause = 2;

    // The first beat follows the login.
    private double lastHeartTime = double.PositiveInfinity;
    private float _unheard;

    /// <summary>What is said now gets through.</summary>
    public bool IsAnswering => Connected() && _unheard < LongestPause;

    public CBSocketClient() =>
        listAllowContinuousTransmission.AddRange([(int)CB.RQBroadcastToRoom, (int)CB.RQBroadcastBinaryToRoom, (int)CB.RQBroadcastToRoomIncludeSelf]);

    protected override SocketConnection CreateConnection()
    {
        lastHeartTime = double.PositiveInfinity;
        validSamplingTimes = 10;
        return asyncCollectTime != 0 ? new SocketConnectionAsync() : new SocketConnectionSync();
    }

    protected override (object Key, object? Message) Decode(short type, byte[] data) =>
        ((CB)(byte)type, FlatBufferCBDeserializer.Deserialize((CB)(byte)type, data));

    protected override void OnCreated()
    {
        base.OnCreated();
        SignalDispatcher.Instance.AddHandler(CB.RSHeartBeat, HeartBeat);
    }

    protected override void OnRemoved()
    {
        if (SignalDispatcher.HasInstance) SignalDispatcher.Instance.RemoveHandler(CB.RSHeartBeat, HeartBeat);
        base.OnRemoved();
    }

    protected override void OnFrame()
    {
        if (GameTime.RealNow > lastHeartTime) StartBeating();
        WatchServer();
        base.OnFrame();
    }

    /// <summary>A server that hangs keeps its lines open: they are broken all the same.</summary>
    private void WatchServer()
    {
        bool isFine = !Connected() || hasHeard;
        hasHeard = false;
        _unheard = isFine ? 0 : _unheard + GameTime.RealDelta;
        if (_unheard > LongestDeafness) connection?.Disconnect();
    }

    /// <summary>Whoever goes on purpose says so: nobody waits for him to come back.</summary>
    public void Leave()
    {
        SendProtocol(FlatBufferCBHelper.CreateRQLeaveBattleRoom(""));
        Disconnect();
    }

    protected override void OnAppQuit() => Leave();

    /// <summary>Sends one heartbeat. The next follows its answer, or a minute of silence.</summary>
    public void StartBeating()
    {
        if (asyncCollectTime == 0) return;
        lastHeartTime = GameTime.RealNow + LongestSilence;
        timeMeasurer.Start();
        SendProtocol(FlatBufferCBHelper.CreateRQHeartBeat());
    }

    private void HeartBeat(object? res)
    {
        PushElapsedTime(timeMeasurer.Elapsed());
        CallLater(nameof(StartBeating), BeatPause);
    }
}
