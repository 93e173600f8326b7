namespace Varno.Game;

public static class SettingsScreens
{
    public static readonly ScreenId<ILanguageScreen> Language = new("UI_Language");
}

/// <summary>The choice of the language; calls back when another one was chosen.</summary>
public interface ILanguageScreen { void Setup(Callback? p_cb); }
