namespace Varno.Shared;

/// <summary>One row is a group of chat pictures.</summary>
public partial class EMOTICONS_GROUP_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>The number that the pictures of the group have in EMOTICONS_TABLE.</summary>
    public int n_GROUP { get; set; }
    /// <summary>Unused: the tab shows the picture that the n_GROUP names, such as E_ICON_X01.</summary>
    public string s_GROUP_ICON { get; set; } = "";
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
