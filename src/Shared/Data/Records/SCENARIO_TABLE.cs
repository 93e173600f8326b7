namespace Varno.Shared;

/// <summary>One row is a line of a story.</summary>
public partial class SCENARIO_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Dialogue the line belongs to.</summary>
    public int n_GROUP { get; set; }
    public string s_TALK { get; set; } = "";
    /// <summary>0 = a head portrait, placed at head anchor n_LOCATION and turned by n_LOCATION and n_FLIP; 1 = a whole figure; 2 = the hero who plays, with s_HEAD for the one who has a drawn face.</summary>
    public int n_HEAD_TYPE { get; set; }
    /// <summary>The face of whoever speaks: its name, or its folder and its name with a comma between; "null" for none.</summary>
    public string s_HEAD { get; set; } = "";
    /// <summary>Eye (face) state passed to the portrait's face controller.</summary>
    public int n_EYE { get; set; }
    public int n_MOUTH { get; set; }
    /// <summary>The place of the face on the screen. Faces look to the other side, but for that of place 0.</summary>
    public int n_LOCATION { get; set; }
    /// <summary>1 turns a face at place 1, or a Warden, round.</summary>
    public int n_FLIP { get; set; }
    /// <summary>Text key of the speaker's name; "null" takes the one that belongs to the face.</summary>
    public string w_NAME { get; set; } = "";
    /// <summary>Line text key in SCENARIOTEXT_TABLE (also used for stage hint messages).</summary>
    public string w_CONTENT { get; set; } = "";
    /// <summary>Sound cue of the voice line.</summary>
    public string s_VOICE { get; set; } = "";
}
