using System.Diagnostics.CodeAnalysis;

namespace Varno.Game;

/// <summary>Dictionaries that fill themselves.</summary>
public static class DictionaryExtender
{
    /// <summary>Sets the value, whether the key is new or not.</summary>
    public static void ContainsAdd<K, V>(this IDictionary<K, V> dictionary, K key, V value) => dictionary[key] = value;

    /// <summary>The key's value; a missing one is made.</summary>
    public static V Value<K, V>(this IDictionary<K, V> dictionary, K key) where V : new() =>
        dictionary.TryGetValue(key, out V? value) ? value : dictionary[key] = new V();
}

/// <summary>The values of an enumeration in ascending order, made once.</summary>
public static class EnumExt<T> where T : struct, Enum
{
    public static readonly List<T> ValuesCache = [.. Enum.GetValues<T>().Distinct().Order()];

    /// <summary>The next one; the last stays the last.</summary>
    public static T Next(T value) => ValuesCache[Math.Min(ValuesCache.IndexOf(value) + 1, ValuesCache.Count - 1)];

    /// <summary>The one before; the first stays the first.</summary>
    public static T Previous(T value) => ValuesCache[Math.Max(ValuesCache.IndexOf(value) - 1, 0)];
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

    public static void ForEach<T>(this T[] array, Action<T>? action)
    {
        if (action is not null) Array.ForEach(array, action);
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
    /// <summary>The names from the top of the scene down to the object, joined by "/".</summary>
    public static string GetFullPath(this Transform transform) =>
        transform.Parent is { } parent ? parent.GetFullPath() + "/" + transform.SceneObject.Name : transform.SceneObject.Name;

    public static string GetFullPath(this SceneObject o, bool includeSceneName = false) =>
        (includeSceneName ? o.Scene.Name + ">" : "") + o.Transform.GetFullPath();

    public static void SetLayer(this SceneObject o, int layer, bool recursively = false)
    {
        if (recursively) Layers.SetAll(o, layer);
        else o.Layer = layer;
    }
}
