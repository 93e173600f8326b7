namespace Varno.Shared;

/// <summary>One row is a surprise on the Mosaic.</summary>
public partial class RANDOMLATTICE_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    public int n_GROUP { get; set; }
    public int n_SCALE { get; set; }
    /// <summary>Message form 1 to 10.</summary>
    public int n_TYPE { get; set; }
    /// <summary>First number of the message.</summary>
    public int n_VALUE_X { get; set; }
    /// <summary>Second number of the message.</summary>
    public int n_VALUE_Y { get; set; }
    public int n_VALUE_Z { get; set; }
    /// <summary>Message format key in RECORDTIP_TABLE.</summary>
    public string s_RANDOM_TIP { get; set; } = "";
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
