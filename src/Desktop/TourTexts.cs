using System.Globalization;
using System.Text.RegularExpressions;
using Varno.Game;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>Finds the English texts that a tour names while the game speaks another language.</summary>
internal static partial class TourTexts
{
    private static readonly Dictionary<(string, Language), string[]> Known = [];
    /// <summary>What the known ones were taken from: a later download brings more.</summary>
    private static object? _source;

    private static IEnumerable<Dictionary<string, LOCALIZATION_TABLE>> Tables =>
        typeof(VarnoTextDataManager).GetProperties().Select(p => p.GetMethod!.IsStatic ? null : p.GetValue(VarnoTextDataManager.Instance)).OfType<Dictionary<string, LOCALIZATION_TABLE>>();

    public static Language? Language(string code) => Array.Find(LocalizationScriptableObject.languagePopupInfos, i => i.Code == code)?.languageEnum;

    /// <summary>Whether a shown text is the wanted one, or its translation.</summary>
    public static bool Reads(string shown, string wanted)
    {
        if (shown.Replace("\u2060", "").Contains(wanted, StringComparison.Ordinal)) return true;
        Language language = LocalizationScriptableObject.Instance.m_Language;
        if (language is Varno.Shared.Language.English or Varno.Shared.Language.Unknown) return false;
        if (long.TryParse(wanted, NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out long number)) return shown.Contains(number.Grouped(), StringComparison.Ordinal);
        object source = VarnoTextDataManager.Instance.LOCALIZATION_TABLE_DICT;
        if (!ReferenceEquals(_source, source)) Known.Clear();
        _source = source;
        if (!Known.TryGetValue((wanted, language), out string[]? texts)) Known[(wanted, language)] = texts = [.. Translations(wanted, language)];
        shown = Plain(shown);
        // Values aren't translated: "Level 6" isn't "Stufe 15".
        return Array.Exists(texts, text => shown.Contains(text, StringComparison.Ordinal)) && Digits().Matches(wanted).All(n => shown.Contains(n.Value, StringComparison.Ordinal));
    }

    /// <summary>Of a text with places for values, the longest piece between them counts. One without a letter would stand in any text.</summary>
    private static IEnumerable<string> Translations(string wanted, Language language)
    {
        foreach (LOCALIZATION_TABLE row in Tables.SelectMany(table => table.Values))
            if (row.w_ENG.Contains(wanted, StringComparison.Ordinal) || row.w_ENG.Contains('{') && Regex.IsMatch(wanted, $"^{Place().Replace(Regex.Escape(row.w_ENG), ".+")}$"))
                if (Place().Split(Plain(row.In(language))).MaxBy(piece => piece.Length) is { Length: > 0 } piece && (piece.Any(char.IsLetter) || !wanted.Any(char.IsLetter))) yield return piece;
    }

    /// <summary>Without spaces and what joins letters: talks and pages break their lines themselves.</summary>
    private static string Plain(string text) => Unseen().Replace(text, "");

    [GeneratedRegex(@"[\s\u2060]+")]
    private static partial Regex Unseen();

    [GeneratedRegex(@"\d+")]
    private static partial Regex Digits();

    [GeneratedRegex(@"\\?\{\d+[^}]*\}")]
    private static partial Regex Place();
}
