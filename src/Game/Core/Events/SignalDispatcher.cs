namespace Varno.Game;

/// <summary>Hands each message of the socket servers to the code that waits for its type. Types of different servers never mix, even with equal numbers.</summary>
public class SignalDispatcher : SceneSingleton<SignalDispatcher>
{
    private readonly Dictionary<object, Signal<object?>> _signals = [];

    public void AddHandler(object type, Action<object?> handler, int priority = 0, bool isOnce = false)
    {
        if (!_signals.TryGetValue(type, out var signal)) _signals[type] = signal = new();
        signal.AddHandler(handler, priority, isOnce);
    }

    public void RemoveHandler(object type, Action<object?> handler)
    {
        if (_signals.TryGetValue(type, out var signal)) signal.RemoveHandler(handler);
    }

    public void Dispatch(object type, object? param)
    {
        if (_signals.TryGetValue(type, out var signal)) signal.Dispatch(param);
    }

    /// <summary>Forgets the types that nobody waits for any more.</summary>
    public void Clean()
    {
        foreach ((object type, Signal<object?> signal) in _signals)
            if (signal.Count == 0) _signals.Remove(type);
    }
}
