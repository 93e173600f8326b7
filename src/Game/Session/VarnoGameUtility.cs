namespace Varno.Game;

/// <summary>Small things that the whole game asks for.</summary>
public static partial class VarnoGameUtility
{
    /// <summary>The text of a key in the player's language; empty when the table lacks it.</summary>
    public static string GetL10nValue(Dictionary<string, LOCALIZATION_TABLE> texts, string key) =>
        texts.TryGetValue(key, out LOCALIZATION_TABLE? row) ? LocalizationManager.Instance.GetText(row) : "";
}
