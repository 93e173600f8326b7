namespace Varno.Battle;

/// <summary>What passive skills add to a fighter's values for good, by kind of value and by slot.</summary>
internal sealed class PassiveStats
{
    private const int Kinds = 10, Columns = 7, Slots = 6;
    /// <summary>Flat values are asked for skills and weapons only.</summary>
    private const int FlatSlots = 4;

    private readonly int[] _flat = new int[Kinds * Columns], _ratio = new int[Kinds * Columns];

    public void Count(List<PassiveskillStatus> flat, List<PassiveskillStatus> ratio)
    {
        Array.Clear(_flat);
        Array.Clear(_ratio);
        foreach (PassiveskillStatus status in flat)
            if (status.Effect == SkillEffect.ADDSTATUS) Add(status.tSKILL_TABLE, status.nSkillLevel, status.nWeaponCheck);
        foreach (PassiveskillStatus status in ratio) Add(_ratio, status.tSKILL_TABLE, status.nSkillLevel, status.nWeaponCheck);
    }

    public void Add(SKILL_TABLE row, int level, int slots) => Add(_flat, row, level, slots);

    private static void Add(int[] table, SKILL_TABLE row, int level, int slots)
    {
        int kind = (int)row.f_EFFECT_X, amount = (int)row.f_EFFECT_Y + (int)row.f_EFFECT_Z * level;
        if ((uint)kind >= Kinds) return;
        // What counts for the whole fighter has the last column, and counts once for whoever asks for several slots.
        if ((slots & PassiveskillStatus.WholeFighter) != 0) table[kind * Columns + Slots] += amount;
        else
            for (int i = 0; i < Slots; i++)
                if ((slots & 1 << i) != 0) table[kind * Columns + i] += amount;
    }

    public int Flat(int kind, int slots) => Sum(_flat, kind, slots, FlatSlots);

    /// <summary>1 when nothing changes.</summary>
    public float Ratio(int kind, int slots) => Math.Clamp(100 + Sum(_ratio, kind, slots, Slots), 0, 100 + VarnoConst.ATTRIBUTE_BOOST_LIMIT) * 0.01f;

    private static int Sum(int[] table, int kind, int slots, int columns)
    {
        if ((uint)kind >= Kinds) return 0;
        int sum = table[kind * Columns + Slots];
        for (int i = 0; i < columns; i++)
            if ((slots & 1 << i) != 0) sum += table[kind * Columns + i];
        return sum;
    }
}
