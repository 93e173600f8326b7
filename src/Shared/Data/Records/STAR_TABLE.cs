namespace Varno.Shared;

/// <summary>One row is a star level: its price and what it gives.</summary>
public partial class STAR_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Kind of thing, a value of StarTableType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>Id of the thing in its own table (for final strikes the FS_TABLE n_FS_ID).</summary>
    public int n_MAINID { get; set; }
    /// <summary>The star level that the row describes.</summary>
    public int n_STAR { get; set; }
    /// <summary>MATERIAL_TABLE id of the cost of going from this star to the next.</summary>
    public int n_MATERIAL { get; set; }
    /// <summary>What this star adds to the HP, as a part of them: 0.1 is a tenth.</summary>
    public float f_HP { get; set; }
    /// <summary>What it adds to the attack.</summary>
    public float f_ATK { get; set; }
    /// <summary>What it adds to the defence.</summary>
    public float f_DEF { get; set; }
    public string s_IMG { get; set; } = "";
}
