namespace Varno.Game;

/// <summary>Tells a player in one line why files fail and what helps, also before there is a game that could show it.</summary>
public static class FileTrouble
{
    public const string Saving = "SAVING_FAILED", Installation = "INSTALLATION_DAMAGED", Running = "GAME_ALREADY_RUNS";

    /// <summary>In the player's language if the texts that come with the program can be read, else in English.</summary>
    public static string Tell(string key)
    {
        try
        {
            VarnoDataReader.Instance.ReadTextDataLocal();
            return VarnoDataReader.Instance.DeserializeTableToClass<string, LOCALIZATION_TABLE>("w_KEY", nameof(LOCALIZATION_TABLE))[key].In(Chosen());
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or KeyNotFoundException or System.Security.Cryptography.CryptographicException)
        {
            return InEnglish(key);
        }
    }

    /// <summary>The same for a box of the desktop. A plain Linux draws it with Latin letters only: whoever writes with others finds English below. Without the desktop's language it breaks off at the first accent, so English stands there alone.</summary>
    public static string TellInBox(string key)
    {
        string own = Tell(key);
        if (!OperatingSystem.IsLinux() || own.All(char.IsAscii)) return own;
        if (!Device.HasAccents) return InEnglish(key);
        return own.Any(static sign => char.IsLetter(sign) && sign > 'ɏ') ? $"{own}\n{InEnglish(key)}" : own;
    }

    private static string InEnglish(string key) => key switch
    {
        Saving => "The game can't save: the disk is full or write-protected. Please free some space and try again. What you have saved is safe.",
        Running => "The game is already running.",
        _ => "Some of the game's files are missing or damaged. Please install the game again. What you have saved is safe.",
    };

    private static Language Chosen()
    {
        try { return LocalizationManager.ChosenLanguage; }
        // The choice lies where nothing can be kept.
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return LocalizationManager.GetGameLanguageBySystem(); }
    }
}
