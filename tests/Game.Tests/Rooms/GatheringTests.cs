using System.Net.Sockets;

namespace Varno.Game.Tests;

/// <summary>Players who meet at the match server.</summary>
public sealed class GatheringTests : Street
{
    /// <summary>The level of the Shelf that everybody claims to have.</summary>
    private const int Boast = 99;

    private RoomMate Come(string name, int level = 1)
    {
        BeginAs(name);
        if (level > 1) Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level - 1].n_TOTAL_RANKEXP);
        string setting = "";
        NetPlayerInfo me = Net.playerInfo.netPlayerInfo!;
        var line = new NetSealBattleSettingInfo { CharacterList = [new() { CharacterID = me.StandbyChara }], MainWeaponInfo = new() { WeaponID = me.MainWeaponID }, GalleryLevelList = [0, Boast, Boast, Boast] };
        Net.Send(new SealBattleSettingReq { BattleSetting = line }, answer => setting = answer.SealedBattleSetting);
        Until(() => setting != "");
        return new(Game.PlayerIdentify, Game.ServiceToken, name, setting, ServerConfig.Instance.ServerSetting!.Match.Port, ServerConfig.Instance.ServerSetting.Match.Host);
    }

    [Fact]
    public void Two_meet_in_a_room_and_go_into_battle()
    {
        int stage = Data.STAGE_TABLE_DICT.Values.First(s => s.n_TYPE == (int)StageType.Scenario && StageEntry.Required(s) == 0).n_ID;
        using RoomMate umi = Come("Umi"), nori = Come("Nori");
        Assert.Equal((int)Code.MATCH_CREATEROOM_UNSEAL_BATTLESETTING_FAIL, umi.Ask<RSCreatePVEPrepareRoom>(Room(nori.Setting)).Result);
        string room = umi.Ask<RSCreatePVEPrepareRoom>(Room(umi.Setting)).Roomid;
        var rooms = nori.Ask<RSPVEPrepareRoomList>(FlatBufferCMHelper.CreateRQPVEPrepareRoomList(1, stage));
        Assert.Equal((1, room, "Room of Umi", "Umi", 1), (rooms.Roomcount, rooms.Roomid(0), rooms.Roomname(0), rooms.Leader(0), rooms.Current(0)));
        Assert.Equal((int)Code.MATCH_STARTBATTLE_REDIS_FAIL, umi.Ask<RSPVEPrepareRoomStart>(FlatBufferCMHelper.CreateRQPVEPrepareRoomStart()).Result);

        SendProtocol join = FlatBufferCMHelper.CreateRQJoinPrepareRoom(room, nori.Setting);
        Assert.Equal((int)Code.MATCH_JOINROOM_SUCCESS, nori.Ask<RSJoinPrepareRoom>(join).Result);
        var members = umi.Next<NTJoinPrepareRoom>();
        Assert.Equal((umi.Id, nori.Id), (members.Playerid(0), members.Playerid(1)));
        NetSealBattleSettingInfo brought = JsonHelper.Deserialize<NetSealBattleSettingInfo>(members.Unsealedbattlesetting(1))!;
        Assert.Equal("Nori", brought.PlayerInfo.Nickname);
        Assert.Equal([0, 1, 1, 1], brought.GalleryLevelList);
        Assert.Equal(0, nori.Ask<RSPVEPrepareRoomList>(FlatBufferCMHelper.CreateRQPVEPrepareRoomList(1, stage)).Roomcount);

        SendProtocol start = FlatBufferCMHelper.CreateRQPVEPrepareRoomStart();
        Assert.Equal((int)Code.MATCH_STARTBATTLE_NOT_ROOM_LEADER, nori.Ask<RSPVEPrepareRoomStart>(start).Result);
        Assert.Equal((int)Code.MATCH_STARTBATTLE_ROOM_NOT_READY, umi.Ask<RSPVEPrepareRoomStart>(start).Result);
        nori.Say(FlatBufferCMHelper.CreateRQSetPreparedOrNot(true));
        Assert.True(umi.Next<NTSetPreparedOrNot>().Prepared);

        // The owner leaves: who stays owns the room, and lets him in again.
        umi.Ask<RSLeavePrepareRoom>(FlatBufferCMHelper.CreateRQLeavePrepareRoom());
        Assert.Equal(umi.Id, nori.Next<NTLeavePrepareRoom>().Playerid);
        nori.Next<NTRoomOwner>();
        // He knows only its rules, and changes nothing else.
        nori.Ask<RSChangeRoomSetting>(FlatBufferCMHelper.CreateRQChangeRoomSetting(1, stage, false, "", "", true));
        Assert.Equal("Room of Umi", umi.Ask<RSPVEPrepareRoomList>(FlatBufferCMHelper.CreateRQPVEPrepareRoomList(1, stage)).Roomname(0));
        Assert.Equal((int)Code.MATCH_JOINROOM_SUCCESS, umi.Ask<RSJoinPrepareRoom>(FlatBufferCMHelper.CreateRQJoinPrepareRoom(room, umi.Setting)).Result);
        umi.Say(FlatBufferCMHelper.CreateRQSetPreparedOrNot(true));
        Assert.Equal((int)Code.MATCH_STARTBATTLE_SUCCESS, nori.Ask<RSPVEPrepareRoomStart>(start).Result);
        var battle = umi.Next<NTPVEPrepareRoomStart>();
        Assert.Equal((stage, room, battle.Port), (battle.Stageid, battle.Roomid, nori.Next<NTPVEPrepareRoomStart>().Port));
        Assert.Equal((int)Code.MATCH_JOINROOM_FULL, umi.Ask<RSJoinPrepareRoom>(FlatBufferCMHelper.CreateRQJoinPrepareRoom(room, umi.Setting)).Result);

        SendProtocol Room(string setting) => FlatBufferCMHelper.CreateRQCreatePVEPrepareRoom(1, stage, "Umi", true, "1,", "Room of Umi", 2, setting);
    }

    private const int Shared = 50011;

    /// <summary>Comes as somebody who may enter the first shared stage.</summary>
    private RoomMate ComeTrained(string name, int level = 1)
    {
        RoomMate mate = Come(name, level);
        Servers.LeadTo(Game.ServiceToken, Shared);
        Servers.Give(Game.ServiceToken, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Data.STAGE_TABLE_DICT[Shared].n_RANK].n_TOTAL_RANKEXP);
        return mate;
    }

    private static T Ask<T>(VarnoGameRequest<T> request) where T : VarnoGameResponse, new()
    {
        T? answer = null;
        Net.Send(request, got => answer = got);
        Until(() => answer is not null);
        return answer!;
    }

    private static StageEndRes Win(sbyte stars) => Ask(new StageEndReq { StageID = Shared, Result = 1, Star = stars });
    /// <summary>Without what lies everywhere this week: that comes by chance.</summary>
    private static int[] Prizes(StageEndRes end)
    {
        IEnumerable<int> found = Data.EVENT_TABLE_DICT.Values.Where(e => e.n_TYPE == (int)EventType.EVENT_DROP).Select(e => e.n_DROP_ITEM).Except(Group(Data.STAGE_TABLE_DICT[Shared].n_GET_REWARD));
        return [.. end.RewardEntities!.RewardList.Select(r => r.RewardID).Where(id => !found.Contains(id)).Order()];
    }

    private static int[] Group(int group) => [.. Data.GACHA_TABLE_DICT.Values.Where(g => g.n_GROUP == group && g.n_VALUE == 0).Select(g => g.n_REWARD_ID).Order()];

    private static SendProtocol Room(short seats, string setting) => FlatBufferCMHelper.CreateRQCreatePVEPrepareRoom(5, Shared, "", true, "1,", "", seats, setting);

    /// <summary>He no longer sees the room, until its owner asks him in again.</summary>
    [Fact]
    public void Whoever_was_sent_away_comes_back_when_he_is_asked()
    {
        using RoomMate umi = Come("Umi"), nori = Come("Nori");
        string room = umi.Ask<RSCreatePVEPrepareRoom>(Room(2, umi.Setting)).Roomid;
        Assert.Equal((1, (int)Code.MATCH_JOINROOM_SUCCESS), (Seen(), Join()));
        umi.Say(FlatBufferCMHelper.CreateRQKickRoomMember(nori.Id));
        nori.Next<NTLeavePrepareRoom>();
        Assert.Equal((0, (int)Code.MATCH_JOINROOM_FULL), (Seen(), Join()));

        int port = ServerConfig.Instance.ServerSetting!.Community.Port;
        using Neighbour asks = new(umi.Id, umi.Token, port), hears = new(nori.Id, nori.Token, port);
        asks.Say(FlatBufferCCHelper.CreateRQBattleInvite(nori.Id, """{"RoomId":null}""", (int)BattleInviteMessageType.BattleInvite));
        asks.Say(FlatBufferCCHelper.CreateRQBattleInvite(nori.Id, JsonHelper.Serialize(new BattleInviteInfo { RoomId = room, StageId = Shared }), (int)BattleInviteMessageType.BattleInvite));
        Assert.Equal((1, (int)Code.MATCH_JOINROOM_SUCCESS), (Seen(), Join()));

        int Seen() => nori.Ask<RSPVEPrepareRoomList>(FlatBufferCMHelper.CreateRQPVEPrepareRoomList(5, Shared)).Roomcount;
        int Join() => nori.Ask<RSJoinPrepareRoom>(FlatBufferCMHelper.CreateRQJoinPrepareRoom(room, nori.Setting)).Result;
    }

    [Fact]
    public void A_room_for_one_begins_the_stage_by_itself()
    {
        using RoomMate umi = ComeTrained("Umi");
        umi.Ask<RSCreatePVEPrepareRoom>(Room(1, umi.Setting));
        int energy = Ask(new RetrievePlayerInfoReq()).PlayerInfo!.ActionPoint;
        Assert.Equal(Shared, umi.Ask<NTPVEPrepareRoomStart>(FlatBufferCMHelper.CreateRQPVEPrepareRoomStart()).Stageid);
        Assert.Equal(energy - Data.STAGE_TABLE_DICT[Shared].n_AP, Ask(new RetrievePlayerInfoReq()).PlayerInfo!.ActionPoint);
        // The first prizes are for whoever has no star yet. Nobody else was there.
        Assert.Equal(Group(Data.STAGE_TABLE_DICT[Shared].n_GET_REWARD), Prizes(Win(1)));
    }

    /// <summary>The same servers are in two places: here, and where other machines find them.</summary>
    [Fact]
    public void Whoever_comes_by_another_address_finds_everything_there()
    {
        const string Here = "127.0.0.1", There = "127.0.0.2";
        Assert.Throws<SocketException>(() => new TcpClient(There, CommunityServer.Port));
        StartServers(mayVisit: true);
        using RoomMate umi = ComeTrained("Umi");
        Find(Servers.Address.Replace(Here, There));
        Assert.DoesNotContain(Here, JsonHelper.Serialize(ServerConfig.Instance.ServerSetting));
        using RoomMate nori = ComeTrained("Nori");
        string news = "";
        GlobalServerService.Instance.SendRequest<GetNoticeUrlRes>(new GetNoticeUrlReq(), answer => news = answer.loginNoticeUrl);
        Until(() => news != "");
        Assert.StartsWith(new Uri(Servers.Address.Replace(Here, There)).GetLeftPart(UriPartial.Authority), news);
        Gather(umi, nori);
        Assert.Equal(There, nori.Next<NTPVEPrepareRoomStart>().Ip);
    }

    [Fact]
    public void Who_brings_somebody_along_is_paid_for_it()
    {
        using RoomMate nori = ComeTrained("Nori"), umi = ComeTrained("Umi");
        (string room, int port) = Gather(umi, nori);
        Assert.False(IsLetIn("another"));
        // Nobody is paid for a friend who never came, or lets his game begin what he hasn't come to.
        Assert.False(IsLetIn(room[4..^1]));
        using BattleMate first = nori.Fight(port, room, Shared), second = umi.Fight(port, room, Shared);
        // Whose game has ended before it heard that asks again, and pays once.
        int energy = Ask(new RetrievePlayerInfoReq()).PlayerInfo!.ActionPoint;
        for (int i = 0; i < 2; i++) Assert.True(IsLetIn(room[4..^1]));
        Assert.Equal(energy - Data.STAGE_TABLE_DICT[Shared].n_AP, Ask(new RetrievePlayerInfoReq()).PlayerInfo!.ActionPoint);
        StageEndRes won = Win(7);
        Assert.False(IsLetIn(room[4..^1]));
        // Both came with the first hero, each with his first weapon.
        MISSION_TABLE[] paid = Paid(won);
        Assert.Equal([MissionCondition.TeamStartWithMultiPlayer, MissionCondition.TeamUpWithAssignedCharacterAccumulated, MissionCondition.TeamUpWithAssignedWeaponAccumulated], paid.Select(m => (MissionCondition)m.n_CONDITION));
        Assert.Equal([.. Group(Data.STAGE_TABLE_DICT[Shared].n_GET_REWARD).Concat(paid.SelectMany(m => new[] { m.n_ITEMID_1, m.n_ITEMID_2 }).Where(id => id != 0)).Order()], Prizes(won));
    }

    [Fact]
    public void Friends_and_fellows_of_a_guild_are_paid_for_each_other_by_the_servers_lists()
    {
        using RoomMate nori = ComeTrained("Nori", VarnoConst.GUILD_FOUND_LEVEL);
        int guild = Ask(new GuildCreateGuildReq { GuildName = "Round Table", ApplyType = (int)GuildApplyType.Free }).GuildInfo.GuildID;
        using RoomMate umi = ComeTrained("Umi");
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[VarnoConst.OPENRANK_GUILD].n_TOTAL_RANKEXP);
        Ask(new GuildJoinGuildReq { GuildID = guild });
        using Neighbour first = new(nori.Id, nori.Token, CommunityServer.Port), second = new(umi.Id, umi.Token, CommunityServer.Port);
        first.Say(FlatBufferCCHelper.CreateRQFriendInvite(umi.Id, ""));
        second.Say(FlatBufferCCHelper.CreateRQFriendInviteAgree(nori.Id));

        (string room, int port) = Gather(umi, nori);
        using BattleMate host = umi.Fight(port, room, Shared), guest = nori.Fight(port, room, Shared);
        Assert.True(IsLetIn(room[4..^1]));
        MissionCondition[] known = [MissionCondition.TeamUpWithFriendAccumulated, MissionCondition.TeamUpWithGuildMemberAccumulated, MissionCondition.TeamUpLevelGapPlayerAccumulated];
        Assert.Equal(known, Paid(Win(7)).Select(m => (MissionCondition)m.n_CONDITION).Intersect(known));
    }

    /// <summary>Both meet in a room, and its battle begins.</summary>
    private static (string Room, int Port) Gather(RoomMate owner, RoomMate guest)
    {
        string room = owner.Ask<RSCreatePVEPrepareRoom>(Room(2, owner.Setting)).Roomid;
        guest.Ask<RSJoinPrepareRoom>(FlatBufferCMHelper.CreateRQJoinPrepareRoom(room, guest.Setting));
        guest.Say(FlatBufferCMHelper.CreateRQSetPreparedOrNot(true));
        return (room, owner.Ask<NTPVEPrepareRoomStart>(FlatBufferCMHelper.CreateRQPVEPrepareRoomStart()).Port);
    }

    /// <summary>What there was for playing together.</summary>
    private static MISSION_TABLE[] Paid(StageEndRes end) =>
        [.. Data.MISSION_TABLE_DICT.Values.Where(m => m.n_TYPE == (int)MissionType.MultiPlayer && end.MissionProgressList.Exists(c => c.CounterID == m.n_COUNTER && c.Count > 0))];

    private static bool IsLetIn(string room)
    {
        bool? answer = null;
        Net.Send(new StageStartReq { StageID = Shared, RoomID = room }, completed: isIn => answer = isIn);
        Until(() => answer is not null);
        return answer!.Value;
    }

    [Fact]
    public void A_room_is_its_owners_and_keeps_to_what_its_members_have_agreed_to()
    {
        using RoomMate ged = ComeTrained("Ged"), nori = ComeTrained("Nori"), umi = ComeTrained("Umi");
        string room = umi.Ask<RSCreatePVEPrepareRoom>(FlatBufferCMHelper.CreateRQCreatePVEPrepareRoom(5, Shared, "<size=90>Nori", true, "1,", "<size=90>Mine" + new string('e', 10_000), 3, umi.Setting)).Roomid;
        // Whoever asks twice stands there once, and each under the name that the game server knows.
        SendProtocol join = FlatBufferCMHelper.CreateRQJoinPrepareRoom(room, nori.Setting);
        for (int i = 0; i < 2; i++) Assert.Equal((int)Code.MATCH_JOINROOM_SUCCESS, nori.Ask<RSJoinPrepareRoom>(join).Result);
        var list = ged.Ask<RSPVEPrepareRoomList>(FlatBufferCMHelper.CreateRQPVEPrepareRoomList(5, Shared));
        Assert.Equal((2, "size=90Mine".PadRight(64, 'e'), "Umi"), (list.Current(0), list.Roomname(0), list.Leader(0)));

        // With another stage nobody is ready any more.
        nori.Say(FlatBufferCMHelper.CreateRQSetPreparedOrNot(true));
        umi.Say(FlatBufferCMHelper.CreateRQChangeRoomSetting(5, 50021, true, "1,", "Mine", false), FlatBufferCMHelper.CreateRQPVEPrepareRoomStart());
        Assert.Equal((int)Code.MATCH_STARTBATTLE_ROOM_NOT_READY, umi.Next<RSPVEPrepareRoomStart>().Result);

        // Nor with harder rules; but with easier ones.
        int hard = Data.STAGE_TABLE_DICT.Values.First(s => s.n_TYPE == (int)StageType.TeamUp && s.n_SECRET != 0).n_ID;
        umi.Say(Rules(false));
        nori.Say(FlatBufferCMHelper.CreateRQSetPreparedOrNot(true));
        umi.Say(Rules(true));
        Assert.False(Next(nori));
        nori.Say(FlatBufferCMHelper.CreateRQSetPreparedOrNot(true));
        umi.Say(Rules(false));
        Assert.True(Next(nori));

        SendProtocol Rules(bool areHard) => FlatBufferCMHelper.CreateRQChangeRoomSetting(5, hard, true, "1,", "Mine", areHard);
        // Whether somebody is ready by the last word about him.
        bool Next(RoomMate who)
        {
            bool isReady = false;
            for (who.Say(FlatBufferCMHelper.CreateRQPVPPrepareRoomInfo("")); who.Hears<NTSetPreparedOrNot>() is { } mark;) isReady = mark.Prepared;
            return isReady;
        }
    }

    [Fact]
    public void A_battles_room_knows_who_leads_and_waits_for_those_whose_lines_have_broken()
    {
        using RoomMate nori = ComeTrained("Nori"), umi = ComeTrained("Umi");
        (string room, int port) = Gather(umi, nori);
        BattleMate host = umi.Fight(port, room, Shared), guest = nori.Fight(port, room, Shared);
        Assert.Equal(umi.Id, guest.Next<NTEveryoneJoinedLockedRoom>().Ownerid);

        // A guest can neither take the lead nor end the battle; what he says carries his name.
        foreach (string forged in new[] { $"QPAX4,,{nori.Id}", $"QPAX04,,{nori.Id}", $"QPAX 4,,{nori.Id}", "QPAX2,0,99999", $"QPAX9,{nori.Id},99", "STSYNC,3,14,1,1,0", "STSYNC,3,7,x,1,", "STSYNC,3,18,0;" }) guest.Tell(forged);
        guest.Tell("STSYNC,3,6," + nori.Id);
        Assert.Equal(("STSYNC,3,6," + nori.Id, nori.Id), host.Hears());
        // How it ended the room tells also those who come back when everybody has gone home.
        guest.Tell("STSYNC,3,20,");
        host.Tell("STSYNC,3,14,1,1,;");
        Assert.Equal(("STSYNC,3,14,1,1,;", umi.Id), guest.Hears());

        // The host's line breaks, then the other one. Whoever is back first leads, also when the other one comes.
        host.Dispose();
        Assert.Equal(nori.Id, guest.Next<NTBattleRoomOwnerChange>().Playerid);
        guest.Leave();
        using BattleMate back = umi.Fight(port, room, Shared);
        var alone = back.Next<NTEveryoneJoinedLockedRoom>();
        Assert.Equal((umi.Id, 1), (alone.Ownerid, alone.PlayeridLength));
        back.Tell("STSYNC,3,20,");
        Assert.Equal(("STSYNC,3,14,1,1,;", umi.Id), back.Hears());
        // Whoever passes the lead on hears who has it then: the other one may have gone meanwhile.
        back.Tell($"QPAX4,,{nori.Id}");
        Assert.Equal(umi.Id, back.Next<NTBattleRoomOwnerChange>().Playerid);
        using BattleMate other = nori.Fight(port, room, Shared);
        var both = other.Next<NTEveryoneJoinedLockedRoom>();
        Assert.Equal((umi.Id, 2), (both.Ownerid, both.PlayeridLength));
        back.Tell($"QPAX4,,{nori.Id}");
        Assert.Equal(nori.Id, back.Next<NTBattleRoomOwnerChange>().Playerid);

        // After a while nobody comes back any more.
        other.Leave();
        back.Leave();
        Clock.Ahead = TimeSpan.FromMinutes(11);
        using BattleMate late = umi.Fight(port, "another", Shared), tooLate = nori.Fight(port, room, Shared);
        Assert.Equal((int)Code.BATTLE_LOCKEDROOM_ALREADY_REMOVED, tooLate.Entry);
    }
}
