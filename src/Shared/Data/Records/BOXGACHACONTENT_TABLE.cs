namespace Varno.Shared;

/// <summary>One row is a prize in a box.</summary>
public partial class BOXGACHACONTENT_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>The rows of one group lie in the same box; BOXGACHA_TABLE.n_GACHA names it.</summary>
    public int n_GROUP { get; set; }
    /// <summary>Kind of the prize, a RewardType.</summary>
    public int n_REWARD_TYPE { get; set; }
    /// <summary>Id of the prize, by n_REWARD_TYPE.</summary>
    public int n_REWARD_ID { get; set; }
    /// <summary>Smallest amount per draw.</summary>
    public int n_AMOUNT_MIN { get; set; }
    /// <summary>Largest amount per draw, and the one that the list shows.</summary>
    public int n_AMOUNT_MAX { get; set; }
    /// <summary>How many times the stack is in the box.</summary>
    public int n_TOTAL { get; set; }
    /// <summary>Marks a featured prize.</summary>
    public int n_PICKUP { get; set; }
    public int n_VALUE { get; set; }
}
