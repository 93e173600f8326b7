namespace Varno.Shared;

/// <summary>One row is a special rule of a stage.</summary>
public partial class STAGE_RULE_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>0 = the player is asked with s_TIP and goes at once, as the hero and with the weapons of the rule. -1 = he goes as he is, and only values, Moonstrikes and passive skills follow it.</summary>
    public int n_UI { get; set; }
    /// <summary>CHARACTER_TABLE id of the character the player must use (with the player's skin of that character when the player owns it, else the default look).</summary>
    public int n_CHARACTER { get; set; }
    /// <summary>WEAPON_TABLE id of the fixed main weapon.</summary>
    public int n_MAIN_WEAPON { get; set; }
    /// <summary>WEAPON_TABLE id of the fixed sub weapon.</summary>
    public int n_SUB_WEAPON { get; set; }
    /// <summary>DISC_TABLE id of the chip on the main weapon.</summary>
    public int n_MAIN_DISC { get; set; }
    /// <summary>DISC_TABLE id of the chip on the sub weapon.</summary>
    public int n_SUB_DISC { get; set; }
    /// <summary>0 = the main weapon's final strike is disabled under this rule.</summary>
    public int n_MAIN_FS { get; set; }
    /// <summary>0 = the sub weapon's final strike is disabled.</summary>
    public int n_SUB_FS { get; set; }
    /// <summary>Hit points used instead of the player's own; -1 = his own.</summary>
    public int n_HP { get; set; }
    /// <summary>Attack in the stage, with the same meaning as n_HP.</summary>
    public int n_ATK { get; set; }
    /// <summary>Defence, as n_HP.</summary>
    public int n_DEF { get; set; }
    /// <summary>Critical chance, as n_HP.</summary>
    public int n_ZOR { get; set; }
    /// <summary>Critical resistance, as n_HP.</summary>
    public int n_ZOR_RESIST { get; set; }
    /// <summary>Critical damage, as n_HP.</summary>
    public int n_CRIDMG { get; set; }
    /// <summary>Critical-damage resistance, as n_HP.</summary>
    public int n_CRIDMG_RESIST { get; set; }
    /// <summary>Dodge, as n_HP.</summary>
    public int n_DODGE { get; set; }
    /// <summary>Hit, as n_HP.</summary>
    public int n_HIT { get; set; }
    /// <summary>Parry (block) chance, as n_HP.</summary>
    public int n_PARRY { get; set; }
    /// <summary>Parry resistance, as n_HP.</summary>
    public int n_PARRY_RESIST { get; set; }
    /// <summary>Parry damage reduction, as n_HP.</summary>
    public int n_PARRY_DEF { get; set; }
    /// <summary>Skill level used instead of the player's own, as n_HP.</summary>
    public int n_SKILL_LV { get; set; }
    /// <summary>SKILL_TABLE id of a passive skill given to every player in the stage (and shown as a stage skill on tower floors).</summary>
    public int n_PASSIVE_SKILL1 { get; set; }
    /// <summary>Second stage passive skill.</summary>
    public int n_PASSIVE_SKILL2 { get; set; }
    /// <summary>Third stage passive skill.</summary>
    public int n_PASSIVE_SKILL3 { get; set; }
    /// <summary>Localisation key of the rule message shown in a message dialog before the battle.</summary>
    public string s_TIP { get; set; } = "";
}
