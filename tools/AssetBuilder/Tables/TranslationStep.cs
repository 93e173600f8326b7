/*
 * Checks the game texts of each folder across its languages. Run parses each source into a
 * dictionary, then compares the languages with one another and scans single texts. Gaps and copies
 * of English go to the lists Unwritten and Copies, while Simplified letters and rude words go to
 * build.Fault. The texts themselves are only read. A source is found by its name, which must equal
 * a language code exactly.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Varno.AssetBuilder;

/// <summary>Looks for texts that somebody still has to translate: missing ones, copies of the English text, and words that somewhere mean something else.</summary>
internal sealed partial class TranslationStep : IAssetStep
{
    private const string English = "en";
    /// <summary>
    /// The length also sets the threshold for copies in Run: with ten languages, six must match the
    /// English text.
    /// </summary>
    private static readonly string[] Others = ["ja", "zh-Hant", "zh-Hans", "ko", "th", "fr", "de", "ru", "es", "pt"];

    /// <summary>Big5 knows the letters of Traditional Chinese, and hardly one that only Simplified Chinese has.</summary>
    private static readonly Encoding Traditional = CodePagesEncodingProvider.Instance.GetEncoding(950, EncoderFallback.ReplacementFallback, DecoderFallback.ReplacementFallback)!;

    /// <summary>Harmless words with a second meaning where people speak that language.</summary>
    private static readonly Dictionary<string, Regex> Rude = new() { ["es"] = RudeInSpanish(), ["pt"] = RudeInPortuguese(), ["fr"] = RudeInFrench(), ["de"] = RudeInGerman(), ["ru"] = RudeInRussian() };

    public int Order => 25;

    public void Run(Build build)
    {
        foreach (var feature in build.Of("text").GroupBy(s => s.Folder))
        {
            // Two sources of the same name in one folder make ToDictionary throw.
            var texts = feature.ToDictionary(s => s.Name, s => Read(s.Text));
            foreach (string language in Others.Prepend(English))
            {
                // The yardstick is every key found in any language, not just in English, so a key
                // that only French has counts as missing in English too. A language without a
                // source lacks them all.
                string[] missing = [.. texts.Values.SelectMany(t => t.Keys).Distinct().Except(texts.GetValueOrDefault(language, []).Keys)];
                if (missing.Length > 0) build.Unwritten.Add($"{feature.Key}/{language}.text lacks {missing.Length} texts, {missing[0]} the first");
            }
            foreach ((string key, string text) in texts.GetValueOrDefault("zh-Hant", []))
                if (string.Concat(text.Where(IsSimplified)) is { Length: > 0 } letters) build.Fault($"{feature.Key}/zh-Hant.text: {key} has letters of Simplified Chinese: {letters}");
            // Only the first match in a text is named.
            foreach ((string language, var rude) in Rude)
                foreach ((string key, string text) in texts.GetValueOrDefault(language, []))
                    if (rude.Match(text) is { Success: true } word) build.Fault($"{feature.Key}/{language}.text: {key} has a word that is rude somewhere: {word.Value}");
            // A missing translation yields null and so never counts as a copy. Texts without a
            // match for Word, such as "OK", are left out.
            string[] copies = [.. texts.GetValueOrDefault(English, []).Where(e => Word().IsMatch(e.Value) && Others.Count(l => texts.GetValueOrDefault(l)?.GetValueOrDefault(e.Key) == e.Value) > Others.Length / 2).Select(e => e.Key)];
            if (copies.Length > 0) build.Copies.Add($"{feature.Key}: in most languages still English: {string.Join(' ', copies)}");
        }
    }

    /// <summary>
    /// Big5 takes two bytes for a Chinese letter it knows; one it lacks, such as 们, becomes a
    /// single-byte question mark. The range keeps Latin letters and punctuation out, which are
    /// short as well.
    /// </summary>
    private static bool IsSimplified(char letter) => letter is >= '\u4E00' and <= '\u9FFF' && Traditional.GetByteCount([letter]) < 2;

    /// <summary>By table and key.</summary>
    private static Dictionary<string, string> Read(string file)
    {
        var texts = new Dictionary<string, string>();
        string table = "";
        // The table line keeps its brackets as prefix: "[hero]" and then "name = A=B" give the key
        // "[hero]name" with the text "A=B". A repeated key overwrites the earlier one.
        foreach (string line in file.Split('\n').Select(l => l.Trim()))
            if (line.StartsWith('[')) table = line;
            else if (!line.StartsWith('#') && line.Split('=', 2) is [var key, var text]) texts[table + key.Trim()] = text.Trim();
        return texts;
    }

    /// <summary>
    /// The word boundaries spare longer words: "coger" matches, "recoger" doesn't.
    /// </summary>
    [GeneratedRegex(@"\b(cog(e[rns]?|id[oa]s?|iendo|ió)|colas?|nabos?|boll[ao]s?|pitorro|pico|se viene|pompas?|chis|bisca|hala|tola)\b", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex RudeInSpanish();

    [GeneratedRegex(@"\b(rolam?|nabos?|bisca|precoces?)\b", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex RudeInPortuguese();

    [GeneratedRegex(@"\b(gicl\w+|poils?|bourses?|ramoné\w*|bangs?|graines?|joints?|pétards?|elle est chaude)\b", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex RudeInFrench();

    [GeneratedRegex(@"\b(nieten?|blasen?|ständer\w*)\b", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex RudeInGerman();

    /// <summary>
    /// The first stem needs at least one more letter, the second also matches alone.
    /// </summary>
    [GeneratedRegex(@"\b(прокладк\w+|фюр\w*)\b", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex RudeInRussian();

    /// <summary>Short forms may well stay. A word wants a translation, and a name the letters of most languages.</summary>
    [GeneratedRegex(@"(?<![\p{L}{])\p{L}?\p{Ll}{3,}")]
    private static partial Regex Word();
}
