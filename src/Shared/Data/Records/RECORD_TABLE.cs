namespace Varno.Shared;

/// <summary>One row is a floor of the Mosaic.</summary>
public partial class RECORD_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Width of the hex grid in cells.</summary>
    public int n_MAP_MAX_X { get; set; }
    /// <summary>Height of the hex grid in cells.</summary>
    public int n_MAP_MAX_Y { get; set; }
    /// <summary>The n_GROUP of its tiles in RECORDGRID_TABLE.</summary>
    public int n_LATTICE_DATA { get; set; }
    /// <summary>Crews that are worth up to so much in battle get this floor; the first row that fits counts.</summary>
    public int n_BATTLE_MAX { get; set; }
    public int n_BATTLE_MIN { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
