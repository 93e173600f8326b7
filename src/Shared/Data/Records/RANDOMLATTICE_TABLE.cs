namespace Varno.Shared;

/// <summary>One row is a surprise on the Mosaic.</summary>
public partial class RANDOMLATTICE_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Surprises of one group wait behind the same tiles; their n_VALUE_X names it.</summary>
    public int n_GROUP { get; set; }
    /// <summary>How likely it is beside the others of its group.</summary>
    public int n_SCALE { get; set; }
    /// <summary>How the message shows its numbers: 1 and 2 = the first, 3 = none, 4 to 10 = both. From 4 on they have their sign, but for the first one of 5.</summary>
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
