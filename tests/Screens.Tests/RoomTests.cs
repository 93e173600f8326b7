using Varno.Game.Friends;
using Varno.Game.Rooms;
using Varno.Screens.Rooms;

namespace Varno.Screens.Tests;

/// <summary>The pages of rooms, with a friend who has no game of his own.</summary>
public sealed class RoomTests : ScreenFixture
{
    private const int Shared = 50011;

    private static VarnoMatchManager Match => VarnoMatchManager.Instance;
    private static VarnoBattleServerManager Battle => VarnoBattleServerManager.Instance;
    private static int Practice => Data.EXP_TABLE_DICT[Data.STAGE_TABLE_DICT[Shared].n_RANK].n_TOTAL_RANKEXP;

    private RoomMate Friend()
    {
        BareClient client = BareClient.LogIn("friend").GetAwaiter().GetResult();
        client.Ask<CreatePlayerRes>(1, new CreatePlayerReq { Nickname = "Nori" }).GetAwaiter().GetResult();
        Servers.LeadTo(client.Token, Shared);
        Servers.Give(client.Token, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Practice);
        var line = new NetSealBattleSettingInfo { CharacterList = [new() { CharacterID = Me.StandbyChara }], MainWeaponInfo = new() { WeaponID = Me.MainWeaponID } };
        string setting = client.Ask<SealBattleSettingRes>(2, new SealBattleSettingReq { BattleSetting = line }).GetAwaiter().GetResult().Answer!.SealedBattleSetting;
        return new(client.PlayerId, client.Token, "Nori", setting, ServerConfig.Instance.ServerSetting!.Match.Port);
    }

    /// <summary>The player may enter the first shared stage, and opens a room for it.</summary>
    private CoopRoomMainUI OpenRoom()
    {
        LearnTheWay();
        Match.UseListedServer();
        STAGE_TABLE stage = Data.STAGE_TABLE_DICT[Shared];
        Match.MatchServerLogin(() => Match.CreateCoopRoom(stage, true, "1,", "Come in", 2, answer => Match.OnCreateRoomMainUI(answer, stage, null)), autoSealBattleSetting: true);
        return Shown<CoopRoomMainUI>(RoomScreens.CoopRoom.Layout);
    }

    private void LearnTheWay()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Practice);
        foreach (NetStageInfo cleared in Servers.LeadTo(GameServerService.Instance.ServiceToken, Shared)) Net.dicStage.Value(cleared.StageID).netStageInfo = cleared;
    }

    [Fact]
    public void Whoever_leaves_after_the_start_is_not_led_into_the_battle()
    {
        CoopRoomMainUI room = OpenRoom();
        using RoomMate friend = Friend();
        friend.Ask<RSJoinPrepareRoom>(FlatBufferCMHelper.CreateRQJoinPrepareRoom(room.RoomId, friend.Setting));
        friend.Say(FlatBufferCMHelper.CreateRQSetPreparedOrNot(true));
        Until(() => Match.ListMemberInfo is [_, { bPrepared: true }]);
        room.OnClickBtnStart();
        // The friend is late.
        Until(() => Battle.IsMultiply);
        room.OnClickCloseBtn();
        Gone(room);
        Frames(40 * 60);
        Assert.Equal((VarnoSceneManager.SCENE_NAME_HOMETOP, false), (VarnoSceneManager.Instance.NowScene, Battle.IsMultiply));
    }

    [Fact]
    public void The_way_home_leads_out_of_a_room_without_a_word()
    {
        CoopRoomMainUI room = OpenRoom();
        UIManager.Instance.GoHome();
        Gone(room);
        Frames(30);
        Assert.Null(UI.Find(CommonUI.Id));
    }

    [Fact]
    public void An_invitation_leads_into_the_room_on_a_new_day_too()
    {
        LearnTheWay();
        using RoomMate friend = Friend();
        string room = friend.Ask<RSCreatePVEPrepareRoom>(FlatBufferCMHelper.CreateRQCreatePVEPrepareRoom(5, Shared, "", true, "1,", "", 2, friend.Setting)).Roomid;
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Ask(new RetrieveNewMailCountReq());
        Until(() => GameServerService.Instance.DayChange);
        // Of each who asks only the newest invitation waits.
        FriendHelper friends = FriendHelper.Instance;
        friends.DoBattleInviteEvent(new() { Inviter = "stranger", RoomId = "first", StageId = Shared }, false);
        BattleInviteUI question = Shown<BattleInviteUI>(RoomScreens.Invitation.Layout);
        for (int i = 0; i < 50; i++) friends.DoBattleInviteEvent(new() { Inviter = "other", RoomId = $"{i}", StageId = Shared }, false);
        friends.DoBattleInviteEvent(new() { Inviter = "friend", RoomId = room, StageId = Shared }, false);
        for (int i = 0; i < 2; i++) question.OnClickCancelBtn();
        question.OnClickGoCoop();
        Assert.Equal(room, Shown<CoopRoomMainUI>(RoomScreens.CoopRoom.Layout).RoomId);
        Assert.True(GameServerService.Instance.DayChange);
    }
}
