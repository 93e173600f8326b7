namespace Varno.Engine;

/// <summary>A set of objects that are loaded and unloaded together.</summary>
public sealed class Scene
{
    internal Scene(string name, bool isLive = true) => (Name, IsLive) = (name, isLive);

    /// <summary>The name it was loaded by.</summary>
    public string Name { get; }

    /// <summary>The topmost objects, in order.</summary>
    public IReadOnlyList<SceneObject> Roots => RootList;

    internal List<SceneObject> RootList { get; } = [];

    /// <summary>False for the place where templates wait to be copied.</summary>
    internal bool IsLive { get; }

    /// <inheritdoc/>
    public override string ToString() => Name;
}

/// <summary>A scene on its way in or out. It becomes active when its content is there and <see cref="MayActivate"/> is set.</summary>
public sealed class SceneLoad
{
    /// <summary>0 to 1; stops at 0.9 until the scene may become active.</summary>
    public float Progress { get; internal set; }
    /// <summary>Whether the scene is there, or gone.</summary>
    public bool IsDone { get; internal set; }
    /// <summary>Holds a finished load back while false.</summary>
    public bool MayActivate { get; set; } = true;
    /// <summary>Raised when it is done.</summary>
    public event Action<SceneLoad>? Done;

    internal string Name = "";
    internal bool Additive, Unloads;
    internal Action<Scene>? Content;

    internal void Finish()
    {
        Progress = 1;
        IsDone = true;
        try { Done?.Invoke(this); }
        catch (Exception e) { Log.Error($"after scene \"{Name}\"", e); }
    }
}

/// <summary>Loads, unloads and searches scenes.</summary>
public static class Scenes
{
    /// <summary>What stands at least so far out along x is parked: nobody sees or touches it. Pools keep their idle objects beyond.</summary>
    public const float Parked = 9000;

    private static readonly List<Scene> Open = [];
    private static readonly List<SceneLoad> Loads = [];

    static Scenes()
    {
        Statics.OnReset(Clear);
        Clear();
    }

    /// <summary>Where new objects go.</summary>
    public static Scene Active { get; set; } = null!;
    /// <summary>Stays when others change.</summary>
    public static Scene Persistent { get; private set; } = null!;
    /// <summary>Holds templates: nothing in it ever works, only its copies do.</summary>
    public static Scene Templates { get; private set; } = null!;
    /// <summary>All scenes that are there, the persistent one excepted.</summary>
    public static IReadOnlyList<Scene> Loaded => Open;

    /// <summary>Gives the content of a scene by name, or null when there is none of that name.</summary>
    internal static Func<string, Action<Scene>?> Source { get; set; } = _ => null;

    /// <summary>Loads a scene in place of the others, or beside them.</summary>
    public static SceneLoad Load(string name, bool additive = false)
    {
        var load = new SceneLoad { Name = name, Additive = additive };
        Loads.Add(load);
        return load;
    }

    /// <summary>Removes a scene with all in it.</summary>
    public static SceneLoad Unload(string name)
    {
        var load = new SceneLoad { Name = name, Unloads = true };
        Loads.Add(load);
        return load;
    }

    /// <summary>Moves a topmost object to another scene.</summary>
    public static void MoveTo(SceneObject root, Scene scene)
    {
        if (root.IsRemoved || ReferenceEquals(root.RootScene, scene) && root.Transform.Parent is null) return;
        if (root.Transform.Parent is not null) root.Transform.SetParent(null);
        root.RootScene.RootList.Remove(root);
        root.RootScene = scene;
        scene.RootList.Add(root);
        root.RefreshLive();
    }

    /// <summary>The first component of a class in all scenes; objects that are off don't count.</summary>
    public static T? FindFirst<T>() where T : class
    {
        if (In<T>(Persistent) is { } kept) return kept;
        foreach (Scene scene in Open)
            if (In<T>(scene) is { } found) return found;
        return null;

        static TFound? In<TFound>(Scene scene) where TFound : class
        {
            foreach (SceneObject root in scene.RootList)
                if (root.GetBelow<TFound>() is { } found) return found;
            return null;
        }
    }

    /// <summary>All components of a class in all scenes.</summary>
    public static T[] FindAll<T>(bool includeOff = false) where T : class
    {
        var found = new List<T>();
        foreach (SceneObject root in Persistent.RootList) root.GetAllBelow(found, includeOff);
        foreach (Scene scene in Open)
            foreach (SceneObject root in scene.RootList) root.GetAllBelow(found, includeOff);
        return [.. found];
    }

    /// <summary>The first object of that name that is on.</summary>
    public static SceneObject? FindObject(string name)
    {
        foreach (Scene scene in Open.Prepend(Persistent))
            foreach (SceneObject root in scene.RootList)
                if (In(root, name) is { } found) return found;
        return null;

        static SceneObject? In(SceneObject o, string name)
        {
            if (!o.IsOnInHierarchy) return null;
            if (o.Name == name) return o;
            for (int i = 0; i < o.Transform.ChildCount; i++)
                if (In(o.Transform.Child(i).SceneObject, name) is { } found) return found;
            return null;
        }
    }

    /// <summary>One step of every load, in the order they were asked for.</summary>
    internal static void Step()
    {
        for (int i = 0; i < Loads.Count; i++)
        {
            SceneLoad load = Loads[i];
            if (load.Progress < 0.9f)
            {
                if (!load.Unloads) load.Content = Source(load.Name);
                load.Progress = 0.9f;
                continue;
            }
            if (!load.MayActivate) continue;
            Loads.RemoveAt(i--);
            if (load.Unloads) Close(Open.FindLast(s => s.Name == load.Name));
            else Activate(load);
            load.Finish();
        }
    }

    private static void Activate(SceneLoad load)
    {
        if (load.Content is null) Log.Error($"there is no scene \"{load.Name}\"; an empty one takes its place");
        var scene = new Scene(load.Name);
        if (!load.Additive)
            foreach (Scene old in Open.ToArray()) Close(old);
        Open.Add(scene);
        if (!load.Additive || !Open.Contains(Active)) Active = scene;
        Scene before = Active;
        Active = scene;
        try { load.Content?.Invoke(scene); }
        catch (Exception e) { Log.Error($"scene \"{load.Name}\"", e); }
        if (ReferenceEquals(Active, scene)) Active = before;
    }

    private static void Close(Scene? scene)
    {
        if (scene is null) return;
        // Removal hooks may still put something new into the scene, but not for ever.
        for (int round = 0; scene.RootList.Count > 0 && round < 10; round++)
            foreach (SceneObject root in scene.RootList.ToArray()) EngineObject.RemoveNow(root);
        if (scene.RootList.Count > 0) Log.Error($"scene \"{scene.Name}\" closes, but something makes \"{scene.RootList[0].Name}\" again and again");
        Open.Remove(scene);
        Physics2D.ForgetAnswers();
        if (ReferenceEquals(Active, scene)) Active = Open.Count > 0 ? Open[^1] : Persistent;
    }

    private static void Clear()
    {
        Open.Clear();
        Loads.Clear();
        Persistent = new Scene("Persistent");
        Templates = new Scene("Templates", isLive: false);
        Active = new Scene("Start");
        Open.Add(Active);
    }
}
