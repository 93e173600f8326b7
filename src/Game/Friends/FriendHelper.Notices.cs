using Varno.Game.Rooms;
using Varno.Game.Shop;
using Varno.Game.Tutorial;

namespace Varno.Game.Friends;

/// <summary>What the community server says unasked: changed lists, who comes and goes, and invitations.</summary>
public sealed partial class FriendHelper
{
    private static readonly ScreenName[] BusyScreens = [RoomScreens.Match, RoomScreens.FriendBattle, RoomScreens.FriendRoom, RoomScreens.CoopRoom, TitleScreens.WebPage, StoryScreens.Talk, ShopScreens.KilnOpens, ShopScreens.KilnResult];

    public void RetrieveCommunityMessage()
    {
        SignalDispatcher.Instance.AddHandler(CC.NTCommunityMessage, OnNTCommunityMessage);
        SignalDispatcher.Instance.AddHandler(CC.NTCommunityBroadcastMessage, OnNTCommunityBroadcastMessage);
    }

    private void OnNTCommunityMessage(object? res)
    {
        if (res is not NTCommunityMessage notice) return;
        var about = (CommunityMessageType)notice.SendType;
        switch (about)
        {
            case CommunityMessageType.Friend:
                FriendsChanged((FriendMessageType)notice.SendValue);
                break;
            case CommunityMessageType.BattleInvite or CommunityMessageType.FriendBattleInvite when notice.SendValue == (int)BattleInviteMessageType.InviteDisagree:
                // Neighbours have no name there.
                VarnoGameManager.ShowTipDialog(string.IsNullOrEmpty(notice.SendString) ? Texts.GetStr("ROOM_NEIGHBOURS") : Texts.GetStr("ROOM_BUSY", Player.NameOf(notice.SendString)));
                break;
            case CommunityMessageType.BattleInvite or CommunityMessageType.FriendBattleInvite:
                if (notice.SendValue != (int)BattleInviteMessageType.BattleInvite || !JsonHelper.TryDeserialize(notice.SendString, out BattleInviteInfo? invitation)) break;
                bool isDuel = about == CommunityMessageType.FriendBattleInvite;
                if (MayBeAsked()) DoBattleInviteEvent(invitation, isDuel);
                else Community.OnRefuseBattleInvite(invitation.Inviter, isDuel);
                break;
        }
    }

    private void FriendsChanged(FriendMessageType what)
    {
        switch (what)
        {
            case FriendMessageType.FriendInvite or FriendMessageType.InviteCancel: RetrieveFriendInviteReceiveList(); break;
            case FriendMessageType.InviteAgree:
                RetrieveFriendList();
                RetrieveFriendInviteRequestList();
                // He may have asked the player, too.
                RetrieveFriendInviteReceiveList();
                break;
            case FriendMessageType.InviteDisagree: RetrieveFriendInviteRequestList(); break;
            case FriendMessageType.FriendDelete: RetrieveFriendList(); break;
            case FriendMessageType.FriendGiveReward: RetrieveFriendGetRewardList(); break;
        }
    }

    /// <summary>An invitation disturbs nobody who is busy; whoever has sent it hears of that.</summary>
    private static bool MayBeAsked()
    {
        UIManager ui = UIManager.Instance;
        return VarnoSceneManager.Instance.NowScene is VarnoSceneManager.SCENE_NAME_HOMETOP or VarnoSceneManager.SCENE_NAME_GUILD_MAIN &&
            !ui.IsConnecting && !ui.IsLoading && !IsBusy && !TutorialUI.IsTutorialing();
    }

    /// <summary>The player is in a room, looks for somebody to fight, reads the news, hears a story, or sees who comes out of the kiln.</summary>
    public static bool IsBusy => Array.Exists(BusyScreens, UI.IsOpen);

    /// <summary>Shows an invitation, or lines it up behind the one that is shown.</summary>
    public void DoBattleInviteEvent(BattleInviteInfo p_info, bool bIsFriendPVP)
    {
        if (!Tables.GetStage(p_info.StageId, out STAGE_TABLE? stage)) return;
        if (UI.Find(RoomScreens.Invitation) is { } open)
        {
            open.Add(p_info);
            return;
        }
        UI.Open(RoomScreens.Invitation, question => question.Setup(p_info, stage, bIsFriendPVP));
    }

    private void OnNTCommunityBroadcastMessage(object? res)
    {
        if (res is not NTCommunityBroadcastMessage { SendType: (int)CommunityMessageType.Friend, SendID: { } id } notice) return;
        int? busy = (FriendMessageType)notice.SendValue switch
        {
            FriendMessageType.FriendLogin or FriendMessageType.FriendOutQuest => (int)UserStatus.Online,
            FriendMessageType.FriendInQuest => (int)UserStatus.Fighting,
            FriendMessageType.FriendLogout => (int)VarnoGameManager.Instance.ServerUnixTimeNowUTC,
            _ => null,
        };
        if (busy is not { } now) return;
        if (Community.dicFriend.TryGetValue(id, out SocketFriendInfo? friend)) friend.Busy = now;
        if (Community.dicFriendInviteReceive.TryGetValue(id, out SocketFriendInviteReceiveInfo? asking)) asking.Busy = now;
        if (Community.dicContact.TryGetValue(id, out SocketContactInfo? contact)) contact.Busy = now;
        if (Community.dicBlack.TryGetValue(id, out SocketBlackInfo? blocked)) blocked.Busy = now;
    }
}
