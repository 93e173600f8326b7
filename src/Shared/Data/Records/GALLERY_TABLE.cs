namespace Varno.Shared;

/// <summary>One row is an entry of the Shelf.</summary>
public partial class GALLERY_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Page kind, GalleryType.</summary>
    public int n_TYPE { get; set; }
    /// <summary>Character id, weapon id, or card gallery group (n_GALLERY_MODEL of CARD_TABLE), by n_TYPE.</summary>
    public int n_MAINID { get; set; }
    /// <summary>One of the theme's icons, which stands for the condition.</summary>
    public string s_ICON { get; set; } = "";
    /// <summary>Unlock condition, GalleryCondition.</summary>
    public int n_CONDITION { get; set; }
    /// <summary>Counts the entries of one thing that have the same condition.</summary>
    public int n_CONDITION_STEP { get; set; }
    /// <summary>Threshold of the condition (star, look, level, sum).</summary>
    public int n_CONDITION_X { get; set; }
    public int n_CONDITION_Y { get; set; }
    /// <summary>Gallery experience the entry gives when unlocked.</summary>
    public int n_EXP { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
