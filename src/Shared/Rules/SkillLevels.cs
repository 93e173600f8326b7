namespace Varno.Shared;

/// <summary>What skills cost to grow, those of heroes and of weapons alike.</summary>
public static class SkillLevels
{
    /// <summary>From one level to another; false where no level leads there.</summary>
    public static bool Price(Dictionary<int, EXP_TABLE> levels, int from, int to, out int points, out int coppers)
    {
        points = coppers = 0;
        for (int level = from; level < to; level++)
        {
            if (!levels.TryGetValue(level, out EXP_TABLE? row)) return false;
            points += row.n_SKILLUP_SP;
            coppers += row.n_SKILLUP_MONEY;
        }
        return true;
    }
}
