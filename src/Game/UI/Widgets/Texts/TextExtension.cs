using System.Globalization;

namespace Varno.Game;

/// <summary>Texts that follow a key, and numbers that count to their new value.</summary>
public static class TextExtension
{
    private const float CountSeconds = 0.2f;

    /// <summary>Shows the text of a key, in whatever language is chosen.</summary>
    public static void UpdateText(this Text text, string key) => text.Key = key;

    /// <summary>Counts from one number to another, which is the caller's at once. False when there is nothing to count.</summary>
    public static bool TweenValue(this Text text, ref int nowVal, int newVal)
    {
        int from = nowVal;
        nowVal = newVal;
        Tweens.CancelOwner(text);
        if (from == newVal)
        {
            text.Value = Of(newVal);
            return false;
        }
        // Each step adds to a whole number: a float can't hold the last digits of a fortune.
        Tweens.Value(text, 0, 1, CountSeconds, part => text.Value = Of(from + (long)(((double)newVal - from) * part))).OnComplete(() => text.Value = Of(newVal));
        return true;
    }

    /// <summary>Counts from the number that the text shows.</summary>
    public static void TryTweenValue(this Text text, int newVal)
    {
        int now = int.TryParse(text.Value, NumberStyles.Integer, CultureInfo.InvariantCulture, out int shown) ? shown : 0;
        text.TweenValue(ref now, newVal);
    }

    /// <summary>With groups of three digits.</summary>
    public static string Grouped(this int value) => Grouped((long)value);
    /// <inheritdoc cref="Grouped(int)"/>
    public static string Grouped(this long value) => value.ToString("#,0", CultureInfo.CurrentCulture);

    /// <summary>With its sign, which some languages write apart.</summary>
    public static string Percent(this int value) => Texts.GetStr("PERCENT", value);

    private static string Of(long value) => value.ToString(CultureInfo.InvariantCulture);
}
