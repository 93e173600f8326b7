namespace Varno.Game;

/// <summary>Several values for each key.</summary>
public class MultiMap<T, V> where T : notnull
{
    private readonly Dictionary<T, List<V>> _dictionary = [];

    public IEnumerable<T> Keys => _dictionary.Keys;

    /// <summary>The key's list, made on first use.</summary>
    public List<V> this[T key] => _dictionary.TryGetValue(key, out List<V>? list) ? list : _dictionary[key] = [];

    public void Add(T key, V value) => this[key].Add(value);
    public List<V> Values() => [.. _dictionary.Values.SelectMany(list => list)];
    public void Remove(T key) => _dictionary.Remove(key);

    /// <summary>Gives the key another list; none counts as an empty one.</summary>
    public void Replace(T key, List<V>? list) => _dictionary[key] = list ?? [];

    public bool ContainKey(T key) => _dictionary.ContainsKey(key);
    public bool TryGetValue(T key, out List<V>? list) => _dictionary.TryGetValue(key, out list);
    public void Clear() => _dictionary.Clear();
}

/// <summary>Values under two keys.</summary>
public class MultiKeyDictionary<T1, T2, T3> where T1 : notnull where T2 : notnull
{
    private readonly Dictionary<T1, Dictionary<T2, T3>> _dictionary = [];

    /// <summary>Everything under the first key, made on first use.</summary>
    public Dictionary<T2, T3> this[T1 key1] => _dictionary.TryGetValue(key1, out Dictionary<T2, T3>? inner) ? inner : _dictionary[key1] = [];

    public bool ContainsKey(T1 key1, T2 key2) => _dictionary.TryGetValue(key1, out Dictionary<T2, T3>? inner) && inner.ContainsKey(key2);
}
