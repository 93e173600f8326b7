using System.Text;
using System.Text.RegularExpressions;

namespace Varno.AssetBuilder;

/// <summary>Looks for texts that somebody still has to translate: missing ones, and copies of the English text.</summary>
internal sealed partial class TranslationStep : IAssetStep
{
    private const string English = "en";
    private static readonly string[] Others = ["ja", "zh-Hant", "zh-Hans", "ko", "th", "fr", "de", "ru", "es", "pt"];

    /// <summary>Big5 knows the letters of Traditional Chinese, and hardly one that only Simplified Chinese has.</summary>
    private static readonly Encoding Traditional = CodePagesEncodingProvider.Instance.GetEncoding(950, EncoderFallback.ReplacementFallback, DecoderFallback.ReplacementFallback)!;

    public int Order => 25;

    public void Run(Build build)
    {
        foreach (var feature in build.Of("text").GroupBy(s => s.Folder))
        {
            var texts = feature.ToDictionary(s => s.Name, s => Read(s.Text));
            foreach (string language in Others.Prepend(English))
            {
                string[] missing = [.. texts.Values.SelectMany(t => t.Keys).Distinct().Except(texts.GetValueOrDefault(language, []).Keys)];
                if (missing.Length > 0) build.Unwritten.Add($"{feature.Key}/{language}.text lacks {missing.Length} texts, {missing[0]} the first");
            }
            foreach ((string key, string text) in texts.GetValueOrDefault("zh-Hant", []))
                if (string.Concat(text.Where(IsSimplified)) is { Length: > 0 } letters) build.Fault($"{feature.Key}/zh-Hant.text: {key} has letters of Simplified Chinese: {letters}");
            string[] copies = [.. texts.GetValueOrDefault(English, []).Where(e => Word().IsMatch(e.Value) && Others.Count(l => texts.GetValueOrDefault(l)?.GetValueOrDefault(e.Key) == e.Value) > Others.Length / 2).Select(e => e.Key)];
            if (copies.Length > 0) build.Copies.Add($"{feature.Key}: in most languages still English: {string.Join(' ', copies)}");
        }
    }

    private static bool IsSimplified(char letter) => letter is >= '\u4E00' and <= '\u9FFF' && Traditional.GetByteCount([letter]) < 2;

    /// <summary>By table and key.</summary>
    private static Dictionary<string, string> Read(string file)
    {
        var texts = new Dictionary<string, string>();
        string table = "";
        foreach (string line in file.Split('\n').Select(l => l.Trim()))
            if (line.StartsWith('[')) table = line;
            else if (!line.StartsWith('#') && line.Split('=', 2) is [var key, var text]) texts[table + key.Trim()] = text.Trim();
        return texts;
    }

    /// <summary>Short forms may well stay. A word wants a translation, and a name the letters of most languages.</summary>
    [GeneratedRegex(@"(?<![\p{L}{])\p{L}?\p{Ll}{3,}")]
    private static partial Regex Word();
}
