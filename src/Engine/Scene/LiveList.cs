namespace Varno.Engine;

/// <summary>Tells where an item keeps its place in a <see cref="LiveList{T,TSlot}"/>.</summary>
internal interface ISlot<T>
{
    static abstract ref int Of(T item);
}

/// <summary>Keeps items in the order they came, adds and removes without a search, and may change while it is walked.</summary>
internal sealed class LiveList<T, TSlot> where T : class where TSlot : ISlot<T>
{
    private T?[] _items = new T?[64];
    private int _holes;

    /// <summary>One past the last item; holes included.</summary>
    public int End { get; private set; }

    public int Count => End - _holes;

    /// <summary>The item, or null where one was removed.</summary>
    public T? this[int index] => _items[index];

    public void Add(T item)
    {
        ref int slot = ref TSlot.Of(item);
        if (slot >= 0) return;
        if (End == _items.Length) Array.Resize(ref _items, End * 2);
        slot = End;
        _items[End++] = item;
    }

    public void Remove(T item)
    {
        ref int slot = ref TSlot.Of(item);
        if (slot < 0) return;
        _items[slot] = null;
        slot = -1;
        _holes++;
    }

    /// <summary>Closes the holes; call it only when nobody walks the list.</summary>
    public void Tidy()
    {
        if (_holes == 0) return;
        int to = 0;
        for (int from = 0; from < End; from++)
        {
            T? item = _items[from];
            if (item is null) continue;
            TSlot.Of(item) = to;
            _items[to++] = item;
        }
        Array.Clear(_items, to, End - to);
        End = to;
        _holes = 0;
    }

    public void Clear()
    {
        for (int i = 0; i < End; i++)
            if (_items[i] is { } item) TSlot.Of(item) = -1;
        Array.Clear(_items, 0, End);
        End = _holes = 0;
    }
}

/// <summary>The place that a component keeps in the list of its own engine system: animators, renderers, colliders, graphics.</summary>
internal readonly struct SystemSlot<T> : ISlot<T> where T : Component
{
    public static ref int Of(T item) => ref item.SystemSlot;
}
