using System.Reflection;
using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>What a foe can begin, and what it does now.</summary>
internal static class Moves
{
    private enum Any { Idle }

    private const int Most = 40;

    private static readonly string[] NoMoves = ["Idle", "Debut", "Intro", "Die", "Dead", "Explode0"];

    /// <summary>The number of its status; 0 is its rest.</summary>
    public static int Now(EnemyControllerBase foe)
    {
        for (int status = 0; status < Most; status++)
            if (foe is PhasedEnemy phased && phased.Is((Any)status)) return status;
        return 0;
    }

    /// <summary>The numbers and names of all that it may begin.</summary>
    public static IEnumerable<(int Number, string Name)> Of(EnemyControllerBase foe)
    {
        for (Type? type = foe.GetType(); type is not null; type = type.BaseType)
            if (type.GetNestedType("MainStatus", BindingFlags.Public | BindingFlags.NonPublic) is { } all)
                return Enum.GetNames(all).Except(NoMoves).Select(name => (Convert.ToInt32(Enum.Parse(all, name), null), name));
        return [];
    }
}
