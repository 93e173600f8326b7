using System.Security.Cryptography;
using System.Text;
using Varno.Game.Account;
using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Missions;

namespace Varno.Game;

/// <summary>The session: who is logged in, with which server, and what time it is there.</summary>
public sealed partial class VarnoGameManager : SceneSingleton<VarnoGameManager>
{
    public const string VARNO_L10N_KEY_LANGUAGE = "VARNO_L10N_KEY_LANGUAGE";

    private const int Collectors = 4, LoginChecks = 2;
    // Milliseconds between two turns with the community server, while a whole login's questions wait.
    private const int LoginPace = 100;
    private const string AllChannels = "all", NewsSeen = "VARNO_NEWS_SEEN";

    private Callback? LoginToGameServiceCB;
    private int RequestMax, RequestNow;
    private ServerInfo serverInfo = new();

    /// <summary>A rise of the player's level that is still to be shown.</summary>
    public bool IsLvUp;
    /// <summary>The level that it began with; a single stage can be worth several.</summary>
    public int LevelBefore { get; private set; }
    /// <summary>Whether the player has read the news that came with this content.</summary>
    public bool isGameNoticeOpen
    {
        get => Prefs.GetString(NewsSeen) == AppVersion;
        set => Prefs.Set(NewsSeen, value ? AppVersion : "");
    }
    /// <summary>True once the whole login is through.</summary>
    public bool IsLogin { get; private set; }

    public uint GetServerDataCRC() => serverInfo.DataCRC;
    public uint GetServerExDataCRC() => serverInfo.ExDataCRC;
    public static DeviceType GetDeviceType() => DeviceType.Android;

    /// <summary>
    /// Logs in to a zone, fetches everything that the player has, and calls back when the community server answers too.
    /// A new day does so in the middle of the game: open screens go on showing what the player had until the new records replace the old ones.
    /// </summary>
    public void LoginToGameService(string serverUrl, Callback? callback)
    {
        CCSocketClient.Instance.SetSyncNetworkFrequency(LoginPace);
        Clean();
        PlayerNetManager.Instance.LoginToGameService(serverUrl, GetDeviceType(), res => LoginAnswered(res, callback));
    }

    /// <summary>Ends the session on this side.</summary>
    public void Clean()
    {
        RequestNow = 0;
        serverInfo = new();
        IsLogin = false;
        LoginManager.Instance.IsClearServerInfo = true;
    }

    private void LoginAnswered(LoginToServerRes res, Callback? callback)
    {
        // By a clock that is past 2038: no record can tell such a date.
        bool isLate = res.CurrentTime < 0;
        if (res.Code != (int)Code.LOGIN_SUCCESS || isLate)
        {
            LoginToGameServiceCB = null;
            // Somebody has taken the account along, or deleted it. This game doesn't fight for it: the title waits.
            if (res.Code == (int)Code.LOGIN_LINK_ACCOUNT_NOT_EXIST) VesaPROManager.LosePlayer("ACCOUNT_MOVED");
            else ShowMessageAndReturnTitle(isLate ? "LOGIN_CLOCK" : res.Code == (int)Code.LOGIN_REACH_PLAYER_LIMIT ? "LOGIN_USER_OVER" : "LOGIN_FAILED");
            return;
        }
        LoginManager.Instance.IsClearServerInfo = false;
        LoginToGameServiceCB = callback;
        (serverInfo.DataCRC, serverInfo.ExDataCRC) = (res.DataCRC, res.ExDataCRC);
        SaveData save = VarnoPlayerLocalData.Instance.SaveData;
        // A level that somebody else has reached isn't told here.
        if (save.CurrentPlayerID != res.PlayerID) IsLvUp = false;
        Setting before = save.Setting;
        // What was chosen at the title, or by whoever played before, was meant to stay.
        if (save.Play(res.PlayerID)) save.Setting.KeepPictureAndSound(before);
        // The server knows it only of accounts that can move.
        if (res.BirthTime != InGameData.Unsaid) save.Birth = res.BirthTime;
        VarnoPlayerLocalData.Instance.Save();
        GlobalServerService.Instance.ServiceToken = res.Token;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_PLAYER_IDENTIFY);
        SetServerTimeInfo(res);
        AskForPlayer();
    }

    private void AskForPlayer() => PlayerNetManager.Instance.Send(new RetrievePlayerInfoReq(), PlayerInfoAnswered, refused: PlayerInfoAnswered);

    private void PlayerInfoAnswered(RetrievePlayerInfoRes res)
    {
        switch ((Code)res.Code)
        {
            case Code.PLAYER_INFO_SUCCESS:
                Collect();
                return;
            case Code.PLAYER_INFO_NEW:
                if (LoginManager.Instance.IsNofeelLogin)
                {
                    // The login goes on: a title that gave its buttons back now would let a second one begin.
                    Create(PlayerHelper.Nameless);
                    return;
                }
                UI.Open(AccountScreens.PlayerName, box => box.Setup(Create, ""));
                GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOGIN_CANCEL);
                return;
            default:
                ShowErrorMsg(res.Code, false);
                return;
        }

        void Create(string name) => PlayerNetManager.Instance.CreateNewPlayer(name, AskForPlayer);
    }

    private void Collect()
    {
        (RequestNow, RequestMax) = (0, Collectors);
        PlayerNetManager net = PlayerNetManager.Instance;
        NetDeviceInfo? device = ServerStatusHelper.Instance.IsSendDeviceInfo() ? GetDeviceInfo() : null;
        net.Send(new LoginRetrieveCollector1Req { HasDeviceInfo = (sbyte)(device is null ? 0 : 1), DeviceInfo = device }, Collected);
        net.Send(new LoginRetrieveCollector2Req(), Collected);
        net.Send(new LoginRetrieveCollector3Req(), Collected);
        net.Send(new LoginRetrieveCollector4Req { IDFA = VarnoPlayerLocalData.Instance.IDFA, PushToken = "" }, Collected);

        void Collected(VarnoGameResponse _)
        {
            if (++RequestNow == RequestMax) StartLogin();
        }
    }

    private void StartLogin()
    {
        // What the helpers have worked out belongs to the login before.
        SingletonManager.Reset(but: PlayerNetManager.Instance);
        (RequestNow, RequestMax) = (0, LoginChecks);
        CheckLoginRequestComplete();
        GuildSystem.Instance.ReqCheckGuildState(CheckLoginRequestComplete);
    }

    private void CheckLoginRequestComplete()
    {
        if (++RequestNow == RequestMax) StartRoutine(ReDownloadVarnoData());
    }

    /// <summary>Tables must be those that the server goes by. What was built from old ones is built anew, at home as well.</summary>
    private IEnumerator<Wait?> ReDownloadVarnoData()
    {
        VarnoDataReader reader = VarnoDataReader.Instance;
        bool away = VarnoSceneManager.Instance.NowScene != VarnoSceneManager.SCENE_NAME_HOMETOP;
        bool isDue = away || reader.GetVarnoDataCRC() != serverInfo.DataCRC || reader.GetExVarnoDataCRC() != serverInfo.ExDataCRC;
        if (isDue)
        {
            // What was added to the tables stays in them until they are read anew.
            yield return Wait.For(reader.LoadDesignsData());
            yield return Wait.For(reader.LoadOperationData(PlayerNetManager.Instance.listAllowExTable));
        }
        yield return null;

        if (reader.GetVarnoDataCRC() != serverInfo.DataCRC || reader.GetExVarnoDataCRC() != serverInfo.ExDataCRC)
        {
            Log.Error($"Planner Client {reader.GetVarnoDataCRC()} / Server {serverInfo.DataCRC}, Operation Client {reader.GetExVarnoDataCRC()} / Server {serverInfo.ExDataCRC}!");
            OfferNewPatch();
            yield break;
        }
        if (isDue)
        {
            reader.LoadExtData(PlayerNetManager.Instance.RawExtData);
            RebuildFromTables();
        }
        VarnoCommunityManager community = VarnoCommunityManager.Instance;
        community.CommunityServerLogout();
        community.OnConnectedEvent += CommunityLoginCallbackEvent;
        community.RegisterConnectedCall();
        community.CommunityServerLogin();
    }

    private static void RebuildFromTables()
    {
        VarnoConst.ConstInit();
        Data.Reset();
        Data.Initialize();
        VarnoTextDataManager.Instance.Reset();
        VarnoTextDataManager.Instance.Initialize();
        LocalizationManager.Instance.LoadVarnoTextTable();
        VarnoTableHelper.Instance.StageValidInit();
        // An open home screen may have filled it with the old rows meanwhile.
        ExtendDataHelper.Instance.Reset();
    }

    /// <summary>The community server has taken the player in; the login is complete.</summary>
    public void CommunityLoginCallbackEvent()
    {
        VarnoCommunityManager.Instance.OnConnectedEvent -= CommunityLoginCallbackEvent;
        IsLogin = true;
        VesaPROManager.Describe();
        MissionHelper.AskForScores();
        Callback? done = LoginToGameServiceCB;
        LoginToGameServiceCB = null;
        done.CheckTargetToInvoke();
    }

    private static NetDeviceInfo GetDeviceInfo()
    {
        DeviceData d = Device.Data;
        // The id itself logs the player in, and what describes a device may be read by many.
        string known = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(d.UniqueId)));
        return new()
        {
            DeviceModel = d.Model, DeviceUniqueId = known, GraphicsDeviceName = d.Graphics, GraphicsMemorySize = d.GraphicsMb, SystemMemorySize = d.MemoryMb, OperatingSystem = d.System,
        };
    }

    /// <summary>Asks which version of tables and bundles counts.</summary>
    public static void GetPatchVersion(Callback? callback, Action<bool>? completed = null) =>
        GlobalServerService.Instance.SendRequest<RetrievePatchVersionRes>(new RetrievePatchVersionReq(), res =>
        {
            ServerConfig.Instance.PatchVer = res.Android;
            callback.CheckTargetToInvoke();
        }, false, completed);

    public static void CheckClientMainVersion() => GlobalServerService.Instance.SendRequest<CheckClientVersionRes>(new CheckClientVersionReq { AppVersion = Spoken }, _ => { });

    /// <summary>Asks where the pages with the news are.</summary>
    public static void GetNoticeUrlNotOpenNotice() => GlobalServerService.Instance.SendRequest<GetNoticeUrlRes>(new GetNoticeUrlReq { jsonData = AllChannels },
        res => (ServerConfig.Instance.LoginNoticeUrl, ServerConfig.Instance.GameNoticeUrl) = (res.loginNoticeUrl, res.gameNoticeUrl));

    /// <summary>What the server told at login.</summary>
    private sealed class ServerInfo
    {
        /// <summary>Seconds that the server is ahead of this device.</summary>
        public long ClientDifferTime;
        public NetResetTimeInfo? DailyResetInfo, WeeklyResetInfo, MonthlyResetInfo;
        public uint DataCRC, ExDataCRC;
    }
}
