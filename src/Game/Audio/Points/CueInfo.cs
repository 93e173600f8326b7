namespace Varno.Game;

/// <summary>Loops sound until they are stopped, by hand or by the cue that lets them end.</summary>
public enum CueType { CT_NORMAL, CT_LOOP, CT_STOP }

/// <summary>A cue of a sheet. The end of its name tells its kind, and a loop and its stop cue share what comes before.</summary>
public sealed class CueInfo
{
    public CueInfo() { }
    public CueInfo(string sheet, string cue) => Parse(sheet, cue);

    public string sAcb { get; private set; } = "";
    public string sCueName { get; private set; } = "";
    public CueType eType { get; private set; }

    /// <summary>The name, for loops and stop cues without its last part.</summary>
    public string sCueKey => eType == CueType.CT_NORMAL ? sCueName : sCueName[..sCueName.LastIndexOf('_')];
    public string sFullKey => $"{sAcb},{sCueName}";
    public string sHalfKey => $"{sAcb},{sCueKey}";

    public void Parse(string sheet, string cue) => (sAcb, sCueName, eType) = (sheet, cue, GetCueType(cue));

    public static CueType GetCueType(string cue) =>
        cue.EndsWith("_lp", StringComparison.Ordinal) || cue.EndsWith("_lg", StringComparison.Ordinal) ? CueType.CT_LOOP
        : cue.Contains("_stop", StringComparison.Ordinal) ? CueType.CT_STOP : CueType.CT_NORMAL;
}
