/*
 * Groups values in one list per key; Add relies on the indexer, which stores a missing list, so
 * merely reading a key makes ContainKey true.
 */
namespace Varno.Game;

/// <summary>Several values for each key.</summary>
public class MultiMap<T, V> where T : notnull
{
    private readonly Dictionary<T, List<V>> _dictionary = [];

    /// <summary>The key's list, made on first use.</summary>
    public List<V> this[T key] => _dictionary.TryGetValue(key, out List<V>? list) ? list : _dictionary[key] = [];

    public void Add(T key, V value) => this[key].Add(value);
    /// <summary>
    /// A new flat list; changing it leaves the map alone.
    /// </summary>
    public List<V> Values() => [.. _dictionary.Values.SelectMany(list => list)];
    public void Remove(T key) => _dictionary.Remove(key);

    public bool ContainKey(T key) => _dictionary.ContainsKey(key);
    public void Clear() => _dictionary.Clear();
}
