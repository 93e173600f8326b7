namespace Varno.Game.Account;

/// <summary>Marks of the login that other parts ask for.</summary>
public sealed class LoginManager : Singleton<LoginManager>
{
    /// <summary>No server counts the player as logged in.</summary>
    public bool IsClearServerInfo { get; set; } = true;
    /// <summary>The game logs in by itself and asks nothing.</summary>
    public bool IsNofeelLogin { get; set; } = true;
    /// <summary>The player has just left, or may want to go elsewhere: the title waits for him instead of logging the same account in again.</summary>
    public bool IsSwitchAccount { get; set; }

    /// <summary>The news of the game.</summary>
    public static void ShowNotice() => ShowNotice(ServerConfig.Instance.GameNoticeUrl);

    /// <summary>The news at an address, in the player's language; without an address a word that there are none.</summary>
    public static void ShowNotice(string address)
    {
        if (address.Length == 0)
        {
            VarnoGameManager.ShowTipDialogByKey("NOTICE_CONFIG_INFO_1");
            return;
        }
        UI.Open(TitleScreens.WebPage, page => page.Setup(address + LocalizationScriptableObject.Instance.m_Language));
    }
}
