namespace Varno.Engine;

/// <summary>Screens and shared parts from their layout files. Each is read once and copied from then on.</summary>
public static class Layouts
{
    [OutlivesReset("assets are the same for every game")]
    private static readonly Dictionary<string, (string File, string Xml)> Sources = [];
    private static readonly Dictionary<string, SceneObject> Built = [];

    static Layouts() => Statics.OnReset(Built.Clear);

    /// <summary>All names.</summary>
    public static IReadOnlyCollection<string> Names => Sources.Keys;

    /// <summary>Adds the layout of a file; its name is the file's.</summary>
    public static void Add(string file, string xml)
    {
        string name = Path.GetFileNameWithoutExtension(file);
        Sources[name] = (file, xml);
        Built.Remove(name);
    }

    /// <summary>Whether there is a layout of that name.</summary>
    public static bool Has(string name) => Sources.ContainsKey(name);

    /// <summary>The template of a layout; null when there is none of that name. Faults are logged, and the rest still works.</summary>
    public static SceneObject? Find(string name)
    {
        if (Built.TryGetValue(name, out SceneObject? known) && EngineObject.Exists(known)) return known;
        if (!Sources.TryGetValue(name, out var source)) return null;
        var faults = new List<string>();
        SceneObject? built = LayoutReader.Read(name, source.File, source.Xml, faults);
        foreach (string fault in faults) Log.Error(fault);
        if (built is not null) Built[name] = built;
        return built;
    }

    /// <summary>A new copy of a layout, and its root's component of class T.</summary>
    public static T? Create<T>(string name, Transform parent) where T : class
    {
        if (Find(name) is not { } template)
        {
            Log.Error($"there is no layout {name}");
            return null;
        }
        SceneObject copy = template.Copy(parent);
        copy.Name = name;
        if (copy.Get<T>() is { } found) return found;
        Log.Error($"the layout {name} has no {typeof(T).Name}");
        return null;
    }

    /// <summary>Every fault of a layout at once.</summary>
    public static IReadOnlyList<string> Check(string name)
    {
        var faults = new List<string>();
        if (!Sources.TryGetValue(name, out var source)) faults.Add($"there is no layout {name}");
        else LayoutReader.Read(name, source.File, source.Xml, faults);
        return faults;
    }
}
