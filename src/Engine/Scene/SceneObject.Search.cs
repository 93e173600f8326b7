namespace Varno.Engine;

/// <summary>Finding components, and calling operations by name.</summary>
public sealed partial class SceneObject
{
    /// <summary>The first component of a class or interface on this object.</summary>
    public T? Get<T>() where T : class
    {
        if (IsRemoved) return null;
        foreach (Component c in _components)
            if (c is T found && !c.IsRemoved) return found;
        return Transform as T;
    }

    /// <summary>The same by a class known only at run time.</summary>
    public Component? Get(Type type)
    {
        if (IsRemoved) return null;
        foreach (Component c in _components)
            if (type.IsInstanceOfType(c) && !c.IsRemoved) return c;
        return null;
    }

    /// <summary>All components of a class or interface on this object, in the order they were added.</summary>
    public T[] GetAll<T>() where T : class
    {
        var found = new List<T>();
        Collect(found);
        return [.. found];
    }

    /// <summary>The first one on this object or below it, depth first.</summary>
    public T? GetBelow<T>(bool includeOff = false) where T : class
    {
        if (IsRemoved || !includeOff && !_live) return null;
        if (Get<T>() is { } own) return own;
        for (int i = 0; i < Transform.ChildCount; i++)
            if (Transform.Child(i).SceneObject.GetBelow<T>(includeOff) is { } found) return found;
        return null;
    }

    /// <summary>All on this object and below it, depth first.</summary>
    public T[] GetAllBelow<T>(bool includeOff = false) where T : class
    {
        var found = new List<T>();
        GetAllBelow(found, includeOff);
        return [.. found];
    }

    /// <summary>The same into a list of the caller's, which saves the array.</summary>
    public void GetAllBelow<T>(List<T> found, bool includeOff = false) where T : class
    {
        if (IsRemoved || !includeOff && !_live) return;
        Collect(found);
        for (int i = 0; i < Transform.ChildCount; i++) Transform.Child(i).SceneObject.GetAllBelow(found, includeOff);
    }

    /// <summary>The nearest one on this object or above it.</summary>
    public T? GetAbove<T>(bool includeOff = false) where T : class
    {
        for (Transform? t = Transform; t is not null; t = t.Parent)
            if ((includeOff || t.SceneObject._live) && t.SceneObject.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Calls the operation of that name on every component of this object that has it. Tells whether one did.</summary>
    public bool SendNamed(string operation, object? arg = null)
    {
        if (IsRemoved) return false;
        bool heard = false;
        for (int i = 0; i < _components.Count; i++)
            try
            {
                if (!_components[i].IsRemoved) heard |= NamedOperations.Call(_components[i], operation, arg);
            }
            catch (Exception e)
            {
                heard = true;
                Log.Error($"{operation} on \"{Name}\"", e);
            }
        return heard;
    }

    private void Collect<T>(List<T> found) where T : class
    {
        if (IsRemoved) return;
        foreach (Component c in _components)
            if (c is T match && !c.IsRemoved) found.Add(match);
        if (Transform is T transform) found.Add(transform);
    }
}
