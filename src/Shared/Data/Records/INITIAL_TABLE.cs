namespace Varno.Shared;

/// <summary>One row is what a new account begins with.</summary>
public partial class INITIAL_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    public int n_LV { get; set; }
    public int n_UPGRADE { get; set; }
    public int n_RANK { get; set; }
}
