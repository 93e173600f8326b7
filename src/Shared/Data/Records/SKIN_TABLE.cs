namespace Varno.Shared;

/// <summary>One row is a skin of a hero.</summary>
public partial class SKIN_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    public int n_TYPE { get; set; }
    /// <summary>0 = other model and other motions; others keep the hero's own motions.</summary>
    public int n_SUBTYPE { get; set; }
    /// <summary>CHARACTER_TABLE id of the character that the skin belongs to.</summary>
    public int n_MAINID { get; set; }
    public string s_NAME { get; set; } = "";
    /// <summary>Icon name, used in place of the character's icon name while the skin is worn.</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>Model name that replaces the character's model.</summary>
    public string s_MODEL { get; set; } = "";
    /// <summary>For clothes that keep the hero's motions: the model that is shown at home.</summary>
    public string s_MOTION { get; set; } = "";
    /// <summary>For clothes with motions of their own: the set's name.</summary>
    public string s_ANIMATOR { get; set; } = "";
    public string s_CHARA_PIVOT { get; set; } = "";
    public int n_RARITY { get; set; }
    /// <summary>ITEM_TABLE id of the item that unlocks the skin.</summary>
    public int n_UNLOCK_ID { get; set; }
    /// <summary>Amount of that item needed.</summary>
    public int n_UNLOCK_COUNT { get; set; }
    /// <summary>HP added to the player's status for owning the skin.</summary>
    public int n_HP { get; set; }
    /// <summary>Attack added.</summary>
    public int n_ATK { get; set; }
    /// <summary>Defence added.</summary>
    public int n_DEF { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
    /// <summary>Key of the skin's name in SKINTEXT_TABLE.</summary>
    public string w_NAME { get; set; } = "";
}
