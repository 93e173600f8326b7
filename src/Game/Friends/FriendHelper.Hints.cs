using Varno.Game.Shop;

namespace Varno.Game.Friends;

/// <summary>The marks on the buttons of the friend screens: something has come since the player last looked.</summary>
public sealed partial class FriendHelper
{
    /// <summary>The counts that the save remembers.</summary>
    public enum DISPLAY_HINT_CHECK_POINT { FRIEND_COUNT, INVITE_RECEIVE, REWARD_RECEIVE }

    private const int All = 0, Invitations = 1, Gifts = 2, Lines = 3;

    /// <summary>The counts as they are now.</summary>
    public readonly int[] SAVE_INT = new int[3];

    /// <summary>A count has changed. The friend screen takes the mark away.</summary>
    public bool DisplayHint { get; set; }
    public bool ChatDisplayHint { get; set; }
    public bool InviteDisplayHint { get; set; }
    public bool RewardDisplayHint { get; set; }

    /// <summary>Works out the marks anew: all for 0, else requests 1, gifts 2 or chat 3.</summary>
    public void OnUpdateDisplayHint(int typ)
    {
        if (typ == All) CompareCounts();
        if (typ is All or Invitations) InviteDisplayHint = Community.dicFriend.Count < VarnoConst.FRIEND_LIMIT && Community.dicFriendInviteReceive.Count > 0;
        if (typ is All or Gifts)
        {
            int more = ServiceHelper.Instance.GetServiceBonusValue(ServiceType.FriendApCountIncrease, StageType.None, 0, BonusType.BONUS_NONE);
            RewardDisplayHint = Community.RewardUsedCount < VarnoConst.GIFT_AP_LIMIT + more && Community.dicFriendRewardReceive.Count > 0;
        }
        if (typ is All or Lines) ChatDisplayHint = Community.dicFriend.Keys.Concat(Community.dicContact.Keys).Any(Community.OnGetFriendChatIconFlag);
    }

    private void CompareCounts()
    {
        Dictionary<int, int> remembered = Save.DicFriendDisplay;
        for (int i = 0; i < SAVE_INT.Length; i++)
        {
            if (!remembered.TryGetValue(i, out int known)) continue;
            DisplayHint |= known != SAVE_INT[i];
            remembered[i] = SAVE_INT[i];
        }
    }

    /// <summary>Whether the friend button has a mark.</summary>
    public bool OnGetFriendDisplayHint()
    {
        OnUpdateDisplayHint(All);
        return InviteDisplayHint || RewardDisplayHint || ChatDisplayHint;
    }

    /// <summary>Whether a tab of the friend screen has a mark: the list of friends for 1, else that of requests.</summary>
    public bool OnGetFriendDisplayHintByType(int typ)
    {
        OnUpdateDisplayHint(All);
        return RewardDisplayHint || (typ == 1 ? ChatDisplayHint : InviteDisplayHint);
    }
}
