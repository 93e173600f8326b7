using SkiaSharp;
using Topten.RichTextKit;

namespace Varno.Engine;

/// <summary>Chooses the fonts by language. All texts are shaped anew when it changes.</summary>
[OutlivesReset("assets are the same for every game")]
public static class TextFonts
{
    private static readonly Dictionary<(string, int, bool), SKTypeface> Faces = [];
    private static readonly Dictionary<(int, int), SKTypeface?> Fallbacks = [];
    private static readonly HashSet<string> Missing = [];
    private static string _language = "en";

    static TextFonts()
    {
        FontFallback.CharacterMatcher = new Matcher();
        Statics.OnReset(() => Language = "en");
    }

    /// <summary>"en", "ja", "zh-Hant", "zh-Hans", "ko", "th" and so on. Han characters look different in each.</summary>
    public static string Language
    {
        get => _language;
        set
        {
            if (_language == value) return;
            _language = value;
            Fallbacks.Clear();
            TextLayout.Forget();
            IsInstalled("Noto Sans");
            if (value is "th") IsInstalled("Noto Sans Thai");
            if (value is "ja" or "ko" || value.StartsWith("zh", StringComparison.Ordinal)) IsInstalled(HanFamily);
        }
    }

    /// <summary>Without a font the system gives another one, in which texts are wider or lack characters: that is told once.</summary>
    internal static bool IsInstalled(string family)
    {
        string shown = Find(family, 400, false).FamilyName;
        if (shown.StartsWith(family, StringComparison.OrdinalIgnoreCase)) return true;
        if (Missing.Add(family)) Log.Warn($"the font \"{family}\" isn't installed; its texts are shown in \"{shown}\"");
        return false;
    }

    private static string HanFamily => _language switch
    {
        "ja" => "Noto Sans CJK JP",
        "ko" => "Noto Sans CJK KR",
        "zh-Hant" => "Noto Sans CJK TC",
        _ => "Noto Sans CJK SC",
    };

    internal static readonly FontMapper Mapper = new Map();

    private static SKTypeface Find(string family, int weight, bool lean)
    {
        if (Faces.TryGetValue((family, weight, lean), out SKTypeface? face)) return face;
        face = Ask(family);
        // Windows gives its own font instead of a missing one, but never bold, unless it is asked for by name.
        if (face.FamilyName != family) face = Ask(face.FamilyName);
        return Faces[(family, weight, lean)] = face;

        SKTypeface Ask(string name) => SKTypeface.FromFamilyName(name, weight, (int)SKFontStyleWidth.Normal, lean ? SKFontStyleSlant.Italic : SKFontStyleSlant.Upright) ?? SKTypeface.Default;
    }

    private sealed class Map : FontMapper
    {
        public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => Find("Noto Sans", style.FontWeight, style.FontItalic);
    }

    private static bool Has(SKTypeface face, int character)
    {
        using var font = new SKFont(face);
        return font.ContainsGlyph(character);
    }

    private sealed class Matcher : ICharacterMatcher
    {
        public SKTypeface MatchCharacter(string familyName, int weight, int width, SKFontStyleSlant slant, string[] bcp47, int character)
        {
            // The end of a line shows nothing; the only font of ours that draws it would make the line higher.
            if (character == '\n') return Find("Noto Sans", weight, false);
            if (Fallbacks.TryGetValue((character, weight), out SKTypeface? known)) return known!;
            SKTypeface? face = null;
            foreach (string family in new[] { HanFamily, "Noto Sans Thai", "Noto Sans Symbols2", "Noto Sans Math" })
                if (Find(family, weight >= 600 ? 700 : 400, false) is { } candidate && Has(candidate, character))
                {
                    face = candidate;
                    break;
                }
            face ??= SKFontManager.Default.MatchCharacter(familyName, weight, width, slant, bcp47, character);
            return (Fallbacks[(character, weight)] = face)!;
        }
    }
}
