using System.Globalization;
using System.Text;

namespace Varno.Game;

/// <summary>The language in force, and the languages on offer.</summary>
public sealed class LocalizationScriptableObject : Singleton<LocalizationScriptableObject>
{
    /// <summary>A language as its own speakers write it.</summary>
    public sealed record LanguagePopupInfo(Language languageEnum, string Language, string LanguageTitle, string BtnOK, string Code);

    public static readonly LanguagePopupInfo[] languagePopupInfos =
    [
        new(Shared.Language.English, "English", "Language", "OK", "en"),
        new(Shared.Language.Japanese, "日本語", "言語", "決定", "ja"),
        new(Shared.Language.ChineseTraditional, "繁體中文", "語言", "確定", "zh-Hant"),
        new(Shared.Language.ChineseSimplified, "简体中文", "语言", "确定", "zh-Hans"),
        new(Shared.Language.KOR, "한국어", "언어", "확인", "ko"),
        new(Shared.Language.Thai, "ไทย", "ภาษา", "ตกลง", "th"),
        new(Shared.Language.French, "Français", "Langue", "OK", "fr"),
        new(Shared.Language.GER, "Deutsch", "Sprache", "OK", "de"),
        new(Shared.Language.RUS, "Русский", "Язык", "ОК", "ru"),
        new(Shared.Language.SPA, "Español", "Idioma", "Aceptar", "es"),
        new(Shared.Language.POR, "Português", "Idioma", "OK", "pt"),
    ];

    public Language m_Language { get; set; }

    public static LanguagePopupInfo GetPopupInfo(Language language) => Array.Find(languagePopupInfos, i => i.languageEnum == language) ?? languagePopupInfos[0];
}

/// <summary>Texts by key in the player's language, and everything else that depends on it.</summary>
public sealed partial class LocalizationManager : SceneSingleton<LocalizationManager>
{
    private readonly Dictionary<string, string> localizationDict = [];
    private readonly HashSet<string> _missing = [];

    static LocalizationManager() => Statics.OnReset(() => CultureInfo.CurrentCulture = CultureInfo.InvariantCulture);

    private static readonly string[] Traditional = ["Hant", "TW", "HK", "MO"];

    private static Language Now => LocalizationScriptableObject.Instance.m_Language;

    public bool InitOK { get; private set; }
    public bool IsCrcLoad { get; private set; }
    public Dictionary<string, VarnoCrcInfo> CrcDict { get; } = [];

    protected override void OnEnabled() => this.Hear(EventManager.ID.PATCH_CHANGE, LoadCRC);

    /// <summary>Takes the language that the player chose; without a choice that of the system.</summary>
    public void Setup()
    {
        IsCrcLoad = false;
        LocalizationScriptableObject.Instance.m_Language = ChosenLanguage;
        LoadVarnoTextTable();
    }

    internal static Language ChosenLanguage =>
        Enum.TryParse(Prefs.GetString(VarnoGameManager.VARNO_L10N_KEY_LANGUAGE), out Language saved) && saved != Language.Unknown ? saved : GetGameLanguageBySystem();

    public static Language GetGameLanguageBySystem() => LanguageOf(Device.Language);

    /// <summary>The language on offer that fits a system's, such as "ja" or "zh-TW".</summary>
    public static Language LanguageOf(string system)
    {
        // A desktop tells the country, and that tells how Chinese is written.
        if (system.StartsWith("zh", StringComparison.OrdinalIgnoreCase))
            return Traditional.Any(part => system.Contains(part, StringComparison.OrdinalIgnoreCase)) ? Language.ChineseTraditional : Language.ChineseSimplified;
        return Array.Find(LocalizationScriptableObject.languagePopupInfos, i => system.StartsWith(i.Code, StringComparison.OrdinalIgnoreCase))?.languageEnum ?? Language.English;
    }

    public void LoadVarnoTextTable()
    {
        localizationDict.Clear();
        localizationDict["NONE"] = "";
        foreach ((string key, LOCALIZATION_TABLE row) in VarnoTextDataManager.Instance.LOCALIZATION_TABLE_DICT) localizationDict[key] = GetText(row);
        TextFonts.Language = LocalizationScriptableObject.GetPopupInfo(Now).Code;
        CultureInfo.CurrentCulture = Writing(TextFonts.Language);
        RefreshTexts();
    }

    /// <summary>How a language writes the numbers that players see: 1,234.5 or 1.234,5 or 1 234,5.</summary>
    private static CultureInfo Writing(string code)
    {
        var writing = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        string groups = code switch { "de" or "es" or "pt" => ".", "fr" or "ru" => "\u00A0", _ => "" };
        if (groups.Length > 0) (writing.NumberFormat.NumberGroupSeparator, writing.NumberFormat.NumberDecimalSeparator) = (groups, ",");
        return writing;
    }

    /// <summary>Every open text follows the language at once.</summary>
    private void RefreshTexts()
    {
        Text.Translate = GetStr;
        Text.TranslateAll();
        RefreshPictures();
        InitOK = true;
    }

    /// <summary>Lets the player choose.</summary>
    public void OpenLanguageUI() => UI.Open(SettingsScreens.Language, choice => choice.Setup(() => ChooseLanguage(Now)));

    public void ChooseLanguage(Language language)
    {
        LocalizationScriptableObject.Instance.m_Language = language;
        Prefs.Set(VarnoGameManager.VARNO_L10N_KEY_LANGUAGE, language.ToString());
        Prefs.Flush();
        LoadVarnoTextTable();
        // What names things without a key asks for them again.
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_TOPBAR_DATA);
    }

    public bool IsValidKey(string p_key) => localizationDict.ContainsKey(p_key);

    /// <summary>The text of a key; an unknown one has none, and the log tells of it once.</summary>
    public string GetStr(string p_key)
    {
        if (localizationDict.TryGetValue(p_key, out string? text)) return text;
        if (p_key.Length > 0 && localizationDict.Count > 0 && _missing.Add(p_key)) Log.Warn($"there is no text {p_key}");
        return "";
    }

    public string GetStr(string p_key, params object[] args)
    {
        string text = GetStr(p_key);
        if (args.Length == 0) return text;
        try { return string.Format(CultureInfo.CurrentCulture, text, args); }
        catch (FormatException)
        {
            Log.Error($"the text {p_key} can't be filled");
            return text;
        }
    }

    public string GetText(LOCALIZATION_TABLE t) => t.In(Now);

    /// <summary>A town's name in the player's language; towns without one go by their English name.</summary>
    public static string GetNameFromGameServerNameInfo(GameServerNameInfo name) => Now switch
    {
        Language.ChineseTraditional => name.ChineseTraditional,
        Language.ChineseSimplified => name.ChineseSimplified,
        Language.Japanese => name.Japanese,
        Language.Thai => name.Thai,
        Language.KOR => name.KOR,
        Language.SPA => name.SPA,
        Language.POR => name.POR,
        Language.French => name.French,
        Language.GER => name.GER,
        Language.RUS => name.RUS,
        _ => name.English,
    } is { Length: > 0 } own ? own : name.English;

    public string GetPlatformLan() => Now switch { Language.ChineseTraditional => "cht", Language.Japanese => "jp", Language.Thai => "tai", Language.KOR => "kr", _ => "en" };
    public string GetUrlLanSupport() => Now is Language.ChineseTraditional or Language.ChineseSimplified ? "cht" : "en";

    /// <summary>The list of pictures that differ by language.</summary>
    public void LoadCRC() => VarnoWebRequestLoad.Instance.Load(VarnoWebRequestLoad.LoadType.UNIQUE, ServerConfig.Instance.PatchUrl + "Localization/localizationfileinfo",
        VarnoWebRequestLoad.LoadingFlg.TEXT_DEFAULT, (bytes, _) =>
        {
            CrcDict.Clear();
            if (JsonHelper.TryDeserialize(AesCrypto.Decode(Encoding.UTF8.GetString(bytes ?? [])), out List<VarnoCrcInfo>? list))
                foreach (VarnoCrcInfo info in list) CrcDict[info.Name] = info;
            IsCrcLoad = true;
        });
}
