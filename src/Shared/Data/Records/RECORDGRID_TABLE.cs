namespace Varno.Shared;

/// <summary>One row is a tile of the Mosaic.</summary>
public partial class RECORDGRID_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>The floors that have it, by their n_LATTICE_DATA.</summary>
    public int n_GROUP { get; set; }
    /// <summary>How many there are of it on a floor.</summary>
    public int n_NUMBER { get; set; }
    /// <summary>Cell type, RecordGridLatticeType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>By n_TYPE: what an ability tile raises, a RecordGridAbilityType; what a held one compares, 1 = exploring, 2 = battle, 3 = half of both; the n_GROUP of a random one's surprises.</summary>
    public int n_VALUE_X { get; set; }
    /// <summary>On cells that test the team: the value that it should have.</summary>
    public int n_VALUE_Y { get; set; }
    /// <summary>How much an ability tile raises.</summary>
    public int n_VALUE_Z { get; set; }
    /// <summary>Reward group (GACHA_TABLE) of the cell.</summary>
    public int n_REWARD { get; set; }
    /// <summary>Action points needed to enter the cell.</summary>
    public int n_ACTION { get; set; }
    public int n_ONLY { get; set; }
    /// <summary>Tip key in RECORDTIP_TABLE of Ability and Random cells.</summary>
    public string s_TITLE { get; set; } = "";
    public string s_TIP { get; set; } = "";
}
