namespace Varno.Shared;

/// <summary>One row is a level of the Great Chimney.</summary>
public partial class POWER_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Guild score needed to raise the tower from this level.</summary>
    public int n_POWER_INTEGRAL { get; set; }
    /// <summary>Guild money needed to raise the tower from this level.</summary>
    public int n_POWER_MONEY { get; set; }
    /// <summary>Highest number of power pillars at this level.</summary>
    public int n_POWER_LIMIT { get; set; }
}
