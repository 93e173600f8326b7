namespace Varno.Shared;

/// <summary>One row is a level of weapon expertise.</summary>
public partial class UPGRADE_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Expertise group (n_UPGRADE of WEAPON_TABLE).</summary>
    public int n_GROUP { get; set; }
    /// <summary>Expertise level that this row describes.</summary>
    public int n_LV { get; set; }
    /// <summary>Weapon level required to reach this level (shown with the text key "PRACTICE_WANTS_LEVEL" while not met).</summary>
    public int n_WEAPON_LV { get; set; }
    /// <summary>Proficiency points the step to this level costs (the weapon's proficiency pool).</summary>
    public int n_PROF { get; set; }
    /// <summary>Money the step costs.</summary>
    public int n_MONEY { get; set; }
    /// <summary>Attack bonus at this level for the Attack line.</summary>
    public int n_ATK { get; set; }
    /// <summary>HP bonus at this level for the HealthPoint line.</summary>
    public int n_HP { get; set; }
    /// <summary>Critical bonus at this level for the Critical line.</summary>
    public int n_ZOR { get; set; }
    /// <summary>Hit-rate bonus at this level for the Hitrate line.</summary>
    public int n_HIT { get; set; }
    /// <summary>Luck bonus at this level for the Luck line.</summary>
    public int n_LUK { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
