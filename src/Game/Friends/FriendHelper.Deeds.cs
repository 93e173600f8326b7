using Varno.Game.Home;

namespace Varno.Game.Friends;

/// <summary>What the player does about others. Each deed tells the server and asks for the lists that it changes; the server takes both in this order.</summary>
public sealed partial class FriendHelper
{
    /// <summary>Friends, requests, gifts, those met lately or those blocked have changed.</summary>
    public readonly News<Action> ListsChanged = new();

    private void TellChanged()
    {
        ListsChanged.Tell?.Invoke();
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_HINT, IconHintChk.HINT_TYPE.FRIEND);
    }

    private static bool Tell(SendProtocol deed) => Community.OnCheckCommunityServerConnected() && CCSocketClient.Instance.SendProtocol(deed);

    public void Follow(string id)
    {
        if (Tell(FlatBufferCCHelper.CreateRQFollowAdd(id))) RetrieveFriendList();
    }

    public void Unfollow(string id)
    {
        if (!Tell(FlatBufferCCHelper.CreateRQFollowDelete(id))) return;
        Community.FriendsFollowed.Remove(id);
        TellChanged();
        RetrieveFriendList();
    }

    public void EndFriendship(string id)
    {
        if (!Tell(FlatBufferCCHelper.CreateRQFriendDelete(id))) return;
        Community.dicFriend.Remove(id);
        Community.FriendsFollowed.Remove(id);
        TellChanged();
    }

    /// <summary>The player hears nothing more of somebody, who is no friend from now on.</summary>
    public void Block(string id)
    {
        if (!Tell(FlatBufferCCHelper.CreateRQBlackAdd(id))) return;
        EndFriendship(id);
        RetrieveBlackList();
        RetrieveFriendInviteReceiveList();
        RetrieveFriendInviteRequestList();
    }

    public void Unblock(string id)
    {
        if (!Tell(FlatBufferCCHelper.CreateRQBlackDelete(id))) return;
        Community.dicBlack.Remove(id);
        TellChanged();
    }

    /// <summary>Takes back a request to be friends.</summary>
    public void CancelRequest(string id)
    {
        if (!Tell(FlatBufferCCHelper.CreateRQFriendInviteCancel(id))) return;
        Community.FriendsAsked.Remove(id);
        TellChanged();
    }

    public void Refuse(IEnumerable<string> ids)
    {
        foreach (string id in ids)
            if (Tell(FlatBufferCCHelper.CreateRQFriendInviteDisagree(id))) Community.dicFriendInviteReceive.Remove(id);
            else break;
        TellChanged();
    }

    /// <summary>Accepts requests. <paramref name="answered"/> hears how many of them are friends now and how many had no room for another one, once the lists tell of all.</summary>
    public void Accept(List<string> ids, Action<int, int> answered)
    {
        if (ids.Count == 0 || !Community.OnCheckCommunityServerConnected()) return;
        (int waiting, int made, int full) = (ids.Count, 0, 0);
        SignalDispatcher.Instance.AddHandler(CC.RSFriendMessage, Answered);
        // Answers that are lost with the line never come.
        Community.OnServerConnectedEvent += Forget;
        foreach (string id in ids) CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQFriendInviteAgree(id));

        void Answered(object? message)
        {
            // Whoever has thought better of it meanwhile is neither.
            if (message is RSFriendMessage { Result: (int)Code.COMMUNITY_FRIEND_AGREE_SUCCESS }) made++;
            else if (message is RSFriendMessage { Result: (int)Code.COMMUNITY_FRIEND_AGREE_FAIL }) full++;
            if (--waiting > 0) return;
            Forget();
            RetrieveFriendList();
            // Whoever had asked them, too, waits for no answer any more.
            RetrieveFriendInviteRequestList();
            RetrieveFriendInviteReceiveList();
            SignalDispatcher.Instance.AddHandler(CC.RSFriendInviteGetReceiveList, _ => answered(made, full), priority: -1, isOnce: true);
        }

        void Forget()
        {
            SignalDispatcher.Instance.RemoveHandler(CC.RSFriendMessage, Answered);
            Community.OnServerConnectedEvent -= Forget;
        }
    }

    /// <summary>Sends energy to friends. It counts as sent once the game server has said so.</summary>
    public void SendEnergy(List<string> ids)
    {
        if (ids.Count == 0 || !Community.OnCheckCommunityServerConnected()) return;
        Net.Send(new GiveFriendAPReq { FriendIDList = ids }, _ =>
        {
            if (!CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQFriendGiveRewardByList([.. ids]))) return;
            AudioManager.Instance.PlaySystemSE(SystemSE.SEND);
            foreach (string id in ids) Community.EnergyGiven.Add(id);
            TellChanged();
        });
    }
}
