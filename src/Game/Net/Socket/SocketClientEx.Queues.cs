namespace Varno.Game;

/// <summary>What the main thread and the network thread hand to each other.</summary>
public abstract partial class SocketClientEx<T>
{
    public enum SocketEvent { ConnectEvt, DisconnectEvt, SocketIOErrEvt }

    /// <summary>The message types of which each one counts. Of any other type, only the newest that waits is sent.</summary>
    protected readonly List<int> listAllowContinuousTransmission = [];
    private readonly List<SendProtocol> listSendProtocol = [];
    private readonly List<RecvProtocol> listRecvProtocol = [];
    private readonly List<RecvProtocol> _received = [];
    private readonly Queue<(SocketEvent Kind, Delegate? Handler, bool Result, string? Failure)> queSocketEvent = [];

    /// <summary>Queues a message for the next packet; false, and nothing queued, without a link.</summary>
    public bool SendProtocol(SendProtocol pro)
    {
        if (!Connected()) return false;
        lock (listSendProtocol)
        {
            if (!listAllowContinuousTransmission.Contains(pro.Type))
                for (int i = listSendProtocol.Count - 1; i >= 0; i--)
                    if (listSendProtocol[i].Type == pro.Type) listSendProtocol.RemoveAt(i);
            listSendProtocol.Add(pro);
        }
        return true;
    }

    /// <summary>Moves all received messages into the list, which then holds nothing else.</summary>
    public void RetrieveProtocol(List<RecvProtocol>? list)
    {
        if (list is null) return;
        lock (listRecvProtocol)
        {
            list.Clear();
            list.AddRange(listRecvProtocol);
            listRecvProtocol.Clear();
        }
    }

    /// <summary>Adds one measured response time in milliseconds.</summary>
    public void PushElapsedTime(double elapsedTime) => queueTime.Add(elapsedTime, validSamplingTimes);

    /// <summary>Hands each message to those who wait for its type. One that can't be read is passed over; a failing handler costs no other.</summary>
    private void DispatchReceived()
    {
        RetrieveProtocol(_received);
        foreach (RecvProtocol received in _received)
        {
            try
            {
                (object key, object? message) = Decode(received.Type, received.Data ?? []);
                if (message is not null) SignalDispatcher.Instance.Dispatch(key, message);
            }
            catch (Exception e) { Log.Error($"{typeof(T).Name}, message {received.Type}", e); }
        }
        _received.Clear();
    }

    private void RegisterSocketEvent(SocketEvent kind, Delegate? handler, bool result, string? failure = null)
    {
        if (handler is null && failure is null) return;
        lock (queSocketEvent) queSocketEvent.Enqueue((kind, handler, result, failure));
    }

    /// <summary>Runs the handlers of what happened to the link. They may connect again at once: no lock is held meanwhile.</summary>
    public void ExecuteSocketEvent()
    {
        while (true)
        {
            (SocketEvent Kind, Delegate? Handler, bool Result, string? Failure) e;
            lock (queSocketEvent)
                if (!queSocketEvent.TryDequeue(out e)) return;
            if (e.Failure is not null) Log.Warn(e.Failure);
            if (e.Handler is Callback<bool> told) told(e.Result);
            else (e.Handler as Callback)?.Invoke();
        }
    }
}
