using Varno.Game.Rooms;

namespace Varno.Screens.Rooms;

/// <summary>Asks for the code of a friend's room, and leads there.</summary>
public sealed class FriendBattleUI : VarnoUIBase
{
    public static readonly ScreenId<FriendBattleUI> Id = new("UI_FriendBattle");

    [Bound] private InputField inputCode = null!;
    [Bound] private Button joinBtn = null!;

    private STAGE_TABLE _stage = null!;

    private static VarnoMatchManager Match => VarnoMatchManager.Instance;

    public void Setup(STAGE_TABLE stage) => _stage = stage;

    public void OnClickJoinBtn()
    {
        string code = inputCode.Value.Trim().ToUpperInvariant();
        if (code.Length == 0)
        {
            UIManager.OfferLine(this);
            return;
        }
        joinBtn.Interactable = false;
        if (Match.Disconnect) Match.UseListedServer();
        Match.MatchServerLogin(() =>
        {
            SignalDispatcher.Instance.AddHandler(CM.RSPVPInviteCodeMatch, Found, isOnce: true);
            CMSocketClient.Instance.SendProtocol(FlatBufferCMHelper.CreateRQPVPInviteCodeMatch(0, (int)PVPMatchType.FriendOneVSOne, _stage.n_ID, code));
        }, autoSealBattleSetting: true);
    }

    private void Found(object? message)
    {
        if (!Exists(this)) return;
        if (message is RSPVPInviteCodeMatch { Roomid: { Length: > 0 } room }) RoomDoor.Instance.Enter(room, GiveBack);
        else
        {
            VarnoGameManager.Instance.ShowConfirmMsg("ROOM_UNAVAILABLE");
            GiveBack();
        }
    }

    private void GiveBack()
    {
        if (Exists(this)) joinBtn.Interactable = true;
    }
}
