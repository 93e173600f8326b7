namespace Varno.Shared;

/// <summary>One row is the chances of an errand.</summary>
public partial class WANTED_SUCCESS_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Condition level 1, first rate slot, percent.</summary>
    public int n_GUILD_WANTED_RATE_1 { get; set; }
    /// <summary>Condition level 1, second rate slot, percent.</summary>
    public int n_GUILD_WANTED_RATE_2 { get; set; }
    /// <summary>Condition level 1, third rate slot, percent.</summary>
    public int n_GUILD_WANTED_RATE_3 { get; set; }
    /// <summary>Condition level 2, first rate slot, percent.</summary>
    public int n_GUILD_WANTED_RATE_4 { get; set; }
    /// <summary>Condition level 2, second rate slot, percent.</summary>
    public int n_GUILD_WANTED_RATE_5 { get; set; }
    /// <summary>Condition level 2, third rate slot, percent.</summary>
    public int n_GUILD_WANTED_RATE_6 { get; set; }
    /// <summary>Condition level 3, first rate slot, percent.</summary>
    public int n_GUILD_WANTED_RATE_7 { get; set; }
    /// <summary>Condition level 3, second rate slot, percent.</summary>
    public int n_GUILD_WANTED_RATE_8 { get; set; }
    /// <summary>Condition level 3, third rate slot, percent.</summary>
    public int n_GUILD_WANTED_RATE_9 { get; set; }
    /// <summary>Condition level 4, first rate slot, percent.</summary>
    public int n_GUILD_WANTED_RATE_10 { get; set; }
    /// <summary>Condition level 4, second rate slot, percent.</summary>
    public int n_GUILD_WANTED_RATE_11 { get; set; }
    /// <summary>Condition level 4, third rate slot, percent.</summary>
    public int n_GUILD_WANTED_RATE_12 { get; set; }
}
