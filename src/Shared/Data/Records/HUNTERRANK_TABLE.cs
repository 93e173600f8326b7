namespace Varno.Shared;

/// <summary>One row is a rank of the Sparring Season.</summary>
public partial class HUNTERRANK_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    public string s_NAME { get; set; } = "";
    public string s_IMG { get; set; } = "";
    /// <summary>Main tier, shown by the rank icon together with n_SUB_RANK; it is also the season tier reported for the player (1 when the player has no tier yet).</summary>
    public int n_MAIN_RANK { get; set; }
    /// <summary>Sub-rank inside the main tier (second part of the rank icon).</summary>
    public int n_SUB_RANK { get; set; }
    public int n_PT_MIN { get; set; }
    /// <summary>Highest PvP score of this step (inclusive).</summary>
    public int n_PT_MAX { get; set; }
    public int n_PTRESULT_MAX { get; set; }
    /// <summary>Points added to the player's PvP score for a win at this tier.</summary>
    public int n_PT_WIN { get; set; }
    /// <summary>Points added to the score for any match at this tier that is not won (a negative value lowers it).</summary>
    public int n_PT_LOSE { get; set; }
    /// <summary>Points with which whoever ended a season here begins the next one.</summary>
    public int n_RESET { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
