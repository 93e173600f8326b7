namespace Varno.Game;

/// <summary>Objects that are stepped in the order they registered. They may come and go during the walk: a newcomer is stepped in the same walk, and a failure of one stops no other.</summary>
internal sealed class StepList<T> where T : class
{
    private readonly List<T?> _items = [];
    private readonly HashSet<T> _known = new(ReferenceEqualityComparer.Instance);

    public void Add(T item)
    {
        if (_known.Add(item)) _items.Add(item);
    }

    /// <summary>Leaves a hole that the next walk closes, so that nobody misses a step.</summary>
    public void Remove(T item)
    {
        if (_known.Remove(item)) _items[_items.IndexOf(item)] = null;
    }

    /// <summary>Closes the list up at once: whoever follows a removed object during a walk waits for the next one.</summary>
    public void RemoveNow(T item)
    {
        if (_known.Remove(item)) _items.Remove(item);
    }

    public void Clear()
    {
        _items.Clear();
        _known.Clear();
    }

    public void Walk<TStep>(TStep step) where TStep : struct, IStep<T>
    {
        int holes = 0, i = 0;
        while (i < _items.Count)
            try
            {
                for (; i < _items.Count; i++)
                    if (_items[i] is { } item) step.Run(item);
                    else holes++;
            }
            catch (Exception e)
            {
                Log.Error($"a step of {_items.ElementAtOrDefault(i)?.GetType().Name}", e);
                i++;
            }
        if (holes > 0) _items.RemoveAll(static item => item is null);
    }
}

/// <summary>One kind of step, as a structure so that the walk calls it without a detour.</summary>
internal interface IStep<in T>
{
    void Run(T item);
}
