namespace Varno.Shared;

/// <summary>How weapons grow: their skills by slot, the steps of practice, and what can be taken out of them again.</summary>
public static class WeaponGrowth
{
    /// <summary>What is taken out, as a sum of bits.</summary>
    [Flags]
    public enum Part { None = 0, Experience = 1, Practice = 2, Skills = 4, All = 7 }

    public const int SkillSlots = 6, Practices = 5;

    /// <summary>A passive skill, slots 1 to 6, the star that opens it, and the recipe that pays for it.</summary>
    public static (int Skill, int Star, int Price) Passive(WEAPON_TABLE weapon, int slot) => slot switch
    {
        1 => (weapon.n_PASSIVE_1, weapon.n_PASSIVE_UNLOCK1, weapon.n_PASSIVE_MATERIAL1),
        2 => (weapon.n_PASSIVE_2, weapon.n_PASSIVE_UNLOCK2, weapon.n_PASSIVE_MATERIAL2),
        3 => (weapon.n_PASSIVE_3, weapon.n_PASSIVE_UNLOCK3, weapon.n_PASSIVE_MATERIAL3),
        4 => (weapon.n_PASSIVE_4, weapon.n_PASSIVE_UNLOCK4, weapon.n_PASSIVE_MATERIAL4),
        5 => (weapon.n_PASSIVE_5, weapon.n_PASSIVE_UNLOCK5, weapon.n_PASSIVE_MATERIAL5),
        6 => (weapon.n_PASSIVE_6, weapon.n_PASSIVE_UNLOCK6, weapon.n_PASSIVE_MATERIAL6),
        _ => default,
    };

    /// <summary>A weapon's level, which never passes its owner's.</summary>
    public static EXP_TABLE Level(Dictionary<int, EXP_TABLE> levels, int exp, int ownerExp) =>
        Levels.Allowed(levels, ownerExp, Levels.OfWeapon(levels, exp) ?? levels.Values.LastOrDefault() ?? new());

    /// <summary>The steps of practice from a level on, in order; the first leads out of that level.</summary>
    public static IEnumerable<UPGRADE_TABLE> Steps(IEnumerable<UPGRADE_TABLE> rows, WEAPON_TABLE weapon, int from) =>
        rows.Where(row => row.n_GROUP == weapon.n_UPGRADE && row.n_LV >= from).OrderBy(row => row.n_LV);

    /// <summary>What taking parts of a weapon's growth out gives back, and how many of these parts there are to pay for.</summary>
    public static (Dictionary<int, int> Items, int Parts) TakeOut(Part parts, WEAPON_TABLE row, NetWeaponInfo weapon, IEnumerable<NetWeaponExpertInfo> practice,
        IEnumerable<NetWeaponSkillInfo> skills, Dictionary<int, UPGRADE_TABLE> steps, Dictionary<int, EXP_TABLE> levels, Func<string, int> constant, int expOfItem)
    {
        Dictionary<int, int> items = [];
        int paid = 0;
        if (parts.HasFlag(Part.Experience) && weapon.Exp > 0 && expOfItem > 0) Add((constant("ITEMID_WEAPON_TAKEOUT"), (weapon.Exp + expOfItem - 1) / expOfItem));
        if (parts.HasFlag(Part.Practice))
        {
            UPGRADE_TABLE[] taken = [.. practice.SelectMany(p => steps.Values.Where(s => s.n_GROUP == row.n_UPGRADE && s.n_LV < p.ExpertLevel))];
            Add((constant("ITEMID_MONEY"), taken.Sum(s => s.n_MONEY)), (constant("ITEMID_SHARE_PROF"), taken.Sum(s => s.n_PROF)));
        }
        if (parts.HasFlag(Part.Skills))
        {
            int points = 0, coppers = 0;
            foreach (NetWeaponSkillInfo skill in skills)
                if (SkillLevels.Price(levels, 1, skill.Level, out int p, out int c)) (points, coppers) = (points + p, coppers + c);
            Add((constant("ITEMID_MONEY"), coppers), (constant("ITEMID_SKILL_POINT"), points));
        }
        return (items, paid);

        void Add(params (int Item, int Amount)[] back)
        {
            if (back.All(b => b.Amount <= 0)) return;
            paid++;
            foreach ((int item, int amount) in back.Where(b => b.Amount > 0)) items[item] = items.GetValueOrDefault(item) + amount;
        }
    }
}
