namespace Varno.Shared;

/// <summary>One row is a piece of gear.</summary>
public partial class EQUIP_TABLE : TemTableBase
{
    /// <summary>Equipment id (the owned piece's equipment item id).</summary>
    public int n_ID { get; set; }
    /// <summary>Body part, EquipPartType.</summary>
    public int n_PARTS { get; set; }
    public string s_NAME { get; set; } = "";
    /// <summary>Icon asset in the equipment icon bundle.</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>Rarity (ItemRarity).</summary>
    public int n_RARE { get; set; }
    /// <summary>Level of the piece, by which lists group it.</summary>
    public int n_LV { get; set; }
    /// <summary>Lowest defence value a piece can roll.</summary>
    public int n_DEF_MIN { get; set; }
    /// <summary>Highest defence value a piece can roll.</summary>
    public int n_DEF_MAX { get; set; }
    /// <summary>Lowest HP value.</summary>
    public int n_HP_MIN { get; set; }
    /// <summary>Highest HP value.</summary>
    public int n_HP_MAX { get; set; }
    /// <summary>Lowest luck value.</summary>
    public int n_LUK_MIN { get; set; }
    /// <summary>Highest luck value.</summary>
    public int n_LUK_MAX { get; set; }
    /// <summary>Number of compose material items returned when the piece is dismantled.</summary>
    public int n_DESTROY_MATERIAL { get; set; }
    /// <summary>Money returned when the piece is dismantled.</summary>
    public int n_DESTROY_MONEY { get; set; }
    /// <summary>Item id of the compose material from which this piece is made.</summary>
    public int n_UNLOCK_ID { get; set; }
    /// <summary>Number of compose material items needed.</summary>
    public int n_UNLOCK_COUNT { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
    /// <summary>Name key in EQUIPTEXT_TABLE.</summary>
    public string w_NAME { get; set; } = "";
    public string w_TIP { get; set; } = "";
}
