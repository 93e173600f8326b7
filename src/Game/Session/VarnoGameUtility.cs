namespace Varno.Game;

/// <summary>Small things that the whole game asks for.</summary>
public static partial class VarnoGameUtility
{
    /// <summary>The text of a key in the player's language; empty when the table lacks it.</summary>
    public static string GetL10nValue(Dictionary<string, LOCALIZATION_TABLE> texts, string key) =>
        texts.TryGetValue(key, out LOCALIZATION_TABLE? row) ? Texts.GetText(row) : "";

    /// <summary>An address with the present time, so that nobody on the way answers with an old copy.</summary>
    public static string UrlAntiCache(string url) => $"{url}?{WallClock.Now.ToString("yyyyMMddHHmmss", System.Globalization.CultureInfo.InvariantCulture)}";

    /// <summary>On a screen wider than 16:9 a camera sees no farther to the sides than on others, but on one that is wider than <paramref name="widest"/>. True when the angle has changed.</summary>
    public static bool SetNewFov(ref float fov, float widest = float.PositiveInfinity)
    {
        float narrower = 16f / 9 / MathF.Min(Screen.Width / (float)Screen.Height, widest);
        if (narrower >= 1) return false;
        fov = 2 * MathF.Atan(MathF.Tan(fov * MathF.PI / 360) * narrower) * 180 / MathF.PI;
        return true;
    }
}
