using Varno.Battle;
using Varno.Desktop;
using Varno.Game.Friends;
using Varno.Game.Rooms;
using Varno.Screens.Rooms;

namespace Varno.Content.Tests;

/// <summary>Two real games find each other at the match server.</summary>
public sealed class SharedRoomTests : ServedGame
{
    private const int Shared = 50011, Courtyard = 900011;
    private Guest? _guest;

    private void Both(Func<bool> done, float within = 60)
    {
        for (float left = within; !done(); left -= 1 / 60f)
        {
            if (left < 0) throw new TimeoutException($"it did not happen within {within} s of game time\nhere: {FightState.Now()}\n{string.Join('\n', Said.TakeLast(20))}\nthere: {_guest!.Now}\n{_guest.Said}");
            _guest!.Frame(() => Frames());
        }
    }

    private static VarnoMatchManager Match => VarnoMatchManager.Instance;

    /// <summary>Brings both home, in a world where these stages are open to everybody.</summary>
    private void Begin()
    {
        foreach (string part in new[] { "Varno.Content.Heroes", "Varno.Content.Bosses", "Varno.Content.Mobs" }) System.Reflection.Assembly.Load(part);
        string content = CopyContent("content");
        ChangedDesign.Write(content, stages => (stages[Shared].n_RANK, stages[Shared].s_PRE, stages[Courtyard].n_RANK) = (1, "", 1));
        StartServers(content);
        Boot();
        UntilTitle();
        Login();
        _guest = new Guest(Servers.Address, Folder + "-guest");
        Do("see PlayerBtn within 200");
        Match.UseListedServer();
    }

    private void BeginTogether(string guest) => Both(() => StageUpdate.runPlayers.Count == 2 && StageUpdate.runPlayers.TrueForAll(p => !p.LockInput) && _guest!.Now.State.StartsWith(guest, StringComparison.Ordinal));

    [Fact]
    public void They_meet_in_a_room_and_begin_together()
    {
        Begin();
        STAGE_TABLE stage = Data.STAGE_TABLE_DICT[Shared];
        Match.MatchServerLogin(() => Match.CraeteCoopRoom(stage, true, "1,", "Come in", 2, answer => Match.OnCreateRoomMainUI(answer, stage, null)), autoSealBattleSetting: true);
        Both(() => UI.IsOpen(RoomScreens.CoopRoom) && Match.ListMemberInfo.Count == 1);
        foreach (string line in new[] { "open UI_CoopStageSelectUI", "click RoomsBtn", "read Come in", "click JoinBtn", "see UI_CoopRoomMain", "wait 1", "click MemberBtn" }) Do(line);
        Both(() => Match.ListMemberInfo is [_, { bPrepared: true }]);

        ((CoopRoomMainUI)UI.Find(RoomScreens.CoopRoom)!).OnClickBtnStart();
        BeginTogether("guest");
    }

    [Fact]
    public void A_code_leads_to_a_friend_who_wants_to_spar()
    {
        Begin();
        UI.Open(FriendPVPCreateRoom.Id, dialog =>
        {
            dialog.Setup(Data.STAGE_TABLE_DICT[Courtyard]);
            dialog.OnClickBtnCreateRoom();
        });
        Both(() => UI.IsOpen(RoomScreens.FriendRoom) && Match.ListMemberInfo.Count == 1);
        var room = (FriendPVPRoomMain)(object)UI.Find(RoomScreens.FriendRoom)!;
        foreach (string line in new[] { $"open UI_FriendBattle {Courtyard}", "click inputCode", $"type {room.InviteCode.ToLowerInvariant()}", "click ConfirmBtn", "see UI_FriendPVPRoomMain", "wait 1", "click MemberBtn" }) Do(line);
        Both(() => Match.ListMemberInfo is [_, { bPrepared: true }]);
        room.OnClickBtnStart();
        BeginTogether("guest");
    }

    [Fact]
    public void An_invitation_leads_home_and_into_the_room()
    {
        Begin();
        foreach (string line in new[] { "open UI_CoopStageSelectUI", "click CreateBtn", "see UI_CreateRoom", "click ConfirmBtn", "see UI_CoopRoomMain" }) Do(line);
        string room = "";
        SignalDispatcher.Instance.AddHandler(CM.RSPVEPrepareRoomList, list => room = ((RSPVEPrepareRoomList)list!).Roomid(0), isOnce: true);
        Match.MatchServerLogin(() => Match.SearchCoopRoomList(Data.STAGE_TABLE_DICT[Shared]));
        Both(() => room != "");
        // Where the room is says the match server, whatever stands in the invitation.
        FriendHelper.Instance.DoBattleInviteEvent(new() { InviterName = "Nori", Host = "elsewhere", Port = 1, RoomId = room, StageId = Shared, Capacity = 2 }, false);
        Both(() => UI.Find(RoomScreens.Invitation) is VarnoUIBase { IsLock: false });
        ((BattleInviteUI)UI.Find(RoomScreens.Invitation)!).OnClickGoCoop();
        Both(() => UI.IsOpen(RoomScreens.CoopRoom) && Match.ListMemberInfo.Count == 2);
        Assert.False(UI.IsOpen(RoomScreens.Invitation));
    }

    private void Do(string line)
    {
        _guest!.Say(line);
        Both(() => _guest.Now.Task == "idle", 200);
    }

    public override void Dispose()
    {
        _guest?.Dispose();
        base.Dispose();
        if (Directory.Exists(Folder + "-guest")) Directory.Delete(Folder + "-guest", recursive: true);
    }
}
