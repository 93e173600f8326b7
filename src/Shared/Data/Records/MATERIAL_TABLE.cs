namespace Varno.Shared;

/// <summary>One row is a recipe: items and money.</summary>
public partial class MATERIAL_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Item id (ITEM_TABLE) of the first material.</summary>
    public int n_MATERIAL_1 { get; set; }
    /// <summary>Amount of the first material.</summary>
    public int n_MATERIAL_MOUNT1 { get; set; }
    /// <summary>Second material item.</summary>
    public int n_MATERIAL_2 { get; set; }
    /// <summary>Amount of the second material.</summary>
    public int n_MATERIAL_MOUNT2 { get; set; }
    /// <summary>Third material item.</summary>
    public int n_MATERIAL_3 { get; set; }
    /// <summary>Amount of the third material.</summary>
    public int n_MATERIAL_MOUNT3 { get; set; }
    /// <summary>Fourth material item.</summary>
    public int n_MATERIAL_4 { get; set; }
    /// <summary>Amount of the fourth material.</summary>
    public int n_MATERIAL_MOUNT4 { get; set; }
    /// <summary>Fifth material item.</summary>
    public int n_MATERIAL_5 { get; set; }
    /// <summary>Amount of the fifth material.</summary>
    public int n_MATERIAL_MOUNT5 { get; set; }
    /// <summary>Money (the in-game currency) the action costs in addition.</summary>
    public int n_MONEY { get; set; }
}
