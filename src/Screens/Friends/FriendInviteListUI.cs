using Varno.Game.Friends;
using Varno.Game.Shop;

namespace Varno.Screens.Friends;

/// <summary>Two short lists: whom the player has asked to be a friend, and whose energy waits.</summary>
public sealed class FriendInviteListUI : VarnoUIBase
{
    public static readonly ScreenId<FriendInviteListUI> Id = new("UI_FriendInviteList");

    [Bound] private LoopScroll ScrollRect = null!;
    [Bound] private FriendInviteScrollCell ScrollRectCell = null!;
    [Bound] private Text TitleText = null!, MessageText = null!, textEmptyMsg = null!;
    [Bound] private Button AllRewardBtn = null!;
    [Bound] private SceneObject imgEmptyMsgBg = null!;

    private static VarnoCommunityManager Community => VarnoCommunityManager.Instance;
    private static int Room => VarnoConst.GIFT_AP_LIMIT - Community.RewardUsedCount +
        ServiceHelper.Instance.GetServiceBonusValue(ServiceType.FriendApCountIncrease, StageType.None, 0, BonusType.BONUS_NONE);

    /// <summary>The list shows energy, not requests.</summary>
    public bool IsEnergy { get; private set; }
    public List<string> Shown { get; private set; } = [];

    public override void Setup() => UpdateList();

    public void SetupReward()
    {
        IsEnergy = true;
        UpdateList();
    }

    protected override void OnEnabled() => this.Hear(FriendHelper.Instance.ListsChanged, UpdateList);

    private void UpdateList()
    {
        Shown = IsEnergy ? [.. Community.EnergyWaiting] : [.. Community.FriendsAsked];
        TitleText.Key = IsEnergy ? "SOCIAL_GET_AP" : "ADD_FRIEND_REQUEST_LIST";
        MessageText.Value = IsEnergy ? Texts.GetStr("SOCIAL_GIFT_AP_COUNT", Community.RewardUsedCount, Community.RewardUsedCount + Room)
            : Texts.GetStr("SOCIAL_REQUEST_FRIEND_MAX", Shown.Count, VarnoConst.FRIEND_INVITE_LIMIT);
        AllRewardBtn.SceneObject.IsOn = IsEnergy;
        AllRewardBtn.Interactable = Shown.Count > 0 && Room > 0;
        imgEmptyMsgBg.IsOn = Shown.Count == 0;
        textEmptyMsg.Key = IsEnergy ? "EMPTY_GET_AP" : "EMPTY_REQUEST_LIST";
        ScrollRect.Renew(ScrollRectCell.SceneObject, Shown.Count);
    }

    public void OnUseAllReward() => Use([.. Shown.Take(Math.Max(Room, 1))]);

    /// <summary>Takes energy that friends have sent, if the day's number and the player's limit leave room for all of it.</summary>
    public void Use(List<string> givers)
    {
        int before = Player.GetStamina();
        if (Room < givers.Count) VarnoGameManager.Instance.ShowConfirmMsg("SOCIAL_GIFT_AP_LIMIT");
        else if (before + givers.Count * VarnoConst.GIFT_AP > VarnoConst.MAX_AP) VarnoGameManager.ShowTipDialogByKey("APMAX_MESSAGE");
        else
            Net.Send(new RetrieveFriendGiftAPReq { FriendPlaerIDList = givers }, _ =>
            {
                foreach (string id in givers) Community.EnergyWaiting.Remove(id);
                // What was taken on another device brings nothing any more.
                int energy = Player.GetStamina() - before;
                Community.RewardUsedCount += energy / VarnoConst.GIFT_AP;
                VarnoGameManager.ShowGetAPEPDialog(energy, 0);
                if (Exists(this)) UpdateList();
                FriendHelper.Instance.RetrieveFriendGetRewardList();
            });
    }
}

/// <summary>Somebody in one of these lists.</summary>
public sealed class FriendInviteScrollCell : Component, ILoopCell
{
    [Bound] private PlayerRow row = null!;

    public void ScrollCellIndex(int p_idx)
    {
        FriendInviteListUI list = SceneObject.GetAbove<FriendInviteListUI>(includeOff: true)!;
        string id = list.Shown[p_idx];
        row.Setup(PlayerSummary.Of(id));
        if (list.IsEnergy)
        {
            row.Say(Texts.GetStr("SOCIAL_GIFT_AP", VarnoConst.GIFT_AP));
            row.SetButton(1, "MAIL_CLAIM", () => list.Use([id]));
        }
        else row.SetButton(1, "SOCIAL_TAKE_BACK", () => TakeBack(id));
    }

    private static void TakeBack(string id)
    {
        VarnoUIBase.PlayUISE(SystemSE.CANCEL);
        FriendHelper.Instance.CancelRequest(id);
    }
}
