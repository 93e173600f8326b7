using System.Globalization;
using System.Net;
using System.Text;

namespace Varno.LocalServer;

/// <summary>The servers' pages: what is on, news, house rules, and what a player should know about accounts and rights. Their words are the game's own texts.</summary>
internal sealed class Pages
{
    private const long Day = 86400, Hour = 3600, Minute = 60;

    private readonly Dictionary<string, LOCALIZATION_TABLE> _texts;

    public Pages(string content)
    {
        var reader = new TemDataReader();
        reader.ReadStream(File.ReadAllBytes(Path.Combine(content, "Designs", "VarnoTextData.bin")));
        reader.ReadStream(File.ReadAllBytes(Path.Combine(content, "ExVarnoTextData.bin")));
        // The town is called like its first street.
        _texts = new(((string[])["LOCALIZATION_TABLE", "STAGETEXT_TABLE"]).SelectMany(table => reader.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", table)));
    }

    /// <summary>Tells what is on and what time it is.</summary>
    public Func<(List<EventSpan> Events, long Now)> Calendar { get; set; } = () => ([], 0);

    /// <summary>Hears of whoever opens the festivals' page, by what stands in its address.</summary>
    public Action<string> Read { get; set; } = _ => { };

    /// <summary>The whole page of an address; null when there is none. Browsers say which languages they want.</summary>
    public byte[]? Find(string path, string wanted)
    {
        Language language = Of(wanted);
        switch (path.Trim('/').Split('/'))
        {
            case ["pages", "news", var named]:
                language = Enum.TryParse(named, out Language one) ? one : language;
                return Page("NEWS_TITLE", Words("NEWS_TEXT", language) + Part("BANNER_KILN", language) + Part("BANNER_CAKE", language) + Code(GiftRules.OfNews, language), language);
            case ["pages", "events", var reader]:
                Read(reader);
                return Page("HOME_WEB", WhatIsOn(language), language);
            case ["pages", "board"]:
                return Page("BOARD_TITLE", $"{WhatIsOn(language)}{Code(GiftRules.OfSeason(Calendar().Now), language)}<h2>{In("NEWS_TITLE", language)}</h2>\n{Words("NEWS_TEXT", language)}", language);
            case ["pages", "home"]: return Page("GAME_TITLE", Words("PAGE_HOME_TEXT", language), language);
            case ["pages", "rules", _]: return Page("TERMS_RULES", Words("TERMS_SHORT", language), language);
            case ["pages", "privacy", _]: return Page("TERMS_PRIVACY", Words("PAGE_PRIVACY_TEXT", language), language);
            case ["pages", "account"]: return Page("TITLE_ACCOUNT", Words("PAGE_ACCOUNT_TEXT", language), language);
            case ["pages", "rights"]: return Page("SETTING_RIGHTS", Words("PAGE_RIGHTS_TEXT", language) + Lines(Rights()), language);
            // The short rules end with what the other text begins with.
            case ["pages", "policy"]: return Encoding.UTF8.GetBytes(JsonHelper.Serialize(new Dictionary<string, string> { ["content"] = $"{Text("TERMS_SHORT", language).Split("\n\n")[0]}\n\n{Text("PAGE_PRIVACY_TEXT", language)}" }));
            default: return null;
        }
    }

    /// <summary>Events, and how long they last; the game makes a way there of each. What belongs to one of them has its name, and isn't told twice.</summary>
    private string WhatIsOn(Language language)
    {
        (List<EventSpan> events, long now) = Calendar();
        if (events.Count == 0) return Words("BOARD_QUIET", language);
        return $"<ul>\n{string.Concat(events.DistinctBy(span => span.Row.w_NAME).Select(span => $"<li data-event=\"{span.Row.n_ID}\"><b>{In(span.Row.w_NAME, language)}</b> · {WebUtility.HtmlEncode(Left(span.End - now, language))}</li>\n"))}</ul>\n";
    }

    private string Left(long seconds, Language language)
    {
        (long length, string unit) = seconds > Day ? (Day, "TIME_DAY") : seconds > Hour ? (Hour, "TIME_HOUR") : (Minute, "TIME_MINUTE");
        return seconds <= Minute ? Text("TIME_LESS_THAN_MINUTE", language) : Text("TIME_REMAIN", language).Replace("{0}", seconds / length + Text(unit, language));
    }

    private string Code(string code, Language language) => $"<p>{In("BOARD_CODE", language).Replace("{0}", $"<b>{code}</b>")}</p>\n";

    /// <summary>Whose works the game uses: the text that lies beside the program, without its first line, which the page says in the reader's language.</summary>
    private static string Rights() => Path.Combine(AppContext.BaseDirectory, "NOTICES.txt") is var file && File.Exists(file) ? string.Join('\n', File.ReadLines(file).Skip(1)) : "";

    /// <summary>What a banner at home tells, too.</summary>
    private string Part(string banner, Language language) => $"<h2>{In(banner, language)}</h2>\n{Words(banner + "_NOTE", language)}";

    private string Words(string key, Language language) => Lines(Text(key, language));
    private static string Lines(string text) => string.Concat(text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(line => $"<p>{WebUtility.HtmlEncode(line)}</p>\n"));

    private byte[] Page(string title, string body, Language language) =>
        Encoding.UTF8.GetBytes($"<!doctype html>\n<html><head><meta charset=\"utf-8\"><title>{In(title, language)}</title></head>\n<body><h1>{In(title, language)}</h1>\n{body}</body></html>\n");

    public string Text(string key, Language language) => _texts.GetValueOrDefault(key)?.In(language) ?? "";
    /// <summary>A text in all languages, as chat lines have it: each in a part that only games in this language show.</summary>
    public string InAll(string key) => string.Concat(Enum.GetValues<Language>().Where(language => language != Language.Unknown).Select(language => $"<lang {(int)language}>{Text(key, language)}</lang>"));
    private string In(string key, Language language) => WebUtility.HtmlEncode(Text(key, language));

    /// <summary>The language that a reader wants most, by the header that says so.</summary>
    public static Language Of(string wanted) => wanted.Split(',')[0].Split('-', ';')[0].Trim().ToLower(CultureInfo.InvariantCulture) switch
    {
        "de" => Language.GER, "fr" => Language.French, "es" => Language.SPA, "pt" => Language.POR, "ru" => Language.RUS, "ja" => Language.Japanese, "ko" => Language.KOR, "th" => Language.Thai,
        "zh" => wanted.Contains("CN", StringComparison.OrdinalIgnoreCase) || wanted.Contains("Hans", StringComparison.OrdinalIgnoreCase) ? Language.ChineseSimplified : Language.ChineseTraditional,
        _ => Language.English,
    };
}
