namespace Varno.Shared;

/// <summary>One row is a guide entry.</summary>
public partial class GUIDE_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>0 = a way to more power; others stand on the guide's tab of that number, a ToggleType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>Player level from which the entry is active.</summary>
    public int n_PLAYER_RANK { get; set; }
    /// <summary>Icon asset of the entry.</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>Text key of its title.</summary>
    public string w_TITLE { get; set; } = "";
    /// <summary>Text key of what stands below it.</summary>
    public string w_TIP { get; set; } = "";
    /// <summary>Screen link (HOWTOGET_TABLE id) of an obtain entry.</summary>
    public int n_UILINK { get; set; }
}
