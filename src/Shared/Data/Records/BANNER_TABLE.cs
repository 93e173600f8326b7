namespace Varno.Shared;

/// <summary>One row is a banner on the home screen.</summary>
public partial class BANNER_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Display order (ascending).</summary>
    public int n_SORT { get; set; }
    /// <summary>Banner image name.</summary>
    public string s_IMG { get; set; } = "";
    /// <summary>Screen link opened on a tap when s_URL is "null" or empty and this value is above 0.</summary>
    public int n_UILINK { get; set; }
    /// <summary>Web address opened on a tap in the external browser.</summary>
    public string s_URL { get; set; } = "";
    /// <summary>1 hides the banner until the next reset once the shop row in n_DISABLETYPE_X was bought, 2 once that kiln opening was used; 0 never hides it.</summary>
    public int n_DISABLETYPE { get; set; }
    /// <summary>The id that n_DISABLETYPE looks at, in SHOP_TABLE or GACHALIST_TABLE.</summary>
    public int n_DISABLETYPE_X { get; set; }
    /// <summary>Start of the display period.</summary>
    public string s_BEGIN_TIME { get; set; } = "";
    /// <summary>End of the display period.</summary>
    public string s_END_TIME { get; set; } = "";
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
