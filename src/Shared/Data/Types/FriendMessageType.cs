namespace Varno.Shared;

/// <summary>What the community server says about friends.</summary>
public enum FriendMessageType
{
    FriendInvite = 1, InviteCancel = 2, InviteAgree = 3, InviteDisagree = 4, FriendDelete = 5, FriendGiveReward = 6,
    FriendLogin = 7, FriendLogout = 8, FriendStateChange = 9, FriendInQuest = 10, FriendOutQuest = 11,
}
