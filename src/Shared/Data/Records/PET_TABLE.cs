namespace Varno.Shared;

/// <summary>One row is a pet.</summary>
public partial class PET_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    public string s_NAME { get; set; } = "";
    public string s_ICON { get; set; } = "";
    /// <summary>Model and pool name of the pet object.</summary>
    public string s_MODEL { get; set; } = "";
    public int n_RARITY { get; set; }
    public string s_PIVOT { get; set; } = "";
    public int n_MODE { get; set; }
    /// <summary>2 = a mine that can be shot.</summary>
    public int n_TYPE { get; set; }
    /// <summary>The health that it has then.</summary>
    public float f_PARAM_HP { get; set; }
    public float f_PARAM_ATK { get; set; }
    public float f_PARAM_DEF { get; set; }
    public int n_UNLOCK_ID { get; set; }
    public int n_UNLOCK_COUNT { get; set; }
    public int n_ENABLE_FLAG { get; set; }
    public int n_FUSION_HP { get; set; }
    public int n_FUSION_ATK { get; set; }
    public int n_FUSION_DEF { get; set; }
    public int n_FUSION_MATERIAL { get; set; }
    /// <summary>SKILL_TABLE id of the pet's main skill, handed to the pet when it is called.</summary>
    public int n_SKILL_0 { get; set; }
    /// <summary>Further weapons of the pet (n_SKILL_1, n_SKILL_2, n_SKILL_3, n_SKILL_4, n_SKILL_5).</summary>
    public int n_SKILL_1 { get; set; }
    public int n_SKILL_2 { get; set; }
    public int n_SKILL_3 { get; set; }
    public int n_SKILL_4 { get; set; }
    public int n_SKILL_5 { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
    public string w_NAME { get; set; } = "";
    public string w_TIP { get; set; } = "";
}
