using System.Reflection;

namespace Varno.Game;

/// <summary>Adds to <see cref="TemUtility"/> what only the client needs: reflection and cutting texts.</summary>
public static class TemUtilityExt
{
    extension(TemUtility)
    {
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

        /// <summary>The same for several types, one after the other.</summary>
        public static List<Type> CollectSubTypeOf(List<Type> types, bool isClass, bool isGeneric) =>
            [.. types.SelectMany(type => TemUtility.CollectSubTypeOf(type, isClass, isGeneric))];

        /// <summary>A property of the class or its nearest base that has it; the search ends before the limit.</summary>
        public static PropertyInfo? GetPropertyRecursive(string name, Type? source, Type limit, BindingFlags flags)
        {
            for (; source is not null && source != limit && source != typeof(object); source = source.BaseType)
                if (source.GetProperty(name, flags) is { } property) return property;
            return null;
        }

        /// <summary>What stands between two tags, with or without them; empty when one is missing.</summary>
        public static string GetSubString(string beginTag, string endTag, string source, bool includeBegin, bool includeEnd)
        {
            int begin = source.IndexOf(beginTag, StringComparison.Ordinal);
            if (begin < 0) return "";
            int inner = begin + beginTag.Length;
            int end = source.IndexOf(endTag, inner, StringComparison.Ordinal);
            return end < 0 ? "" : source[(includeBegin ? begin : inner)..(includeEnd ? end + endTag.Length : end)];
        }
    }
}
