namespace Varno.Shared;

/// <summary>One row is an item.</summary>
public partial class ITEM_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Item kind, ItemType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>A closer kind within n_TYPE; for shards a ShardType.</summary>
    public int n_TYPE_X { get; set; }
    /// <summary>Designer's name.</summary>
    public string s_NAME { get; set; } = "";
    /// <summary>Icon asset in the item icon bundle.</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>Rarity (ItemRarity).</summary>
    public int n_RARE { get; set; }
    /// <summary>First value; n_TYPE decides what it means. For materials it is the experience that one gives.</summary>
    public float f_VALUE_X { get; set; }
    /// <summary>Second value; n_TYPE decides what it means.</summary>
    public float f_VALUE_Y { get; set; }
    /// <summary>Item id received when this item is sold or converted to DNA; -1 = the item cannot be sold (no sell button).</summary>
    public int n_SELL_ID { get; set; }
    /// <summary>Amount of n_SELL_ID received per item sold.</summary>
    public int n_SELL_COUNT { get; set; }
    /// <summary>Amount of n_SELL_ID received per item converted in the DNA conversion screen.</summary>
    public int n_DNA_CONVERT { get; set; }
    /// <summary>Holding limit of the item.</summary>
    public int n_MAX { get; set; }
    public int n_FAKEITEM { get; set; }
    /// <summary>HOWTOGET_TABLE ids of the ways to it, with commas between them; "null" for none.</summary>
    public string s_HOWTOGET { get; set; } = "";
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
    /// <summary>Name key in ITEMTEXT_TABLE.</summary>
    public string w_NAME { get; set; } = "";
    /// <summary>Description key in ITEMTEXT_TABLE.</summary>
    public string w_TIP { get; set; } = "";
}
