namespace Varno.Shared;

/// <summary>One row is a chat picture.</summary>
public partial class EMOTICONS_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>Emoticon package (the picker's tab).</summary>
    public int n_GROUP { get; set; }
    /// <summary>Sprite asset of the emoticon in its package's bundle.</summary>
    public string s_TEXTURE { get; set; } = "";
    /// <summary>1 = listed in the picker. A picture travels by its place there, so leave out only the last ones of a group.</summary>
    public int n_PRESET { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
