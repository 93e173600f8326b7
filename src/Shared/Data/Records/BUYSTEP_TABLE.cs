namespace Varno.Shared;

/// <summary>One row is prices that rise with each purchase.</summary>
public partial class BUYSTEP_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Amount received per purchase.</summary>
    public int n_BUY_COUNT { get; set; }
    /// <summary>Number of purchases in step 1.</summary>
    public int n_STEP1 { get; set; }
    /// <summary>Price of each purchase in step 1.</summary>
    public int n_STEP1_COST { get; set; }
    /// <summary>Purchases in step 2.</summary>
    public int n_STEP2 { get; set; }
    /// <summary>Price in step 2.</summary>
    public int n_STEP2_COST { get; set; }
    /// <summary>Purchases in step 3.</summary>
    public int n_STEP3 { get; set; }
    /// <summary>Price in step 3.</summary>
    public int n_STEP3_COST { get; set; }
    /// <summary>Purchases in step 4.</summary>
    public int n_STEP4 { get; set; }
    /// <summary>Price in step 4.</summary>
    public int n_STEP4_COST { get; set; }
    /// <summary>Purchases in step 5.</summary>
    public int n_STEP5 { get; set; }
    /// <summary>Price in step 5.</summary>
    public int n_STEP5_COST { get; set; }
}
