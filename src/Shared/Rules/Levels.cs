namespace Varno.Shared;

/// <summary>Which level an amount of experience reaches. A row of the level table serves everything that has levels.</summary>
public static class Levels
{
    /// <summary>The player's level: the first one below all, the last one above all; null only without a table.</summary>
    public static EXP_TABLE? OfPlayer(Dictionary<int, EXP_TABLE> levels, int exp) =>
        At(levels, exp, r => r.n_TOTAL_RANKEXP, r => r.n_RANKEXP) ?? (exp < 1 ? levels.Values.FirstOrDefault() : levels.Values.LastOrDefault());

    /// <summary>Whether no player's level follows it. Whoever is there has all of it behind him.</summary>
    public static bool IsLastOfPlayer(Dictionary<int, EXP_TABLE> levels, EXP_TABLE level) => !levels.ContainsKey(level.n_ID + 1);

    /// <summary>How much of a player's level lies behind him, from 0 to 1.</summary>
    public static float PartOfPlayer(Dictionary<int, EXP_TABLE> levels, EXP_TABLE level, int exp) =>
        IsLastOfPlayer(levels, level) ? 1 : Math.Clamp((exp - level.n_TOTAL_RANKEXP + level.n_RANKEXP) / (float)level.n_RANKEXP, 0, 1);

    /// <summary>A weapon's level, or null beyond the last.</summary>
    public static EXP_TABLE? OfWeapon(Dictionary<int, EXP_TABLE> levels, int exp) => At(levels, exp, r => r.n_TOTAL_WEAPONEXP, r => r.n_WEAPONEXP);

    /// <summary>A chip's level, or null beyond the last.</summary>
    public static EXP_TABLE? OfChip(Dictionary<int, EXP_TABLE> levels, int exp) => At(levels, exp, r => r.n_TOTAL_DISCEXP, r => r.n_DISCEXP);

    /// <summary>A gallery's level; experience beyond the last leaves it there.</summary>
    public static EXP_TABLE? OfGallery(Dictionary<int, EXP_TABLE> levels, int exp) =>
        levels.Values.FirstOrDefault(r => exp < r.n_TOTAL_GALLERYEXP) ?? levels.Values.LastOrDefault();

    /// <summary>The lab's level; its levels are fewer than the table's rows. Null only without a table.</summary>
    public static EXP_TABLE? OfLab(Dictionary<int, EXP_TABLE> levels, int exp)
    {
        EXP_TABLE? reached = levels.GetValueOrDefault(0);
        foreach (EXP_TABLE row in levels.Values)
        {
            if (row.n_TOTAL_RESEARCHEXP == 0) continue;
            reached = row;
            if (row.n_TOTAL_RESEARCHEXP > exp) break;
        }
        return reached;
    }

    /// <summary>How many levels a weapon has behind it.</summary>
    public static int WeaponRank(Dictionary<int, EXP_TABLE> levels, int exp) => Passed(levels, exp, r => r.n_TOTAL_WEAPONEXP);

    /// <summary>How many levels a chip has behind it.</summary>
    public static int ChipRank(Dictionary<int, EXP_TABLE> levels, int exp) => Passed(levels, exp, r => r.n_TOTAL_DISCEXP);

    /// <summary>How many levels a card has behind it.</summary>
    public static int CardRank(Dictionary<int, EXP_TABLE> levels, int exp) => Passed(levels, exp, r => r.n_TOTAL_CARDEXP);

    /// <summary>Lowers an item's level to what its owner's experience allows; an owner without experience sets no limit.</summary>
    public static EXP_TABLE Allowed(Dictionary<int, EXP_TABLE> levels, int ownerExp, EXP_TABLE level)
    {
        if (ownerExp == 0) return level;
        EXP_TABLE? row = level;
        while (row.n_TOTAL_RANKEXP - row.n_RANKEXP > ownerExp)
            if (!levels.TryGetValue(row.n_ID - 1, out row)) return level;
        return row;
    }

    private static EXP_TABLE? At(Dictionary<int, EXP_TABLE> levels, int exp, Func<EXP_TABLE, int> total, Func<EXP_TABLE, int> step)
    {
        foreach (EXP_TABLE row in levels.Values)
            if (exp < total(row) && total(row) - exp <= step(row)) return row;
        return null;
    }

    // Counted by key from 0. A table that begins at level 1 has its level 0 behind it.
    private static int Passed(Dictionary<int, EXP_TABLE> levels, int exp, Func<EXP_TABLE, int> total)
    {
        int level = 0;
        while (level < levels.Count && (levels.TryGetValue(level, out EXP_TABLE? row) ? exp >= total(row) : level == 0)) level++;
        return level;
    }
}
