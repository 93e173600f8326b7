using System.Reflection;
using System.Runtime.InteropServices;

namespace Varno.Engine;

/// <summary>Finds classes by the names that text assets use, in all assemblies of the game.</summary>
public static class ComponentTypes
{
    [OutlivesReset("classes stay what they are")]
    private static readonly Dictionary<string, List<Type>> Named = [];
    [OutlivesReset("classes stay what they are")]
    private static readonly HashSet<Assembly> Read = [];
    [OutlivesReset("classes stay the same")] private static readonly Dictionary<Type, (int Of, Type[] Types)> Marks = [];

    /// <summary>The class of that name which derives from another, or null.</summary>
    public static Type? Find(string name, Type derivedFrom)
    {
        if (Fitting() is { } known) return known;
        foreach (Assembly assembly in AppDomain.CurrentDomain.GetAssemblies())
        {
            if (!Read.Add(assembly) || !IsOurs(assembly)) continue;
            foreach (Type type in assembly.GetTypes())
                if (!type.IsAbstract) (CollectionsMarshal.GetValueRefOrAddDefault(Named, type.Name, out _) ??= []).Add(type);
            if (Fitting() is { } found) return found;
        }
        return null;

        Type? Fitting() => Named.GetValueOrDefault(name)?.Find(derivedFrom.IsAssignableFrom);
    }

    private static bool IsOurs(Assembly assembly) => assembly.GetName().Name?.StartsWith("Varno", StringComparison.Ordinal) == true;

    /// <summary>All components that carry an attribute.</summary>
    public static Type[] Marked<T>() where T : Attribute
    {
        Assembly[] all = AppDomain.CurrentDomain.GetAssemblies();
        if (Marks.TryGetValue(typeof(T), out (int Of, Type[] Types) known) && known.Of == all.Length) return known.Types;
        Type[] types = [.. all.Where(IsOurs).SelectMany(a => a.GetTypes()).Where(t => t.IsDefined(typeof(T), false))];
        Marks[typeof(T)] = (all.Length, types);
        return types;
    }
}
