using System.Reflection;
using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>What a foe can begin, and what it does now.</summary>
internal static class Moves
{
    private enum Any { Idle }

    private const int Most = 40;

    /// <summary>The last two belong to copies that somebody calls.</summary>
    private static readonly string[] NoMoves = ["Idle", "Debut", "Intro", "Die", "Dead", "Explode0", "MoveToPos", "Leaves"];

    /// <summary>The number of its status; 0 is its rest.</summary>
    public static int Now(EnemyControllerBase foe)
    {
        for (int status = 0; status < Most; status++)
            if (foe is PhasedEnemy phased && phased.Is((Any)status)) return status;
        return 0;
    }

    /// <summary>The numbers and names of all that it may begin.</summary>
    public static IEnumerable<(int Number, string Name)> Of(EnemyControllerBase foe) =>
        from status in Enumerable.Range(1, Most - 1)
        where foe is PhasedEnemy phased && phased.Does((Any)status)
        let name = Name(foe.GetType(), status)
        where !NoMoves.Contains(name)
        select (status, name);

    /// <summary>Heirs have constants for what only they do.</summary>
    private static string Name(Type kind, int status)
    {
        for (Type? type = kind; type is not null; type = type.BaseType)
        {
            if (Array.Find(type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly), field => field.IsLiteral && field.FieldType.Name == "MainStatus" && Convert.ToInt32(field.GetRawConstantValue(), null) == status) is { } own) return own.Name;
            if (type.GetNestedType("MainStatus", BindingFlags.Public | BindingFlags.NonPublic) is { } all) return Enum.GetName(all, status) ?? $"{status}";
        }
        return $"{status}";
    }
}
