using Varno.Game;

namespace Varno.Desktop;

/// <summary>Lets the game's own screens open in the showroom: with their texts, and as far as they can stand without a game.</summary>
internal static class ShowroomTexts
{
    /// <summary>Takes the texts of a language as the game has them, and straight from their sources before it has any.</summary>
    public static void Read(string language)
    {
        var texts = new Dictionary<string, string>();
        foreach (string file in Directory.EnumerateFiles("assets/texts", language + ".text", SearchOption.AllDirectories))
            foreach (string line in File.ReadLines(file))
                if (line.Split('=', 2) is [var key, var text]) texts[key.Trim()] = text.Trim().Replace("\\n", "\n");
        if (texts.Count == 0) throw new FormatException($"there are no texts in \"{language}\"");
        TextFonts.Language = language;
        Text.Translate = key => (VarnoTextDataManager.Reader is null ? null : VarnoTextDataManager.Instance.LOCALIZATION_TABLE_DICT.GetValueOrDefault(key)?.In(TourTexts.Language(language) ?? Shared.Language.English)) ?? texts.GetValueOrDefault(key, key);
        Text.TranslateAll();
    }

    /// <summary>Screens open unseen and wait for their opener.</summary>
    public static void Open(Component made, string[] values)
    {
        if (made.SceneObject.Get<VarnoUIBase>() is not { } screen) return;
        screen.Group.Alpha = 1;
        if (values.Length > 0 || screen.GetType().GetMethod("Setup", Type.EmptyTypes) is not null) ScreenSetup.Call(screen, values);
    }
}
