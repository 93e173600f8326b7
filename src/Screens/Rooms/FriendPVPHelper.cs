using Varno.Game.Rooms;

namespace Varno.Screens.Rooms;

/// <summary>Brings two friends back into one room after their fight: whoever owned the last one opens the next, the other looks for it.</summary>
public sealed class FriendPVPHelper : SceneSingleton<FriendPVPHelper>
{
    private const float SearchPause = 2;

    private CommonUI? _connectingDialog;
    private float _exitTime;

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
            box.SetupConfirmByKey("COMMON_TIP", "PVP_FRIEND_PLAYERBACK", "COMMON_CANCEL", () => _connectingDialog = null);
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
        else if (GameTime.RealSinceStart < _exitTime) Tweens.Call(this, SearchPause, Ask);
        else
        {
            Stop();
            VarnoGameManager.Instance.ShowConfirmMsg("PVP_FRIEND_ROOMCLOSED");
        }
    });

    private void Stop()
    {
        _connectingDialog?.CloseWhenOpen();
        _connectingDialog = null;
    }
}
