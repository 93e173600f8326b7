using Varno.Game.Stages;

namespace Varno.Game.Rooms;

/// <summary>What kind of battle the players meet for.</summary>
public enum BattleType { NONE, PVE, PVP, CAMPAIGN }

/// <summary>A battle with others that is about to begin or under way, and its room.</summary>
public sealed record GoStageData(BattleType battleType, int stageId, string Room = "");

/// <summary>The session with the battle server. This part logs in and out; the others gather the room's members and bring them into the stage.</summary>
public sealed partial class VarnoBattleServerManager : SceneSingleton<VarnoBattleServerManager>
{
    private const float Fade = 0.5f;

    // Counts logins and logouts: what a link says that nobody uses any more is no news, and its end no loss.
    private int _session;

    /// <summary>None outside a battle with others.</summary>
    public GoStageData? goStageData { get; set; }
    /// <summary>The login leads back into a battle that still runs.</summary>
    public bool bIsReConnect { get; set; }
    /// <summary>The way back waits for the room.</summary>
    public bool bWaitConnect { get; set; }

    public bool IsPvp => goStageData is { } battle ? battle.battleType == BattleType.PVP : StageRun.Current.IsPvp;
    public bool IsMultiply => goStageData is not null;
    /// <summary>The player is in a battle with others, or on his way back into it.</summary>
    public bool IsAwaited => IsMultiply || bWaitConnect;

    private static CBSocketClient Client => CBSocketClient.Instance;
    private static UIManager Screens => UIManager.Instance;

    /// <summary>Connects and logs in; the callback hears of success only, the player of everything else.</summary>
    public void BattleServerLogin(string ip, int port, Callback? cb)
    {
        goStageData = null;
        int session = ++_session;
        bool isAnswered = false;
        Client.ConnectToServer(ip, port, connected =>
        {
            if (session != _session) return;
            if (connected)
            {
                SignalDispatcher.Instance.AddHandler(CB.RSBattleLogin, message =>
                {
                    if (session != _session) return;
                    isAnswered = true;
                    LoginAnswered(message, cb, AskToRetry);
                }, isOnce: true);
                GameServerService game = GameServerService.Instance;
                string name = Net.playerInfo.netPlayerInfo?.Nickname ?? "";
                Client.SendProtocol(FlatBufferCBHelper.CreateRQBattleLogin(SocketCommon.ProtocolVersion, game.ServiceToken, game.PlayerIdentify, name));
                return;
            }
            AskToRetry();
        }, () =>
        {
            if (session != _session) return;
            // Whoever has never come in has nothing to come back to.
            if (isAnswered || bIsReConnect) DisconnectCallback();
            else AskToRetry();
        }, SocketIOErrorCallback);

        void AskToRetry() => VarnoGameManager.Instance.ShowRetryMsg("NETWORK_NOT_REACHABLE_DESC_2", TryAgain, GiveUp).backToHometopCB = () =>
        {
            // Another scene has swept the question away: it isn't answered with that.
            if (session == _session) TryAgain();
        };

        void TryAgain() => BattleServerLogin(ip, port, cb);
    }

    private void LoginAnswered(object? message, Callback? cb, Action retry)
    {
        if (message is not RSBattleLogin answer) return;
        switch ((Code)answer.Result)
        {
            case Code.BATTLE_LOGIN_SUCCESS:
                cb.CheckTargetToInvoke();
                Client.StartBeating();
                break;
            // The player's last link is still being let go.
            case Code.BATTLE_LOGIN_KICKING: retry(); break;
            // Whoever wants to come back finds another server there: his battle has ended with the old one.
            case var _ when bIsReConnect:
                Screens.CloseLoadingUI(null, Fade);
                GiveUp();
                break;
            default:
                BattleServerLogout();
                VarnoGameManager.Instance.ShowErrorMsg(answer.Result, true);
                break;
        }
    }

    public void BattleServerLogout()
    {
        _session++;
        (bIsReConnect, bWaitConnect, goStageData, LastCheckReturnCB, nCheckReturnTimes, strRoomID, _hasBegun) = (false, false, null, null, 0, "", false);
        RemoveHandler();
        Client.Leave();
        ListMemberInfo.Clear();
        listCmdSeasonBattleInfoReq.Clear();
    }

    public void DisconnectCallback() => CheckWhenDisconnect();

    /// <summary>A link that was open is lost by itself, which <see cref="DisconnectCallback"/> hears.</summary>
    public void SocketIOErrorCallback(bool wasOpen)
    {
        if (wasOpen) return;
        Screens.CloseLoadingUI(null, Fade);
        UI.Open(CommonUI.Id, box =>
        {
            box.OpenSE = SystemSE.ERROR;
            box.SetupConfirmByKey("COMMON_TIP", "NETWORK_SOCKET_IO_ERROR", "COMMON_OK", GiveUp);
        });
    }

    /// <summary>Ends what the player is doing: the battle as lost, or else whatever lies over the home screen.</summary>
    public void StageUpdateOpenPauseCommonOut()
    {
        if (IBattle.Current.IsRunning) IBattle.Current.Leave();
        else Screens.BackToHometop(true);
    }
}
