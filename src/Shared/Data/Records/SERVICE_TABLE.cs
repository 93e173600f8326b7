namespace Varno.Shared;

/// <summary>One row is a service that runs for some days.</summary>
public partial class SERVICE_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Service group.</summary>
    public int n_GROUP { get; set; }
    public int n_DURATION { get; set; }
    /// <summary>ServiceType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>First parameter; n_TYPE decides what it means.</summary>
    public int n_TYPE_1 { get; set; }
    public int n_TYPE_2 { get; set; }
    public int n_TYPE_3 { get; set; }
    public int n_TYPE_4 { get; set; }
    public int n_MAILID { get; set; }
}
