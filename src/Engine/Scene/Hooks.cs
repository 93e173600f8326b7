using System.Reflection;

namespace Varno.Engine;

/// <summary>The hooks that a component class has overridden: the others are never called.</summary>
[Flags]
internal enum Hooks
{
    Created = 1, Started = 2, Enabled = 4, Disabled = 8, Removed = 16,
    Frame = 32, LateFrame = 64, FixedStep = 128, AppPaused = 256, AppFocus = 512, AppQuit = 1024,
}

/// <summary>Which hooks each component class has overridden.</summary>
internal static class HookTable
{
    [OutlivesReset("facts about classes")]
    private static readonly Dictionary<Type, Hooks> Known = [];

    public static Hooks Of(Type type)
    {
        lock (Known)
        {
            if (Known.TryGetValue(type, out Hooks hooks)) return hooks;
            foreach (MethodInfo method in type.GetMethods(BindingFlags.Instance | BindingFlags.NonPublic))
                if (method.DeclaringType != typeof(Component) && method.GetBaseDefinition().DeclaringType == typeof(Component)
                    && Enum.TryParse(method.Name.AsSpan(2), out Hooks hook)) hooks |= hook;
            return Known[type] = hooks;
        }
    }
}
