using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Screens.Rooms;

/// <summary>Opens a room for a friendly fight: under which name, and for whom.</summary>
public sealed class FriendPVPCreateRoom : VarnoUIBase
{
    public static readonly ScreenId<FriendPVPCreateRoom> Id = new("UI_FriendPVPCreateRoom");

    [Bound] private InputField inputRoomName = null!;
    [Bound] private Toggle togglePublic = null!;
    [Bound] private Button buttonOK = null!;

    /// <summary>Told once the room is there.</summary>
    public Callback? createRoomCB;
    private STAGE_TABLE _stageTable = null!;

    private static VarnoMatchManager Match => VarnoMatchManager.Instance;

    public void Setup(STAGE_TABLE stage)
    {
        _stageTable = stage;
        inputRoomName.Value = CreateRoomUI.DefaultName;
    }

    public void OnClickBtnCreateRoom()
    {
        if (!VarnoMatchManager.MayEnter(_stageTable)) return;
        buttonOK.Interactable = false;
        if (inputRoomName.Value.Trim().Length == 0) inputRoomName.Value = CreateRoomUI.DefaultName;
        (Match.PvpGameType, Match.PvpMatchType, Match.StageID) = (PVPGameType.OneVSOneBattle, PVPMatchType.FriendOneVSOne, _stageTable.n_ID);
        if (Match.Disconnect) Match.UseListedServer();
        Match.MatchServerLogin(() =>
        {
            if (Exists(this)) Create(_stageTable, togglePublic.IsOn, inputRoomName.Value, false, Created);
        }, autoSealBattleSetting: true);
    }

    private void Created(bool isOpen)
    {
        if (isOpen) createRoomCB.CheckTargetToInvoke();
        createRoomCB = null;
        if (!Exists(this)) return;
        OnClickCloseBtn();
        if (isOpen) (UI.Find(StageScreens.GoCheck) as VarnoUIBase)?.OnClickCloseBtn();
    }

    /// <summary>Opens the room and its screen, or tells why there is none.</summary>
    internal static void Create(STAGE_TABLE stage, bool isPublic, string name, bool isContinued, Action<bool>? done) =>
        Match.CreatePVPPrepareRoom(Match.PvpMatchType, stage.n_ID, 0, isPublic, name, isContinued, message =>
        {
            if (message is not RSCreatePVPPrepareRoom answer) return;
            bool isOpen = answer.Result == (int)Code.MATCH_CREATEROOM_SUCCESS;
            done?.Invoke(isOpen);
            if (isOpen)
            {
                (Match.Host, Match.Port, Match.SingleMatch) = (answer.Ip, answer.Port, false);
                UI.Open(RoomScreens.FriendRoom, room => room.Setup(true, answer.Roomid, answer.Invitecode, stage, isContinued));
            }
            else VarnoGameManager.Instance.ShowErrorMsg(answer.Result, false);
        });
}
