namespace Varno.Shared;

/// <summary>One row is a round of the laboratory game.</summary>
public partial class LABOEVENT_TABLE : TemTableBase
{
    /// <summary>Outcome id (sent with the compose request).</summary>
    public int n_ID { get; set; }
    /// <summary>The n_TYPE_X of the event that plays it.</summary>
    public int n_GROUP { get; set; }
    /// <summary>Lowest first amount of the outcome (inclusive).</summary>
    public int n_MIN_1 { get; set; }
    /// <summary>Highest first amount (inclusive).</summary>
    public int n_MAX_1 { get; set; }
    /// <summary>Lowest second amount.</summary>
    public int n_MIN_2 { get; set; }
    /// <summary>Highest second amount.</summary>
    public int n_MAX_2 { get; set; }
    /// <summary>Lowest third amount.</summary>
    public int n_MIN_3 { get; set; }
    /// <summary>Highest third amount.</summary>
    public int n_MAX_3 { get; set; }
    /// <summary>Lowest fourth amount.</summary>
    public int n_MIN_4 { get; set; }
    /// <summary>Highest fourth amount.</summary>
    public int n_MAX_4 { get; set; }
    /// <summary>Item id of the outcome's reward.</summary>
    public int n_ITEM { get; set; }
    /// <summary>Amount of the reward.</summary>
    public int n_ITEM_COUNT { get; set; }
    /// <summary>How often the reward can be won; 0 = always.</summary>
    public int n_ITEM_LIMIT { get; set; }
    /// <summary>Mission counter id that counts how often the reward was won.</summary>
    public int n_COUNTER { get; set; }
    /// <summary>Item that comes once the reward has been won as often as it can be.</summary>
    public int n_REPLACEITEM { get; set; }
    /// <summary>Amount of that item.</summary>
    public int n_REPLACEITEM_COUNT { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
