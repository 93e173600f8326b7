using System.Diagnostics.CodeAnalysis;

namespace Varno.Engine;

/// <summary>Whatever a scene owns: objects, their transforms and their components. A removed one counts as none.</summary>
public abstract class EngineObject
{
    private static int _lastId;

    /// <summary>Unique in this process and above 0.</summary>
    public int InstanceId { get; } = Interlocked.Increment(ref _lastId);

    /// <summary>Set at the moment of removal; the hooks of an ordinary removal follow at the end of the frame.</summary>
    internal bool IsRemoved { get; set; }

    /// <summary>Whether the object is there and not removed; works for interface references too.</summary>
    public static bool Exists([NotNullWhen(true)] object? o) => o is EngineObject e ? !e.IsRemoved : o is not null;

    /// <summary>Two references are equal when they name the same living object, or when neither names one.</summary>
    public static bool operator ==(EngineObject? a, EngineObject? b)
    {
        bool none = a is null || a.IsRemoved, otherNone = b is null || b.IsRemoved;
        return none || otherNone ? none == otherNone : ReferenceEquals(a, b);
    }

    /// <inheritdoc cref="op_Equality"/>
    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    /// <summary>Removes an object with all below it, or one component. It counts as none at once; its hooks run at the end of the frame.</summary>
    public static void Remove(EngineObject? o, float delay = 0) => Removals.Remove(o, delay);

    /// <summary>Removes at once, hooks included, and takes the object out of its parent.</summary>
    public static void RemoveNow(EngineObject? o) => Removals.RemoveNow(o);

    /// <summary>By reference, so that a removed object can still be found in a collection.</summary>
    public sealed override bool Equals(object? obj) => ReferenceEquals(this, obj);

    /// <inheritdoc/>
    public sealed override int GetHashCode() => InstanceId;
}
