namespace Varno.Shared;

/// <summary>Character, weapon, chip and equipment growth.</summary>
public static partial class VarnoConst
{
    /// <summary>Integer weights of HP, attack and defence in every battle-power figure.</summary>
    public static int BP_HP { get; set; }
    /// <summary>Integer weights of HP, attack and defence in every battle-power figure.</summary>
    public static int BP_ATK { get; set; }
    /// <summary>Integer weights of HP, attack and defence in every battle-power figure.</summary>
    public static int BP_DEF { get; set; }
    /// <summary>Full-scale values of the weapon detail bars.</summary>
    public static int WEAPON_MOVE_MAX { get; set; }
    /// <summary>Full-scale values of the weapon detail bars.</summary>
    public static int WEAPON_FIRESPEED_MAX { get; set; }
    /// <summary>Full-scale values of the weapon detail bars.</summary>
    public static int WEAPON_DISTANCE_MAX { get; set; }
    /// <summary>Full-scale values of the weapon detail bars.</summary>
    public static int WEAPON_CD_MAX { get; set; }
    /// <summary>Percent rate of a chip at analysis level 1 to 5, applied to its status (rate = value × 0.01).</summary>
    public static int DISC_ANALYSE_1 { get; set; }
    /// <summary>Percent rate of a chip at analysis level 1 to 5, applied to its status (rate = value × 0.01).</summary>
    public static int DISC_ANALYSE_2 { get; set; }
    /// <summary>Percent rate of a chip at analysis level 1 to 5, applied to its status (rate = value × 0.01).</summary>
    public static int DISC_ANALYSE_3 { get; set; }
    /// <summary>Percent rate of a chip at analysis level 1 to 5, applied to its status (rate = value × 0.01).</summary>
    public static int DISC_ANALYSE_4 { get; set; }
    /// <summary>Percent rate of a chip at analysis level 1 to 5, applied to its status (rate = value × 0.01).</summary>
    public static int DISC_ANALYSE_5 { get; set; }
    public static int DISC_ANALYSE_MAXLV { get; set; }
    /// <summary>Bit masks of the five weapon-type filter buttons of the weapon and chip lists.</summary>
    public static int WEAPON_FILTER_1 { get; set; }
    /// <summary>Bit masks of the five weapon-type filter buttons of the weapon and chip lists.</summary>
    public static int WEAPON_FILTER_2 { get; set; }
    /// <summary>Bit masks of the five weapon-type filter buttons of the weapon and chip lists.</summary>
    public static int WEAPON_FILTER_3 { get; set; }
    /// <summary>Bit masks of the five weapon-type filter buttons of the weapon and chip lists.</summary>
    public static int WEAPON_FILTER_4 { get; set; }
    /// <summary>Bit masks of the five weapon-type filter buttons of the weapon and chip lists.</summary>
    public static int WEAPON_FILTER_5 { get; set; }
    /// <summary>Percent of extra material when dismantling a piece of equipment whose overall grade of its random statuses is 2 or 3.</summary>
    public static int EQUIP_DESTROY_BONUS_2 { get; set; }
    /// <summary>Percent of extra material when dismantling a piece of equipment whose overall grade of its random statuses is 2 or 3.</summary>
    public static int EQUIP_DESTROY_BONUS_3 { get; set; }
    /// <summary>Equipment storage size.</summary>
    public static int EQUIP_MAX_SLOT { get; set; }
    /// <summary>Most items used in one go.</summary>
    public static int ITEM_USE_LIMIT { get; set; }
    /// <summary>Jewel price per returned part of a take-out.</summary>
    public static int TAKEOUT_COST { get; set; }
}
