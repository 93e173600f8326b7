using System.Globalization;
using System.Net;
using System.Text;

namespace Varno.LocalServer;

/// <summary>The servers' few pages: news by the name of a language, what is on, house rules and privacy by that of a region. Their words are the game's own texts.</summary>
internal sealed class Pages
{
    private readonly Dictionary<string, LOCALIZATION_TABLE> _texts;

    public Pages(string content)
    {
        var reader = new TemDataReader();
        reader.ReadStream(File.ReadAllBytes(Path.Combine(content, "Designs", "VarnoTextData.bin")));
        // The town is called like its first street.
        _texts = new(((string[])["LOCALIZATION_TABLE", "STAGETEXT_TABLE"]).SelectMany(table => reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", table)));
    }

    /// <summary>A whole page for its address; null when there is none. Browsers say which languages they want.</summary>
    public byte[]? Find(string path, string wanted) => path.Trim('/').Split('/') switch
    {
        ["pages", "news", var language] => Page(Enum.TryParse(language, out Language named) ? named : Language.English,
            ("NEWS_TITLE", "NEWS_TEXT"), ("BANNER_KILN", "BANNER_KILN_NOTE"), ("BANNER_CAKE", "BANNER_CAKE_NOTE"), ("HOME_PRESENTS", "LOGIN_BONUS_NOTE")),
        ["pages", "events"] => Page(Of(wanted), ("HOMETOP_EVENT", ""), ("EVENT_CONCERT", "RULE_CONCERT"), ("EVENT_GARDEN", "RULE_GARDEN"), ("EVENT_HILL", "RULE_HILL"), ("EVENT_FRONTS", "RULE_FRONTS")),
        ["pages", "rules", _] => Page(Of(wanted), ("TERMS_RULES", "TERMS_SHORT")),
        ["pages", "privacy", _] => Page(Of(wanted), ("TERMS_PRIVACY", "TERMS_SHORT")),
        _ => null,
    };

    /// <summary>The first part names the page; each of the others has a heading of its own.</summary>
    private byte[] Page(Language language, params (string Title, string Text)[] parts)
    {
        string head = In(parts[0].Title, language);
        IEnumerable<string> all = parts.Select((part, i) => $"<h{(i == 0 ? 1 : 2)}>{In(part.Title, language)}</h{(i == 0 ? 1 : 2)}>\n"
            + string.Concat(In(part.Text, language).Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => $"<p>{line}</p>\n")));
        return Encoding.UTF8.GetBytes($"<!doctype html>\n<html><head><meta charset=\"utf-8\"><title>{head}</title></head>\n<body>{string.Concat(all)}</body></html>\n");
    }

    public string Text(string key, Language language) => _texts.GetValueOrDefault(key)?.In(language) ?? "";
    private string In(string key, Language language) => WebUtility.HtmlEncode(Text(key, language));

    private static Language Of(string wanted) => wanted.Split(',')[0].Split('-', ';')[0].Trim().ToLower(CultureInfo.InvariantCulture) switch
    {
        "de" => Language.GER, "fr" => Language.French, "es" => Language.SPA, "pt" => Language.POR, "ru" => Language.RUS, "ja" => Language.Japanese, "ko" => Language.KOR, "th" => Language.Thai,
        "zh" => wanted.Contains("CN", StringComparison.OrdinalIgnoreCase) || wanted.Contains("Hans", StringComparison.OrdinalIgnoreCase) ? Language.ChineseSimplified : Language.ChineseTraditional,
        _ => Language.English,
    };
}
