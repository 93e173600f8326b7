namespace Varno.Game.Tests;

/// <summary>Players who look for somebody to fight, and what the season makes of it.</summary>
public sealed class SparringTests : Street
{
    private static readonly int[] Team = [1, 2, 3];
    private static STAGE_TABLE Stage => Data.STAGE_TABLE_DICT.Values.First(StageEntry.IsSeason);

    private static NetSealBattleSettingInfo LineUp => new()
    {
        CharacterList = [.. Team.Select(id => new NetCharacterInfo { CharacterID = id })], MainWeaponInfo = new() { WeaponID = Net.playerInfo.netPlayerInfo!.MainWeaponID },
    };

    private RoomMate Come(string name, bool isReady = true)
    {
        BeginAs(name);
        if (isReady) Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, 100_000);
        foreach (int hero in Team) Give(RewardType.Character, hero);
        string setting = Ask(new SealBattleSettingReq { BattleSetting = LineUp }).SealedBattleSetting;
        return new(Game.PlayerIdentify, Game.ServiceToken, name, setting, ServerConfig.Instance.ServerSetting!.Match.Port);
    }

    private static T Ask<T>(VarnoGameRequest<T> request) where T : VarnoGameResponse
    {
        T? said = null;
        bool isOver = false;
        Net.Send(request, answer => said = answer, refused: answer => said = answer, completed: _ => isOver = true);
        Until(() => isOver);
        return said ?? throw new InvalidOperationException("refused");
    }

    private static int Seek(RoomMate who, int tier) =>
        who.Ask<RSPVPPersonnelStartMatching>(FlatBufferCMHelper.CreateRQPVPPersonnelStartMatching(tier, (int)PVPMatchType.OneVSOne, Stage.n_ID, who.Setting)).Result;

    [Fact]
    public void Two_who_want_the_same_meet_and_the_season_counts_their_match()
    {
        using RoomMate small = Come("Small", isReady: false), umi = Come("Umi"), nori = Come("Nori");
        Assert.Equal((int)Code.STAGE_START_PLAYERLEVEL_NOT_ENOUGH, Seek(small, 1));
        // Nobody meets himself, or whoever has given up. Ranks keep nobody apart: there may be nobody else.
        Assert.Equal((int)Code.MATCH_APPLY_SUCCESS, Seek(nori, 1));
        nori.Ask<RSStopPVPMatching>(FlatBufferCMHelper.CreateRQStopPVPMatching());
        for (int i = 0; i < 2; i++) Assert.Equal((int)Code.MATCH_APPLY_SUCCESS, Seek(umi, 1));
        Seek(nori, 2);
        (string room, int port) = nori.Next<NTPVPPersonnelMatched>() is var matched ? (matched.Roomid, matched.Port) : default;
        Assert.Equal(room, umi.Next<NTPVPPersonnelMatched>().Roomid);

        Assert.Equal(0, Ask(new RetrieveSeasonInfoReq()).SeasonInfoList[^1].Score);
        Assert.Throws<InvalidOperationException>(() => Start("PVP[none]"));
        Assert.Throws<InvalidOperationException>(() => Report(3));
        // Whoever never goes there has no match, and each pairing is one.
        Assert.Throws<InvalidOperationException>(() => Start(room));
        using BattleMate guest = nori.Fight(port, room, Stage.n_ID, isDuel: true);
        // Nor does anybody begin, and win, while the other one is on his way.
        Assert.Throws<InvalidOperationException>(() => Start(room));
        using BattleMate host = umi.Fight(port, room, Stage.n_ID, isDuel: true);
        Assert.Equal(umi.Id, guest.Next<NTEveryoneJoinedLockedRoom>().Ownerid);
        // Whoever has lost the answer asks again, and is in the same match.
        for (int i = 0; i < 2; i++) Start(room);
        // He sees at once what he has won, and it counts as soon as the other one has said that he has lost, or doesn't come back.
        HUNTERRANK_TABLE clay = Data.HUNTERRANK_TABLE_DICT[1];
        Assert.Equal(clay.n_PT_WIN, Report(3)!.Score);
        Assert.Equal(0, Ask(new RetrieveSeasonInfoReq()).SeasonInfoList[^1].Score);
        foreach (BattleMate one in new[] { host, guest }) one.Leave();
        Assert.Equal(0, Ask(new RetrieveSeasonInfoReq()).SeasonInfoList[^1].Score);
        Clock.Ahead = TimeSpan.FromMinutes(1);
        Assert.Equal(clay.n_PT_WIN, Ask(new RetrievePersonnelEventRankingReq { EventID = Ask(new RetrieveSeasonInfoReq()).SeasonInfoList[^1].SeasonID }).EventRanking!.Score);
        Assert.Throws<InvalidOperationException>(() => Start(room));
        Assert.Equal((int)Code.STAGE_END_SUCCESS, Ask(new StageEndReq { StageID = Stage.n_ID, Result = 1 }).Code);

        // A match and a win open two boxes, each with another prize. One is left unopened.
        const sbyte Box = (sbyte)MultiPlayGachaType.ARENA_DAILY;
        Assert.Throws<InvalidOperationException>(() => Ask(new MultiPlayGachaReq { MultiPlayGachaType = Box, GachaCount = 3 }));
        NetRewardInfo opened = Ask(new MultiPlayGachaReq { MultiPlayGachaType = Box, GachaCount = 1 }).RewardEntities!.RewardList.Single();
        Assert.Throws<InvalidOperationException>(() => Ask(new MultiPlayGachaReq { MultiPlayGachaType = Box, GachaCount = 2 }));
        Assert.Single(Ask(new RetrieveMultiPlayGachaRecordReq { MultiPlayGachaType = Box }).MultiPlayGachaRecordList);

        // Who walks out of a match has lost it.
        for (int i = 0; i < 2; i++) Start(Pair());
        Report(3);
        Start(Pair());
        Clock.Ahead = TimeSpan.FromMinutes(2);
        RetrievePVPRecordRes records = Ask(new RetrievePVPRecordReq());
        Assert.Equal((2, 3, 3), (records.TotalWins, records.TotalRecordCount, records.PVPRecordList[0].CharacterIDList.Count));

        // The next season begins anew, and what the last one has earned comes by mail. So does the prize of the unopened box.
        Clock.Ahead = TimeSpan.FromDays(95);
        int mails = Ask(new RetrieveMailListReq()).MailList.Count;
        // A match that began before takes nothing along, also when something has asked for places meanwhile.
        Ask(new RetrievePersonnelEventRankingReq { EventID = 1 });
        Assert.Equal((int)Code.SEASON_INFO_NOT_RUNNING, Ask(new SeasonBattleInfoV3Req { KillCount = 3 }).Code);
        RetrieveSeasonInfoRes next = Ask(new RetrieveSeasonInfoReq());
        Assert.Equal((2, 0, 1), (next.SeasonInfoList.Count, next.SeasonInfoList[^1].Score, next.IsNew));
        List<NetMailInfo> letters = Ask(new RetrieveMailListReq()).MailList;
        Assert.Equal((mails + 1, "SEASON_WINTER", 1), (letters.Count, letters[^1].About, letters[^1].Rank));
        Assert.NotEqual(opened.RewardID, letters.Single(letter => letter is { About: "SPARRING_PRIZES", AttachmentAmount2: 0 }).AttachmentID1);
        Assert.Equal(0, Ask(new RetrieveSeasonInfoReq()).IsNew);

        // He leads who has waited longer. Each leaves the room before.
        string Pair()
        {
            Seek(umi, 1);
            Seek(nori, 1);
            string next = umi.Next<NTPVPPersonnelMatched>().Roomid;
            nori.Next<NTPVPPersonnelMatched>();
            host.Ask<RSCreateJoinPVPLockedRoom>(FlatBufferCBHelper.CreateRQCreateJoinPVPLockedRoom(0, 0, next, ""));
            guest.Ask<RSCreateJoinPVPLockedRoom>(FlatBufferCBHelper.CreateRQCreateJoinPVPLockedRoom(0, 0, next, ""));
            host.Next<NTEveryoneJoinedLockedRoom>();
            return next;
        }

        void Start(string id) => Ask(new SeasonBattleStartReq { PlayerBattleSetting = LineUp, RivalBattleSetting = LineUp, RoomID = id[4..^1] });
        NetSeasonInfo? Report(int kills) => Ask(new SeasonBattleInfoV3Req { KillCount = kills }).SeasonInfo;
    }

    [Fact]
    public void Nobody_has_lost_a_match_that_ended_with_the_servers()
    {
        for (int times = 0; times < 2; times++)
        {
            using RoomMate umi = Come("Umi"), nori = Come("Nori");
            Seek(umi, 1);
            Seek(nori, 1);
            NTPVPPersonnelMatched match = nori.Next<NTPVPPersonnelMatched>();
            using BattleMate host = umi.Fight(match.Port, match.Roomid, Stage.n_ID, isDuel: true), guest = nori.Fight(match.Port, match.Roomid, Stage.n_ID, isDuel: true);
            guest.Next<NTEveryoneJoinedLockedRoom>();
            Assert.Equal(0, Ask(new SeasonBattleStartReq { PlayerBattleSetting = LineUp, RivalBattleSetting = LineUp, RoomID = match.Roomid[4..^1] }).Code);
            Assert.Equal(0, Ask(new RetrievePVPRecordReq()).TotalRecordCount);
            Clock.Ahead = TimeSpan.FromMinutes(1);
            if (times == 0) StartServers();
        }
    }

    /// <summary>Each search carries a whole line-up, and asks the game server.</summary>
    [Fact]
    public void Whoever_begins_his_search_anew_without_end_fills_nothing()
    {
        const int AtOnce = 200, Times = 200, Most = 8 << 20;
        using RoomMate umi = Come("Umi");
        SendProtocol[] searches = [.. Enumerable.Repeat(FlatBufferCMHelper.CreateRQPVPPersonnelStartMatching(1, (int)PVPMatchType.OneVSOne, Stage.n_ID, umi.Setting), AtOnce)];
        long before = GC.GetTotalMemory(forceFullCollection: true);
        for (int i = 0; i < Times; i++) umi.Say(searches);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, Most);
        umi.Next<RSPVPPersonnelStartMatching>();
    }
}
