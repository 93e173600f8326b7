namespace Varno.Shared;

/// <summary>One row is an errand.</summary>
public partial class WANTED_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Difficulty, from 1.</summary>
    public int n_STAR { get; set; }
    /// <summary>Target icon of the mission card.</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>Background image of the mission.</summary>
    public string s_STAGE_ICON { get; set; } = "";
    /// <summary>Kind of the basic condition.</summary>
    public int n_BASIS_EFFECT { get; set; }
    /// <summary>First number of the basic condition.</summary>
    public int n_EFFECT_X { get; set; }
    /// <summary>Second number of the basic condition.</summary>
    public int n_EFFECT_Y { get; set; }
    /// <summary>What the first bonus asks for.</summary>
    public int n_EXTRA_1 { get; set; }
    /// <summary>X of bonus condition 1.</summary>
    public int n_EXTRAX_1 { get; set; }
    /// <summary>Y of bonus condition 1.</summary>
    public int n_EXTRAY_1 { get; set; }
    /// <summary>What the second bonus asks for.</summary>
    public int n_EXTRA_2 { get; set; }
    /// <summary>X of bonus condition 2.</summary>
    public int n_EXTRAX_2 { get; set; }
    /// <summary>Y of bonus condition 2.</summary>
    public int n_EXTRAY_2 { get; set; }
    /// <summary>What the third bonus asks for.</summary>
    public int n_EXTRA_3 { get; set; }
    /// <summary>X of bonus condition 3.</summary>
    public int n_EXTRAX_3 { get; set; }
    /// <summary>Y of bonus condition 3.</summary>
    public int n_EXTRAY_3 { get; set; }
    /// <summary>ITEM_TABLE id of reward 1.</summary>
    public int n_REWRD_1 { get; set; }
    /// <summary>Amount of reward 1.</summary>
    public int n_NUMBER_1 { get; set; }
    /// <summary>ITEM_TABLE id of reward 2.</summary>
    public int n_REWRD_2 { get; set; }
    /// <summary>Amount of reward 2.</summary>
    public int n_NUMBER_2 { get; set; }
    /// <summary>ITEM_TABLE id of reward 3.</summary>
    public int n_REWRD_3 { get; set; }
    /// <summary>Amount of reward 3.</summary>
    public int n_NUMBER_3 { get; set; }
    public int n_PLAYERSTAR { get; set; }
    /// <summary>Guild rank from which on it is given out.</summary>
    public int n_GUILDLEVEL { get; set; }
    public int n_APPEAR { get; set; }
    public int n_APPEAR_EFFECT { get; set; }
    /// <summary>How likely it comes beside the others.</summary>
    public int n_APPEAR_RATE { get; set; }
    public int n_RESET { get; set; }
    /// <summary>Mission duration in seconds (shown as hours:minutes:seconds, each two digits).</summary>
    public int n_WANTEDTIME { get; set; }
    /// <summary>Stamina cost of sending the characters.</summary>
    public int n_WANTEDAP { get; set; }
    /// <summary>WANTED_SUCCESS_TABLE id of the mission's success rates.</summary>
    public int n_WANTED_SUCCESS { get; set; }
    /// <summary>Mission name key in WANTEDTEXT_TABLE.</summary>
    public string w_NAME { get; set; } = "";
    /// <summary>Mission description key in WANTEDTEXT_TABLE.</summary>
    public string w_TIP { get; set; } = "";
}
