namespace Varno.Shared;

/// <summary>One row is a level of a Moonstrike.</summary>
public partial class FS_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Final-strike id.</summary>
    public int n_FS_ID { get; set; }
    /// <summary>Level of this row.</summary>
    public int n_LV { get; set; }
    public string s_NAME { get; set; } = "";
    public string s_ICON { get; set; } = "";
    /// <summary>Rarity shown on the final-strike screen and icon.</summary>
    public int n_RARITY { get; set; }
    /// <summary>Tier (row) of the final-strike screen's layout in which the final strike stands.</summary>
    public int n_DEPTH { get; set; }
    public int n_LOCATION { get; set; }
    /// <summary>Attack at this level, multiplied by 1 plus f_ATK of the final strike's current STAR_TABLE row.</summary>
    public int n_ATK { get; set; }
    /// <summary>HP at this level.</summary>
    public int n_HP { get; set; }
    /// <summary>Defence at this level.</summary>
    public int n_DEF { get; set; }
    /// <summary>Number of final-strike power-up items (VarnoConst.ITEMID_FS_POWERUP) needed to raise the level from this one.</summary>
    public int n_MATERIAL { get; set; }
    /// <summary>Money needed to raise the level from this one.</summary>
    public int n_MONEY { get; set; }
    /// <summary>Sum of the levels of all the player's final strikes needed to unlock this one.</summary>
    public int n_UNLOCK_LV { get; set; }
    /// <summary>ITEM_TABLE id of the item needed to unlock it.</summary>
    public int n_UNLOCK_ID { get; set; }
    /// <summary>Amount of that item needed.</summary>
    public int n_UNLOCK_COUNT { get; set; }
    /// <summary>Skill id of the final strike at star 0 (this level).</summary>
    public int n_SKILL_0 { get; set; }
    /// <summary>Skill id at star 1.</summary>
    public int n_SKILL_1 { get; set; }
    /// <summary>Skill id at star 2.</summary>
    public int n_SKILL_2 { get; set; }
    /// <summary>Skill id at star 3.</summary>
    public int n_SKILL_3 { get; set; }
    /// <summary>Skill id at star 4.</summary>
    public int n_SKILL_4 { get; set; }
    /// <summary>Skill id at star 5.</summary>
    public int n_SKILL_5 { get; set; }
    /// <summary>Skill id at star 6.</summary>
    public int n_SKILL_6 { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
