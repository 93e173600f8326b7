using System.Globalization;

namespace Varno.Game;

/// <summary>Texts that follow a key, and numbers that count to their new value.</summary>
public static class TextExtension
{
    /// <summary>Shows the text of a key, in whatever language is chosen.</summary>
    public static void UpdateText(this Text text, string key) => text.Key = key;

    /// <summary>With groups of three digits.</summary>
    public static string Grouped(this int value) => Grouped((long)value);
    /// <inheritdoc cref="Grouped(int)"/>
    public static string Grouped(this long value) => value.ToString("#,0", CultureInfo.CurrentCulture);

    /// <summary>Milliseconds as minutes, seconds and thousandths, as they are in lists of best times.</summary>
    public static string Clocked(this int milliseconds) =>
        string.Create(CultureInfo.CurrentCulture, $"{milliseconds / 60000:00}:{milliseconds % 60000 / 1000m:00.000}");

    /// <summary>Seconds as minutes and seconds, as the clock of a fight shows them.</summary>
    public static string Timed(this int seconds) => string.Create(CultureInfo.InvariantCulture, $"{seconds / 60}:{seconds % 60:00}");

    /// <summary>With its sign, which some languages write apart.</summary>
    public static string Percent(this int value) => Texts.GetStr("PERCENT", value);
}
