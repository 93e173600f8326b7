namespace Varno.Game;

/// <summary>The handlers of one message type: higher priorities first, and of equal ones the newest.</summary>
public sealed class Signal<T> : IDisposable
{
    private sealed record SignalData(Action<T> Handler, int Priority, bool IsOnce)
    {
        public bool IsRemoved;
    }

    // Replaced when it changes: a running dispatch goes on with the list it began with.
    private SignalData[] _data = [];

    public int Count => _data.Length;

    public bool Contains(Action<T> handler) => Array.Exists(_data, d => d.Handler == handler);

    /// <summary>A handler is registered at most once, whatever its priority.</summary>
    public void AddHandler(Action<T> handler, int priority, bool isOnce)
    {
        if (Contains(handler)) return;
        int at = Array.FindIndex(_data, d => d.Priority <= priority);
        if (at < 0) at = _data.Length;
        _data = [.. _data[..at], new SignalData(handler, priority, isOnce), .. _data[at..]];
    }

    /// <summary>A dispatch that is running still calls the handler if its turn is to come.</summary>
    public void RemoveHandler(Action<T> handler) => _data = Array.FindAll(_data, d => d.Handler != handler);

    /// <summary>Calls every handler. Those that wait for one message are out before they are called, so a failure or a nested dispatch can't call them twice.</summary>
    public void Dispatch(T param)
    {
        foreach (SignalData d in _data)
        {
            if (d.IsOnce)
            {
                if (d.IsRemoved) continue;
                d.IsRemoved = true;
                _data = Array.FindAll(_data, other => !ReferenceEquals(other, d));
            }
            d.Handler(param);
        }
    }

    public void Dispose() => _data = [];
}
