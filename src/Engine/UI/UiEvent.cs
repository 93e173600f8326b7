namespace Varno.Engine;

/// <summary>Something that a control tells. Handlers of the layout stay; those that code added can be removed all at once.</summary>
public sealed class UiEvent
{
    private Action? _layout, _code;

    /// <summary>Adds a handler.</summary>
    public void Add(Action handler) => _code += handler;
    /// <summary>Removes a handler that code added.</summary>
    public void Remove(Action handler) => _code -= handler;
    /// <summary>Removes those that code added, never those of the layout.</summary>
    public void RemoveAll() => _code = null;
    internal void AddFixed(Action handler) => _layout += handler;

    /// <summary>Calls all of them.</summary>
    public void Invoke()
    {
        _layout?.Invoke();
        _code?.Invoke();
    }
}

/// <inheritdoc cref="UiEvent"/>
public sealed class UiEvent<T>
{
    private Action<T>? _layout, _code;

    /// <summary>Adds a handler.</summary>
    public void Add(Action<T> handler) => _code += handler;
    /// <summary>Removes a handler that code added.</summary>
    public void Remove(Action<T> handler) => _code -= handler;
    /// <summary>Removes those that code added, never those of the layout.</summary>
    public void RemoveAll() => _code = null;
    internal void AddFixed(Action<T> handler) => _layout += handler;

    /// <summary>Calls all of them.</summary>
    public void Invoke(T value)
    {
        _layout?.Invoke(value);
        _code?.Invoke(value);
    }
}
