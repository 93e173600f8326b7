namespace Varno.Shared;

/// <summary>One row is content that is left out of the downloads.</summary>
public partial class ABMANAGER_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Bundle name as the bundle configuration lists it.</summary>
    public string s_PATH { get; set; } = "";
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
