namespace Varno.Engine;

/// <summary>A named thing in a scene: a transform and the components that make it what it is.</summary>
public sealed partial class SceneObject : EngineObject
{
    [OutlivesReset("the lists in it are empty")]
    private static readonly Stack<List<Component>> SpareLists = [];
    private readonly List<Component> _components = new(4);
    private bool _isOn = true;
    private bool _live;
    private bool _removalDone;
    private IContactHandler2D[]? _contactHandlers;

    /// <summary>Places a new object at the top of the active scene.</summary>
    public SceneObject(string name = "") : this(name, new Transform(), Scenes.Active) { }

    /// <summary>The same with a transform of another kind, such as a rectangle of the UI.</summary>
    public SceneObject(string name, Transform transform) : this(name, transform, Scenes.Active) { }

    internal SceneObject(string name, Transform transform, Scene scene)
    {
        Name = name;
        Transform = transform;
        transform.SceneObject = this;
        RootScene = scene;
        scene.RootList.Add(this);
        _live = scene.IsLive;
    }

    /// <summary>An object that no scene holds yet: a part of a copy in the making.</summary>
    internal static SceneObject Loose(string name, Transform transform, int layer, bool isOn) => new(name, transform, layer, isOn);

    private SceneObject(string name, Transform transform, int layer, bool isOn)
    {
        Name = name;
        Transform = transform;
        transform.SceneObject = this;
        RootScene = Scenes.Templates;
        Layer = layer;
        _isOn = isOn;
    }

    /// <summary>Names are data: scripts, tutorials and animation clips find objects by them.</summary>
    public string Name { get; set; }

    /// <summary>One of 32 layers, see <see cref="Layers"/>. Children have their own.</summary>
    public int Layer
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (Component c in _components) c.OnLayerChanged();
        }
    }

    /// <summary>Where it stands, and what stands below it.</summary>
    public Transform Transform { get; }

    /// <summary>The transform as a rectangle of the UI; null for objects of the world.</summary>
    public RectTransform? Rect => Transform as RectTransform;

    /// <summary>The scene of the topmost object above this one.</summary>
    public Scene Scene => Transform.Root.SceneObject.RootScene;

    /// <summary>Meaningful for topmost objects only.</summary>
    internal Scene RootScene { get; set; }

    internal List<Component> Components => _components;

    /// <summary>Its components that want to hear of contacts; found once, because every pass asks all colliders.</summary>
    internal IContactHandler2D[] ContactHandlers => _contactHandlers ??= [.. _components.OfType<IContactHandler2D>()];

    /// <summary>The object's own switch.</summary>
    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (_isOn == value) return;
            _isOn = value;
            Transform.Parent?.OnChildrenChanged();
            RefreshLive();
        }
    }

    /// <summary>Whether it and everything above it is switched on. Only then do its components work.</summary>
    public bool IsOnInHierarchy => _live && !IsRemoved;

    /// <summary>Adds a component; it is created and enabled before the call ends, if the object is on.</summary>
    public T Add<T>() where T : Component, new() => (T)Attach(new T());

    /// <summary>The same by a class known only at run time.</summary>
    public Component Add(Type type) => Attach((Component)Activator.CreateInstance(type)!);

    /// <summary>The first component of the class, added if there is none.</summary>
    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Keeps the topmost object above this one when scenes change.</summary>
    public void KeepAcrossScenes() => Scenes.MoveTo(Transform.Root.SceneObject, Scenes.Persistent);

    /// <inheritdoc/>
    public override string ToString() => Name;

    internal Component Attach(Component component)
    {
        component.SceneObject = this;
        if (IsRemoved)
        {
            component.IsRemoved = true;
            return component;
        }
        _components.Add(component);
        _contactHandlers = null;
        component.OnAttached();
        component.SyncState();
        return component;
    }

    internal void Detach(Component component)
    {
        _components.Remove(component);
        _contactHandlers = null;
    }

    /// <summary>Brings this tree in line with its switches and its parent, and runs the hooks that follow from it.</summary>
    internal void RefreshLive()
    {
        Transform? parent = Transform.Parent;
        bool above = parent is null ? RootScene.IsLive : parent.SceneObject._live;
        bool live = above && _isOn && !IsRemoved;
        if (live == _live) return;
        // The whole tree changes first, so that a hook sees its neighbours as they will be. The list keeps its place when hooks add, remove or hang up elsewhere.
        List<Component> changed = SpareLists.TryPop(out List<Component>? spare) ? spare : [];
        SetLive(live, changed);
        if (!live)
            foreach (Component c in changed) c.EndRoutines();
        foreach (Component c in changed) c.SyncState();
        changed.Clear();
        SpareLists.Push(changed);
    }

    private void SetLive(bool live, List<Component> changed)
    {
        _live = live;
        changed.AddRange(_components);
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            SceneObject child = Transform.Child(i).SceneObject;
            if (child._isOn && !child.IsRemoved && child._live != live) child.SetLive(live, changed);
        }
    }

    internal void MarkDead()
    {
        IsRemoved = true;
        Transform.IsRemoved = true;
        foreach (Component c in _components) c.IsRemoved = true;
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            SceneObject child = Transform.Child(i).SceneObject;
            if (!child.IsRemoved) child.MarkDead();
        }
    }

    /// <summary>Runs the last hooks of the tree and takes it out of its parent. Nothing can join a removed tree, so the list is complete.</summary>
    internal void FinishRemoval()
    {
        if (_removalDone) return;
        List<Component> parts = SpareLists.TryPop(out List<Component>? spare) ? spare : [];
        Bury(parts);
        foreach (Component c in parts) c.FinishWork();
        foreach (Component c in parts) c.FinishRemoval();
        parts.Clear();
        SpareLists.Push(parts);
        Transform.CutLoose();
    }

    private void Bury(List<Component> parts)
    {
        _removalDone = true;
        parts.AddRange(_components);
        for (int i = 0; i < Transform.ChildCount; i++)
            if (Transform.Child(i).SceneObject is { _removalDone: false } child) child.Bury(parts);
    }
}
