namespace Varno.Game;

/// <summary>
/// The client of one socket server. The main thread queues messages and takes what came in; a network thread carries them.
/// All handlers run on the main thread, once a frame.
/// </summary>
public abstract partial class SocketClientEx<T> : SceneSingleton<T> where T : SocketClientEx<T>, new()
{
    public enum TcpClientState { Closed, Connected, Connecting, Disconnecting }

    /// <summary>Milliseconds that the last network thread gets to end before a new link is refused.</summary>
    private const int LongestFarewell = 3100;

    private static SocketClientEx<T>? _live;

    // Guards the link as a whole: state, connection, thread and handlers change together.
    private readonly Lock _link = new();
    private volatile TcpClientState tcpState;
    private Thread? networkThread;
    private TurnPace? _pace;
    private Callback? OnDisconnectedHandler;
    private Callback<bool>? OnSocketErrorHandler;

    protected SocketConnection? connection;
    /// <summary>The server has said something, if only that it has heard.</summary>
    protected volatile bool hasHeard;
    protected readonly TimeMeasurer timeMeasurer = new();
    protected int validSamplingTimes = 62;
    private readonly TimeSamples queueTime = new();

    static SocketClientEx() => Statics.OnReset(() =>
    {
        _live?.Disconnect();
        _live = null;
    });

    public string Host { get; private set; } = "";
    public int Port { get; private set; }

    /// <summary>The server's mean response time in milliseconds, 500 at most.</summary>
    public int PackageAverageTime => (int)Math.Min(Math.Ceiling(queueTime.Mean ?? 0), 500);

    /// <summary>Makes the link for one attempt.</summary>
    protected abstract SocketConnection CreateConnection();

    /// <summary>Reads a message; the key is its type as a value of the server's own enumeration.</summary>
    protected abstract (object Key, object? Message) Decode(short type, byte[] data);

    public bool Connected() => tcpState == TcpClientState.Connected && connection?.Connected() == true;
    /// <summary>There is a link, or one is still being opened: on a line without a signal that takes minutes.</summary>
    public bool IsTrying => Connected() || tcpState == TcpClientState.Connecting;

    /// <summary>
    /// Opens a link. The first handler is told whether it worked, the second when it ends; the third is told false when the attempt was refused
    /// and true when the link broke.
    /// </summary>
    public void ConnectToServer(string host, int port, Callback<bool>? connectHandler, Callback? disconnectHandler, Callback<bool>? socketErrorHandler)
    {
        if (tcpState == TcpClientState.Connected) Disconnect();
        Thread? old;
        // A link that is just changing hands on another thread settles first.
        lock (_link) old = networkThread;
        if (tcpState == TcpClientState.Connecting || old?.Join(LongestFarewell) == false)
        {
            RegisterSocketEvent(SocketEvent.SocketIOErrEvt, socketErrorHandler, false);
            return;
        }
        lock (queSocketEvent) queSocketEvent.Clear();
        SocketConnection mine;
        lock (_link)
        {
            tcpState = TcpClientState.Connecting;
            _pace = new TurnPace();
            connection = mine = CreateConnection();
        }
        mine.BeginConnect(host, port, connected =>
        {
            lock (_link)
            {
                // Whoever gave the attempt up doesn't wait for its result.
                if (connection != mine) return;
                if (connected)
                {
                    (Host, Port) = (host, port);
                    (OnDisconnectedHandler, OnSocketErrorHandler) = (disconnectHandler, socketErrorHandler);
                    PrepareThread(mine, _pace!);
                }
                RegisterSocketEvent(SocketEvent.ConnectEvt, connectHandler, connected);
                if (connected) networkThread!.Start();
                else Close();
            }
        });
    }

    private void PrepareThread(SocketConnection mine, TurnPace pace)
    {
        lock (listSendProtocol) listSendProtocol.Clear();
        lock (listRecvProtocol) listRecvProtocol.Clear();
        networkThread = new Thread(() => RunNetworkThread(mine, pace)) { IsBackground = true, Name = "NetThread-" + typeof(T).Name };
        tcpState = TcpClientState.Connected;
    }

    /// <summary>Ends the link, or the attempt to open one.</summary>
    public void Disconnect()
    {
        lock (_link)
        {
            RegisterSocketEvent(SocketEvent.DisconnectEvt, OnDisconnectedHandler, false);
            Close();
        }
    }

    private void Close()
    {
        OnDisconnectedHandler = null;
        OnSocketErrorHandler = null;
        // What was said last still goes out: then the network thread closes the link behind it.
        if (networkThread is null || connection?.CanSayGoodbye != true) connection?.Disconnect();
        connection = null;
        (Host, Port) = ("", 0);
        tcpState = networkThread is null ? TcpClientState.Closed : TcpClientState.Disconnecting;
        // Last: from here on the frame may go on.
        _pace?.End();
        _pace = null;
    }

    protected override void OnCreated()
    {
        _live = this;
        StartRoutine(FollowFrames());
    }

    protected override void OnFrame()
    {
        DispatchReceived();
        ExecuteSocketEvent();
    }

    private IEnumerator<Wait?> FollowFrames()
    {
        while (true)
        {
            yield return Wait.EndOfFrame;
            _pace?.OnFrameEnd();
        }
    }

    protected override void OnAppQuit() => Disconnect();

    protected override void OnRemoved()
    {
        Disconnect();
        base.OnRemoved();
    }
}
