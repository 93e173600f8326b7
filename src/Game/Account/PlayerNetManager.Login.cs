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
    public bool Logining;
    public bool LoginSucess { get; private set; }

    /// <summary>Begins a login: the publisher says who plays, the global server gives a code for it, the game server takes the code.</summary>
    public void LoginToGameService(string serverUrl, DeviceType deviceType, Action<LoginToServerRes>? p_cb)
    {
        (this.p_cb, this.deviceType) = (p_cb, deviceType);
        GameServerService service = WebService ?? throw new InvalidOperationException("the game server's service is not set up");
        (service.SeqID, service.ServerUrl) = (0, serverUrl);
        RawExtData = "";
        VesaPROManager.Instance.VesaPROLogin();
        Logining = true;
    }

    /// <summary>The publisher has logged the player in; its answer goes on to the global server.</summary>
    public void LoginSuccessCallBack(string data, Action<bool>? completed = null)
    {
        SaveData save = VarnoPlayerLocalData.Instance.SaveData;
        JsonObject result = JsonNode.Parse(data)!.AsObject();
        string user = (string?)result["sdkUserId"] ?? "";
        vesaPROuid = user;
        if (save.DevicesInfo is { Length: > 0 } device)
        {
            JsonObject known = JsonNode.Parse(device)!.AsObject(), common = result["common"] as JsonObject ?? [];
            foreach (string name in new[] { "deviceId", "os", "osVersion", "appVersion", "deviceType", "deviceModel" }) common[name] = (string?)known[name] ?? "";
            save.DeviceID = (string?)common["deviceId"];
            result["common"] = common;
            data = JsonHelper.Serialize(new LoginDataJson { resData = result.ToJsonString() });
        }
        string region = CountryCode is { Length: > 0 } country ? country : "default";
        GlobalServerService.Instance.SendRequest<SdkLoginCallBackRes>(new SdkLoginCallBackReq { GameData = data }, res => Ask<LoginToServerRes>(new LoginToServerReq
        {
            Account = user, Password = res.RetCode, SourceType = (sbyte)AccountInfo.SourceType, DeviceType = (sbyte)deviceType, ProtocolVersion = ProtocolVersion,
            BirthTime = save.Birth, Region = region, AppVersion = ServerConfig.App_Version, ChannelId = save.ChannelID, sdkUserId = save.sdkUserID ?? "",
            DeivceId = save.DeviceID ?? "", DeivceInfo = save.DevicesInfo ?? "", SdkSourceType = save.sdkType ?? "",
            Language = LocalizationScriptableObject.Instance.m_Language.ToString(),
        }, LoggedIn, completed));
    }

    private void LoggedIn(LoginToServerRes res)
    {
        GameServerService service = WebService!;
        service.ServiceToken = res.Token;
        service.PlayerIdentify = res.PlayerID;
        service.ServiceZoneID = res.ServerID;
        service.SeqID = 1;
        LoginSucess = true;
        InputStorage.Instance.AddInputData(res.PlayerID);
        p_cb?.Invoke(res);
    }

    /// <summary>Makes the player of a new account.</summary>
    public void CreateNewPlayer(string nickName, Callback? p_cb, Action<bool>? completed = null)
    {
        SaveData save = VarnoPlayerLocalData.Instance.SaveData;
        Ask<CreatePlayerRes>(new CreatePlayerReq
        {
            Nickname = nickName, ChannelId = save.ChannelID, sdkUserId = save.sdkUserID ?? "", DeivceId = save.DeviceID ?? "", DeivceInfo = save.DevicesInfo ?? "",
        }, res =>
        {
            if (res.Code == (int)Code.CREATE_PLAYER_SUCCESS) p_cb.CheckTargetToInvoke();
        }, completed);
    }

    public void DeleteAccount(Action<DeleteAccountRes>? p_cb, Action<bool>? completed = null) =>
        Ask<DeleteAccountRes>(new DeleteAccountReq { Account = AccountInfo.ID ?? "" }, res => p_cb?.Invoke(res), completed);

    public void RetrievePlayerInfo(Action<RetrievePlayerInfoRes>? p_cb, Action<bool>? completed = null) =>
        Ask<RetrievePlayerInfoRes>(new RetrievePlayerInfoReq(), res =>
        {
            UpdatePlayerInfo(res.PlayerInfo);
            p_cb?.Invoke(res);
        }, completed);

    public void RetrieveResetTimeReq(Action<RetrieveResetTimeRes>? p_cb, int p_timeZone = 0, Action<bool>? completed = null) =>
        Ask<RetrieveResetTimeRes>(new RetrieveResetTimeReq { TimeZone = (sbyte)p_timeZone }, res => p_cb?.Invoke(res), completed);

    public void ClientSyncBIReq(string data, Action<bool>? completed = null)
    {
        if (WebService is not null) Ask<ClientSyncBIRes>(new ClientSyncBIReq { MsgData = data }, _ => { }, completed);
    }

    public void GuestBindReq(Action<bool>? completed = null)
    {
        SaveData save = VarnoPlayerLocalData.Instance.SaveData;
        Ask<VisitorBindRes>(new VisitorBindReq { SdkSourceType = save.sdkType ?? "", VesaproUid = save.vesaPROUid ?? "" }, _ => { }, completed);
    }

    public void SetPortraitReq(int portraitItemID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<SetPortraitRes>(new SetPortraitReq { PortraitItemID = portraitItemID }, res => ProfileChanged(res.PlayerInfo, p_cb), completed);

    public void SetTitleReq(int titleItemID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<SetTitleRes>(new SetTitleReq { TitleItemID = titleItemID }, res => ProfileChanged(res.PlayerInfo, p_cb), completed);

    private void ProfileChanged(NetPlayerInfo? info, Callback? p_cb)
    {
        if (info is null) return;
        UpdatePlayerInfo(info);
        p_cb.CheckTargetToInvoke();
    }

    public void ChangeNickNameReq(string name, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<ChangeNicknameRes>(new ChangeNicknameReq { Nickname = name }, res =>
        {
            if (playerInfo.netPlayerInfo is { } player) player.Nickname = res.Nickname;
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void ChargeEnergyReq(int type, Callback? p_cb, Action<bool>? completed = null) => Ask<ChargeEnergyRes>(new ChargeEnergyReq { ChargeType = (sbyte)type }, res =>
    {
        UpdatePlayerInfo(res.PlayerInfo);
        UpdateItemInfoList(res.ItemList);
        UpdateChargeInfo(res.ChargeInfo);
        p_cb.CheckTargetToInvoke();
    }, completed);

    public void ItemListReq(Callback? p_cb, Action<bool>? completed = null) => Ask<ItemListRes>(new ItemListReq(), res =>
    {
        UpdateItemInfoList(res.ItemList);
        p_cb.CheckTargetToInvoke();
    }, completed);

    /// <summary>Wraps the publisher's answer for the global server.</summary>
    private sealed class LoginDataJson { public object? resData; }
}
