namespace Varno.Game.Friends;

/// <summary>What the player does that others hear of: fights, meets somebody, asks somebody into a room.</summary>
public sealed partial class VarnoCommunityManager
{
    private const float ContactDelay = 1.2f;

    private static string Self => GameServerService.Instance.PlayerIdentify;

    /// <summary>What the others have heard last.</summary>
    private UserStatus _told;

    public void OnSetBusy(UserStatus busy)
    {
        _told = busy;
        Client.SendProtocol(FlatBufferCCHelper.CreateRQSetBusyStatus((int)busy));
    }

    /// <summary>Remembers whom the player fights with.</summary>
    public void OnSetPlayerContact(NTEveryoneJoinedLockedRoom room)
    {
        if (room.PlayeridLength > 0) ReportContacts(Enumerable.Range(0, room.PlayeridLength).Select(room.Playerid));
    }

    /// <summary>Remembers whom the player writes with.</summary>
    public void OnSetPlayerContactByPlayerID(string pid) => ReportContacts([pid]);

    private void ReportContacts(IEnumerable<string> met)
    {
        Client.SendProtocol(FlatBufferCCHelper.CreateRQSetPlayerContact([.. met.Where(id => id != Self)]));
        // One question answers for all reports before it.
        if (!IsCallPending(nameof(OnGetPlayerContactList))) CallLater(nameof(OnGetPlayerContactList), ContactDelay);
    }

    public void OnGetPlayerContactList() => Client.SendProtocol(FlatBufferCCHelper.CreateRQGetPlayerContactList());

    /// <summary>Asks a player into the room that this player is in.</summary>
    public void OnSendBattleInvite(string inviteId, string roomId, int stageId, bool isFriendBattle) =>
        SendAboutBattle(inviteId, JsonHelper.Serialize(new BattleInviteInfo { RoomId = roomId, StageId = stageId }), BattleInviteMessageType.BattleInvite, isFriendBattle);

    /// <summary>Whoever has asked the player hears that he can't come now.</summary>
    public void OnRefuseBattleInvite(string inviter, bool isFriendBattle) => SendAboutBattle(inviter, "", BattleInviteMessageType.InviteDisagree, isFriendBattle);

    private static void SendAboutBattle(string player, string text, BattleInviteMessageType what, bool isFriendBattle) => Client.SendProtocol(isFriendBattle
        ? FlatBufferCCHelper.CreateRQFriendBattleInvite(player, text, (int)what) : FlatBufferCCHelper.CreateRQBattleInvite(player, text, (int)what));
}
