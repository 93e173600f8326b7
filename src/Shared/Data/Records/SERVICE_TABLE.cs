namespace Varno.Shared;

/// <summary>One row is a service that runs for some days.</summary>
public partial class SERVICE_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>A pack gives all services of its group.</summary>
    public int n_GROUP { get; set; }
    /// <summary>Days that it runs.</summary>
    public int n_DURATION { get; set; }
    /// <summary>What it does for the player, a ServiceType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>First number of what it does: an amount or a percentage; for rewards 1 = an item; for a bonus the StageType.</summary>
    public int n_TYPE_1 { get; set; }
    /// <summary>For rewards the item; for a bonus the n_MAIN of the stages, 0 = all.</summary>
    public int n_TYPE_2 { get; set; }
    /// <summary>For rewards the amount; for a bonus its BonusType.</summary>
    public int n_TYPE_3 { get; set; }
    /// <summary>For a bonus the percent of the usual.</summary>
    public int n_TYPE_4 { get; set; }
    /// <summary>Number of the letter's texts with which the daily reward comes.</summary>
    public int n_MAILID { get; set; }
}
