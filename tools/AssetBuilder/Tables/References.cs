using System.Text.RegularExpressions;

namespace Varno.AssetBuilder;

/// <summary>The columns that name rows of other tables; 0 and -1 name none.</summary>
internal static class References
{
    private static readonly (string Table, Regex Columns)[] All =
    [
        ("SKILL_TABLE", new(@"^(CHARACTER|WEAPON|MOB|DISC|FS|PET|VEHICLE|CARD|RANDOMSKILL|STAGE_RULE|SKILL|ORE)_TABLE\.n_"
            + @"((ORE_)?SKILL(_?\d+)?(_EX\d|_RANK\d)?|PASSIVE_(SKILL)?\d|INITIAL_SKILL\d|COMBO_SKILL|LINK_SKILL|MOTION_DEF)$|^SUIT_TABLE\.n_EFFECT_\d$")),
        ("ITEM_TABLE", new(@"\.n_(UNLOCK_ID|COIN_ID|ITEMID(_\d)?|MATERIAL_\d|SELL_ID|DROP_ITEM|REWRD_\d|GET_VALUE1)$")),
        ("MATERIAL_TABLE", new(@"^(CHARACTER|WEAPON)_TABLE\.n_.*_MATERIAL\d?$|^(STAR|RESEARCH)_TABLE\.n_MATERIAL$|\.n_(COST_ID|ANALYSE_\d)$")),
        ("CHARACTER_TABLE", new(@"\.n_(CHARACTER|CHARACTER_ID|AVATAR)$|^SKIN_TABLE\.n_MAINID$")),
        ("WEAPON_TABLE", new(@"\.n_(INIT_WEAPON\d|MAIN_WEAPON|SUB_WEAPON|SUB_LINK)$")),
        ("CONDITION_TABLE", new(@"^SKILL_TABLE\.n_CONDITION_ID$|\.n_GET_CONDITION$|^CONDITION_TABLE\.n_REMOVE$")),
        ("TRACKING_TABLE", new(@"^SKILL_TABLE\.n_TRACKING$")),
        ("HOWTOGET_TABLE", new(@"^(MISSION|GUIDE|BANNER)_TABLE\.n_UILINK$|^EVENT_TABLE\.n_(SHOP|MISSION)$")),
        ("STAGE_RULE_TABLE", new(@"^STAGE_TABLE\.n_STAGE_RULE$")),
        ("EQUIP_TABLE", new(@"^SUIT_TABLE\.n_EQUIP_\d$")),
        ("SCENARIO_TABLE", new(@"^TUTORIAL_TABLE\.n_SCENARIO$")),
    ];

    /// <summary>The table whose rows a column names; null when it holds a plain number.</summary>
    public static string? Find(string table, string column) => All.FirstOrDefault(r => r.Columns.IsMatch($"{table}.{column}")).Table;
}
