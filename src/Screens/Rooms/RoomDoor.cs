using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Screens.Home;

namespace Varno.Screens.Rooms;

/// <summary>The way into a room that somebody has told the player of, from wherever he is.</summary>
public sealed class RoomDoor : SceneSingleton<RoomDoor>
{
    private const float FadeIn = 0.5f, FadeOut = 0.3f;

    private static VarnoMatchManager Match => VarnoMatchManager.Instance;
    private static UIManager Screens => UIManager.Instance;

    /// <summary>
    /// Goes into a room. Where it is says the player's own match server: whoever invites could name any, and the login would go there.
    /// Whoever isn't let in hears why, then <paramref name="refused"/> is told.
    /// </summary>
    public void Enter(string roomId, Callback? refused)
    {
        STAGE_TABLE? stage = null;
        if (Match.Disconnect) Match.UseListedServer();
        // Whoever can't reach the server, and gives up, isn't let in either.
        Match.OnDisconnectEvent += Lost;
        Match.MatchServerLogin(() => Ask(CM.RSPVPPrepareRoomInfo, FlatBufferCMHelper.CreateRQPVPPrepareRoomInfo(roomId), Described), autoSealBattleSetting: true);

        void Described(object? message)
        {
            // The way to the room's own server may begin with a farewell to this one.
            Match.OnDisconnectEvent -= Lost;
            if (message is not RSPVPPrepareRoomInfo { Result: (int)Code.MATCH_APPLY_SUCCESS } room || !Data.STAGE_TABLE_DICT.TryGetValue(room.Stageid, out stage))
            {
                Refuse("PVP_FRIEND_ROOMERROR", refused);
                return;
            }
            (Match.SelectStageData, Match.StageID, Match.PvpMatchType) = (stage, stage.n_ID, (PVPMatchType)room.Pvptype);
            SignalDispatcher.Instance.AddHandler(CM.RSJoinPrepareRoom, Joined, isOnce: true);
            if (Match.JoinRoom(room.Ip, room.Port, roomId, room.Capacity)) Match.OnDisconnectEvent += Lost;
            else Lost();
        }

        void Joined(object? answer)
        {
            Match.OnDisconnectEvent -= Lost;
            if (answer is not RSJoinPrepareRoom { Result: (int)Code.MATCH_JOINROOM_SUCCESS } joined) Refuse("ROOM_CANNOT_JOIN", refused);
            else Open(stage!, roomId, joined.Ischallenge);
        }

        void Lost()
        {
            // What is asked on the next way concerns only that one.
            SignalDispatcher.Instance.RemoveHandler(CM.RSPVPPrepareRoomInfo, Described);
            SignalDispatcher.Instance.RemoveHandler(CM.RSJoinPrepareRoom, Joined);
            refused.CheckTargetToInvoke();
        }
    }

    private static void Ask(CM answer, SendProtocol request, Action<object?> heard)
    {
        SignalDispatcher.Instance.AddHandler(answer, heard, isOnce: true);
        CMSocketClient.Instance.SendProtocol(request);
    }

    private static void Refuse(string why, Callback? refused)
    {
        VarnoGameManager.Instance.ShowConfirmMsg(why);
        refused.CheckTargetToInvoke();
    }

    private void Open(STAGE_TABLE stage, string roomId, bool isChallenge)
    {
        VarnoBattleServerManager.Instance.bCurrentCoopChallengeMode = isChallenge;
        Match.SingleMatch = false;
        Screens.OpenLoadingUI(() => StartRoutine(GoHome(() =>
        {
            if (stage.n_TYPE == (int)StageType.TeamUp) UI.Open(RoomScreens.CoopRoom, room => Show(() => room.Setup(stage, false, roomId, null, null)));
            else UI.Open(RoomScreens.FriendRoom, room => Show(() => room.Setup(false, roomId, "", stage, false)));
        })), VarnoSceneManager.LoadingType.WHITE, FadeIn);
    }

    private static void Show(Action setup)
    {
        setup();
        Screens.CloseLoadingUI(null, FadeOut);
    }

    /// <summary>Rooms lie over the home screen, also for those who are in the guild's house.</summary>
    private static IEnumerator<Wait?> GoHome(Callback then)
    {
        VarnoSceneManager scenes = VarnoSceneManager.Instance;
        if (scenes.NowScene != VarnoSceneManager.SCENE_NAME_HOMETOP)
        {
            StageHelper.Instance.nStageEndGoUI = StageHelper.STAGE_END_GO.HOMETOP;
            Screens.CloseAllUI();
            scenes.ChangeScene(VarnoSceneManager.SCENE_NAME_HOMETOP, VarnoSceneManager.LoadingType.WHITE);
            while (scenes.NowScene != VarnoSceneManager.SCENE_NAME_HOMETOP || scenes.IsLoading || !UI.IsOpen(HometopUI.Id)) yield return Wait.EndOfFrame;
        }
        // A new day builds home anew and would forget what the player came for. Its presents wait until he is back.
        GameServerService service = GameServerService.Instance;
        bool isNewDay = service.DayChange;
        service.DayChange = false;
        Screens.BackToHometop(true, false, then);
        service.DayChange |= isNewDay;
    }
}
