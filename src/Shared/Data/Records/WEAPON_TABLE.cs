namespace Varno.Shared;

/// <summary>One row is a weapon.</summary>
public partial class WEAPON_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Weapon kind, one bit of WeaponType.</summary>
    public int n_TYPE { get; set; }
    public int n_SUB_TYPE { get; set; }
    /// <summary>Designer's name of the row.</summary>
    public string s_NAME { get; set; } = "";
    /// <summary>Rarity (ItemRarity).</summary>
    public int n_RARITY { get; set; }
    public int n_STAR { get; set; }
    /// <summary>Model name.</summary>
    public string s_MODEL { get; set; } = "";
    /// <summary>Icon asset in the weapon icon bundle.</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>The n_GROUP of the weapon's steps of practice in UPGRADE_TABLE.</summary>
    public int n_UPGRADE { get; set; }
    /// <summary>Movement-speed rating shown as a bar, as a fraction of the constant WEAPON_MOVE_MAX.</summary>
    public int n_SPEED { get; set; }
    /// <summary>Item id (ITEM_TABLE) of the shard that unlocks the weapon.</summary>
    public int n_UNLOCK_ID { get; set; }
    /// <summary>Number of those shards needed to unlock it.</summary>
    public int n_UNLOCK_COUNT { get; set; }
    /// <summary>Factor of the weapon's HP and attack, applied to those of its level in EXP_TABLE.</summary>
    public float f_PARAM { get; set; }
    /// <summary>0 = left out of lists, and drawn as weapon 1.</summary>
    public int n_ENABLE_FLAG { get; set; }
    /// <summary>Id of a further WEAPON_TABLE row whose model is loaded together with this one.</summary>
    public int n_SUB_LINK { get; set; }
    /// <summary>Where it stands in its preview, as "x,y,z", and with a fourth number how far off the turntable is; "null" for the middle.</summary>
    public string s_WEAPON_PIVOT { get; set; } = "";
    /// <summary>SKILL_TABLE id of the weapon's shot (bullet, magazine, reload).</summary>
    public int n_SKILL { get; set; }
    /// <summary>SKILL_TABLE id of passive skill 1.</summary>
    public int n_PASSIVE_1 { get; set; }
    /// <summary>Weapon star at which passive skill 1 becomes available.</summary>
    public int n_PASSIVE_UNLOCK1 { get; set; }
    /// <summary>MATERIAL_TABLE id of the price.</summary>
    public int n_PASSIVE_MATERIAL1 { get; set; }
    /// <summary>Slots 2 to 6 with the same three meanings, in the order skill, unlock star, material.</summary>
    public int n_PASSIVE_2 { get; set; }
    public int n_PASSIVE_UNLOCK2 { get; set; }
    public int n_PASSIVE_MATERIAL2 { get; set; }
    public int n_PASSIVE_3 { get; set; }
    public int n_PASSIVE_UNLOCK3 { get; set; }
    public int n_PASSIVE_MATERIAL3 { get; set; }
    public int n_PASSIVE_4 { get; set; }
    public int n_PASSIVE_UNLOCK4 { get; set; }
    public int n_PASSIVE_MATERIAL4 { get; set; }
    public int n_PASSIVE_5 { get; set; }
    public int n_PASSIVE_UNLOCK5 { get; set; }
    public int n_PASSIVE_MATERIAL5 { get; set; }
    public int n_PASSIVE_6 { get; set; }
    public int n_PASSIVE_UNLOCK6 { get; set; }
    public int n_PASSIVE_MATERIAL6 { get; set; }
    /// <summary>The pool that its last skill is drawn from, RANDOMSKILL_TABLE.n_GROUP; 0 = it has none.</summary>
    public int n_LIRK { get; set; }
    /// <summary>Weapon star at which the random-skill slot becomes available.</summary>
    public int n_LIRK_UNLOCK { get; set; }
    /// <summary>MATERIAL_TABLE id of the price.</summary>
    public int n_LIRK_MATERIAL { get; set; }
    /// <summary>The weapon's battle value in the hex-map record mode (used when that mode sorts or rates weapons by battle).</summary>
    public int n_RECORD_BATTLE { get; set; }
    /// <summary>The weapon's exploration value in the hex-map record mode.</summary>
    public int n_RECORD_EXPLORE { get; set; }
    /// <summary>The weapon's action value in the hex-map record mode.</summary>
    public int n_RECORD_ACTION { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
    /// <summary>Name key in WEAPONTEXT_TABLE.</summary>
    public string w_NAME { get; set; } = "";
    /// <summary>Description key in WEAPONTEXT_TABLE (item information window).</summary>
    public string w_TIP { get; set; } = "";
}
