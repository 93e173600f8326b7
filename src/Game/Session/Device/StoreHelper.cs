namespace Varno.Game;

/// <summary>The game's page in its store: asks for a rating once a year, and sends the player there for a new version.</summary>
public static class StoreHelper
{
    /// <summary>A year in seconds.</summary>
    private const long ratingExpiredTime = 31_556_926;

    static StoreHelper() => Statics.OnReset(() => UsualPage = "");

    /// <summary>The page that counts when the server list names none.</summary>
    public static string UsualPage { get; set; } = "";

    private static string Page => PageOf(ServerConfig.Instance.ServerSetting?.Store.Google ?? "", Save.ChannelID);

    /// <summary>Asking counts, whatever the player answers. Without a page there is nothing to ask for.</summary>
    public static void OpenStoreReview()
    {
        long now = VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        if (now < Save.RatingExpiredTime || Page.Length == 0) return;
        UI.Open(CommonUI.Id, box =>
        {
            Save.RatingExpiredTime = now + ratingExpiredTime;
            VarnoPlayerLocalData.Instance.Save();
            box.MuteSE = true;
            box.SetupQuestion("STORE_RATING", OpenPage, null);
        });
    }

    /// <summary>This version is too old for the servers.</summary>
    public static void OpenMarket() => UI.Open(CommonUI.Id, box =>
    {
        box.MuteSE = true;
        box.SetupConfirmByKey("COMMON_TIP", "APPLICATION_HAS_NEW_VERSION", "COMMON_OK", () =>
        {
            OpenPage();
            VarnoSceneManager.Instance.GoToTitle();
        });
    });

    private static void OpenPage()
    {
        if (Page is { Length: > 0 } page) Device.OpenUrl(page);
    }

    /// <summary>The setting is an address, or a list with one for each shop that the game can come from.</summary>
    public static string PageOf(string setting, string channel)
    {
        if (setting.StartsWith("http", StringComparison.Ordinal)) return setting;
        if (setting.Length == 0 || !JsonHelper.TryDeserialize(setting, out StoreUrlArray? list)) return UsualPage;
        int own = list.channelIDs.IndexOf(channel);
        return own >= 0 && own < list.urls.Count ? list.urls[own] : list.defaultUrl is { Length: > 0 } usual ? usual : UsualPage;
    }
}

/// <summary>The pages of the shops, each at the place of its channel.</summary>
public sealed class StoreUrlArray
{
    public List<string> channelIDs = [], urls = [];
    public string defaultUrl = "";
}
