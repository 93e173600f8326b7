using System.Globalization;

namespace Varno.Game.Tests;

/// <summary>Two players fight each other, and each tells the servers how it ended. Neither decides for the other.</summary>
public sealed class DuelTests : Street
{
    private const int Yard = 900011, Season = 900001, Party = 900041, Wedding = 900051, Lost = 0, Won = 1, Drawn = 2;

    /// <summary>A player at all three servers, without a game of his own.</summary>
    private sealed class Duellist(BareClient game, RoomMate room) : IDisposable
    {
        private int _number = 100;

        public RoomMate Room => room;
        public BattleMate? Fight { get; private set; }

        public async Task<T?> Ask<T>(VarnoGameRequest<T> request) where T : VarnoGameResponse => (await game.Ask<T>(_number++, request)).Answer;

        /// <summary>Goes into the battle that has been found for him.</summary>
        public string Enter(int stage)
        {
            var found = room.Next<NTPVPPersonnelMatched>();
            Fight = room.Fight(found.Port, found.Roomid, stage, isDuel: true);
            return found.Roomid[4..^1];
        }

        public void Dispose()
        {
            Fight?.Dispose();
            room.Dispose();
            game.Dispose();
        }
    }

    private async Task<Duellist> Come(string name)
    {
        BareClient client = await BareClient.LogIn(name);
        await client.Ask<CreatePlayerRes>(1, new CreatePlayerReq { Nickname = name });
        Servers.Give(client.Token, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, 100_000);
        foreach (int hero in new[] { 2, 3 }) Servers.Give(client.Token, RewardType.Character, hero, 1);
        string setting = (await client.Ask<SealBattleSettingRes>(2, new SealBattleSettingReq { BattleSetting = LineUp })).Answer!.SealedBattleSetting;
        return new(client, new(client.PlayerId, client.Token, name, setting, ServerConfig.Instance.ServerSetting!.Match.Port));
    }

    private static NetSealBattleSettingInfo LineUp => new() { CharacterList = [.. new[] { 1, 2, 3 }.Select(id => new NetCharacterInfo { CharacterID = id })], MainWeaponInfo = new() { WeaponID = Data.CHARACTER_TABLE_DICT[1].n_INIT_WEAPON1 } };

    /// <summary>Both look for somebody, and begin. The first one leads.</summary>
    private static async Task<string> Begin(int stage, params Duellist[] both)
    {
        foreach (Duellist one in both) one.Room.Ask<RSPVPPersonnelStartMatching>(FlatBufferCMHelper.CreateRQPVPPersonnelStartMatching(0, (int)PVPMatchType.OneVSOne, stage, one.Room.Setting));
        string[] rooms = [.. both.Select(one => one.Enter(stage))];
        foreach ((Duellist one, string room) in both.Zip(rooms))
            if (stage == Season) Assert.NotNull(await one.Ask(new SeasonBattleStartReq { PlayerBattleSetting = LineUp, RivalBattleSetting = LineUp, RoomID = room }));
            else Assert.NotNull(await one.Ask(new StageStartReq { StageID = stage, RoomID = room }));
        return rooms[0];
    }

    /// <summary>What each says, the leader first; "" stands for whoever goes without a word, "open" for whoever has seen no end.</summary>
    [Theory]
    [InlineData("won", "lost", Won, Lost)]
    [InlineData("lost", "won", Lost, Won)]
    [InlineData("won", "won", Drawn, Drawn)]
    [InlineData("lost", "lost", Drawn, Drawn)]
    [InlineData("won", "open", Drawn, Drawn)]
    [InlineData("won", "", Won, Lost)]
    [InlineData("", "won", Lost, Won)]
    [InlineData("lost", "", Lost, Won)]
    public async Task Both_say_how_a_match_has_ended(string first, string second, int one, int other)
    {
        using Duellist umi = await Come("Umi"), nori = await Come("Nori");
        await Begin(Season, umi, nori);
        foreach ((Duellist who, string says) in new[] { (umi, first), (nori, second) })
            if (says == "") who.Fight!.Leave();
            else await who.Ask(new SeasonBattleInfoV3Req { KillCount = says == "won" ? 3 : 1, BeKilledCount = says == "lost" ? 3 : 1 });
        // Whoever has gone for longer than a line is mended begins another match later, and has lost this one.
        Clock.Ahead = TimeSpan.FromMinutes(1);
        await Begin(Season, umi, nori);
        HUNTERRANK_TABLE clay = Data.HUNTERRANK_TABLE_DICT[1];
        foreach ((Duellist who, int result) in new[] { (umi, one), (nori, other) })
        {
            Assert.Equal(result, (await who.Ask(new RetrievePVPRecordReq()))!.PVPRecordList[0].Result);
            Assert.Equal(result == Won ? clay.n_PT_WIN : Math.Max(0, clay.n_PT_LOSE), (await who.Ask(new RetrieveSeasonInfoReq()))!.SeasonInfoList[^1].Score);
        }
    }

    [Fact]
    public async Task A_win_is_paid_once_the_other_one_has_spoken()
    {
        using Duellist umi = await Come("Umi"), nori = await Come("Nori");
        string room = await Begin(Yard, umi, nori);
        StageEndRes end = (await umi.Ask(new StageEndReq { StageID = Yard, Result = (sbyte)StageResult.Win }))!;
        Assert.Equal(((int)Code.STAGE_END_SUCCESS, null), (end.Code, end.LateRewards));
        Assert.Null((await umi.Ask(new RetrieveNewMailCountReq()))!.LateRewards);
        Assert.False((await umi.Ask(new DuelEndReq { RoomID = room }))!.IsSettled);
        Assert.Null((await nori.Ask(new StageEndReq { StageID = Yard, Result = (sbyte)StageResult.Lose }))!.LateRewards);
        DuelEndRes lost = (await nori.Ask(new DuelEndReq { RoomID = room }))!;
        Assert.Equal((true, DuelEnd.Lost), (lost.IsSettled, lost.End));
        // It comes along with whatever he asks for next, and once.
        RetrieveNewMailCountRes next = (await umi.Ask(new RetrieveNewMailCountReq()))!;
        Assert.Equal((VarnoConst.ITEMID_MONEY, 100_000 + Data.STAGE_TABLE_DICT[Yard].n_GET_EXP), (next.LateRewards!.ItemList[0].ItemID, next.LatePlayer!.Exp));
        Assert.Null((await umi.Ask(new RetrieveNewMailCountReq()))!.LateRewards);

        // Whoever stays and says nothing is waited for as long as a duel can last, also if it took long to load.
        await Begin(Yard, umi, nori);
        Clock.Ahead = TimeSpan.FromMinutes(4);
        await umi.Ask(new StageEndReq { StageID = Yard, Result = (sbyte)StageResult.Win });
        foreach ((int minutes, bool isPaid) in new[] { (7, false), (11, true) })
        {
            Clock.Ahead = TimeSpan.FromMinutes(minutes);
            Assert.Equal(isPaid, (await umi.Ask(new RetrieveNewMailCountReq()))!.LateRewards is not null);
        }
    }

    /// <summary>Otherwise his rival read of no coppers when he had won.</summary>
    [Fact]
    public async Task Whoever_gives_up_and_goes_keeps_nobody_waiting_for_his_pay()
    {
        using Duellist umi = await Come("Umi"), nori = await Come("Nori");
        string room = await Begin(Yard, umi, nori);
        nori.Fight!.Tell($"STSYNC,3,16,{nori.Room.Id}");
        nori.Fight.Leave();
        Assert.NotNull((await umi.Ask(new StageEndReq { StageID = Yard, Result = (sbyte)StageResult.Win }))!.LateRewards);
        Assert.Equal(DuelEnd.Won, (await umi.Ask(new DuelEndReq { RoomID = room }))!.End);
    }

    [Fact]
    public async Task What_drops_everywhere_comes_with_the_pay_of_a_duel()
    {
        // They do so for all but the last days of a month.
        DateTime now = Clock.GetUtcNow().UtcDateTime;
        Clock.Ahead = new DateTime(now.Year, now.Month, 3, 12, 0, 0).AddMonths(1) - now;
        int[] drops = [.. Data.EVENT_TABLE_DICT.Values.Where(e => e.n_TYPE == (int)EventType.EVENT_DROP).Select(e => e.n_DROP_ITEM)];
        using Duellist umi = await Come("Umi"), nori = await Come("Nori");
        for (int duels = 1; ; duels++)
        {
            await Begin(Yard, umi, nori);
            await umi.Ask(new StageEndReq { StageID = Yard, Result = (sbyte)StageResult.Win });
            await nori.Ask(new StageEndReq { StageID = Yard, Result = (sbyte)StageResult.Lose });
            if ((await umi.Ask(new RetrieveNewMailCountReq()))!.LateRewards!.ItemList.Any(i => drops.Contains(i.ItemID))) return;
            Assert.InRange(duels, 1, 40);
        }
    }

    /// <summary>Otherwise all that he doesn't hear would wait for him.</summary>
    [Fact]
    public async Task Whoever_never_listens_is_given_up()
    {
        const int Long = 200_000, Most = 20 << 20;
        using Duellist umi = await Come("Umi"), nori = await Come("Nori");
        await Begin(Yard, umi, nori);
        long before = GC.GetTotalMemory(forceFullCollection: true);
        string text = "STSYNC,3,6," + new string('x', Long);
        for (int i = 0; i * Long < SocketFrame.Longest; i++) umi.Fight!.Tell(text);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, Most);
        Assert.ThrowsAny<IOException>(() => nori.Fight!.Say());
        umi.Fight!.Next<NTLeaveBattleRoom>();
    }

    /// <summary>Two friends come together to fight on one side.</summary>
    private static void Gather(RoomMate umi, RoomMate nori, int stage = Party)
    {
        string room = umi.Ask<RSCreatePVPPrepareRoom>(FlatBufferCMHelper.CreateRQCreatePVPPrepareRoom(0, (int)PVPMatchType.FriendOneVSOne, stage, umi.Setting, false, "Us", false)).Roomid;
        nori.Ask<RSJoinPrepareRoom>(FlatBufferCMHelper.CreateRQJoinPrepareRoom(room, nori.Setting));
        nori.Say(FlatBufferCMHelper.CreateRQSetPreparedOrNot(true));
        Assert.Equal((int)Code.MATCH_STARTBATTLE_SUCCESS, umi.Ask<RSPVPFriendRoomStart>(FlatBufferCMHelper.CreateRQPVPFriendRoomStart(0, (int)PVPMatchType.FriendOneVSOne, stage)).Result);
        nori.Next<NTPVPPrepareRoomStartMatching>();
    }

    /// <summary>What friends have gathered for binds them nowhere else.</summary>
    [Fact]
    public async Task Friends_of_a_team_can_still_meet_in_a_duel()
    {
        using Duellist umi = await Come("Umi"), nori = await Come("Nori");
        Gather(umi.Room, nori.Room);
        foreach (Duellist one in new[] { umi, nori }) Seek(one);
        await Begin(Yard, umi, nori);
    }

    private static void Seek(Duellist one) =>
        one.Room.Ask<RSPVPPersonnelStartMatching>(FlatBufferCMHelper.CreateRQPVPPersonnelStartMatching(0, (int)PVPMatchType.ThreeVSThree, Party, one.Room.Setting));

    /// <summary>He waited for somebody who had gone home.</summary>
    [Fact]
    public async Task Whoever_looks_for_a_match_hears_who_of_his_side_still_does()
    {
        using Duellist umi = await Come("Umi"), nori = await Come("Nori");
        Gather(umi.Room, nori.Room);
        foreach (Duellist one in new[] { umi, nori }) Seek(one);
        umi.Room.Say();
        while (umi.Room.Hears<NTSetPreparedOrNot>() is not null) { }
        nori.Room.Ask<RSStopPVPMatching>(FlatBufferCMHelper.CreateRQStopPVPMatching());
        Assert.Equal((nori.Room.Id, false), Heard());
        Seek(nori);
        Assert.Equal((nori.Room.Id, true), Heard());

        (string?, bool) Heard() => umi.Room.Next<NTSetPreparedOrNot>() is var news ? (news.Playerid, news.Prepared) : default;
    }

    /// <summary>Two friends come together and all others alone. Who leaves loses for himself, and one who lies about the end changes nothing.</summary>
    /// <param name="order">In which they look for a match.</param>
    [Theory]
    // The friends are there first, but the second one still chooses.
    [InlineData(Party, 0, 2, 3, 4, 5, 1)]
    // Four have spread over both sides already.
    [InlineData(Party, 2, 3, 4, 5, 0, 1)]
    [InlineData(Wedding, 2, 3, 4, 5, 6, 7, 8, 9, 0, 1)]
    public async Task Two_teams_fight_and_friends_stay_together(int stage, params int[] order)
    {
        string[] names = ["Umi", "Nori", "Ged", "Kaede", "Aki", "Ren", "Sefa", "Ito", "Bo", "Lin"];
        List<Duellist> all = [];
        foreach (string name in names.Take(order.Length)) all.Add(await Come(name));
        (RoomMate umi, RoomMate nori) = (all[0].Room, all[1].Room);
        Gather(umi, nori, stage);
        foreach (Duellist one in order.Select(who => all[who]))
            Assert.Equal((int)Code.MATCH_APPLY_SUCCESS, one.Room.Ask<RSPVPPersonnelStartMatching>(FlatBufferCMHelper.CreateRQPVPPersonnelStartMatching(0, (int)PVPMatchType.OneVSOne, stage, one.Room.Setting)).Result);
        string room = "";
        foreach (Duellist one in all) room = one.Enter(stage);
        var notice = all[0].Fight!.Next<NTEveryoneJoinedLockedRoom>();
        Dictionary<string, int> teams = Enumerable.Range(0, notice.PlayeridLength).ToDictionary(notice.Playerid, i => (int)notice.Realm(i));
        Assert.Equal((order.Length, order.Length / 2, 0), (teams.Count, teams.Values.Sum(), notice.LockStepTimeFrame));
        Assert.Equal(teams[umi.Id], teams[nori.Id]);
        foreach (Duellist one in all) Assert.NotNull(await one.Ask(new StageStartReq { StageID = stage, RoomID = room }));

        Duellist liar = all.First(one => !IsOurs(one));
        foreach (Duellist one in all)
            await one.Ask(new StageEndReq { StageID = stage, Result = (sbyte)(one == all[1] ? StageResult.Escape : IsOurs(one) || one == liar ? StageResult.Win : StageResult.Lose) });
        foreach (Duellist one in all)
        {
            DuelEndRes end = (await one.Ask(new DuelEndReq { RoomID = room }))!;
            Assert.Equal((true, IsOurs(one) && one != all[1] ? DuelEnd.Won : DuelEnd.Lost), (end.IsSettled, end.End));
        }

        // Once more, and the friends are still on one side.
        await Begin(stage, [.. all]);
        notice = all[0].Fight!.Next<NTEveryoneJoinedLockedRoom>();
        teams = Enumerable.Range(0, notice.PlayeridLength).ToDictionary(notice.Playerid, i => (int)notice.Realm(i));
        Assert.Equal(teams[umi.Id], teams[nori.Id]);
        all.ForEach(one => one.Dispose());

        bool IsOurs(Duellist one) => teams[one.Room.Id] == teams[umi.Id];
    }

    /// <summary>The others stood before a picture in which nothing moved, until he had been away for half a minute.</summary>
    [Fact]
    public async Task Whoever_drops_out_of_a_team_keeps_nobody_waiting_for_the_result()
    {
        List<Duellist> all = [];
        foreach (string name in new[] { "Umi", "Nori", "Ged", "Kaede", "Aki", "Ren" }) all.Add(await Come(name));
        string room = await Begin(Party, [.. all]);
        var notice = all[0].Fight!.Next<NTEveryoneJoinedLockedRoom>();
        Dictionary<string, int> teams = Enumerable.Range(0, notice.PlayeridLength).ToDictionary(notice.Playerid, i => (int)notice.Realm(i));
        all[^1].Fight!.Leave();
        foreach (Duellist one in all.SkipLast(1))
        {
            Assert.False((await all[0].Ask(new DuelEndReq { RoomID = room }))!.IsSettled);
            await one.Ask(new StageEndReq { StageID = Party, Result = (sbyte)(teams[one.Room.Id] == 0 ? StageResult.Win : StageResult.Lose) });
        }
        foreach (Duellist one in all.SkipLast(1))
        {
            DuelEndRes end = (await one.Ask(new DuelEndReq { RoomID = room }))!;
            Assert.Equal((true, teams[one.Room.Id] == 0 ? DuelEnd.Won : DuelEnd.Lost), (end.IsSettled, end.End));
        }
        all.ForEach(one => one.Dispose());
    }

    /// <summary>Two of six lose their lines. Whoever is back first may have begun his game anew, and must know the other one, whose hero still stands there.</summary>
    [Fact]
    public async Task Whoever_comes_back_to_his_team_hears_of_all_who_fight_there()
    {
        List<Duellist> all = [];
        foreach (string name in new[] { "Umi", "Nori", "Ged", "Kaede", "Aki", "Ren" }) all.Add(await Come(name));
        string room = await Begin(Party, [.. all]);
        foreach (Duellist away in all.Take(2)) away.Fight!.Leave();
        using (BattleMate back = all[0].Room.Fight(Servers.BattlePort, $"PVP[{room}]", Party, isDuel: true))
        {
            Assert.Equal(all.Count, back.Next<NTEveryoneJoinedLockedRoom>().PlayeridLength);
            Assert.Equal(all[1].Room.Id, back.Next<NTLeaveBattleRoom>().Playerid);
        }
        all.ForEach(one => one.Dispose());
    }

    /// <summary>The room grants steps to two who speak. Whoever falls silent is waited for, but not for ever, and whoever goes on purpose isn't.</summary>
    [Fact]
    public async Task Both_hear_steps_as_long_as_both_speak()
    {
        Clock.Stop();
        using Duellist umi = await Come("Umi"), nori = await Come("Nori");
        await Begin(Yard, umi, nori);
        Assert.Equal(0, Steps(10, umi));
        Assert.InRange(Steps(10, umi, nori), 9, 10);
        Assert.InRange(Steps(20, umi), 0, 1);
        Assert.InRange(Steps(10, umi, nori), 9, 10);
        nori.Fight!.Say(FlatBufferCBHelper.CreateRQLockStepMoveForward(true));
        Assert.InRange(Steps(10, umi), 9, 10);
        Assert.InRange(Steps(10, umi, nori), 9, 10);
        Assert.InRange(Steps(90, umi), 35, 45);
        nori.Fight!.Dispose();

        int Steps(int moments, params Duellist[] speaking) => Enumerable.Range(0, moments).Sum(_ => Hear(umi, 300, speaking));
    }

    /// <summary>Time goes on, some speak, and the first one hears so many steps.</summary>
    private int Hear(Duellist first, int after, params Duellist[] speaking)
    {
        int heard = 0;
        Clock.Ahead += TimeSpan.FromMilliseconds(after);
        foreach (Duellist one in speaking) one.Fight!.Say(FlatBufferCBHelper.CreateRQLockStepMoveForward(false));
        first.Fight!.Say();
        while (first.Fight!.Hears<NTLockStepMoveForward>() is not null) heard++;
        return heard;
    }

    /// <summary>With a changed game he would let his rival stutter for ever, who stands still whenever a step is a little later still.</summary>
    [Fact]
    public async Task Whoever_always_speaks_at_the_last_moment_is_waited_for_no_longer()
    {
        Clock.Stop();
        using Duellist umi = await Come("Umi"), nori = await Come("Nori");
        await Begin(Yard, umi, nori);
        for (int i = 0; i < 30; i++)
        {
            Hear(umi, 350, umi);
            Hear(umi, 350, umi, nori);
        }
        Assert.InRange(Enumerable.Range(0, 10).Sum(_ => Hear(umi, 300, umi)), 9, 10);
    }

    /// <summary>Only he hears it, and his rival can't say it for him.</summary>
    [Fact]
    public async Task Whoever_comes_back_hears_what_he_has_said_of_himself_and_how_long_he_was_waited_for()
    {
        Clock.Stop();
        using Duellist umi = await Come("Umi"), nori = await Come("Nori");
        string room = await Begin(Yard, umi, nori);
        Hear(umi, 300, umi, nori);
        nori.Fight!.Tell("QPAX10,one life");
        nori.Fight!.Say();
        foreach (string text in (string[])["QPAX10,none", "QPAX5,1,0"]) umi.Fight!.Tell(text);
        Assert.Equal("QPAX5,1,0", nori.Fight!.Hears().Text);
        nori.Fight!.Dispose();
        for (int i = 0; i < 20; i++) Hear(umi, 500, umi);
        using BattleMate back = nori.Room.Fight(Servers.BattlePort, $"PVP[{room}]", Yard, isDuel: true);
        (string told, string speaker) = back.Hears();
        Assert.Equal((nori.Room.Id, "QPAX10", "one life"), (speaker, told.Split(',')[0], told.Split(',')[2]));
        Assert.InRange(float.Parse(told.Split(',')[1], CultureInfo.InvariantCulture), 8, 10);
    }

    [Fact]
    public async Task Nobody_wins_alone()
    {
        using Duellist umi = await Come("Umi");
        Assert.Null(await umi.Ask(new StageStartReq { StageID = Yard }));
        foreach (bool isHill in new[] { true, false })
        {
            if (isHill) await umi.Ask(new RaidBossStartReq { StageID = Yard });
            else await umi.Ask(new CrusadeStartReq { StageID = Yard });
            Assert.NotEqual((int)Code.STAGE_END_SUCCESS, (await umi.Ask(new StageEndReq { StageID = Yard, Result = (sbyte)StageResult.Win }))!.Code);
        }
        Assert.Null(await umi.Ask(new MultiPlayGachaReq { MultiPlayGachaType = (sbyte)MultiPlayGachaType.ARENA_DAILY, GachaCount = 1 }));
    }
}
