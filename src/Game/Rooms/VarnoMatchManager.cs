using Varno.Game.Account;
using Varno.Game.Friends;

namespace Varno.Game.Rooms;

/// <summary>
/// The session with the match server, on which players gather before a battle. This part logs in and out; the others carry its messages and open rooms.
/// </summary>
public sealed partial class VarnoMatchManager : SceneSingleton<VarnoMatchManager>
{
    private const float Fade = 0.5f;
    private static readonly ScreenName[] Meetings = [RoomScreens.Coop, RoomScreens.CoopRoom, RoomScreens.Sparring, RoomScreens.Season, RoomScreens.Match, RoomScreens.FriendBattle, RoomScreens.FriendRoom];

    private ConnectingState connectingState;
    // What the login is for: several may have asked.
    private Callback? _ready;
    private bool _seals;
    // Counts logouts: the end of a link that nobody uses any more is no news.
    private int _session;

    /// <summary>Told once when the link ends; whoever wants to hear of the next end adds itself again.</summary>
    public event Action? OnDisconnectEvent;

    /// <summary>The server to use. The login's answer replaces it by the one that has room.</summary>
    public string Host { get; set; } = "";
    public int Port { get; set; }
    /// <summary>The player's region for matches, in capitals.</summary>
    public string Region { get; set; } = "";
    public bool SingleMatch { get; set; }
    /// <summary>How many players the room takes.</summary>
    public short Capacity { get; set; }
    /// <summary>What the player brings into the battle, under the game server's seal.</summary>
    public string SelfSealedBattleSetting { get; set; } = "";
    public STAGE_TABLE? SelectStageData { get; set; }
    public int StageID { get; set; }
    public PVPGameType PvpGameType { get; set; }
    public PVPMatchType PvpMatchType { get; set; }
    public PVPMatchType LastRqPvpMatchType { get; set; }
    /// <summary>Whom the player has fought last out of a friends' room.</summary>
    public string Rival { get; set; } = "";

    public bool Disconnect => connectingState == ConnectingState.Disconnect;

    private static CMSocketClient Client => CMSocketClient.Instance;
    private static UIManager Screens => UIManager.Instance;

    public void CheatSetRegion(string region) => Region = region.ToUpperInvariant();

    /// <summary>Logs in if need be, has the battle setting sealed if <paramref name="autoSealBattleSetting"/> says so, and calls back.</summary>
    public void MatchServerLogin(Callback? p_cb, bool autoSealBattleSetting = false)
    {
        AddAllHandler();
        if (connectingState == ConnectingState.Connected)
        {
            Ready(p_cb, autoSealBattleSetting);
            return;
        }
        _ready += p_cb;
        _seals |= autoSealBattleSetting;
        if (!Disconnect) return;
        if (Region.Length > 0) Begin();
        else LocateManager.Instance.FindLocate(found =>
        {
            if (found is not AREA_TABLE area) return;
            CheatSetRegion(area.s_REGION);
            Begin();
        }, LocateManager.LocaleTarget.BelongPVPRegion);

        void Begin()
        {
            // Somebody may have asked again while the region was looked up.
            if (!Disconnect) return;
            connectingState = ConnectingState.Connecting;
            ConnectedToMatchServer();
        }
    }

    public void MatchServerLogout()
    {
        _session++;
        (_ready, _seals) = (null, false);
        Client.Disconnect();
        if (!Disconnect) DisconnectCallback();
    }

    private void Ready(Callback? p_cb, bool seal)
    {
        if (!seal || Net.playerInfo.netPlayerInfo is not { } player) p_cb.CheckTargetToInvoke();
        else Net.SealBattleSettingReq(player.StandbyChara, setting =>
        {
            SelfSealedBattleSetting = setting;
            p_cb.CheckTargetToInvoke();
        });
    }

    private void ConnectedToMatchServer()
    {
        int session = _session;
        Client.ConnectToServer(Host, Port, connected =>
        {
            if (session == _session) Connected(connected);
        }, () =>
        {
            if (session == _session) DisconnectCallback();
        }, SocketIOErrorCallback);
    }

    private void Connected(bool connected)
    {
        if (connected)
        {
            connectingState = ConnectingState.Connected;
            SignalDispatcher.Instance.AddHandler(CM.RSMatchLogin, LoginAnswered, isOnce: true);
            GameServerService game = GameServerService.Instance;
            string name = Net.playerInfo.netPlayerInfo?.Nickname ?? "";
            Client.SendProtocol(FlatBufferCMHelper.CreateRQMatchLogin(SocketCommon.ProtocolVersion, game.ServiceToken, game.PlayerIdentify, name, Region));
            return;
        }
        VarnoGameManager.Instance.ShowRetryMsg("NETWORK_NOT_REACHABLE_DESC_2", ConnectedToMatchServer, () =>
        {
            Screens.CloseLoadingUI(null, Fade);
            AudioManager.Instance.PlaySystemSE(SystemSE.ACCESS_STOP);
            GoHome();
        });
    }

    private void LoginAnswered(object? message)
    {
        if (message is not RSMatchLogin answer) return;
        if (answer.Result != (int)Code.MATCH_LOGIN_SUCCESS)
        {
            VarnoGameManager.Instance.ShowErrorMsg(answer.Result, true);
            return;
        }
        (Host, Port) = (answer.Ip, answer.Port);
        (Callback? ready, bool seals) = (_ready, _seals);
        (_ready, _seals) = (null, false);
        Ready(ready, seals);
    }

    private void GoHome()
    {
        MatchServerLogout();
        Screens.BackToHometop(false, true);
    }

    private void DisconnectCallback()
    {
        connectingState = ConnectingState.Disconnect;
        (_ready, _seals) = (null, false);
        // Whatever still waits for a screen belongs to a room that is gone.
        StopAllRoutines();
        listNetCBDatas.Clear();
        ListMemberInfo.Clear();
        Action? told = OnDisconnectEvent;
        OnDisconnectEvent = null;
        told?.Invoke();
        RemoveAllHandler();
    }

    /// <summary>The player is where others are met, or on the way there.</summary>
    private bool IsNeeded => _ready is not null || OnDisconnectEvent is not null || Screens.IsLoading || Array.Exists(Meetings, UI.IsOpen);

    private void SocketIOErrorCallback(bool wasOpen)
    {
        connectingState = ConnectingState.Disconnect;
        // Whoever has gone on to something else since isn't thrown out there.
        if (wasOpen && !IsNeeded) return;
        UI.Open(CommonUI.Id, box =>
        {
            Screens.CloseLoadingUI(null, Fade);
            AudioManager.Instance.PlaySystemSE(SystemSE.ACCESS_STOP);
            box.OpenSE = SystemSE.ERROR;
            box.SetupConfirmByKey("COMMON_TIP", "NETWORK_SOCKET_IO_ERROR", "COMMON_OK", GoHome);
        });
    }
}
