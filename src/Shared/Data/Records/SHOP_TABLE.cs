namespace Varno.Shared;

/// <summary>One row is something for sale.</summary>
public partial class SHOP_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Number of the shop's tab.</summary>
    public int n_MAIN_TYPE { get; set; }
    /// <summary>Sub-tab within the tab.</summary>
    public int n_SUB_TYPE { get; set; }
    /// <summary>Text key of the tab or sheet title.</summary>
    public string w_SHEET_NAME { get; set; } = "";
    /// <summary>Display order (ascending).</summary>
    public int n_SORT { get; set; }
    /// <summary>Mark in the corner of the product: 0 none, 1 and 2 a word, 3 that several can be bought at once.</summary>
    public int n_TAG { get; set; }
    /// <summary>Product image name.</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>The stores that sell it, as a sum of bits; 0 = all.</summary>
    public int n_PLATFORM { get; set; }
    /// <summary>Store product identifier of a real-money product.</summary>
    public string s_PRODUCT_ID { get; set; } = "";
    /// <summary>What is sold, a RewardType: 1 an item, 6 a service.</summary>
    public int n_PRODUCT_TYPE { get; set; }
    /// <summary>1 = the product is a gift pack opened on purchase.</summary>
    public int n_AUTO_OPEN { get; set; }
    /// <summary>1 = the product is obtained by watching an advertisement.</summary>
    public int n_AD_OPEN { get; set; }
    /// <summary>Id of the item or service sold.</summary>
    public int n_PRODUCT_ID { get; set; }
    /// <summary>Amount sold.</summary>
    public int n_PRODUCT_MOUNT { get; set; }
    public int n_VIP { get; set; }
    /// <summary>Purchases until n_RESET_RULE counts anew; 0 = any number.</summary>
    public int n_LIMIT { get; set; }
    /// <summary>ResetRule of the purchase count.</summary>
    public int n_RESET_RULE { get; set; }
    /// <summary>Id of a good that must be sold out before this one comes out; 0 = none.</summary>
    public int n_PRE { get; set; }
    /// <summary>Item id of the in-game currency spent.</summary>
    public int n_COIN_ID { get; set; }
    /// <summary>Its price.</summary>
    public int n_COIN_MOUNT { get; set; }
    /// <summary>What it cost before, which is struck out beside the price; 0 = nothing.</summary>
    public int n_DISCOUNT { get; set; }
    public int n_BONUS_COIN { get; set; }
    /// <summary>Start of the sale period.</summary>
    public string s_BEGIN_TIME { get; set; } = "";
    /// <summary>End of the sale period.</summary>
    public string s_END_TIME { get; set; } = "";
    /// <summary>1 = s_BEGIN_TIME_SUB and s_END_TIME_SUB count instead of the two dates before.</summary>
    public int n_SUB_TIME { get; set; }
    /// <summary>Start of the other sale period.</summary>
    public string s_BEGIN_TIME_SUB { get; set; } = "";
    /// <summary>End of the other sale period.</summary>
    public string s_END_TIME_SUB { get; set; } = "";
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
    /// <summary>Regions that sell it, as a sum of bits: only those with 1 count here, and 0 is never sold.</summary>
    public int n_AREA_VERSION { get; set; }
    /// <summary>Text key of the product name.</summary>
    public string w_PRODUCT_NAME { get; set; } = "";
    /// <summary>Text key of the product tip.</summary>
    public string w_PRODUCT_TIP { get; set; } = "";
}
