namespace Varno.Engine;

/// <summary>Objects of the world and whole scenes from their XML files; docs/assets.md tells the format. Each is read once and copied from then on.</summary>
public static class Templates
{
    [OutlivesReset("assets are the same for every game")]
    private static readonly Dictionary<string, (string File, string Xml)> Sources = new(StringComparer.OrdinalIgnoreCase), SceneSources = new(StringComparer.OrdinalIgnoreCase);
    private static readonly Dictionary<string, SceneObject> Built = new(StringComparer.OrdinalIgnoreCase);
    private static readonly HashSet<string> Open = new(StringComparer.OrdinalIgnoreCase);

    static Templates()
    {
        Scenes.Source = FindScene;
        Statics.OnReset(() =>
        {
            Built.Clear();
            Open.Clear();
            Scenes.Source = FindScene;
        });
    }

    /// <summary>Adds the template of a file; its name is the file's.</summary>
    public static void Add(string file, string xml)
    {
        string name = Path.GetFileNameWithoutExtension(file);
        Sources[name] = (file, xml);
        Built.Remove(name);
    }

    /// <summary>Adds a scene, loaded by its file's name.</summary>
    public static void AddScene(string file, string xml) => SceneSources[Path.GetFileNameWithoutExtension(file)] = (file, xml);

    /// <summary>The template of that name; copy it. Null when there is none.</summary>
    public static SceneObject? Find(string name)
    {
        if (Built.TryGetValue(name, out SceneObject? known) && EngineObject.Exists(known)) return known;
        if (!Sources.TryGetValue(name, out var source)) return null;
        if (!Open.Add(name))
        {
            Log.Error($"{source.File}: the template contains itself");
            return null;
        }
        try
        {
            SceneObject? built = TemplateReader.Read(source.File, source.Xml, Log.Error).FirstOrDefault();
            if (built is not null) Built[name] = built;
            return built;
        }
        finally { Open.Remove(name); }
    }

    /// <summary>Every fault of all templates and scenes.</summary>
    public static IReadOnlyList<string> Check()
    {
        var faults = new List<string>();
        foreach ((string file, string xml) in Sources.Values.Concat(SceneSources.Values)) TemplateReader.Read(file, xml, faults.Add);
        return faults;
    }

    private static Action<Scene>? FindScene(string name)
    {
        if (!SceneSources.TryGetValue(name, out var source)) return null;
        List<SceneObject> roots = TemplateReader.Read(source.File, source.Xml, Log.Error);
        // All of a scene is there before the first hook looks around.
        return scene =>
        {
            foreach (SceneObject root in roots) root.Place(null, scene);
            foreach (SceneObject root in roots) root.RefreshLive();
        };
    }
}
