using System.Reflection;
using Varno.Game;

namespace Varno.AssetBuilder;

/// <summary>Compares the ids of screens with the layouts: code that opens a screen must be able to do with its class what the id promises. Screens that aren't built yet are listed with the stand-ins.</summary>
internal sealed class ScreenIdStep : IAssetStep
{
    private const string ScreenPrefix = "UI_";

    /// <summary>After the layouts are read.</summary>
    public int Order => 60;

    public void Run(Build build)
    {
        // A few layouts alone, as tests have them, can't tell which are missing.
        if (!Layouts.Has(TipUI.Id.Layout)) return;
        var named = new HashSet<string>(StringComparer.Ordinal);
        foreach ((string where, ScreenName id) in Ids())
        {
            named.Add(id.Layout);
            if (!Layouts.Has(id.Layout)) build.StandIn("screen", id.Layout, where);
            else if (Fault(id) is { } fault) build.Fault($"layout {id.Layout}: {fault}, as {where} says");
        }
        foreach (string layout in Layouts.Names)
        {
            if (!layout.StartsWith(ScreenPrefix, StringComparison.Ordinal) || Layouts.Find(layout)?.Get<VarnoUIBase>() is not { } screen) continue;
            if (!named.Contains(layout)) build.Fault($"layout {layout}: nothing can open it, because {screen.GetType().Name} has no id of that name");
            // A screen stands before it at once, so nobody can wait for its bundle.
            if (screen is { EnableBackground: true, Background.Length: > 0 } && !build.Of("layout").Any(s => s.Path == $"ui/builtin/{screen.Background}.layout"))
                build.Fault($"layout {layout}: its background {screen.Background} must lie in ui/builtin");
        }
    }

    private static string? Fault(ScreenName id)
    {
        Type wanted = id.GetType() is { IsGenericType: true } typed ? typed.GetGenericArguments()[0] : typeof(VarnoUIBase);
        return Layouts.Find(id.Layout)?.Get<VarnoUIBase>() is not { } screen ? "its class is no screen"
            : wanted.IsInstanceOfType(screen) ? null : $"{screen.GetType().Name} is no {wanted.Name}";
    }

    /// <summary>All ids with the fields that hold them.</summary>
    public static IEnumerable<(string Where, ScreenName Id)> Ids() =>
        from assembly in AppDomain.CurrentDomain.GetAssemblies()
        where assembly.GetName().Name!.StartsWith("Varno.", StringComparison.Ordinal)
        from type in assembly.GetTypes()
        where !type.ContainsGenericParameters
        from field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
        where field.FieldType.IsSubclassOf(typeof(ScreenName))
        select ($"{type.Name}.{field.Name}", (ScreenName)field.GetValue(null)!);
}
