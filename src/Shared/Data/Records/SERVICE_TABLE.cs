namespace Varno.Shared;

/// <summary>One row is a service that runs for some days.</summary>
public partial class SERVICE_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>A pack gives all services of its group.</summary>
    public int n_GROUP { get; set; }
    public int n_DURATION { get; set; }
    /// <summary>What it does for the player, a ServiceType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>First number of what it does: an amount, an item or a percentage, by n_TYPE.</summary>
    public int n_TYPE_1 { get; set; }
    public int n_TYPE_2 { get; set; }
    public int n_TYPE_3 { get; set; }
    public int n_TYPE_4 { get; set; }
    public int n_MAILID { get; set; }
}
