namespace Varno.Shared;

/// <summary>One row is what a kiln opening may bring.</summary>
public partial class GACHA_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>The rows of one group are drawn from, or given, together.</summary>
    public int n_GROUP { get; set; }
    /// <summary>3 = a prize that can be had for the points of many draws.</summary>
    public int n_TYPE { get; set; }
    public int n_GACHASELECT_NUM { get; set; }
    public int n_RANK { get; set; }
    public int n_INITIAL_STATUS { get; set; }
    /// <summary>RewardType of the prize.</summary>
    public int n_REWARD_TYPE { get; set; }
    /// <summary>Id of the prize in the table of its reward type.</summary>
    public int n_REWARD_ID { get; set; }
    /// <summary>Smallest amount given.</summary>
    public int n_AMOUNT_MIN { get; set; }
    /// <summary>Largest amount given.</summary>
    public int n_AMOUNT_MAX { get; set; }
    /// <summary>Marks a featured prize in the result pop-ups.</summary>
    public int n_PICKUP { get; set; }
    /// <summary>How likely it is drawn beside the others of its group; 0 = never. For what stages leave behind the chance itself, in ten-thousandths, and 0 = always.</summary>
    public int n_VALUE { get; set; }
    public int n_BONUS_ITEMID { get; set; }
    public int n_BONUS_ITEMCOUNT { get; set; }
    public int n_AMOUNT_MODIFY { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
