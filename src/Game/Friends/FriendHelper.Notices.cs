using Varno.Game.Rooms;
using Varno.Game.Tutorial;

namespace Varno.Game.Friends;

/// <summary>What the community server says unasked: changed lists, who comes and goes, and invitations.</summary>
public sealed partial class FriendHelper
{
    private static readonly string[] BusyScreens = ["UI_PvpMatch", "UI_FriendBattle", "UI_FriendPVPRoomMain", "UI_CoopRoomMain", "UI_WebView"];

    public void RetrievCommunityMessage()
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
                DisplayHint = true;
                FriendsChanged((FriendMessageType)notice.SendValue);
                break;
            case CommunityMessageType.BattleInvite or CommunityMessageType.FriendBattleInvite:
                if (notice.SendValue == (int)BattleInviteMessageType.BattleInvite && MayBeAsked() &&
                    JsonHelper.TryDeserialize(notice.SendString, out BattleInviteInfo? invitation))
                    DoBattleInviteEvent(invitation, about == CommunityMessageType.FriendBattleInvite);
                break;
        }
    }

    private void FriendsChanged(FriendMessageType what)
    {
        switch (what)
        {
            case FriendMessageType.FriendInvite or FriendMessageType.InviteCancel: RetrievFriendInviteReceiveList(); break;
            case FriendMessageType.InviteAgree:
                RetrieveFriendList();
                RetrievFriendInviteRequestList();
                break;
            case FriendMessageType.InviteDisagree: RetrievFriendInviteRequestList(); break;
            case FriendMessageType.FriendDelete: RetrieveFriendList(); break;
            case FriendMessageType.FriendGiveReward: RetrievFriendGetRewardList(); break;
        }
    }

    /// <summary>An invitation disturbs nobody who is busy.</summary>
    private static bool MayBeAsked()
    {
        UIManager ui = UIManager.Instance;
        return VarnoSceneManager.Instance.NowScene is VarnoSceneManager.SCENE_NAME_HOMETOP or VarnoSceneManager.SCENE_NAME_GUILD_MAIN &&
            !ui.IsConnecting && !ui.IsLoading && !Array.Exists(BusyScreens, ui.IsActive) && !TurtorialUI.IsTutorialing();
    }

    /// <summary>Shows an invitation, or lines it up behind the one that is shown.</summary>
    public void DoBattleInviteEvent(BattleInviteInfo p_info, bool bIsFriendPVP)
    {
        const string Name = "UI_BattleInvite";
        if (!VarnoTableHelper.Instance.GetStage(p_info.StageId, out STAGE_TABLE? stage)) return;
        if (UIManager.Instance.GetUI<VarnoUIBase>(Name) is IBattleInviteScreen open)
        {
            open.QueueInvite.Enqueue(p_info);
            return;
        }
        AudioManager.Instance.PlaySystemSE(SystemSE.WINDOW_OPEN3);
        UIManager.Instance.LoadUI<VarnoUIBase>(Name, ui =>
        {
            ui.CloseSE = SystemSE.WINDOW_CLOSE;
            ((IBattleInviteScreen)ui).Setup(p_info, stage, bIsFriendPVP);
        });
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

/// <summary>The screen of friends.</summary>
public interface IFriendScreen
{
    /// <summary>Shows the requests anew.</summary>
    void SetInviteReceiveList();
}

/// <summary>The question whether to join somebody's battle.</summary>
public interface IBattleInviteScreen
{
    /// <summary>Those that wait behind the one shown.</summary>
    Queue<BattleInviteInfo> QueueInvite { get; }
    void Setup(BattleInviteInfo invitation, STAGE_TABLE stage, bool isFriendPVP);
}
