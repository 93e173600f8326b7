using System.Text.Json.Nodes;
using Varno.Game.Account;
using Varno.Game.Controls;

namespace Varno.Game;

/// <summary>Logs the player in, and looks after the account and its profile.</summary>
public sealed partial class PlayerNetManager
{
    private const short ProtocolVersion = 1;

    private DeviceType deviceType;
    private Action<LoginToServerRes>? p_cb;

    /// <summary>The publisher's login is running.</summary>
    public bool LoggingIn;

    /// <summary>Begins a login: the publisher says who plays, the global server gives a code for it, the game server takes the code.</summary>
    public void LoginToGameService(string serverUrl, DeviceType deviceType, Action<LoginToServerRes>? p_cb)
    {
        (this.p_cb, this.deviceType) = (p_cb, deviceType);
        // The counter goes on: until the login is through, requests of the old session may still be on their way.
        Service.ServerUrl = serverUrl;
        RawExtData = "";
        VesaPROManager.Instance.VesaPROLogin();
        LoggingIn = true;
    }

    /// <summary>The publisher has logged the player in; its answer goes on to the global server.</summary>
    public void LoginSuccessCallBack(string data, Action<bool>? completed = null)
    {
        JsonObject result = JsonNode.Parse(data)!.AsObject();
        string user = (string?)result["sdkUserId"] ?? "";
        if (Save.DevicesInfo is { Length: > 0 } device)
        {
            JsonObject known = JsonNode.Parse(device)!.AsObject(), common = result["common"] as JsonObject ?? [];
            foreach (string name in new[] { "deviceId", "os", "osVersion", "appVersion", "deviceType", "deviceModel" }) common[name] = (string?)known[name] ?? "";
            Save.DeviceID = (string?)common["deviceId"];
            result["common"] = common;
            data = JsonHelper.Serialize(new LoginDataJson { resData = result.ToJsonString() });
        }
        string region = CountryCode is { Length: > 0 } country ? country : "default";
        // Whatever the game server answers to a login, the session begins with it.
        GlobalServerService.Instance.SendRequest<SdkLoginCallBackRes>(new SdkLoginCallBackReq { GameData = data }, res => Service.SendRequest<LoginToServerRes>(new LoginToServerReq
        {
            Account = user, Password = res.RetCode, SourceType = (sbyte)AccountInfo.SourceType, DeviceType = (sbyte)deviceType, ProtocolVersion = ProtocolVersion,
            Region = region, AppVersion = VarnoGameManager.Spoken, ChannelId = Save.ChannelID, sdkUserId = Save.sdkUserID ?? "",
            DeivceId = Save.DeviceID ?? "", DeivceInfo = Save.DevicesInfo ?? "", SdkSourceType = Save.sdkType ?? "",
            Language = LocalizationScriptableObject.Instance.m_Language.ToString(),
        }, LoggedIn, completed: completed));
    }

    private void LoggedIn(LoginToServerRes res)
    {
        GameServerService service = Service;
        service.ServiceToken = res.Token;
        service.PlayerIdentify = res.PlayerID;
        service.ServiceZoneID = res.ServerID;
        service.SeqID = 1;
        InputStorage.Instance.AddInputData(res.PlayerID);
        p_cb?.Invoke(res);
    }

    /// <summary>Makes the player of a new account.</summary>
    public void CreateNewPlayer(string nickName, Callback? p_cb)
    {
        Send(new CreatePlayerReq
        {
            Nickname = nickName, ChannelId = Save.ChannelID, sdkUserId = Save.sdkUserID ?? "", DeivceId = Save.DeviceID ?? "", DeivceInfo = Save.DevicesInfo ?? "",
        }, _ => p_cb.CheckTargetToInvoke(), refused: _ => { });
    }

    /// <summary>Wraps the publisher's answer for the global server.</summary>
    private sealed class LoginDataJson { public object? resData; }
}
