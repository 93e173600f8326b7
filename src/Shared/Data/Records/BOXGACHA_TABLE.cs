namespace Varno.Shared;

/// <summary>One row is a box of prizes.</summary>
public partial class BOXGACHA_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Box-gacha group (the event's or the donation box's set of boxes).</summary>
    public int n_GROUP { get; set; }
    public int n_BOXGACHA_TYPE { get; set; }
    /// <summary>In the guild's donation box: how much must have been donated before this box opens.</summary>
    public int n_PRE { get; set; }
    /// <summary>1 = the last box of its group comes again and again.</summary>
    public int n_CYCLE { get; set; }
    /// <summary>Item id spent per draw.</summary>
    public int n_COIN_ID { get; set; }
    /// <summary>Amount spent per draw.</summary>
    public int n_COIN_MOUNT { get; set; }
    /// <summary>Content group (BOXGACHACONTENT_TABLE n_GROUP) of the box.</summary>
    public int n_GACHA { get; set; }
}
