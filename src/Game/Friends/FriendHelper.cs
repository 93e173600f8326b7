namespace Varno.Game.Friends;

/// <summary>Keeps the lists of friends, requests, gifts and contacts in <see cref="VarnoCommunityManager"/> as the community server has them.</summary>
public sealed partial class FriendHelper : ManagedSingleton<FriendHelper>
{
    private static VarnoCommunityManager Community => VarnoCommunityManager.Instance;

    public override void Initialize() { }
    public override void Dispose() { }

    public bool IsFriend(string friendPlayerID) => Community.dicFriend.ContainsKey(friendPlayerID);
    public bool IsBlack(string PlayerID) => Community.dicBlack.ContainsKey(PlayerID);
    public bool IsFriendInviteRequest(string PlayerID) => Community.FriendsAsked.Contains(PlayerID);

    public void RetrieveFriendList() => Ask(CC.RSFriendGetList, OnRSFriendList, FlatBufferCCHelper.CreateRQFriendGetList());
    public void RetrieveBlackList() => Ask(CC.RSBlackGetList, OnRSBlackGetList, FlatBufferCCHelper.CreateRQBlackGetList());
    public void RetrieveFriendInviteReceiveList() =>
        Ask(CC.RSFriendInviteGetReceiveList, OnRSFriendInviteGetReceiveList, FlatBufferCCHelper.CreateRQFriendInviteGetReceiveList());
    public void RetrieveFriendGetGaveRewardList() =>
        Ask(CC.RSFriendGetGaveRewardList, OnRSFriendGetGaveRewardList, FlatBufferCCHelper.CreateRQFriendGetGaveRewardList());
    public void RetrieveFriendGetRewardList() => Ask(CC.RSFriendGetRewardList, OnRSFriendGetRewardList, FlatBufferCCHelper.CreateRQFriendGetRewardList());
    public void RetrieveContactList() => Ask(CC.RSGetPlayerContactList, OnRSGetPlayerContactList, FlatBufferCCHelper.CreateRQGetPlayerContactList());

    // Screens that ask too handle the answer in their own way, so this one listens for one answer at a time.
    public void RetrieveFriendInviteRequestList() =>
        Ask(CC.RSFriendInviteGetRequestList, OnRSFriendInviteGetRequestList, FlatBufferCCHelper.CreateRQFriendInviteGetRequestList(), isOnce: true);

    private static void Ask(CC answer, Action<object?> handler, SendProtocol question, bool isOnce = false)
    {
        SignalDispatcher.Instance.AddHandler(answer, handler, isOnce: isOnce);
        CCSocketClient.Instance.SendProtocol(question);
    }

    private void OnRSFriendList(object? res)
    {
        if (res is not RSFriendGetList { Result: (int)Code.COMMUNITY_FRIEND_GET_LIST_SUCCESS } rs ||
            rs.FriendIDLength != rs.FriendBusyLength || rs.FriendIDLength != rs.FriendRewardGaveLength) return;
        Community.dicFriend.Clear();
        Community.FriendsFollowed.Clear();
        for (int i = 0; i < rs.FriendIDLength; i++)
        {
            (string id, int busy, int follow) = (rs.FriendID(i), rs.FriendBusy(i), i < rs.FriendFollowLength ? rs.FriendFollow(i) : 0);
            KeepHud(id, rs.PlayerHUD, rs.PlayerHUDLength, i);
            Community.dicFriend[id] = new() { FriendPlayerID = id, Busy = busy };
            if (follow == 1) Community.FriendsFollowed.Add(id);
        }
        TellChanged();
    }

    private void OnRSBlackGetList(object? res)
    {
        if (res is not RSBlackGetList { Result: (int)Code.COMMUNITY_BLACK_GET_LIST_SUCCESS } rs || rs.BlackIDLength != rs.BlackBusyLength) return;
        Community.dicBlack.Clear();
        for (int i = 0; i < rs.BlackIDLength; i++)
        {
            Community.dicBlack[rs.BlackID(i)] = new() { BlackPlayerID = rs.BlackID(i), Busy = rs.BlackBusy(i) };
            KeepHud(rs.BlackID(i), rs.PlayerHUD, rs.PlayerHUDLength, i);
        }
        TellChanged();
        // The chat is fetched once it is known whose lines to leave out.
        if (Community.bInitChatLog) return;
        Community.bInitChatLog = true;
        ChatHelper.Instance.RetrieveChatLog();
        ChatHelper.Instance.RetrieveNTChatMessage();
    }

    private void OnRSFriendInviteGetRequestList(object? res) => OnUpdateFriendInviteRequest(res);

    /// <summary>Takes over the list of those whom the player asked.</summary>
    public void OnUpdateFriendInviteRequest(object? res)
    {
        if (res is not RSFriendInviteGetRequestList { Result: (int)Code.COMMUNITY_INVITE_GET_LIST_SUCCESS } rs) return;
        Community.FriendsAsked.Clear();
        for (int i = 0; i < rs.FriendIDLength; i++)
        {
            Community.FriendsAsked.Add(rs.FriendID(i));
            KeepHud(rs.FriendID(i), rs.PlayerHUD, rs.PlayerHUDLength, i);
        }
        TellChanged();
    }

    private void OnRSFriendInviteGetReceiveList(object? res)
    {
        if (res is not RSFriendInviteGetReceiveList { Result: (int)Code.COMMUNITY_INVITE_GET_LIST_SUCCESS } rs ||
            rs.FriendIDLength != rs.FriendMessageLength) return;
        Community.dicFriendInviteReceive.Clear();
        for (int i = 0; i < rs.FriendIDLength; i++)
        {
            Community.dicFriendInviteReceive[rs.FriendID(i)] = new() { TargetPlayerID = rs.FriendID(i), InviteMessage = rs.FriendMessage(i), Busy = i < rs.FriendBusyLength ? rs.FriendBusy(i) : 0 };
            KeepHud(rs.FriendID(i), rs.PlayerHUD, rs.PlayerHUDLength, i);
        }
        OnUpdateDisplayHint(1);
        TellChanged();
    }

    private void OnRSFriendGetGaveRewardList(object? res)
    {
        if (res is not RSFriendGetGaveRewardList { Result: (int)Code.COMMUNITY_FRIEND_GET_GAVE_REWARD_LIST_SUCCESS } rs) return;
        Community.EnergyGiven.Clear();
        for (int i = 0; i < rs.FriendIDLength; i++) Community.EnergyGiven.Add(rs.FriendID(i));
        TellChanged();
    }

    private void OnRSFriendGetRewardList(object? res)
    {
        if (res is not RSFriendGetRewardList { Result: (int)Code.COMMUNITY_FRIEND_GET_REWARD_LIST_SUCCESS } rs) return;
        Clear();
        Net.Send(new RetrieveGiverListReq(), answer =>
        {
            // Friends send energy whenever they like. The player has asked for nothing, and presses on.
            UIManager.Instance.HearAgain();
            List<string> taken = answer.FriendPlaerIDList ?? [];
            // Another answer may have come meanwhile: count from the start.
            Clear();
            Community.RewardUsedCount = taken.Count;
            for (int i = 0; i < rs.FriendIDLength; i++)
            {
                // From each of them one a day; what came after it waits until tomorrow.
                if (taken.Contains(rs.FriendID(i))) continue;
                Community.EnergyWaiting.Add(rs.FriendID(i));
                KeepHud(rs.FriendID(i), rs.PlayerHUD, rs.PlayerHUDLength, i);
            }
            OnUpdateDisplayHint(2);
            TellChanged();
        });

        static void Clear()
        {
            Community.RewardUsedCount = 0;
            Community.EnergyWaiting.Clear();
        }
    }

    private void OnRSGetPlayerContactList(object? res)
    {
        if (res is not RSGetPlayerContactList { Result: (int)Code.COMMUNITY_INVITE_GET_LIST_SUCCESS } rs || rs.PlayerIDLength != rs.PlayerHUDLength) return;
        Community.dicContact.Clear();
        for (int i = 0; i < rs.PlayerIDLength; i++)
        {
            Community.dicContact[rs.PlayerID(i)] = new() { PlayerID = rs.PlayerID(i), Busy = i < rs.PlayerBusyLength ? rs.PlayerBusy(i) : 0 };
            KeepHud(rs.PlayerID(i), rs.PlayerHUD, rs.PlayerHUDLength, i);
        }
        TellChanged();
    }

    /// <summary>A player's summary in a list of them, which may be shorter than the list of players. It is kept for all screens.</summary>
    private static void KeepHud(string id, Func<int, string?> huds, int count, int i) => SocketHelper.Instance.UpdateHUD(id, i < count ? huds(i) ?? "" : "");
}
