using Google.FlatBuffers;

namespace Varno.LocalServer.Friends;

/// <summary>Friends and those who would like to be, those whom a player doesn't want to hear, daily gifts, and who met whom.</summary>
internal sealed partial class Community
{
    private const int LongestRequest = 200;

    private SendProtocol? AnswerFriends(PlayerRecord player, IFlatbufferObject request)
    {
        switch (request)
        {
            case RQFriendGetList:
                PlayerRecord[] friends = Known(player.Friends);
                return FlatBufferCCHelper.CreateRSFriendGetList((int)Code.COMMUNITY_FRIEND_GET_LIST_SUCCESS, Ids(friends), Statuses(friends),
                    Array.ConvertAll(friends, f => HasGift(f, player) ? (byte)1 : (byte)0),
                    Array.ConvertAll(friends, f => player.Followed.Contains(f.Id) ? 1 : 0), Huds(friends));
            case RQFriendInviteGetReceiveList:
                PlayerRecord[] asking = Known(player.Requests.Keys);
                return FlatBufferCCHelper.CreateRSFriendInviteGetReceiveList((int)Code.COMMUNITY_INVITE_GET_LIST_SUCCESS, Ids(asking),
                    Array.ConvertAll(asking, a => player.Requests[a.Id]), Statuses(asking), Huds(asking));
            case RQFriendInviteGetRequestList:
                PlayerRecord[] asked = AskedBy(player);
                return FlatBufferCCHelper.CreateRSFriendInviteGetRequestList((int)Code.COMMUNITY_INVITE_GET_LIST_SUCCESS, Ids(asked), Huds(asked));
            case RQBlackGetList:
                PlayerRecord[] blocked = Known(player.Blocked);
                return FlatBufferCCHelper.CreateRSBlackGetList((int)Code.COMMUNITY_BLACK_GET_LIST_SUCCESS, Ids(blocked), Statuses(blocked), Huds(blocked));
            case RQFriendGetGaveRewardList:
                return FlatBufferCCHelper.CreateRSFriendGetGaveRewardList((int)Code.COMMUNITY_FRIEND_GET_GAVE_REWARD_LIST_SUCCESS,
                    Ids(_players.Values.Where(p => HasGift(p, player))));
            case RQFriendGetRewardList:
                // They wait until they are taken: friends seldom play at the same hour.
                PlayerRecord[] givers = [.. Known(player.Gifts.Keys).Where(g => player.Gifts[g.Id] > 0)];
                return FlatBufferCCHelper.CreateRSFriendGetRewardList((int)Code.COMMUNITY_FRIEND_GET_REWARD_LIST_SUCCESS, Ids(givers), Huds(givers));
            case RQGetPlayerContactList:
                PlayerRecord[] met = Known(player.Contacts);
                return FlatBufferCCHelper.CreateRSGetPlayerContactList((int)Code.COMMUNITY_INVITE_GET_LIST_SUCCESS, Ids(met), Huds(met), Statuses(met));
            case RQFriendGiveRewardByList { TargetIDLength: var count } gifts:
                foreach (PlayerRecord friend in Known(gifts.TargetID, count)) Give(player, friend);
                return null;
            case RQSetPlayerContact { TargetIDLength: var count } contacts:
                foreach (PlayerRecord other in Known(contacts.TargetID, count)) Meet(player, other);
                return null;
            default:
                return AnswerAboutOne(player, request);
        }
    }

    private SendProtocol? AnswerAboutOne(PlayerRecord player, IFlatbufferObject request)
    {
        (string? id, Code unknown) = request switch
        {
            RQFriendInvite r => (r.TargetID, Code.COMMUNITY_FRIEND_INVITE_REQUEST_FAIL),
            RQFriendInviteAgree r => (r.TargetID, Code.COMMUNITY_FRIEND_ADD_REQUEST_FAIL),
            RQBlackAdd r => (r.TargetID, Code.COMMUNITY_BLACK_ADD_FAIL),
            RQFriendInviteDisagree r => (r.TargetID, Code.SYSTEM_NONE),
            RQFriendInviteCancel r => (r.TargetID, Code.SYSTEM_NONE),
            RQFriendDelete r => (r.TargetID, Code.SYSTEM_NONE),
            RQBlackDelete r => (r.TargetID, Code.SYSTEM_NONE),
            RQFollowAdd r => (r.TargetID, Code.SYSTEM_NONE),
            RQFollowDelete r => (r.TargetID, Code.SYSTEM_NONE),
            RQFriendGiveReward r => (r.TargetID, Code.SYSTEM_NONE),
            _ => (null, Code.SYSTEM_NONE),
        };
        if (Find(id) is not { } other || other == player) return unknown == Code.SYSTEM_NONE ? null : Result(unknown);
        switch (request)
        {
            case RQFriendInvite invite: return Result(Invite(player, other, OneLine(invite.Message ?? "", LongestRequest)));
            case RQFriendInviteAgree: return Result(Agree(player, other));
            case RQBlackAdd: return Result(Block(player, other));
            case RQFriendInviteDisagree when player.Requests.Remove(other.Id): Changed(player, other, FriendMessageType.InviteDisagree); break;
            case RQFriendInviteCancel when other.Requests.Remove(player.Id): Changed(player, other, FriendMessageType.InviteCancel); break;
            case RQFriendDelete when player.Friends.Remove(other.Id):
                other.Friends.Remove(player.Id);
                player.Followed.Remove(other.Id);
                other.Followed.Remove(player.Id);
                Changed(player, other, FriendMessageType.FriendDelete);
                break;
            case RQBlackDelete when player.Blocked.Remove(other.Id): _changed.Add(player); break;
            case RQFollowAdd when player.Friends.Contains(other.Id) && player.Followed.Add(other.Id): _changed.Add(player); break;
            case RQFollowDelete when player.Followed.Remove(other.Id): _changed.Add(player); break;
            case RQFriendGiveReward: Give(player, other); break;
        }
        return null;
    }

    private Code Invite(PlayerRecord player, PlayerRecord other, string message)
    {
        if (player.Friends.Contains(other.Id) || other.Blocked.Contains(player.Id) || player.Blocked.Contains(other.Id) ||
            AskedBy(player).Length >= _terms.Constant("FRIEND_INVITE_LIMIT")) return Code.COMMUNITY_FRIEND_INVITE_REQUEST_FAIL;
        bool isNew = !other.Requests.ContainsKey(player.Id);
        other.Requests[player.Id] = message;
        // Whoever asks once more has only found other words.
        if (!isNew) _changed.Add(other);
        else Changed(player, other, FriendMessageType.FriendInvite);
        return Code.COMMUNITY_FRIEND_INVITE_REQUEST_SUCCESS;
    }

    private Code Agree(PlayerRecord player, PlayerRecord other)
    {
        // Both have asked, and both say yes at once.
        if (player.Friends.Contains(other.Id)) return Code.COMMUNITY_FRIEND_AGREE_SUCCESS;
        // Withdrawn meanwhile: any answer but a failure to agree takes it off the player's list.
        if (!player.Requests.ContainsKey(other.Id)) return Code.COMMUNITY_FRIEND_ADD_REQUEST_FAIL;
        int limit = _terms.Constant("FRIEND_LIMIT");
        if (player.Friends.Count >= limit || other.Friends.Count >= limit) return Code.COMMUNITY_FRIEND_AGREE_FAIL;
        player.Requests.Remove(other.Id);
        other.Requests.Remove(player.Id);
        player.Friends.Add(other.Id);
        other.Friends.Add(player.Id);
        Changed(player, other, FriendMessageType.InviteAgree);
        return Code.COMMUNITY_FRIEND_AGREE_SUCCESS;
    }

    private Code Block(PlayerRecord player, PlayerRecord other)
    {
        if (player.Blocked.Count >= _terms.Constant("BLACKLIST_LIMIT")) return Code.COMMUNITY_BLACK_ADD_FAIL;
        player.Blocked.Add(other.Id);
        _changed.Add(player);
        // Nobody waits for an answer, or at a door, any more.
        if (player.Requests.Remove(other.Id)) Changed(player, other, FriendMessageType.InviteDisagree);
        if (other.Requests.Remove(player.Id)) Changed(player, other, FriendMessageType.InviteCancel);
        return Code.COMMUNITY_BLACK_ADD_SUCCESS;
    }

    /// <summary>One gift a day for each friend.</summary>
    private void Give(PlayerRecord player, PlayerRecord friend)
    {
        if (!player.Friends.Contains(friend.Id) || HasGift(friend, player)) return;
        friend.Gifts[player.Id] = Today;
        Changed(player, friend, FriendMessageType.FriendGiveReward);
    }

    private void Meet(PlayerRecord player, PlayerRecord other)
    {
        if (other == player || player.Contacts is [var latest, ..] && latest == other.Id) return;
        player.Contacts.Remove(other.Id);
        player.Contacts.Insert(0, other.Id);
        if (player.Contacts.Count > _terms.Constant("RECENT_LIMIT")) player.Contacts.RemoveAt(player.Contacts.Count - 1);
        _changed.Add(player);
    }

    public bool TakeGift(string player, string giver)
    {
        if (Find(player) is not { } taker || taker.Gifts.GetValueOrDefault(giver) is not (> 0 and var day)) return false;
        taker.Gifts[giver] = -day;
        _changed.Add(taker);
        return true;
    }

    public bool Knows(string player) => Find(player) is not null;
    public bool AreFriends(string player, string other) => Find(player)?.Friends.Contains(other) == true;

    /// <summary>Whether a player got something from another today.</summary>
    private bool HasGift(PlayerRecord player, PlayerRecord giver) => Math.Abs(player.Gifts.GetValueOrDefault(giver.Id)) == Today;

    private PlayerRecord[] AskedBy(PlayerRecord player) => [.. _players.Values.Where(p => p.Requests.ContainsKey(player.Id))];

    private void Changed(PlayerRecord player, PlayerRecord other, FriendMessageType what)
    {
        _changed.Add(player);
        Tell(other, what);
        Answer(other, player, what);
    }

    /// <summary>Something is new in a player's lists.</summary>
    private void Tell(PlayerRecord player, FriendMessageType what)
    {
        _changed.Add(player);
        player.Link?.Tell(FlatBufferCCHelper.CreateNTCommunityMessage((int)CommunityMessageType.Friend, (int)what, ""));
    }

    private static SendProtocol Result(Code code) => FlatBufferCCHelper.CreateRSFriendMessage((int)code);
}
