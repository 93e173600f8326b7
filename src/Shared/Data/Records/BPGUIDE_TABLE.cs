namespace Varno.Shared;

/// <summary>One row is a hint on how to grow stronger.</summary>
public partial class BPGUIDE_TABLE : TemTableBase
{
    /// <summary>Player level the row applies to (looked up with the player's current level).</summary>
    public int n_ID { get; set; }
    /// <summary>Recommended total battle power.</summary>
    public int n_TOTAL_BP { get; set; }
    /// <summary>Recommended power from weapon levels (compared with the main and with the sub weapon).</summary>
    public int n_WEAPON_LVUP { get; set; }
    /// <summary>Recommended power from weapon expertise (main and sub weapon).</summary>
    public int n_WEAPON_UPGRADE { get; set; }
    /// <summary>Recommended power from the worn equipment.</summary>
    public int n_EQUIP_MAIN { get; set; }
    /// <summary>Recommended power from equipment enhancement.</summary>
    public int n_EQUIP_POWERUP { get; set; }
    /// <summary>Recommended power from final strikes.</summary>
    public int n_FS { get; set; }
    /// <summary>Recommended power from chips.</summary>
    public int n_DISC { get; set; }
    public int n_DETECT_BP { get; set; }
    public int n_DETECT_WEAPONBP { get; set; }
}
