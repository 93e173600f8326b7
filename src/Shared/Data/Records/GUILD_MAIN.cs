namespace Varno.Shared;

/// <summary>One row is a guild rank.</summary>
public partial class GUILD_MAIN : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Member limit of a guild of this rank.</summary>
    public int n_GUILD_NUMBER { get; set; }
    /// <summary>The set of posts a guild of this rank has, as GuildPrivilege bits.</summary>
    public int n_GUILD_CLASS { get; set; }
    /// <summary>Guild score needed to rise from this rank.</summary>
    public int n_GUILD_INTEGRAL { get; set; }
    /// <summary>Guild money needed to rise from this rank.</summary>
    public int n_GUILD_MONEY { get; set; }
    public int n_GUILD_HOUSE { get; set; }
    /// <summary>Highest power-tower level a guild of this rank can build (a rank-up that changes it lists "GUILD_LEVELUP_POWERTOWER").</summary>
    public int n_POWER_UPMAX { get; set; }
    /// <summary>Donation-box group.</summary>
    public int n_GUILD_BOX { get; set; }
    /// <summary>Model name of the lobby building in the guild hub.</summary>
    public string s_GUILD_MODEL_1 { get; set; } = "";
    /// <summary>Model name of the guild-boss building.</summary>
    public string s_GUILD_MODEL_2 { get; set; } = "";
    /// <summary>Model name of the wanted-mission building.</summary>
    public string s_GUILD_MODEL_3 { get; set; } = "";
    /// <summary>Model name of the power-tower building.</summary>
    public string s_GUILD_MODEL_4 { get; set; } = "";
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
