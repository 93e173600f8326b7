using System.Text.RegularExpressions;

namespace Varno.AssetBuilder;

/// <summary>Sets what writers can't see: spaces at which a line must not end, words of Korean and Japanese that stay whole, and places where a Thai line may end without a space.</summary>
internal static partial class Typesetting
{
    private const string Fixed = "\u00A0", Joined = "\u2060", Parted = "\u200B";

    public static string Set(string language, string text) => language switch
    {
        "fr" => AfterQuote().Replace(BeforeSign().Replace(Units(text), Fixed), Fixed),
        "de" => BehindHyphen().Replace(BeforeDots().Replace(Units(text), Fixed), Joined),
        "es" => Units(text),
        "pt" => BeforeUnit().Replace(text, Fixed),
        "ru" => BehindHyphen().Replace(BeforeDash().Replace(BeforeUnit().Replace(text, Fixed), Fixed), Joined),
        "th" => WithinThai().Replace(text, Fixed).Replace("|", Parted, StringComparison.Ordinal),
        "ko" => WithinWord().Replace(text, Joined),
        "ja" => WithinPhrase().Replace(WithinBrackets().Replace(text, Joined), Joined),
        "zh-Hans" or "zh-Hant" => WithinBrackets().Replace(BeforeCounted().Replace(text, Fixed), Joined),
        _ => text,
    };

    private static string Units(string text) => BeforePercent().Replace(BeforeUnit().Replace(text, Fixed), Fixed);

    // A placeholder stands for a number.
    [GeneratedRegex(@"(?<=[\d}]) (?=(s|Sek|Min|Std|min|h|j|MB|Mo|с|ч|мин|МБ)(?!\p{L}))")]
    private static partial Regex BeforeUnit();
    [GeneratedRegex(@"(?<=[\d}]) ?(?=%)")]
    private static partial Regex BeforePercent();
    // A colon within a time or an address has no space after it.
    [GeneratedRegex(@"(?<=[\p{L}\d}).]) ?(?=[!?;»]|:(?!\S))| (?=[!?;»]|:(?!\S))")]
    private static partial Regex BeforeSign();
    [GeneratedRegex(@"(?<=«) ?(?=[^\s\u00A0])")]
    private static partial Regex AfterQuote();
    [GeneratedRegex(@" (?=…)")]
    private static partial Regex BeforeDots();
    [GeneratedRegex(@" (?=— )")]
    private static partial Regex BeforeDash();
    // What is never a word by itself: "3-mal", "что-нибудь".
    [GeneratedRegex(@"(?<=\d-)(?=mal)|(?<=\p{L}-)(?=(то|либо|нибудь)(?!\p{L}))")]
    private static partial Regex BehindHyphen();
    // A number stays with its unit or counting word, a level with its number, a word with the sign that says it twice, and with the small word that closes it.
    [GeneratedRegex(@"(?<=[\d}]) (?=วิ|นาที|ชม|วัน|ครั้ง|ทุ่ม|โมง|คน|ตัว|ดวง|ดาว|ชิ้น|อย่าง|นัด|เท่า|ใบ|ลูก|ต้น|เล่ม|สาย|หน้า|ผืน|บาน|หยด|ขั้น|บรรทัด)|(?<=เลเวล) (?=[\d{])| (?=ๆ)|(?<=ๆ) (?=นะ|จ้า|ด้วย|ได้|เลย|ก็)")]
    private static partial Regex WithinThai();
    // Without it a line may end after every syllable.
    [GeneratedRegex(@"(?<=\p{IsHangulSyllables})(?=[\p{L}\d{])|(?<=[\p{L}\d}])(?=\p{IsHangulSyllables})")]
    private static partial Regex WithinWord();
    // A phrase ends with its particles: never before hiragana (save after を), within a run of kanji or katakana, between a number and what it counts, after an honorific, within a verb or a noun of two, after a small っ, between の and a number, after もう and その, nor within Tiri's good and bad news.
    [GeneratedRegex(@"(?<=[\p{L}ー\d}%])(?<!を)(?=\p{IsHiragana})|(?<=[一-鿿々])(?=[一-鿿々])|(?<=[\p{IsKatakana}])(?=[\p{IsKatakana}])|(?<=[\d}])(?=[一-鿿\p{IsKatakana}])|(?<=[おご第])(?=[一-鿿\d{])|(?<=の)(?=[\d{])|(?<=もう|[こそあど]の|[思言使洗]い)(?=[一-鿿\d])|(?<=[一-鿿][きしちみりびぎけせめれえ]|っ)(?=[一-鿿])|(?<=[良悪]い)(?=知らせ)")]
    private static partial Regex WithinPhrase();
    // A Chinese number stays with its unit or counting word.
    [GeneratedRegex(@"(?<=[\d}]) (?=[秒分天小个個级級次位名层層颗顆点點张張])")]
    private static partial Regex BeforeCounted();
    // What stands behind a name in brackets goes into the next line as a whole.
    [GeneratedRegex(@"(?<=（[^（）]{1,12})(?<!{\d*)(?!\d*})(?=[^（）]{1,12}）)")]
    private static partial Regex WithinBrackets();
}
