using System.Reflection;

namespace Varno.Engine;

/// <summary>Finds classes by the names that text assets use, in all assemblies of the game.</summary>
public static class ComponentTypes
{
    [OutlivesReset("classes stay what they are")]
    private static readonly Dictionary<(string, Type), Type?> Known = [];
    [OutlivesReset("classes stay the same")] private static readonly Dictionary<Type, (int Of, Type[] Types)> Marks = [];

    /// <summary>The class of that name which derives from another, or null.</summary>
    public static Type? Find(string name, Type derivedFrom)
    {
        if (Known.TryGetValue((name, derivedFrom), out Type? type)) return type;
        foreach (Assembly assembly in AppDomain.CurrentDomain.GetAssemblies())
        {
            if (assembly.GetName().Name?.StartsWith("Varno", StringComparison.Ordinal) != true) continue;
            type = Array.Find(assembly.GetTypes(), t => t.Name == name && !t.IsAbstract && derivedFrom.IsAssignableFrom(t));
            if (type is not null) return Known[(name, derivedFrom)] = type;
        }
        return null;                                       // not remembered: its assembly may be loaded later
    }

    /// <summary>All components that carry an attribute.</summary>
    public static Type[] Marked<T>() where T : Attribute
    {
        Assembly[] all = AppDomain.CurrentDomain.GetAssemblies();
        if (Marks.TryGetValue(typeof(T), out (int Of, Type[] Types) known) && known.Of == all.Length) return known.Types;
        Type[] types = [.. all.Where(a => a.GetName().Name?.StartsWith("Varno", StringComparison.Ordinal) == true).SelectMany(a => a.GetTypes()).Where(t => t.IsDefined(typeof(T), false))];
        Marks[typeof(T)] = (all.Length, types);
        return types;
    }
}
