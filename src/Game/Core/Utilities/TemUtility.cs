using System.Reflection;

namespace Varno.Game;

/// <summary>Time zones, reflection and cutting texts.</summary>
public static class TemUtility
{
    /// <summary>Whole hours between the device's time and universal time.</summary>
    public static int GetTimeZoneOffSet() => TimeZoneInfo.Local.GetUtcOffset(WallClock.UtcNow).Hours;

    /// <summary>From the first to the second, both included; never for battles.</summary>
    public static int Random(int min, int max) => (int)System.Random.Shared.NextInt64(min, (long)max + 1);

    /// <summary>All types of the game that implement or derive from a type.</summary>
    public static List<Type> CollectSubTypeOf(Type type, bool isClass, bool isGeneric) =>
    [
        .. from assembly in AppDomain.CurrentDomain.GetAssemblies()
           where assembly.GetName().Name?.StartsWith("Varno", StringComparison.Ordinal) == true
           from t in assembly.GetTypes()
           where t.IsClass == isClass && t.IsGenericType == isGeneric && t != type && type.IsAssignableFrom(t)
           select t,
    ];

    /// <summary>A property of the class or its nearest base that has it; the search ends before the limit.</summary>
    public static PropertyInfo? GetPropertyRecursive(string name, Type? source, Type limit, BindingFlags flags)
    {
        for (; source is not null && source != limit && source != typeof(object); source = source.BaseType)
            if (source.GetProperty(name, flags) is { } property) return property;
        return null;
    }

    /// <summary>What stands between two tags, with or without them; empty when one is missing.</summary>
    public static string GetSubString(string begin, string end, string source, bool includeBegin, bool includeEnd)
    {
        int from = source.IndexOf(begin, StringComparison.Ordinal);
        int to = from < 0 ? -1 : source.IndexOf(end, from + begin.Length, StringComparison.Ordinal);
        return to < 0 ? "" : source[(includeBegin ? from : from + begin.Length)..(includeEnd ? to + end.Length : to)];
    }
}
