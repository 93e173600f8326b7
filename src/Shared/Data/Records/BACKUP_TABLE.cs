namespace Varno.Shared;

/// <summary>One row is a slot of the weapon rack.</summary>
public partial class BACKUP_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Slot number.</summary>
    public int n_SLOT { get; set; }
    /// <summary>Slot level that the row describes.</summary>
    public int n_SLOT_LV { get; set; }
    /// <summary>Player level that the next step of the slot asks for.</summary>
    public int n_PLAYER_RANK { get; set; }
    /// <summary>MATERIAL_TABLE id of the cost of raising the slot from this level.</summary>
    public int n_MATERIAL { get; set; }
    /// <summary>Percent of the backup weapon's attack, HP and defence that the player gains at this level.</summary>
    public int n_STATUS_RATE { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
