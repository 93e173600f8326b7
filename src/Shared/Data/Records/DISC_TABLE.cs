namespace Varno.Shared;

/// <summary>One row is a chip.</summary>
public partial class DISC_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    public string s_NAME { get; set; } = "";
    /// <summary>Icon asset in the chip icon bundle.</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>Model name of the chip's preview figure.</summary>
    public string s_MODEL { get; set; } = "";
    /// <summary>Rarity (ItemRarity).</summary>
    public int n_RARITY { get; set; }
    /// <summary>The weapons that can carry the chip, as a sum of WeaponType.</summary>
    public int n_WEAPON_TYPE { get; set; }
    /// <summary>Where the model stands in its preview: up to seven numbers for place, turn and size.</summary>
    public string s_PIVOT { get; set; } = "";
    /// <summary>Factor of the chip's HP, attack and defence, applied to those of its level in EXP_TABLE.</summary>
    public float f_PARAM { get; set; }
    /// <summary>Item id of the shard that unlocks the chip.</summary>
    public int n_UNLOCK_ID { get; set; }
    /// <summary>Number of shards needed.</summary>
    public int n_UNLOCK_COUNT { get; set; }
    /// <summary>MATERIAL_TABLE id of the price of analysis step 1.</summary>
    public int n_ANALYSE_1 { get; set; }
    /// <summary>Cost of analysis step 2.</summary>
    public int n_ANALYSE_2 { get; set; }
    /// <summary>Cost of analysis step 3.</summary>
    public int n_ANALYSE_3 { get; set; }
    /// <summary>Cost of analysis step 4.</summary>
    public int n_ANALYSE_4 { get; set; }
    /// <summary>Cost of analysis step 5.</summary>
    public int n_ANALYSE_5 { get; set; }
    /// <summary>0 = chip left out of chip lists.</summary>
    public int n_ENABLE_FLAG { get; set; }
    /// <summary>SKILL_TABLE id of the chip's skill at star 0.</summary>
    public int n_SKILL_0 { get; set; }
    /// <summary>The chip's skill at stars 1 to 6 (n_SKILL_1, n_SKILL_2, n_SKILL_3, n_SKILL_4, n_SKILL_5, n_SKILL_6).</summary>
    public int n_SKILL_1 { get; set; }
    public int n_SKILL_2 { get; set; }
    public int n_SKILL_3 { get; set; }
    public int n_SKILL_4 { get; set; }
    public int n_SKILL_5 { get; set; }
    public int n_SKILL_6 { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
    /// <summary>Name key in DISCTEXT_TABLE.</summary>
    public string w_NAME { get; set; } = "";
    public string w_TIP { get; set; } = "";
}
