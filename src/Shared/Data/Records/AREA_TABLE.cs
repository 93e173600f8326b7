namespace Varno.Shared;

/// <summary>One row is an area that players come from.</summary>
public partial class AREA_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Area code.</summary>
    public string s_CODE { get; set; } = "";
    /// <summary>Argument of the terms-of-service page.</summary>
    public string s_RULE { get; set; } = "";
    /// <summary>Argument of the privacy-policy page, used like s_RULE with the policy address pattern.</summary>
    public string s_PRIVACY { get; set; } = "";
    /// <summary>1 = the area is offered in the area selection list.</summary>
    public int n_FLAG { get; set; }
    /// <summary>Region name sent to the match server (in upper case).</summary>
    public string s_REGION { get; set; } = "";
    /// <summary>Area name key in AREATEXT_TABLE.</summary>
    public string s_TEXT { get; set; } = "";
}
