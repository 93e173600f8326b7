namespace Varno.Engine;

/// <summary>Pictures by name, whichever bundle they came with.</summary>
public static class Pictures
{
    private static readonly Dictionary<string, Sprite> Known = new(StringComparer.OrdinalIgnoreCase);
    private static readonly HashSet<string> Missing = [];

    static Pictures() => Statics.OnReset(() => { Known.Clear(); Missing.Clear(); });

    /// <summary>The picture, or null.</summary>
    public static Sprite? Find(string name)
    {
        if (Known.TryGetValue(name, out Sprite? sprite)) return sprite;
        if (Missing.Add(name)) Log.Warn($"there is no picture \"{name}\"");
        return null;
    }
}
