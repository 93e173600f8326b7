namespace Varno.Shared;

/// <summary>One row is a music cue.</summary>
public partial class BGM_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Cue id within the sheet.</summary>
    public int n_CUEID { get; set; }
    /// <summary>Cue name.</summary>
    public string s_CUENAME { get; set; } = "";
    /// <summary>Cue-sheet name.</summary>
    public string s_ACB { get; set; } = "";
    /// <summary>Playback channel.</summary>
    public int n_CHANNEL { get; set; }
}
