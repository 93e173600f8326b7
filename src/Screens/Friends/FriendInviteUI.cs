using Varno.Game.Friends;

namespace Varno.Screens.Friends;

/// <summary>Asks somebody to become a friend, with a few words.</summary>
public sealed class FriendInviteUI : VarnoUIBase, IInviteScreen
{
    [Bound] private PlayerRow person = null!;
    [Bound] private InputField InviteMessageText = null!;
    [Bound] private Button InviteConfirmBtn = null!;

    private string TargetID = "";

    private static VarnoCommunityManager Community => VarnoCommunityManager.Instance;
    private static FriendHelper Friends => FriendHelper.Instance;

    public static void Open(string pid) => UI.Open(FriendScreens.Invite, invite => invite.Setup(pid));

    public void Setup(string pid)
    {
        TargetID = pid;
        InviteMessageText.Value = Texts.GetStr("ADD_FRIEND_MESSAGE_PRESET");
        person.Setup(PlayerSummary.Of(pid));
        SignalDispatcher.Instance.AddHandler(CC.RSGetPlayerHUD, TakeSummary);
        CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQGetPlayerHUD(pid));
    }

    protected override void OnRemoved() => StopListening();

    private void StopListening()
    {
        SignalDispatcher.Instance.RemoveHandler(CC.RSGetPlayerHUD, TakeSummary);
        SignalDispatcher.Instance.RemoveHandler(CC.RSFriendMessage, Answered);
    }

    /// <summary>Other screens ask about other players at the same time.</summary>
    private void TakeSummary(object? message)
    {
        if (message is not RSGetPlayerHUD answer) return;
        if (JsonHelper.TryDeserialize(answer.PlayerHUD, out SocketPlayerHUD? player) && player.m_PlayerId == TargetID)
        {
            SocketHelper.Instance.UpdateHUD(TargetID, player);
            person.Setup(player);
        }
        // Whoever has gone can't be asked.
        else if (answer.Result == (int)Code.COMMUNITY_PLAYER_GET_INFO_FAIL && !Community.dicHUD.ContainsKey(TargetID)) CloseWhenOpen();
    }

    public void OnInviteConfirm()
    {
        if (!Community.OnCheckCommunityServerConnected()) return;
        string? hindrance = Community.dicFriend.Count >= VarnoConst.FRIEND_LIMIT ? "ADD_FRIEND_MAX" : Friends.IsBlack(TargetID) ? "ADD_FRIEND_BLACK_LIST" :
            Friends.IsFriendInviteRequest(TargetID) ? "ADD_FRIEND_FINISH" : Community.FriendsAsked.Count >= VarnoConst.FRIEND_INVITE_LIMIT ? "SOCIAL_ADD_FRIEND_LIMIT" : null;
        if (hindrance is not null)
        {
            VarnoGameManager.Instance.ShowConfirmMsg(hindrance, hindrance == "ADD_FRIEND_FINISH" ? CloseUIBase : null);
            return;
        }
        InviteConfirmBtn.Interactable = false;
        SignalDispatcher.Instance.AddHandler(CC.RSFriendMessage, Answered);
        CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQFriendInvite(TargetID, InviteMessageText.Value));
    }

    private void Answered(object? message)
    {
        StopListening();
        if (message is RSFriendMessage { Result: (int)Code.COMMUNITY_FRIEND_INVITE_REQUEST_SUCCESS })
        {
            PlayUISE(SystemSE.SEND);
            Friends.RetrieveFriendInviteRequestList();
            CloseSE = SystemSE.NONE;
        }
        else VarnoGameManager.Instance.ShowConfirmMsg("ADD_FRIEND_REFUSED");
        CloseUIBase();
    }
}
