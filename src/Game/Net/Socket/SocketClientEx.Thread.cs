namespace Varno.Game;

/// <summary>The network thread: packs what is queued, sends it, and unpacks what comes back.</summary>
public abstract partial class SocketClientEx<T>
{
    private const int storedProtocolLimit = 32767;
    private const int packageSizeLimit = SocketFrame.Longest;
    private const int defaultThreadSleepTime = 1;

    protected volatile int syncCollectTime = 80;
    protected volatile int asyncCollectTime = 16;

    /// <summary>Milliseconds from one turn to the next where packets go up and down in turns.</summary>
    public void SetSyncNetworkFrequency(int freq) => syncCollectTime = freq;

    /// <summary>Milliseconds between two packets where they don't; at 0 the next link of the battle server works in turns.</summary>
    public void SetAsyncNetworkFrequency(int freq) => asyncCollectTime = freq;

    private void RunNetworkThread(SocketConnection mine, TurnPace pace)
    {
        string? failure;
        try
        {
            failure = mine is SocketConnectionAsync ? AsyncNetworkThread(mine, pace) : NetworkThread((SocketConnectionSync)mine, pace);
            if (failure is null && mine.CanSayGoodbye) SayGoodbye(mine);
        }
        // Anything may come from outside: whatever it broke, the link ends and the game goes on.
        catch (Exception e) { failure = $"[SocketClient] NetStream error [{e.Message}]."; }
        finally { mine.Disconnect(); }
        lock (_link)
        {
            networkThread = null;
            if (connection == mine)
            {
                if (failure is not null) RegisterSocketEvent(SocketEvent.SocketIOErrEvt, OnSocketErrorHandler, true, failure);
                Disconnect();
            }
            else if (tcpState == TcpClientState.Disconnecting) tcpState = TcpClientState.Closed;
        }
    }

    private string? NetworkThread(SocketConnectionSync link, TurnPace pace)
    {
        var turn = new TimeMeasurer();
        while (tcpState == TcpClientState.Connected)
        {
            turn.Start();
            // While an answer is awaited nothing can go up, and what is queued stays queued.
            if (!link.IsWaitingResponse)
            {
                if (Pack(out byte[] packet) is { } limit) return limit;
                link.Send(packet);
            }
            if (link.Recv() is { } answer) Unpack(link, answer);
            double elapsed = turn.Elapsed();
            PushElapsedTime(elapsed);
            pace.NextTurn(syncCollectTime, elapsed);
        }
        return null;
    }

    private string? AsyncNetworkThread(SocketConnection link, TurnPace pace)
    {
        while (tcpState == TcpClientState.Connected)
        {
            if (link.AsyncPackageSending(out byte[]? sent))
            {
                if (Pack(out byte[] packet) is { } limit) return limit;
                link.BeginWritePackage(packet);
            }
            byte[]? raw;
            do
            {
                if (!link.AsyncPackageReading(out raw)) continue;
                if (raw is not null) Unpack(link, raw);
                link.BeginReadPackage();
            }
            while (raw is not null);
            if (sent is null) pace.Rest(defaultThreadSleepTime);
            else pace.NextTurn(asyncCollectTime, 0);
        }
        return null;
    }

    /// <summary>The game has left: the others still hear what it said just before.</summary>
    private void SayGoodbye(SocketConnection link)
    {
        if (link.SendRest() && Pack(out byte[] last) is null && link.BeginWritePackage(last) && link.SendRest()) link.HangUp();
    }

    // Takes over all that is queued; returns what is wrong with it, if anything.
    private string? Pack(out byte[] packet)
    {
        packet = [];
        lock (listSendProtocol)
        {
            if (listSendProtocol.Count > storedProtocolLimit) return "[SocketClient]Protocol count over limit.";
            packet = SocketPacket.WriteUp(listSendProtocol);
            if (packet.Length > packageSizeLimit) return "[SocketClient]Package size over limit.";
            listSendProtocol.Clear();
        }
        return null;
    }

    private void Unpack(SocketConnection link, byte[] packet)
    {
        hasHeard = true;
        lock (listRecvProtocol)
            SocketPacket.ReadDown(packet, listRecvProtocol, (key, iv) => (link.SecretKey, link.SecretIV) = (key, iv));
    }
}
