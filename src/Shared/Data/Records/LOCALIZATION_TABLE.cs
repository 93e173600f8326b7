namespace Varno.Shared;

/// <summary>One text in every language; the record of all text tables.</summary>
public class LOCALIZATION_TABLE : TemTableBase
{
    /// <summary>The key that data tables and screens know it by.</summary>
    public string w_KEY { get; set; } = "";
    /// <summary>Traditional Chinese.</summary>
    public string w_CHT { get; set; } = "";
    /// <summary>Japanese.</summary>
    public string w_JP { get; set; } = "";
    /// <summary>English.</summary>
    public string w_ENG { get; set; } = "";
    /// <summary>Thai.</summary>
    public string w_THA { get; set; } = "";
    /// <summary>Portuguese.</summary>
    public string w_PT { get; set; } = "";
    /// <summary>Spanish.</summary>
    public string w_ES { get; set; } = "";
    /// <summary>German.</summary>
    public string w_DE { get; set; } = "";
    /// <summary>Russian.</summary>
    public string w_RU { get; set; } = "";
    /// <summary>French.</summary>
    public string w_FR { get; set; } = "";
    /// <summary>Korean.</summary>
    public string w_KR { get; set; } = "";
    /// <summary>Simplified Chinese; files without it show the traditional text.</summary>
    public string w_CHS { get; set; } = "";

    /// <summary>The text in a language; the English one where nobody has translated it yet.</summary>
    public string In(Language language) => Own(language) is { Length: > 0 } own ? own : w_ENG;

    private string Own(Language language) => language switch
    {
        Language.Unknown or Language.English => w_ENG,
        Language.ChineseSimplified => w_CHS.Length > 0 ? w_CHS : w_CHT,
        Language.Japanese => w_JP,
        Language.Thai => w_THA,
        Language.French => w_FR,
        Language.GER => w_DE,
        Language.RUS => w_RU,
        Language.SPA => w_ES,
        Language.POR => w_PT,
        Language.KOR => w_KR,
        _ => w_CHT,
    };
}
