using Varno.Game.Guild;
using Varno.Game.Missions;

namespace Varno.Game.Tests;

/// <summary>The Guild Siege between client and server: who may fight, what a fight counts for, and how the guards help.</summary>
public sealed class GuildSiegeTests : GuildedGame
{
    private const int Row = 15701, Gate = 157011, Guard = 157021, GuardsGift = 39101, FirstStep = 1570101;
    private static readonly DateTime Saturday = new(2026, 12, 26, 12, 0, 0);

    private static CrusadeSystem Siege => CrusadeSystem.Instance;

    private static void Look() => Do(done => Siege.RetrieveCrusadeInfo(done));

    private static StageEndRes Fight(int stage, StageResult result, int damage = 0)
    {
        Ask<string>(done => Net.StageStartReq(stage, "", 0, done));
        return Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = stage, Result = (sbyte)result, Score = damage }, done));
    }

    private void Send(int hero, int weapon, int second)
    {
        Give(RewardType.Character, hero);
        Give(RewardType.Weapon, weapon);
        Give(RewardType.Weapon, second);
        Ask(new CharacterStandbyReq { CharacterId = hero });
        Ask(new WeaponWieldReq { WeaponID = weapon, WieldPart = 1 });
        Ask(new WeaponWieldReq { WeaponID = second, WieldPart = 2 });
    }

    [Fact]
    public void The_giant_is_fought_a_few_times_and_never_twice_by_the_same()
    {
        WallClock.Set(Saturday.AddDays(-4));
        FoundGuild(0, 0);
        Look();
        Assert.False(Siege.HasEvent);
        AssertRefused(new StageStartReq { StageID = Gate });

        WallClock.Set(Saturday);
        Login();
        Look();
        Assert.True(Siege.CheckInEventTime() && Siege.CanPlayThisEvent);
        Assert.Equal("2026-12-27 22:00:00", CrusadeSystem.Row!.s_RANKING_TIME);
        long whole = Siege.BossInfoCache.TotalHP;
        // Even a lost fight counts.
        Assert.True(Fight(Gate, StageResult.Lose, 25_000).DisplayExp > 0);
        // Whoever comes back later finds a mark before he has looked at the siege.
        Siege.Reset();
        Login();
        Until(() => MissionHelper.Instance.HasPrize(CrusadeSystem.Row));
        Assert.Equal((25_000, VarnoConst.GUILD_CRUSADE_PLAYNUMBER - 1), ((int)Siege.PlayerInfoCache!.Score, (int)Siege.PlayerInfoCache.BattleCount));
        Assert.InRange(Siege.BossInfoCache.TotalHP, 1, whole - 25_000);
        Assert.Equal(25_000, Assert.Single(Siege.BattleRecordListCache).Score);
        Assert.Equal([FirstStep], Data.MISSION_TABLE_DICT.Values.Where(m => m.n_TYPE == (int)MissionType.CrusadeStepClear && MissionHelper.Instance.CheckMissionCompleted(m.n_ID)).Select(m => m.n_ID));
        Ask(new ReceiveMissionRewardReq { MissionIDList = [FirstStep] });
        AssertRefused(new ReceiveMissionRewardReq { MissionIDList = [FirstStep + 1] });

        AssertRefused(new StageStartReq { StageID = Gate });              // all of them are tired
        Send(2, 2, 4);
        Ask(new WeaponWieldReq { WeaponID = 1, WieldPart = 2 });
        AssertRefused(new StageStartReq { StageID = Gate });              // one of them is
        Ask(new WeaponWieldReq { WeaponID = 4, WieldPart = 2 });
        Fight(Gate, StageResult.Win, 1000);
        Send(3, 5, 6);
        Fight(Gate, StageResult.Timeout, 1000);
        Send(4, 7, 8);
        AssertRefused(new StageStartReq { StageID = Gate });
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 1000);
        int tries = Ask<int>(done =>
        {
            Siege.OnAddChallengeCountEvent.Add(_ => done(Siege.PlayerInfoCache!.BattleCount));
            Siege.AddChallengeCount();
        });
        Assert.Equal(1, tries);
        Fight(Gate, StageResult.Escape, 1000);
        AssertRefused(new StageStartReq { StageID = Gate });
        Look();
        Assert.Equal(28_000, Siege.PlayerInfoCache!.Score);

        // On Sunday night all is over, but can still be looked at.
        WallClock.Set(Saturday.AddDays(1).AddHours(9));
        Login();
        Look();
        Assert.Equal((true, false, 28_000), (Siege.HasEvent, Siege.CheckInEventTime(), (int)Siege.PlayerInfoCache.Score));
        AssertRefused(new StageStartReq { StageID = Guard });

        // The guild's place is paid on Monday, and the next giant has seen nobody yet.
        int place = Ask(new RetrievePersonalCrusadeEventRankingReq { EventID = Row }).CrusadeEventRanking!.Ranking;
        Assert.Equal(Guild.GuildId, Ask(new RetrieveCrusadeEventRankingReq { EventID = Row, StartRanking = place, StopRanking = place }).CrusadeEventRankingList.Single().GuildInfo!.GuildID);
        WallClock.Set(Saturday.AddDays(2));
        Login();
        Assert.Equal(VarnoConst.ITEMID_FREE_JEWEL, Assert.Single(Ask(new RetrieveMailListReq()).MailList, m => m.TitleID == 2).AttachmentID1);
        WallClock.Set(Saturday.AddDays(7));
        Login();
        Look();
        Assert.Equal((0, VarnoConst.GUILD_CRUSADE_PLAYNUMBER), ((int)Siege.PlayerInfoCache!.Score, (int)Siege.PlayerInfoCache.BattleCount));
        Assert.False(MissionHelper.Instance.CheckMissionRewardRetrieved(FirstStep));
    }

    [Fact]
    public void Nobody_leaves_a_guild_during_its_siege()
    {
        // The game has looked at the siege before it began, and asks all the same.
        WallClock.Set(Saturday.AddDays(-4));
        FoundGuild(0, 0);
        Look();
        WallClock.Set(Saturday);
        Assert.False(Siege.CheckInEventTime());
        Assert.Equal([Code.GUILD_CRUSADE_RUNNING_FAIL, Code.GUILD_CRUSADE_RUNNING_FAIL, Code.GUILD_CRUSADE_RUNNING_FAIL],
            [Try(new GuildLeaveGuildReq()), Try(new GuildKickMemberReq { PlayerID = "900016" }), Try(new GuildRemoveGuildReq())]);
        WallClock.Set(Saturday.AddDays(1).AddHours(9));
        Assert.Equal(Code.GUILD_REMOVE_SUCCESS, Try(new GuildRemoveGuildReq()));

        static Code Try<T>(VarnoGameRequest<T> request) where T : VarnoGameResponse => Ask<Code>(done => Net.Send(request, answer => done((Code)answer.Code), answer => done((Code)answer.Code)));
    }

    [Fact]
    public void Whoever_does_not_come_back_is_thanked_by_mail()
    {
        WallClock.Set(Saturday);
        FoundGuild(0, 0);
        Look();
        Fight(Gate, StageResult.Win, (int)Siege.BossInfoCache.TotalHP);
        WallClock.Set(Saturday.AddDays(2));
        Login();
        // The place, the giant's first step back, and the shares that nobody fetched.
        List<NetMailInfo> letters = Ask(new RetrieveMailListReq()).MailList.FindAll(m => m.TitleID == 2);
        Assert.All(letters, letter => Assert.Equal("GUILD_SQUARE_SIEGE", letter.About));
        Assert.Single(letters, letter => letter.Place > 0);
        int share = Data.MISSION_TABLE_DICT[FirstStep].n_ITEMCOUNT_1;
        Assert.Contains(letters, letter => letter.AttachmentID1 == VarnoConst.ITEMID_MONEY && letter.AttachmentAmount1 == share);
        WallClock.Set(Saturday.AddDays(3));
        Login();
        Assert.Equal(letters.Count, Ask(new RetrieveMailListReq()).MailList.Count(m => m.TitleID == 2));
    }

    /// <summary>What was done before still counts for the guild. Whoever fights again is paid again.</summary>
    [Fact]
    public void A_siege_that_was_over_by_a_clock_that_was_ahead_goes_on()
    {
        WallClock.Set(Saturday);
        FoundGuild(0, 0);
        Ask(new GuildChangeApplyTypeReq { ApplyType = (int)GuildApplyType.NotHiring });
        Look();
        Fight(Gate, StageResult.Win, 25_000);
        int[] paid = [.. new[] { 3, 0 }.Select(PaidOn)];
        Send(2, 2, 4);
        Fight(Gate, StageResult.Win, 1000);
        Look();
        Assert.Equal((26_000, 1000), (Score, Siege.PlayerInfoCache!.Score));
        Assert.False(MissionHelper.Instance.CheckMissionCompleted(FirstStep));
        Assert.Equal([1, 1, 2], [.. paid, PaidOn(2)]);

        static int PaidOn(int day)
        {
            WallClock.Set(Saturday.AddDays(day).AddMinutes(1));
            Login();
            return Ask(new RetrieveMailListReq()).MailList.Count(letter => letter is { About: "GUILD_SQUARE_SIEGE", Place: > 0 });
        }
    }

    [Fact]
    public void Each_place_of_the_giant_gives_something_once()
    {
        WallClock.Set(Saturday);
        FoundGuild(0, 0);
        Look();
        Fight(Gate, StageResult.Win, VarnoConst.GUILD_CRUSADE_LIMIT);
        Look();
        int[] places = [.. Data.STAGE_TABLE_DICT.Values.Where(s => s.n_MAIN == Row && Sieges.IsGiant(s)).Select(s => s.n_FIRST_REWARD)];
        Assert.InRange(Siege.BossInfoCache.BossStep, places.Length + 2, int.MaxValue);
        Assert.Equal(Data.GACHA_TABLE_DICT.Values.Where(g => places.Contains(g.n_GROUP)).Sum(g => g.n_AMOUNT_MAX), Siege.RewardCache.Sum(r => r.Amount));
    }

    private static long Score => Ask(new RetrievePersonalCrusadeEventRankingReq()).CrusadeEventRanking!.Score;
    private static DateTime At(int time) => DateTimeOffset.FromUnixTimeSeconds(time).UtcDateTime;

    /// <summary>By what neighbours do as members, and by nothing that a busy guild writes into its diary or does with them afterwards.</summary>
    [Fact]
    public void Neighbours_fight_for_the_guild_from_their_coming_to_their_going()
    {
        string[] friends = ["900014", "900015", "900016"];
        WallClock.Set(Saturday);
        FoundGuild(0, 0);
        Ask(new GuildChangeApplyTypeReq { ApplyType = (int)GuildApplyType.NotHiring });
        foreach (string friend in friends) Ask(new GuildInvitePlayerReq { PlayerID = friend });
        WallClock.Set(WallClock.UtcNow.AddMinutes(2));
        Look();
        Assert.Equal(0, Score);
        Give(RewardType.Item, VarnoConst.ITEMID_MONEY, 1000);
        for (int i = 0; i < 101; i++) Ask(new GuildZuquakDonateReq { MoneyCount = 1 });
        Assert.Equal(0, Score);

        // A fight that was begun in time counts, also if it ends later.
        WallClock.Set(At(Siege.EventEndTime - 60));
        Ask<string>(done => Net.StageStartReq(Gate, "", 0, done));
        WallClock.Set(At(Siege.EventEndTime + 25));
        long before = Score;
        Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = Gate, Result = (sbyte)StageResult.Win, Score = 5000 }, done));
        Assert.Equal(before + 5000, Score);
        Assert.True(before > 0);
        foreach (string friend in friends) Ask(new GuildKickMemberReq { PlayerID = friend });
        Assert.Equal(before + 5000, Score);
    }

    [Fact]
    public async Task A_guild_that_is_no_more_still_pays_its_members()
    {
        WallClock.Set(Saturday);
        FoundGuild(0, 0);
        using BareClient member = await BareClient.LogIn("member");
        int number = 1;
        await member.Ask<CreatePlayerRes>(number++, new CreatePlayerReq { Nickname = "Member" });
        Servers.Give(member.Token, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
        Servers.Give(member.Token, RewardType.Item, VarnoConst.ITEMID_MONEY, 300_000);
        await member.Ask<GuildJoinGuildRes>(number++, new GuildJoinGuildReq { GuildID = Guild.GuildId });
        await member.Ask<GuildZuquakDonateRes>(number++, new GuildZuquakDonateReq { MoneyCount = 300_000 });
        Assert.NotNull((await member.Ask<CrusadeStartRes>(number++, new CrusadeStartReq { StageID = Gate })).Answer);
        await member.Ask<CrusadeEndRes>(number++, new CrusadeEndReq { StageID = Gate, Result = 1, Score = 9_000_000 });

        WallClock.Set(Saturday.AddDays(2));
        Login();
        Assert.Equal((int)Code.GUILD_REMOVE_SUCCESS, Ask(new GuildRemoveGuildReq()).Code);
        WallClock.Set(Saturday.AddDays(3));
        await member.Ask<GuildCheckGuildStateRes>(number++, new GuildCheckGuildStateReq());
        List<NetMailInfo> letters = (await member.Ask<RetrieveMailListRes>(number++, new RetrieveMailListReq())).Answer!.MailList;
        Assert.Single(letters, letter => letter is { About: "GUILD_SQUARE_SIEGE", Place: > 0 });
        // The box was opened while he was a member; what he drew waited there.
        const int Box = 7;
        Assert.Contains(letters, letter => letter.TitleID == Box);
    }

    [Fact]
    public void Nobody_is_thanked_for_what_another_guild_has_done()
    {
        const int SpareLids = 1;
        WallClock.Set(Saturday);
        FoundGuild(0, 0);
        Guild.ReqChangeGuildApplyType((int)GuildApplyType.NotHiring);
        Look();
        Fight(Gate, StageResult.Win, 1000);
        WallClock.Set(Saturday.AddDays(1).AddHours(10));
        Login();
        Guild.ReqLeaveGuild();
        Until(() => !Guild.HasGuild);
        WallClock.Set(WallClock.UtcNow.AddHours(VarnoConst.GUILD_INVITE_TIME));
        Guild.ReqJoinGuild(SpareLids, 0, "");
        Until(() => Guild.HasGuild);
        Look();
        Assert.True(Siege.BossInfoCache.BossStep > 1);
        Assert.Empty(Siege.RewardCache);
        // Nor is he paid for its place.
        Assert.Equal(1000, Score);
    }

    [Fact]
    public void A_guard_who_has_lost_often_enough_rests_and_lends_a_hand()
    {
        WallClock.Set(Saturday);
        FoundGuild(0, 0);
        Fight(Guard, StageResult.Lose);
        for (int i = 1; i < VarnoConst.GUILD_CRUSADE_KILLNUM; i++) Fight(Guard, StageResult.Win);
        Look();
        Siege.LastTargetGuardianIndex = 0;
        Assert.Equal((VarnoConst.GUILD_CRUSADE_KILLNUM - 1, 0), (Siege.GuardInfoCacheList[0].Count, Siege.PassiveSkillID));
        Fight(Guard, StageResult.Win);
        Do(done => Siege.CheckCrusadeInfo(done));
        Assert.True(CrusadeSystem.IsBeaten(Siege.GuardInfoCacheList[0]));
        Assert.Equal((CrusadeSystem.None, GuardsGift), (Siege.LastTargetGuardianIndex, Siege.PassiveSkillID));
        Assert.Equal(VarnoConst.GUILD_CRUSADE_KILLNUM, Net.dicCharacter[Me.StandbyChara].netInfo!.PveCount);

        WallClock.Set(WallClock.UtcNow.AddMinutes(VarnoConst.GUILD_CRUSADE_KILLTIME));
        Look();
        Assert.False(CrusadeSystem.IsBeaten(Siege.GuardInfoCacheList[0]));
        Assert.NotEqual(GuardsGift, Siege.PassiveSkillID);
    }
}
