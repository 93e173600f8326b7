namespace Varno.Engine;

/// <summary>Chooses the fonts; all texts are shaped anew when it changes.</summary>
public static class TextFonts
{
    /// <summary>"en", "ja", "zh-Hant", "zh-Hans", "ko", "th", ...</summary>
    public static string Language { get; set; } = "en";
}
