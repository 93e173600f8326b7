namespace Varno.Shared;

/// <summary>One row is a service that runs for some days.</summary>
public partial class SERVICE_TABLE : TemTableBase
{
    /// <summary>Key.</summary>
    public int n_ID { get; set; }
    /// <summary>Service group.</summary>
    public int n_GROUP { get; set; }
    /// <summary>Not read.</summary>
    public int n_DURATION { get; set; }
    /// <summary>ServiceType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>First parameter, by type (below).</summary>
    public int n_TYPE_1 { get; set; }
    /// <summary>Second parameter.</summary>
    public int n_TYPE_2 { get; set; }
    /// <summary>Third parameter.</summary>
    public int n_TYPE_3 { get; set; }
    /// <summary>Fourth parameter.</summary>
    public int n_TYPE_4 { get; set; }
    /// <summary>Not read.</summary>
    public int n_MAILID { get; set; }
}
