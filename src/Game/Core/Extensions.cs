using System.Diagnostics.CodeAnalysis;

namespace Varno.Game;

/// <summary>Dictionaries that fill themselves.</summary>
public static class DictionaryExtender
{
    /// <summary>The key's value; a missing one is made.</summary>
    public static V Value<K, V>(this IDictionary<K, V> dictionary, K key) where V : new() =>
        dictionary.TryGetValue(key, out V? value) ? value : dictionary[key] = new V();
}

/// <summary>Walks and searches that do without a loop at the caller.</summary>
public static class CollectionExt
{
    /// <summary>Calls the action with each item and its index; the list may grow meanwhile.</summary>
    public static void ForEach<T>(this IList<T> list, Action<T, int>? action)
    {
        if (action is null) return;
        for (int i = 0; i < list.Count; i++) action(list[i], i);
    }

    /// <summary>The first item that fits.</summary>
    public static bool TryGetValue<T>(this List<T> list, Predicate<T> predicate, [NotNullWhen(true)] out T? item)
    {
        int found = list.FindIndex(predicate);
        item = found < 0 ? default : list[found];
        return found >= 0 && item is not null;
    }
}

/// <summary>Texts of the tables.</summary>
public static class StringExt
{
    /// <summary>Whether a table text holds no value: missing, blank or "null".</summary>
    public static bool IsNullString(this string? text) => string.IsNullOrWhiteSpace(text) || text.Equals("null", StringComparison.OrdinalIgnoreCase);
}

/// <summary>Paths and layers of scene objects.</summary>
public static class SceneObjectExt
{
    public static void SetLayer(this SceneObject o, int layer, bool recursively = false)
    {
        if (recursively) Layers.SetAll(o, layer);
        else o.Layer = layer;
    }
}
