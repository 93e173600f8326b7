using Varno.Game.Shop;

namespace Varno.Game.Friends;

/// <summary>The marks on the buttons of the friend screens: something waits for the player.</summary>
public sealed partial class FriendHelper
{
    private const int All = 0, Invitations = 1, Gifts = 2, Lines = 3;

    public bool ChatDisplayHint { get; set; }
    public bool InviteDisplayHint { get; set; }
    public bool RewardDisplayHint { get; set; }

    /// <summary>Works out the marks anew: all for 0, else requests 1, gifts 2 or chat 3.</summary>
    public void OnUpdateDisplayHint(int typ)
    {
        if (typ is All or Invitations) InviteDisplayHint = Community.dicFriend.Count < VarnoConst.FRIEND_LIMIT && Community.dicFriendInviteReceive.Count > 0;
        if (typ is All or Gifts)
        {
            int more = ServiceHelper.Instance.GetServiceBonusValue(ServiceType.FriendApCountIncrease, StageType.None, 0, BonusType.BONUS_NONE);
            RewardDisplayHint = Community.RewardUsedCount < VarnoConst.GIFT_AP_LIMIT + more && Community.EnergyWaiting.Count > 0;
        }
        if (typ is All or Lines) ChatDisplayHint = Community.dicFriend.Keys.Concat(Community.dicContact.Keys).Any(Community.OnGetFriendChatIconFlag);
    }

    /// <summary>Whether the friend button has a mark.</summary>
    public bool OnGetFriendDisplayHint()
    {
        OnUpdateDisplayHint(All);
        return InviteDisplayHint || RewardDisplayHint || ChatDisplayHint;
    }
}
