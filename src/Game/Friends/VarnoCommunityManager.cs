using Varno.Game.Account;
using Varno.Game.Stages;

namespace Varno.Game.Friends;

/// <summary>How far a session with a socket server is.</summary>
public enum ConnectingState { Disconnect, Connecting, Connected }

/// <summary>
/// The session with the community server. This part logs in, watches the link and opens it anew; the others hold the lists and tell of the player.
/// </summary>
public sealed partial class VarnoCommunityManager : SceneSingleton<VarnoCommunityManager>
{
    // Seconds, but for the number of attempts in a row.
    private const int CHECK_CONNECTION = 30, UPDATE_COMMUNITY_INFO = 300, RECONNECT_RETRY_TIMES = 5;
    private const float RECONNECT_RETRY_WAIT = 5, FirstPublishing = 3, FirstRankings = 3, RankingPeriod = 600;

    private ConnectingState connectingState;
    private int _retryRemain;
    private bool _failedWhileAway;
    private string _asksWith = "";

    /// <summary>Told once, when the server has taken the player in.</summary>
    public event Action? OnConnectedEvent;
    /// <summary>Told each time that the server can be reached, before the login.</summary>
    public event Action? OnServerConnectedEvent;

    /// <summary>The program ends or is in the background: nothing is tried again meanwhile.</summary>
    public bool bApplicationQuit { get; set; }
    /// <summary>The player was in once, so a lost link is opened again unasked.</summary>
    public bool RepeatConnect { get; private set; }
    /// <summary>The chat logs have been asked for since the last logout.</summary>
    public bool bInitChatLog { get; set; }
    /// <summary>The rankings are there to be shown.</summary>
    public bool RankingUIFlag { get; set; }

    private static CCSocketClient Client => CCSocketClient.Instance;
    private static UIManager Screens => UIManager.Instance;

    /// <summary>The guild's scene lives from the server: there the player waits for it, and is asked when it stays away.</summary>
    public static bool IsForceConnectingMode() => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_GUILD_MAIN;

    public void CommunityServerLogin()
    {
        if (connectingState == ConnectingState.Connected) TellConnected();
        if (connectingState != ConnectingState.Disconnect) return;
        connectingState = ConnectingState.Connecting;
        ConnectedToCommunityServer();
    }

    public void CommunityServerLogout()
    {
        bInitChatLog = RepeatConnect = _failedWhileAway = false;
        CancelCalls();
        Client.Disconnect();
        connectingState = ConnectingState.Disconnect;
    }

    /// <summary>Has the lists fetched anew after the next login.</summary>
    public void RegisterConnectedCall()
    {
        OnConnectedEvent -= UpdateCommunityData;
        OnConnectedEvent += UpdateCommunityData;
    }

    /// <summary>Whether the server can be asked. If not the player is told, and the next attempt begins when the message is closed.</summary>
    public bool OnCheckCommunityServerConnected()
    {
        if (Client.Connected()) return true;
        CancelCalls(nameof(OnCheckServerConnected));
        UI.Open(CommonUI.Urgent, box =>
        {
            _retryRemain = 0;
            box.OpenSE = SystemSE.ERROR;
            box.SetupConfirmByKey("COMMON_TIP", "NETWORK_NOT_REACHABLE_DESC_3", "COMMON_OK", null);
            box.closeCB = OnCheckServerConnected;
        });
        return false;
    }

    private void ConnectedToCommunityServer()
    {
        LoadBalanceInfo? server = ServerConfig.Instance.ServerSetting?.Community;
        if (IsForceConnectingMode()) Screens.Connecting(true);
        // The record's field is signed, a port isn't.
        Client.ConnectToServer(server?.Host ?? "", (ushort)(server?.Port ?? 0), ConnectCallback, DisconnectCallback, SocketIOErrorCallback);
    }

    private void ConnectCallback(bool connected)
    {
        if (!connected)
        {
            ConnectFailed();
            return;
        }
        if (IsForceConnectingMode()) Screens.Connecting(false);
        OnServerConnectedEvent?.Invoke();
        SignalDispatcher.Instance.AddHandler(CC.RSChatLogin, LoginAnswered, isOnce: true);
        GameServerService game = GameServerService.Instance;
        Client.SendProtocol(FlatBufferCCHelper.CreateRQChatLogin(SocketCommon.ProtocolVersion, _asksWith = game.ServiceToken, game.PlayerIdentify, game.ServiceZoneID));
    }

    private void ConnectFailed()
    {
        _failedWhileAway = bApplicationQuit;
        if (bApplicationQuit) return;
        Log.Error($"Retry Remain = {--_retryRemain}");
        if (_retryRemain >= 1) CallLater(nameof(ConnectedToCommunityServer), RECONNECT_RETRY_WAIT);
        // A first login that fails unheard would leave the player at the title for ever.
        else if (IsForceConnectingMode() || connectingState == ConnectingState.Connecting) AskToRetry();
        // Whoever sits at home would wait in vain for his friends.
        else CallLater(nameof(OnCheckServerConnected), CHECK_CONNECTION);
    }

    private void AskToRetry() => VarnoGameManager.Instance.ShowRetryMsg(() =>
    {
        _retryRemain = RECONNECT_RETRY_TIMES;
        if (!RepeatConnect) connectingState = ConnectingState.Connecting;
        ConnectedToCommunityServer();
    }, () =>
    {
        CommunityServerLogout();
        Screens.Connecting(false);
        Screens.CloseAllUI(() =>
            VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_SWITCH, VarnoSceneManager.LoadingType.DEFAULT, clearSE: true));
    });

    private void LoginAnswered(object? message)
    {
        // Whoever has logged in anew meanwhile gets a line of its own.
        if (message is not RSChatLogin answer || _asksWith != GameServerService.Instance.ServiceToken) return;
        VarnoGameManager game = VarnoGameManager.Instance;
        switch ((Code)answer.Result)
        {
            case Code.COMMUNITY_USER_LOGIN_SUCCESS: LoggedIn(); break;
            case Code.LOGIN_REACH_PLAYER_LIMIT: game.ShowMessageAndReturnTitle("LOGIN_USER_OVER"); break;
            // Servers that have begun anew know nobody, and the player is on his way in.
            case Code.COMMUNITY_USER_LOGIN_INVALID_TOKEN when LoginManager.Instance.IsClearServerInfo: break;
            case Code.COMMUNITY_USER_LOGIN_INVALID_TOKEN: game.ShowMessageAndReturnTitle("AUTHENTICATION_EXPIRED"); break;
            default: game.ShowErrorMsg(answer.Result, true); break;
        }
    }

    private void LoggedIn()
    {
        connectingState = ConnectingState.Connected;
        TellConnected();
        (RepeatConnect, _retryRemain) = (true, 0);
        CancelCalls(nameof(UpdateCommunityPlayerInfo));
        CancelCalls(nameof(OnCheckServerConnected));
        CallLater(nameof(UpdateCommunityPlayerInfo), FirstPublishing);
        CallLater(nameof(UpdateCommunityPlayerInfo), UPDATE_COMMUNITY_INFO, UPDATE_COMMUNITY_INFO);
        CallLater(nameof(OnCheckServerConnected), 0, CHECK_CONNECTION);
        // The server takes everybody who comes for free.
        if (VarnoSceneManager.Instance.IsBattleScene && !IBattle.Current.IsOver) OnSetBusy(UserStatus.Fighting);
        else if (_told == UserStatus.Preparing) OnSetBusy(_told);
    }

    private void TellConnected()
    {
        Action? told = OnConnectedEvent;
        OnConnectedEvent = null;
        told?.Invoke();
    }

    private void OnCheckServerConnected()
    {
        if (!RepeatConnect || _retryRemain >= 1 || Client.Connected()) return;
        _retryRemain = RECONNECT_RETRY_TIMES;
        RegisterConnectedCall();
        ConnectedToCommunityServer();
    }

    private void DisconnectCallback()
    {
        // The end of an old link may be heard only when the next one is being opened.
        if (connectingState == ConnectingState.Connecting) return;
        connectingState = ConnectingState.Disconnect;
        // What is said meanwhile comes with the next connection.
        bInitChatLog = false;
        CancelCalls(nameof(OnCheckServerConnected));
        // A link that breaks before the login was answered is one more attempt that has failed.
        if (_retryRemain >= 1) ConnectFailed();
        else OnCheckServerConnected();
    }

    private void SocketIOErrorCallback(bool wasOpen)
    {
        if (IsForceConnectingMode()) Screens.Connecting(false);
        connectingState = ConnectingState.Disconnect;
        if (!RepeatConnect) AskToRetry();
    }

    /// <summary>Fetches everything about others that the player sees at once.</summary>
    private void UpdateCommunityData()
    {
        FriendHelper friends = FriendHelper.Instance;
        friends.RetrieveFriendList();
        friends.RetrieveBlackList();
        friends.RetrieveFriendInviteRequestList();
        friends.RetrieveFriendInviteReceiveList();
        friends.RetrieveFriendGetGaveRewardList();
        friends.RetrieveFriendGetRewardList();
        friends.RetrieveContactList();
        friends.OnUpdateDisplayHint(0);
        friends.RetrieveCommunityMessage();
        if (!IsCallPending(nameof(UpdateRankingInfo))) CallLater(nameof(UpdateRankingInfo), FirstRankings, RankingPeriod);
    }

    /// <summary>Tells how strong the player is, then asks for all places: those of a moment ago would leave out what has just been won.</summary>
    public void UpdateRankingInfo()
    {
        if (!Client.Connected()) return;
        UpdateCommunityPlayerInfo();
        RankingHelper.Instance.RetrieveRankingList();
        RankingHelper.Instance.RetrievePersonalRankingList();
    }

    protected override void OnAppQuit() => bApplicationQuit = true;

    protected override void OnAppPaused(bool paused)
    {
        bApplicationQuit = paused;
        if (!paused && _failedWhileAway) ConnectFailed();
    }
}
