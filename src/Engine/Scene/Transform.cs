using System.Numerics;

namespace Varno.Engine;

/// <summary>Where an object stands, relative to the one above it.</summary>
public class Transform : EngineObject
{
    private readonly List<Transform> _children = [];
    private Vector3 _position, _scale = Vector3.One;
    private Quaternion _rotation = Quaternion.Identity;
    private Matrix4x4 _world = Matrix4x4.Identity;
    private Quaternion _worldRotation = Quaternion.Identity;
    private Vector3 _signs = Vector3.One;
    private bool _stale;

    /// <summary>The object whose place this is.</summary>
    public SceneObject SceneObject { get; internal set; } = null!;

    /// <summary>The transform above, null at the top of a scene.</summary>
    public Transform? Parent { get; private set; }

    /// <summary>The topmost transform above this one, or itself.</summary>
    public Transform Root
    {
        get
        {
            Transform t = this;
            while (t.Parent is { } above) t = above;
            return t;
        }
    }

    /// <summary>How many stand directly below.</summary>
    public int ChildCount => _children.Count;

    /// <summary>One of them, in sibling order.</summary>
    public Transform Child(int index) => _children[index];

    /// <summary>Called when this place or one above it changes; engine systems follow moves with it.</summary>
    internal Action? Moved;

    /// <summary>The place among its siblings. One past the end means last.</summary>
    public int SiblingIndex
    {
        get => Parent is null ? SceneObject.RootScene.RootList.IndexOf(SceneObject) : Parent._children.IndexOf(this);
        set
        {
            if (Parent is null) Reorder(SceneObject.RootScene.RootList, SceneObject, value);
            else
            {
                Reorder(Parent._children, this, value);
                Parent.OnChildrenChanged();
            }
        }
    }

    private static void Reorder<T>(List<T> list, T item, int index)
    {
        int old = list.IndexOf(item);
        if (old < 0) return;
        index = Math.Clamp(index, 0, list.Count - 1);
        if (old == index) return;
        list.RemoveAt(old);
        list.Insert(index, item);
    }

    /// <summary>Hangs it below another, or at the top of its scene. Keeps its place in the world, or else its place relative to the parent.</summary>
    public void SetParent(Transform? parent, bool keepWorld = true)
    {
        if (IsRemoved || parent is { IsRemoved: true } || ReferenceEquals(parent, Parent)) return;
        if (parent is not null && parent.IsBelow(this))
        {
            Log.Warn($"\"{SceneObject.Name}\" can't hang below \"{parent.SceneObject.Name}\"");
            return;
        }
        (Vector3 position, Quaternion rotation, Vector3 scale) = keepWorld ? (Position, Rotation, WorldScale) : default;
        Scene scene = SceneObject.Scene;
        Transform? old = Parent;
        if (old is null) scene.RootList.Remove(SceneObject);
        else old._children.Remove(this);
        if (parent is null)
        {
            Parent = null;
            SceneObject.RootScene = scene;
            scene.RootList.Add(SceneObject);
            MarkStale();
        }
        else parent.Adopt(this);

        if (keepWorld)
        {
            Position = position;
            Rotation = rotation;
            Vector3 above = parent?.WorldScale ?? Vector3.One;
            LocalScale = new(Divide(scale.X, above.X), Divide(scale.Y, above.Y), Divide(scale.Z, above.Z));
        }
        old?.OnChildrenChanged();
        parent?.OnChildrenChanged();
        OnParentChanged();
        SceneObject.RefreshLive();

        static float Divide(float a, float b) => b == 0 ? 0 : a / b;
    }

    /// <summary>The UI lays out again when this happens.</summary>
    protected internal virtual void OnChildrenChanged() { }
    /// <summary>The UI finds its canvas again when this happens.</summary>
    protected internal virtual void OnParentChanged() { }
    /// <summary>Brings a place that follows from a layout up to date before it is read.</summary>
    protected virtual void BeforeRead() { }
    /// <summary>Lets a place that follows from a layout change the layout instead. Tells whether it did.</summary>
    protected virtual bool TakePlace(Vector3 value) => false;

    /// <summary>Sets the place that a layout has found.</summary>
    protected void PlaceAt(Vector3 value)
    {
        _position = value;
        MarkStale();
    }

    /// <summary>Relative to the parent.</summary>
    [TemplateField]
    public Vector3 LocalPosition
    {
        get { BeforeRead(); return _position; }
        set { if (!TakePlace(value) && _position != value) PlaceAt(value); }
    }

    /// <summary>Relative to the parent.</summary>
    [TemplateField]
    public Quaternion LocalRotation
    {
        get => _rotation;
        set { if (_rotation == value) return; _rotation = value; MarkStale(); }
    }

    /// <summary>Relative to the parent; negative values mirror.</summary>
    [TemplateField]
    public Vector3 LocalScale
    {
        get => _scale;
        set { if (_scale == value) return; _scale = value; MarkStale(); }
    }

    /// <summary>From local to world coordinates, mirroring and all.</summary>
    public ref readonly Matrix4x4 World
    {
        get
        {
            BeforeRead();
            if (_stale) Refresh();
            return ref _world;
        }
    }

    /// <summary>In the world.</summary>
    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    /// <summary>In the world, as it is seen: what turns left below a mirrored parent turns right.</summary>
    public Quaternion Rotation
    {
        get { _ = World; return _worldRotation; }
        set => LocalRotation = Parent is null ? value : Parent.ToLocal(value);
    }

    /// <summary>Euler angles in the world, in degrees from 0 up to 360.</summary>
    public Vector3 Euler
    {
        get => Rotations.ToEuler(Rotation);
        set => Rotation = Rotations.Euler(value);
    }

    /// <summary>Euler angles relative to the parent, in degrees from 0 up to 360.</summary>
    public Vector3 LocalEuler
    {
        get => Rotations.ToEuler(_rotation);
        set => LocalRotation = Rotations.Euler(value);
    }

    /// <summary>The scales from the top down to here, multiplied.</summary>
    public Vector3 WorldScale => Parent is null ? _scale : Parent.WorldScale * _scale;

    /// <summary>Its x axis in the world.</summary>
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    /// <summary>Its y axis in the world.</summary>
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    /// <summary>Its z axis in the world.</summary>
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>A point of its own space, in the world.</summary>
    public Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, World);

    /// <summary>A point of the world, in its own space.</summary>
    public Vector3 ToLocal(Vector3 point)
    {
        if (Matrix4x4.Invert(World, out Matrix4x4 back)) return Vector3.Transform(point, back);
        // Flat in some direction: undo what can be undone.
        Vector3 turned = Vector3.Transform(point - Position, Quaternion.Conjugate(Rotation)), scale = WorldScale;
        return new(scale.X == 0 ? 0 : turned.X / scale.X, scale.Y == 0 ? 0 : turned.Y / scale.Y, scale.Z == 0 ? 0 : turned.Z / scale.Z);
    }

    /// <summary>A rotation of the world, as one relative to this.</summary>
    public Quaternion ToLocal(Quaternion rotation) => Mirror(Quaternion.Normalize(Quaternion.Conjugate(Rotation) * rotation), _signs);

    /// <summary>The same turn seen in mirrors across the axes with a negative sign.</summary>
    private static Quaternion Mirror(Quaternion q, Vector3 signs) => new(q.X * signs.Y * signs.Z, q.Y * signs.X * signs.Z, q.Z * signs.X * signs.Y, q.W);

    /// <summary>Turns by Euler angles about its own axes, or about the world's.</summary>
    public void Turn(Vector3 euler, bool local = true)
    {
        Quaternion turn = Rotations.Euler(euler);
        if (local) LocalRotation = Quaternion.Normalize(_rotation * turn);
        else Rotation = Quaternion.Normalize(turn * Rotation);
    }

    /// <summary>Turns about an axis through a point of the world, and moves with the turn.</summary>
    public void TurnAbout(Vector3 point, Vector3 axis, float degrees)
    {
        Quaternion turn = Rotations.About(axis, degrees);
        Position = point + Vector3.Transform(Position - point, turn);
        Rotation = Quaternion.Normalize(turn * Rotation);
    }

    /// <summary>Turns z toward a point of the world.</summary>
    public void LookAt(Vector3 point, Vector3 up) => Rotation = Rotations.Look(point - Position, up);

    /// <summary>Finds one below by child names joined by "/".</summary>
    public Transform? Find(string path)
    {
        Transform? at = this;
        foreach (Range part in path.AsSpan().Split('/'))
        {
            ReadOnlySpan<char> name = path.AsSpan()[part];
            if (name.IsEmpty) continue;
            Transform? next = null;
            foreach (Transform child in at._children)
                if (!child.IsRemoved && name.SequenceEqual(child.SceneObject.Name)) { next = child; break; }
            if (next is null) return null;
            at = next;
        }
        return at;
    }

    /// <summary>Finds itself or one below by name, depth first, those switched off included.</summary>
    public Transform? FindDeep(string name, bool contains = false)
    {
        if (IsRemoved) return null;
        if (contains ? SceneObject.Name.Contains(name, StringComparison.Ordinal) : SceneObject.Name == name) return this;
        for (int i = 0; i < _children.Count; i++)
            if (_children[i].FindDeep(name, contains) is { } found) return found;
        return null;
    }

    /// <summary>Whether it is the other one or hangs somewhere below it.</summary>
    public bool IsBelow(Transform other)
    {
        for (Transform? t = this; t is not null; t = t.Parent)
            if (ReferenceEquals(t, other)) return true;
        return false;
    }

    /// <summary>Everything that follows from this place is worked out again when it is next asked for.</summary>
    protected internal void MarkStale()
    {
        if (_stale) return;
        _stale = true;
        Moved?.Invoke();
        for (int i = 0; i < _children.Count; i++) _children[i].MarkStale();
    }

    private void Refresh()
    {
        var own = Matrix4x4.CreateFromQuaternion(_rotation);
        own.M11 *= _scale.X; own.M12 *= _scale.X; own.M13 *= _scale.X;
        own.M21 *= _scale.Y; own.M22 *= _scale.Y; own.M23 *= _scale.Y;
        own.M31 *= _scale.Z; own.M32 *= _scale.Z; own.M33 *= _scale.Z;
        own.Translation = _position;
        var signs = new Vector3(_scale.X < 0 ? -1 : 1, _scale.Y < 0 ? -1 : 1, _scale.Z < 0 ? -1 : 1);
        if (Parent is null) (_world, _worldRotation, _signs) = (own, _rotation, signs);
        else
        {
            _world = own * Parent.World;
            _worldRotation = Parent._worldRotation * Mirror(_rotation, Parent._signs);
            _signs = signs * Parent._signs;
        }
        _stale = false;
    }

    /// <summary>Hangs up a transform that no scene knows yet; no hooks run.</summary>
    internal void Adopt(Transform child)
    {
        child.Parent = this;
        _children.Add(child);
        child.MarkStale();
    }

    /// <summary>Takes over place and shape of another, as copies do.</summary>
    protected internal virtual void TakePlaceOf(Transform other)
    {
        _position = other._position;
        _rotation = other._rotation;
        _scale = other._scale;
        _stale = true;
    }

    /// <summary>A new transform of the same kind.</summary>
    protected internal virtual Transform NewOfKind() => new();

    /// <summary>Takes a removed object out of its parent or scene.</summary>
    internal void CutLoose()
    {
        if (Parent is null)
        {
            SceneObject.RootScene.RootList.Remove(SceneObject);
            return;
        }
        Transform parent = Parent;
        parent._children.Remove(this);
        parent.OnChildrenChanged();
    }
}
