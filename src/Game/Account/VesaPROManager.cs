using System.Text.Json;
using System.Text.Json.Nodes;

namespace Varno.Game.Account;

/// <summary>Speaks with the publisher, who owns the accounts: logs the player in and keeps what it tells.</summary>
public sealed class VesaPROManager : SceneSingleton<VesaPROManager>
{
    /// <summary>The kind of account that has a name of its own.</summary>
    public const string NamedAccount = "name";
    public const string Guest = "guest";

    private const int Started = 1001, StartFailed = 1002, LoggedIn = 1101, LoginFailed = 1102, Switched = 1201, SwitchEnded = 1202, Cancelled = 1401, LoggedOut = 1404, Bound = 1407;

    /// <summary>The content server that the publisher names.</summary>
    public string voultCdnUrl { get; private set; } = "";

    public void Init() => Publisher.Start(userCallBackFun);
    public void VesaPROLogin() => Publisher.Login();
    public void RequestCDNUrl() => Publisher.Query("contentAddress", address =>
    {
        if (string.IsNullOrEmpty(address)) Log.Error("the publisher names no content server");
        else voultCdnUrl = address;
    });

    private void userCallBackFun(int code, string data)
    {
        VarnoPlayerLocalData local = VarnoPlayerLocalData.Instance;
        if (code is Switched or SwitchEnded or Cancelled or LoggedOut or LoginFailed) Net.LoggingIn = false;
        switch (code)
        {
            case Started:
                if (string.IsNullOrEmpty(local.SaveData.DevicesInfo)) Publisher.Query("device", text => Keep(save => save.DevicesInfo = text));
                Publisher.Query("country", text => Keep(save => save.CountryInfo = text));
                break;
            case StartFailed:
                // Nobody can log in without the publisher, and only another start can bring it back.
                VarnoGameManager.Instance.ShowConfirmMsg("LOGIN_FAILED", VarnoGameManager.Quit);
                break;
            case LoggedIn or Switched:
                Keep(save => (save.sdkUserID, save.sdkType) = (Read(data, "platformUserId"), Read(data, "type")));
                Net.LoginSuccessCallBack(data);
                break;
            case LoginFailed:
                VarnoGameManager.Instance.ShowConfirmMsg("LOGIN_FAILED");
                break;
            case Bound:
                Keep(save => (save.sdkUserID, save.sdkType) = (Read(data, "openId"), Read(data, "oauth_type")));
                break;
            case LoggedOut:
                if (!UI.IsOpen(TitleScreens.Title)) VarnoSceneManager.Instance.GoToTitle();
                break;
        }
    }

    /// <summary>The list of accounts tells people apart by name and level.</summary>
    public static void Describe()
    {
        if (Net.playerInfo.netPlayerInfo is not { } player) return;
        Publisher.Describe(account => account with { Name = player.Nickname, Level = PlayerHelper.Instance.GetLV(), Id = Save.CurrentPlayerID, Town = Save.LastChoseServiceZoneID });
        // Whoever has come from elsewhere may be known by a name.
        if (Publisher.Accounts is [{ Type: "" }, ..]) AskForWays((_, name) => Publisher.Bind(name, name.Length > 0 ? NamedAccount : Guest));
    }

    /// <summary>Tells the transfer code and the name that lead to the account; empty texts for those that it lacks.</summary>
    public static void AskForWays(Action<string, string> callback) => GlobalServerService.Instance.SendRequest<RetrieveSNSLinkInfoRes>(new RetrieveSNSLinkInfoReq { UniqueIdentifier = Save.CurrentPlayerID }, res =>
    {
        string Of(AccountSourceType type) => res.SNSLinkInfoList.Find(way => way.SourceType == (sbyte)type)?.Name ?? "";
        callback.CheckTargetToInvoke(Of(AccountSourceType.Device), Of(AccountSourceType.Limited));
    });

    /// <summary>The player makes room for somebody else.</summary>
    public static void Logout()
    {
        Describe();
        Publisher.Logout();
    }

    /// <summary>Whoever played here can't any more, and this device forgets the key. The title waits: nobody begins anew by himself.</summary>
    public static void LosePlayer(string message)
    {
        if (Publisher.Accounts is [var gone, ..]) Publisher.Forget(gone);
        VarnoGameManager.Instance.Clean();
        Setting before = Save.Setting;
        Keep(save =>
        {
            save.CurrentPlayerID = VarnoPlayerLocalData.DefaultPlayerID;
            save.Setting.KeepPictureAndSound(before);
        });
        VarnoGameManager.Instance.ShowMessageAndReturnTitle(message);
    }

    /// <summary>The account was deleted, and what the device remembers of its player goes, too.</summary>
    public static void ForgetPlayer()
    {
        string gone = Save.CurrentPlayerID;
        LosePlayer("DELAC_DONE");
        Keep(save => save.DictInGameData.Remove(gone));
    }

    private static void Keep(Action<SaveData> change)
    {
        change(Save);
        VarnoPlayerLocalData.Instance.Save();
    }

    private static string Read(string json, string member)
    {
        try { return JsonNode.Parse(json)?[member]?.ToString() ?? ""; }
        catch (JsonException) { return ""; }
    }
}
