namespace Varno.Shared;

/// <summary>One row is what a new account begins with.</summary>
public partial class INITIAL_TABLE : TemTableBase
{
    /// <summary>Row id, the key.</summary>
    public int n_ID { get; set; }
    /// <summary>Not read.</summary>
    public int n_LV { get; set; }
    /// <summary>Not read.</summary>
    public int n_UPGRADE { get; set; }
    /// <summary>Not read.</summary>
    public int n_RANK { get; set; }
}
