namespace Varno.Shared;

/// <summary>Shop, gacha and missions.</summary>
public static partial class VarnoConst
{
    /// <summary>Purchase amount ceiling of a shop item that has no purchase limit of its own.</summary>
    public static int SHOP_MAX_BUY { get; set; }
    /// <summary>Item id into which a character reward is converted when the answer does not list that character as newly obtained (a duplicate).</summary>
    public static int GACHA_CHARA_CHANGE_ITEM { get; set; }
    /// <summary>Count of that item for a duplicate character of rarity 3 (B), 4 (A) and 5 (S).</summary>
    public static int GACHA_CHARA_CHANGE_ITEM_B { get; set; }
    /// <summary>Count of that item for a duplicate character of rarity 3 (B), 4 (A) and 5 (S).</summary>
    public static int GACHA_CHARA_CHANGE_ITEM_A { get; set; }
    /// <summary>Count of that item for a duplicate character of rarity 3 (B), 4 (A) and 5 (S).</summary>
    public static int GACHA_CHARA_CHANGE_ITEM_S { get; set; }
    /// <summary>The same for a weapon reward.</summary>
    public static int GACHA_WEAPON_CHANGE_ITEM { get; set; }
    /// <summary>Count of that item for a duplicate weapon of rarity 3 (B), 4 (A) and 5 (S).</summary>
    public static int GACHA_WEAPON_CHANGE_ITEM_B { get; set; }
    /// <summary>Count of that item for a duplicate weapon of rarity 3 (B), 4 (A) and 5 (S).</summary>
    public static int GACHA_WEAPON_CHANGE_ITEM_A { get; set; }
    /// <summary>Count of that item for a duplicate weapon of rarity 3 (B), 4 (A) and 5 (S).</summary>
    public static int GACHA_WEAPON_CHANGE_ITEM_S { get; set; }
    /// <summary>Percent thresholds of a mission's progress ratio (progress / target) for the progress stage shown on a mission button.</summary>
    public static int ACHIEVEMENT_STEP1 { get; set; }
    /// <summary>Percent thresholds of a mission's progress ratio (progress / target) for the progress stage shown on a mission button.</summary>
    public static int ACHIEVEMENT_STEP2 { get; set; }
}
