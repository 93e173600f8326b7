using System.Reflection;

namespace Varno.Engine;

/// <summary>The hooks that a component class has overridden: the others are never called.</summary>
[Flags]
internal enum Hooks
{
    Created = 1, Started = 2, Enabled = 4, Disabled = 8, Removed = 16,
    Frame = 32, LateFrame = 64, FixedStep = 128, Seen = 256, Unseen = 512, AppPaused = 1024, AppFocus = 2048, AppQuit = 4096,
}

internal static class HookTable
{
    private static readonly Dictionary<Type, Hooks> Known = [];

    public static Hooks Of(Type type)
    {
        lock (Known)
        {
            if (Known.TryGetValue(type, out Hooks hooks)) return hooks;
            foreach (Hooks hook in Enum.GetValues<Hooks>())
            {
                MethodInfo? method = type.GetMethod("On" + hook, BindingFlags.Instance | BindingFlags.NonPublic);
                if (method is not null && method.DeclaringType != typeof(Component)) hooks |= hook;
            }
            return Known[type] = hooks;
        }
    }
}
