namespace Varno.Shared;

/// <summary>One row is a page of the kiln openings.</summary>
public partial class GACHALIST_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    public string s_NAME { get; set; } = "";
    /// <summary>1 = an opening of the kiln, 2 = a prize wheel.</summary>
    public int n_TYPE { get; set; }
    /// <summary>Rows of one group stand on one page and fill one gauge.</summary>
    public int n_GROUP { get; set; }
    /// <summary>Order of the buttons within a page (ascending, then by n_ID).</summary>
    public int n_SORT { get; set; }
    /// <summary>Page banner image name.</summary>
    public string s_IMG { get; set; } = "";
    /// <summary>Item id of the currency spent.</summary>
    public int n_COIN_ID { get; set; }
    /// <summary>Amount spent per press.</summary>
    public int n_COIN_MOUNT { get; set; }
    /// <summary>Draws until n_RESET_RULE counts anew; 0 = any number.</summary>
    public int n_LIMIT { get; set; }
    /// <summary>ResetRule of the draw count.</summary>
    public int n_RESET_RULE { get; set; }
    /// <summary>Id of a prerequisite button that must have reached its draw limit before this one is offered.</summary>
    public int n_PRE { get; set; }
    /// <summary>1 = the button shows only while the player holds some of the n_COIN_ID item.</summary>
    public int n_SHOWTYPE { get; set; }
    public int n_RANKING_BONUS { get; set; }
    /// <summary>Item id given as a bonus with each press.</summary>
    public int n_BONUS { get; set; }
    /// <summary>Amount of that bonus item.</summary>
    public int n_BONUS_COUNT { get; set; }
    public int n_SHOPID { get; set; }
    /// <summary>GACHA_TABLE group that is drawn from.</summary>
    public int n_GACHAID_1 { get; set; }
    /// <summary>Draws for one press.</summary>
    public int n_GACHACOUNT_1 { get; set; }
    /// <summary>A second group, for further draws of the same press.</summary>
    public int n_GACHAID_2 { get; set; }
    /// <summary>Draws from the second group for one press.</summary>
    public int n_GACHACOUNT_2 { get; set; }
    /// <summary>Draw points needed for the ceiling exchange.</summary>
    public int n_GACHASELECT_NUM { get; set; }
    /// <summary>Guarantee value at which a prize draw is guaranteed.</summary>
    public int n_LUCKY { get; set; }
    /// <summary>Id of the guaranteed prize draw.</summary>
    public int n_LUCKY_GACHA { get; set; }
    /// <summary>Number of the button's look.</summary>
    public int n_BUTTON_IMG { get; set; }
    public int n_SHOWRATE { get; set; }
    /// <summary>What leads to the result: 1 = the scene of the kiln, 2 = the wheel turns, others = a loading screen.</summary>
    public int n_PERFORM { get; set; }
    /// <summary>Text key of the button label and of the confirmation title.</summary>
    public string w_BUTTON_TEXT { get; set; } = "";
    /// <summary>Text key of a tip beside the button.</summary>
    public string w_BUTTON_TIP { get; set; } = "";
    /// <summary>Text key appended on a new line to the confirmation message.</summary>
    public string w_CONFIRM_TIP { get; set; } = "";
    /// <summary>Start of the open period (server time).</summary>
    public string s_BEGIN_TIME { get; set; } = "";
    /// <summary>End of the open period.</summary>
    public string s_END_TIME { get; set; } = "";
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
