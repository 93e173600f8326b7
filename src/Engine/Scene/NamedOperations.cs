using System.Reflection;

namespace Varno.Engine;

/// <summary>Finds and calls operations of components by name, for delayed calls, messages and events of animation clips.</summary>
public static class NamedOperations
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    [OutlivesReset("facts about classes")]
    private static readonly Dictionary<(Type, string), Operation?> Known = [];

    private sealed record Operation(MethodInvoker Invoker, Type? Parameter, Type Result);

    /// <summary>Whether the class has an operation of that name with at most one parameter.</summary>
    public static bool Has(Type type, string name) => Find(type, name) is not null;

    /// <summary>Calls it; false when there is none of that name, or its parameter can't take the value.</summary>
    public static bool Call(Component target, string name, object? arg = null)
    {
        if (Find(target.GetType(), name) is not { } operation) return false;
        if (operation.Parameter is not { } wanted)
        {
            operation.Invoker.Invoke(target);
            return true;
        }
        if (arg is null && wanted.IsValueType) arg = Activator.CreateInstance(wanted);
        if (arg is not null && !wanted.IsInstanceOfType(arg))
        {
            Log.Warn($"{target.GetType().Name}.{name} can't take a {arg.GetType().Name}");
            return false;
        }
        operation.Invoker.Invoke(target, arg);
        return true;
    }

    /// <summary>The type of value that the operation takes; "void" for none, null when there is no such operation.</summary>
    internal static Type? ParameterOf(Type type, string name) => Find(type, name) is { } operation ? operation.Parameter ?? typeof(void) : null;

    private static Operation? Find(Type type, string name)
    {
        if (Known.TryGetValue((type, name), out Operation? known)) return known;
        Operation? found = null;
        for (Type? t = type; found is null && t is not null && t != typeof(Component); t = t.BaseType)
            foreach (MethodInfo m in t.GetMethods(Own))
            {
                ParameterInfo[] p = m.GetParameters();
                if (m.Name != name || p.Length > 1 || m.IsGenericMethodDefinition) continue;
                found = new(MethodInvoker.Create(m), p.Length == 1 ? p[0].ParameterType : null, m.ReturnType);
                break;
            }
        return Known[(type, name)] = found;
    }
}
