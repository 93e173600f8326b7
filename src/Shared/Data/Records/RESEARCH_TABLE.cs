namespace Varno.Shared;

/// <summary>One row is a test in the lab.</summary>
public partial class RESEARCH_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Lab level whose list shows the test; 0 = a free one.</summary>
    public int n_RESEARCH_LV { get; set; }
    /// <summary>Player level required.</summary>
    public int n_RANK { get; set; }
    /// <summary>Stamina a free job gives, raised by the research stamina service bonus (ceil(n_GET_AP x (100 + bonus) / 100)).</summary>
    public int n_GET_AP { get; set; }
    /// <summary>Item id of the job's product.</summary>
    public int n_ITEMID { get; set; }
    /// <summary>Amount of the product.</summary>
    public int n_ITEMCOUNT { get; set; }
    /// <summary>When a free test can be collected, in hours since the day began: 1214 = from the 12th to the 14th; 0 = all day.</summary>
    public int n_GET_TIME { get; set; }
    /// <summary>Times the job can be run per reset period.</summary>
    public int n_LIMIT { get; set; }
    /// <summary>ResetRule of that count (text keys "RESEARCH_RESET_0" to "RESEARCH_RESET_3" by rule).</summary>
    public int n_RESET_RULE { get; set; }
    /// <summary>Id of the test that must have been run before this one is listed; 0 = none.</summary>
    public int n_PRE { get; set; }
    /// <summary>Duration in seconds, shortened by the research speed-up service bonus (ceil(n_TIME x (100 - bonus) / 100)).</summary>
    public int n_TIME { get; set; }
    /// <summary>MATERIAL_TABLE id of the price.</summary>
    public int n_MATERIAL { get; set; }
    /// <summary>Lab experience the job gives (shown with "RESEARCH_EXP").</summary>
    public int n_GET_EXP { get; set; }
    /// <summary>Id of the event to which it belongs; 0 = it is always there.</summary>
    public int n_EVENT { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
