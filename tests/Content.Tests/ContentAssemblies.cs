using System.Reflection;
using System.Runtime.CompilerServices;

namespace Varno.Content.Tests;

internal static class ContentAssemblies
{
    /// <summary>Templates name the classes of heroes, Wardens and small foes, and find only those that are loaded.</summary>
    [ModuleInitializer]
    internal static void Load()
    {
        foreach (string content in new[] { "Varno.Content.Heroes", "Varno.Content.Bosses", "Varno.Content.Mobs" }) Assembly.Load(content);
    }
}
