using System.Numerics;

namespace Varno.Engine;

/// <summary>Copies of templates and of live objects: settings, names, switches and places come along; run-time state, delegates and routines don't.</summary>
public sealed partial class SceneObject
{
    /// <summary>Copies the whole tree, under a parent with the same place relative to it, or at the top of the active scene.</summary>
    public SceneObject Copy(Transform? parent = null)
    {
        SceneObject copy = CopyTree();
        copy.Settle(parent);
        return copy;
    }

    /// <summary>The same at a place in the world.</summary>
    public SceneObject Copy(Vector3 position, Quaternion rotation, Transform? parent = null)
    {
        SceneObject copy = CopyTree();
        if (parent is null)
        {
            copy.Transform.LocalPosition = position;
            copy.Transform.LocalRotation = rotation;
        }
        else
        {
            copy.Transform.LocalPosition = parent.ToLocal(position);
            copy.Transform.LocalRotation = parent.ToLocal(rotation);
        }
        copy.Settle(parent);
        return copy;
    }

    /// <summary>A copy inside a tree that is still in the making.</summary>
    internal SceneObject CopyInto(Transform parent)
    {
        SceneObject copy = CopyTree();
        parent.Adopt(copy.Transform);
        return copy;
    }

    /// <summary>A copy that stands nowhere yet, to become part of another template.</summary>
    internal SceneObject CopyLoose() => CopyTree();

    /// <summary>Places a finished tree in the world; only now do its hooks run.</summary>
    internal void Settle(Transform? parent)
    {
        Place(parent, Scenes.Active);
        RefreshLive();
    }

    /// <summary>Hangs it below a parent, or at the top of a scene; its hooks wait for <see cref="RefreshLive"/>.</summary>
    internal void Place(Transform? parent, Scene scene)
    {
        if (parent is { IsRemoved: true } || IsRemoved)
        {
            // A late answer for a screen that has closed: what it would show is gone with it.
            MarkDead();
            return;
        }
        if (parent is not null)
        {
            parent.Adopt(Transform);
            parent.OnChildrenChanged();
        }
        else
        {
            RootScene = scene;
            scene.RootList.Add(this);
        }
        Transform.OnParentChanged();
    }

    private SceneObject CopyTree()
    {
        var map = CopyMap.Begin();
        SceneObject copy = CopyShape(map);
        copy.Name = Name + "(Clone)";
        CopySettings(copy, map);
        map.End();
        copy.IsRemoved = IsRemoved;
        return copy;
    }

    private SceneObject CopyShape(CopyMap map)
    {
        Transform transform = Transform.NewOfKind();
        var copy = new SceneObject(Name, transform, Layer, _isOn);
        transform.TakePlaceOf(Transform);
        map.Add(this, copy);
        map.Add(Transform, transform);
        foreach (Component c in _components)
        {
            if (c.IsRemoved) continue;
            var twin = (Component)Activator.CreateInstance(c.GetType())!;
            twin.SceneObject = copy;
            copy._components.Add(twin);
            twin.OnAttached();
            map.Add(c, twin);
        }
        for (int i = 0; i < Transform.ChildCount; i++)
            if (!Transform.Child(i).IsRemoved) transform.Adopt(Transform.Child(i).SceneObject.CopyShape(map).Transform);
        return copy;
    }

    private void CopySettings(SceneObject copy, CopyMap map)
    {
        for (int i = 0, to = 0; i < _components.Count; i++)
            if (!_components[i].IsRemoved) TemplateFields.Of(_components[i].GetType()).Copy(_components[i], copy._components[to++], map);
        for (int i = 0, to = 0; i < Transform.ChildCount; i++)
            if (!Transform.Child(i).IsRemoved) Transform.Child(i).SceneObject.CopySettings(copy.Transform.Child(to++).SceneObject, map);
    }
}
