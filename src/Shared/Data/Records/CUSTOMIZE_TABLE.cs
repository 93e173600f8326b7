namespace Varno.Shared;

/// <summary>One row is a sign that players show.</summary>
public partial class CUSTOMIZE_TABLE : TemTableBase
{
    /// <summary>Id of the sign, the key.</summary>
    public int n_ID { get; set; }
    /// <summary>1 = a sign; there is no other kind yet.</summary>
    public int n_TYPE { get; set; }
    /// <summary>Icon name in the sign-icon bundle.</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>Key of one of the sign list's sort orders.</summary>
    public int n_RARITY { get; set; }
    public int n_GET_TYPE { get; set; }
    /// <summary>ITEM_TABLE id of the item whose possession makes the sign available.</summary>
    public int n_GET_VALUE1 { get; set; }
    public int n_GET_VALUE2 { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
