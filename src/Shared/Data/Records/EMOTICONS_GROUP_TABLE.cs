namespace Varno.Shared;

/// <summary>One row is a group of chat pictures.</summary>
public partial class EMOTICONS_GROUP_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Package number.</summary>
    public int n_GROUP { get; set; }
    /// <summary>Tab icon asset.</summary>
    public string s_GROUP_ICON { get; set; } = "";
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
