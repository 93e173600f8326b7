namespace Varno.Shared;

/// <summary>One row is a way to something: which screen it opens.</summary>
public partial class HOWTOGET_TABLE : TemTableBase
{
    /// <summary>Link id (referenced by s_HOWTOGET of ITEM_TABLE, n_UILINK of MISSION_TABLE, n_UILINK of GUIDE_TABLE, n_SHOP of EVENT_TABLE and n_MISSION of EVENT_TABLE).</summary>
    public int n_ID { get; set; }
    /// <summary>Target screen, LINK of UILinkHelper.</summary>
    public int n_UILINK { get; set; }
    /// <summary>First value for the screen that opens: its tab, page or stage.</summary>
    public int n_VALUE_X { get; set; }
    /// <summary>Second value for the screen.</summary>
    public int n_VALUE_Y { get; set; }
    /// <summary>Third value for the screen.</summary>
    public int n_VALUE_Z { get; set; }
    /// <summary>Player level below which the where-to-get list shows the link closed.</summary>
    public int n_RANK { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
    /// <summary>Name key in HOWTOGETTEXT_TABLE.</summary>
    public string w_NAME { get; set; } = "";
    /// <summary>Description key in HOWTOGETTEXT_TABLE.</summary>
    public string w_TIP { get; set; } = "";
}
