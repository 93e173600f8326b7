namespace Varno.Shared;

/// <summary>Tower, record mode, total war and minigame.</summary>
public static partial class VarnoConst
{
    /// <summary>Upper bounds of the first three fatigue tiers of the tower mode.</summary>
    public static int FATIGUE_RANGE_1 { get; set; }
    /// <summary>Upper bounds of the first three fatigue tiers of the tower mode.</summary>
    public static int FATIGUE_RANGE_2 { get; set; }
    /// <summary>Upper bounds of the first three fatigue tiers of the tower mode.</summary>
    public static int FATIGUE_RANGE_3 { get; set; }
    /// <summary>Ability correction, in percent, of fatigue tiers 0, 1 and 2 (tier 3 uses 100).</summary>
    public static int FATIGUE_POWER_1 { get; set; }
    /// <summary>Ability correction, in percent, of fatigue tiers 0, 1 and 2 (tier 3 uses 100).</summary>
    public static int FATIGUE_POWER_2 { get; set; }
    /// <summary>Ability correction, in percent, of fatigue tiers 0, 1 and 2 (tier 3 uses 100).</summary>
    public static int FATIGUE_POWER_3 { get; set; }
    /// <summary>Size of a full record-mode team, for characters and weapons alike.</summary>
    public static int RECORD_CHARACTER_MAX { get; set; }
    /// <summary>Full-scale values of the battle, explore and action record bars of characters and weapons (fill = record value / constant, clamped to 0 .. 1 in the record team screen).</summary>
    public static int RECORD_BATTLE_MAX { get; set; }
    /// <summary>Full-scale values of the battle, explore and action record bars of characters and weapons (fill = record value / constant, clamped to 0 .. 1 in the record team screen).</summary>
    public static int RECORD_EXPLORE_MAX { get; set; }
    /// <summary>Full-scale values of the battle, explore and action record bars of characters and weapons (fill = record value / constant, clamped to 0 .. 1 in the record team screen).</summary>
    public static int RECORD_ACTION_MAX { get; set; }
    /// <summary>Percent weight of a character's battle, explore or action record value at star 1 to 5.</summary>
    public static int CHARACTER_RECORD_BATTLE_1 { get; set; }
    /// <summary>Percent weight of a character's battle, explore or action record value at star 1 to 5.</summary>
    public static int CHARACTER_RECORD_BATTLE_2 { get; set; }
    /// <summary>Percent weight of a character's battle, explore or action record value at star 1 to 5.</summary>
    public static int CHARACTER_RECORD_BATTLE_3 { get; set; }
    /// <summary>Percent weight of a character's battle, explore or action record value at star 1 to 5.</summary>
    public static int CHARACTER_RECORD_BATTLE_4 { get; set; }
    /// <summary>Percent weight of a character's battle, explore or action record value at star 1 to 5.</summary>
    public static int CHARACTER_RECORD_BATTLE_5 { get; set; }
    /// <summary>Percent weight of a character's battle, explore or action record value at star 1 to 5.</summary>
    public static int CHARACTER_RECORD_EXPLORE_1 { get; set; }
    /// <summary>Percent weight of a character's battle, explore or action record value at star 1 to 5.</summary>
    public static int CHARACTER_RECORD_EXPLORE_2 { get; set; }
    /// <summary>Percent weight of a character's battle, explore or action record value at star 1 to 5.</summary>
    public static int CHARACTER_RECORD_EXPLORE_3 { get; set; }
    /// <summary>Percent weight of a character's battle, explore or action record value at star 1 to 5.</summary>
    public static int CHARACTER_RECORD_EXPLORE_4 { get; set; }
    /// <summary>Percent weight of a character's battle, explore or action record value at star 1 to 5.</summary>
    public static int CHARACTER_RECORD_EXPLORE_5 { get; set; }
    /// <summary>Percent weight of a character's battle, explore or action record value at star 1 to 5.</summary>
    public static int CHARACTER_RECORD_ACTION_1 { get; set; }
    /// <summary>Percent weight of a character's battle, explore or action record value at star 1 to 5.</summary>
    public static int CHARACTER_RECORD_ACTION_2 { get; set; }
    /// <summary>Percent weight of a character's battle, explore or action record value at star 1 to 5.</summary>
    public static int CHARACTER_RECORD_ACTION_3 { get; set; }
    /// <summary>Percent weight of a character's battle, explore or action record value at star 1 to 5.</summary>
    public static int CHARACTER_RECORD_ACTION_4 { get; set; }
    /// <summary>Percent weight of a character's battle, explore or action record value at star 1 to 5.</summary>
    public static int CHARACTER_RECORD_ACTION_5 { get; set; }
    /// <summary>The same weights for weapons (the same columns of WEAPON_TABLE).</summary>
    public static int WEAPON_RECORD_BATTLE_1 { get; set; }
    /// <summary>The same weights for weapons (the same columns of WEAPON_TABLE).</summary>
    public static int WEAPON_RECORD_BATTLE_2 { get; set; }
    /// <summary>The same weights for weapons (the same columns of WEAPON_TABLE).</summary>
    public static int WEAPON_RECORD_BATTLE_3 { get; set; }
    /// <summary>The same weights for weapons (the same columns of WEAPON_TABLE).</summary>
    public static int WEAPON_RECORD_BATTLE_4 { get; set; }
    /// <summary>The same weights for weapons (the same columns of WEAPON_TABLE).</summary>
    public static int WEAPON_RECORD_BATTLE_5 { get; set; }
    /// <summary>The same weights for weapons (the same columns of WEAPON_TABLE).</summary>
    public static int WEAPON_RECORD_EXPLORE_1 { get; set; }
    /// <summary>The same weights for weapons (the same columns of WEAPON_TABLE).</summary>
    public static int WEAPON_RECORD_EXPLORE_2 { get; set; }
    /// <summary>The same weights for weapons (the same columns of WEAPON_TABLE).</summary>
    public static int WEAPON_RECORD_EXPLORE_3 { get; set; }
    /// <summary>The same weights for weapons (the same columns of WEAPON_TABLE).</summary>
    public static int WEAPON_RECORD_EXPLORE_4 { get; set; }
    /// <summary>The same weights for weapons (the same columns of WEAPON_TABLE).</summary>
    public static int WEAPON_RECORD_EXPLORE_5 { get; set; }
    /// <summary>The same weights for weapons (the same columns of WEAPON_TABLE).</summary>
    public static int WEAPON_RECORD_ACTION_1 { get; set; }
    /// <summary>The same weights for weapons (the same columns of WEAPON_TABLE).</summary>
    public static int WEAPON_RECORD_ACTION_2 { get; set; }
    /// <summary>The same weights for weapons (the same columns of WEAPON_TABLE).</summary>
    public static int WEAPON_RECORD_ACTION_3 { get; set; }
    /// <summary>The same weights for weapons (the same columns of WEAPON_TABLE).</summary>
    public static int WEAPON_RECORD_ACTION_4 { get; set; }
    /// <summary>The same weights for weapons (the same columns of WEAPON_TABLE).</summary>
    public static int WEAPON_RECORD_ACTION_5 { get; set; }
    public static int RECORD_DATUM_VALUE { get; set; }
    public static int RECORD_PROPORTION_VALUE { get; set; }
    public static int RECORD_CORRECTION_VALUE { get; set; }
    public static int RECORD_WEAPON_MAX { get; set; }
    public static int RECORD_RECOVER_MOVE { get; set; }
    /// <summary>Most battle records listed per stage on each page of the total-war record screen.</summary>
    public static int TOTALWAR_LIST_MAX { get; set; }
    public static int TOTALWAR_STAGE_1_TIMEBONUS { get; set; }
    public static int TOTALWAR_STAGE_2_TIMEBONUS { get; set; }
    public static int TOTALWAR_STAGE_3_TIMEBONUS { get; set; }
    public static int TOTALWAR_SCORE_MAX { get; set; }
    /// <summary>The four item ids used by the laboratory minigame.</summary>
    public static int LABOEVENT_ITEM_1 { get; set; }
    /// <summary>The four item ids used by the laboratory minigame.</summary>
    public static int LABOEVENT_ITEM_2 { get; set; }
    /// <summary>The four item ids used by the laboratory minigame.</summary>
    public static int LABOEVENT_ITEM_3 { get; set; }
    /// <summary>The four item ids used by the laboratory minigame.</summary>
    public static int LABOEVENT_ITEM_4 { get; set; }
    /// <summary>Most of one item the minigame takes in.</summary>
    public static int LABOEVENT_ITEM_MAX { get; set; }
}
