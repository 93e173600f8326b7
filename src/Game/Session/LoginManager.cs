namespace Varno.Game;

/// <summary>Marks of the login that other parts ask for.</summary>
public sealed class LoginManager : Singleton<LoginManager>
{
    /// <summary>No server counts the player as logged in.</summary>
    public bool IsClearServerInfo { get; set; } = true;
    /// <summary>The game logs in by itself and asks nothing.</summary>
    public bool IsNofeelLogin { get; set; } = true;
}

/// <summary>The page of the game in its store.</summary>
public static class StoreHelper
{
    public static void OpenMarket() => UIManager.Instance.LoadResourceUI<CommonUI>("UI_CommonMsg", box => box.SetupConfirmByKey("COMMON_TIP", "APPLICATION_HAS_NEW_VERSION", "COMMON_OK", () =>
    {
        if (ServerConfig.Instance.ServerSetting?.Store.Google is { Length: > 0 } page) Device.OpenUrl(page);
        UIManager.Instance.CloseAllUI(() => VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_SWITCH, VarnoSceneManager.LoadingType.DEFAULT));
    }));

    /// <summary>Asks a lucky player for a word in the store.</summary>
    public static void OpenStoreReview() => Later.Call();
}
