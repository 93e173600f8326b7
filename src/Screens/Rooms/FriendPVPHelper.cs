using Varno.Game.Friends;
using Varno.Game.Rooms;

namespace Varno.Screens.Rooms;

/// <summary>Brings two friends back into one room after their fight: whoever owned the last one opens the next, the other looks for it.</summary>
public sealed class FriendPVPHelper : SceneSingleton<FriendPVPHelper>
{
    internal const float SearchPause = 2;

    private CommonUI? _connectingDialog;
    private float _exitTime;
    /// <summary>Whether the last answer said that the opponent is gone.</summary>
    private bool _wasGone;

    private static VarnoMatchManager Match => VarnoMatchManager.Instance;

    public static void CreatePrivateRoomAndWaitForGuest()
    {
        if (Data.STAGE_TABLE_DICT.TryGetValue(Match.StageID, out STAGE_TABLE? stage)) FriendPVPCreateRoom.Create(stage, false, CreateRoomUI.DefaultName, true, null);
    }

    public static void StartReconnectingToHost() => Instance.Search();

    private void Search()
    {
        Stop();
        _exitTime = GameTime.RealSinceStart + VarnoConst.PVP_RETURN_TIME;
        UI.Open(CommonUI.Id, box =>
        {
            _connectingDialog = box;
            box.SetupConfirmByKey("COMMON_TIP", "PVP_FRIEND_PLAYERBACK", "COMMON_CANCEL", () =>
            {
                _connectingDialog = null;
                VarnoCommunityManager.Instance.OnSetBusy(UserStatus.Online);
            });
            box.GivesUp = true;
            Ask();
        });
    }

    private void Ask() => Match.PVPContinueRoomFind(Save.Setting.FriendPVPHostID, message =>
    {
        if (message is not RSPVPContinueRoomFind answer || !Exists(_connectingDialog)) return;
        if (answer.Result == (int)Code.MATCH_CONTINUE_ROOM_FOUND_SUCCESS)
        {
            Stop();
            RoomDoor.Instance.Enter(answer.Roomid, null);
        }
        else if (GameTime.RealSinceStart < _exitTime)
        {
            Tweens.Call(this, SearchPause, Ask);
            AskForRival(GiveUp);
        }
        else GiveUp();
    });

    private void GiveUp()
    {
        if (!Exists(_connectingDialog)) return;
        Stop();
        VarnoCommunityManager.Instance.OnSetBusy(UserStatus.Online);
        VarnoGameManager.Instance.ShowConfirmMsg("PVP_FRIEND_ROOMCLOSED");
    }

    /// <summary>Asks what the last opponent is doing, and tells if he won't come back: he has gone elsewhere, or left the game. Whoever has only lost his line for a moment is there again at the next question.</summary>
    internal static void AskForRival(Callback gone)
    {
        string rival = Match.Rival;
        FriendPVPHelper helper = Instance;
        SignalDispatcher.Instance.AddHandler(CC.RSGetBusyList, message =>
        {
            if (message is not RSGetBusyList { PlayerIDListLength: 1, BusyListLength: 1 } answer || answer.PlayerIDList(0) != rival) return;
            bool isGone = (UserStatus)answer.BusyList(0) is not (UserStatus.Fighting or UserStatus.Preparing), isSure = isGone && helper._wasGone;
            helper._wasGone = isGone && !isSure;
            if (isSure) gone();
        }, isOnce: true);
        CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQGetBusyList([rival]));
    }

    private void Stop()
    {
        _connectingDialog?.CloseWhenOpen();
        _connectingDialog = null;
    }
}
