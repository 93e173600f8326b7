using Varno.Game.Guild;

namespace Varno.Game.Tests;

/// <summary>What a guild's members do day by day: they go on errands and fill the donation box.</summary>
public sealed class GuildDayTests : GuildedGame
{
    private const int SpareLids = 1;

    private static WantedSystem Wanted => WantedSystem.Instance;
    private static WantedTargetInfo First => Wanted.WantedTargetInfoCacheList[0];

    /// <summary>Heroes by id and stars.</summary>
    [Theory]
    [InlineData("1:0 2:3 3:4 5:2 6:5 7:1", "3 5 6 7", WantedConditionFlag.BasicCondition | WantedConditionFlag.BonusCondition1 | WantedConditionFlag.BonusCondition2 | WantedConditionFlag.BonusCondition3)]
    [InlineData("1:0 2:3 3:4 5:2 7:1", "2 5", WantedConditionFlag.BasicCondition | WantedConditionFlag.BonusCondition1 | WantedConditionFlag.BonusCondition2)]
    [InlineData("1:0 4:0 7:1", "1 4", WantedConditionFlag.BasicCondition)]
    [InlineData("6:5", "", WantedConditionFlag.None)]
    public void Those_go_who_fit_and_no_better_ones(string home, string crew, WantedConditionFlag met)
    {
        WANTED_TABLE errand = new() { n_BASIS_EFFECT = 4, n_EFFECT_X = 2, n_EXTRA_1 = 1, n_EXTRAX_1 = 3, n_EXTRAY_1 = 1, n_EXTRA_2 = 3, n_EXTRAX_2 = 2, n_EXTRAY_2 = 5, n_EXTRA_3 = 2, n_EXTRAX_3 = 12 };
        (int Hero, int Stars)[] heroes = [.. home.Split(' ').Select(hero => (int.Parse(hero.Split(':')[0]), int.Parse(hero.Split(':')[1])))];
        List<int>? chosen = Errands.Recommend(errand, heroes);
        Assert.Equal(crew, string.Join(' ', (chosen ?? []).Order()));
        if (chosen is not null) Assert.Equal(met, Errands.Met(errand, [.. heroes.Where(hero => chosen.Contains(hero.Hero))]));
    }

    [Fact]
    public void No_errand_wishes_for_the_same_twice()
    {
        FoundGuild(0, 0);
        Assert.All(Data.WANTED_TABLE_DICT.Values, errand => Assert.Distinct(Errands.WishesOf(errand).Select(wish => (wish.Kind, wish.Kind == Errands.Wish.Hero ? wish.Y : 0))));
    }

    [Fact]
    public void A_crew_comes_home_with_what_was_promised_and_a_new_day_has_new_errands()
    {
        FoundGuild(0, 0);
        for (int hero = 2; hero <= 5; hero++) Give(RewardType.Character, hero);
        Do(done => Wanted.ReqRetrieveWantedInfo(done));
        Assert.Equal(4, Wanted.WantedTargetInfoCacheList.DistinctBy(e => e.WantedAttrData.n_ID).Count());
        Assert.All(Wanted.WantedTargetInfoCacheList, e => Assert.Equal((1, WantedTargetState.Normal), (e.WantedAttrData.n_GUILDLEVEL, e.State)));

        WANTED_TABLE errand = First.WantedAttrData;
        int energy = Player.GetStamina();
        AssertRefused(new WantedStartReq { Slot = 1, CharacterIDs = [] });
        AssertRefused(new WantedStartReq { Slot = 1, CharacterIDs = [1, 2, 3, 99] });
        AssertRefused(new WantedStartReq { Slot = 1, CharacterIDs = [1, 2, 3], WantedHelpInfo = new() { PlayerID = "nobody", CharacterID = 1, CharacterStar = 5 } });
        Do(done => Wanted.ReqWantedStart(1, [1, 2, 3, 4], null, done));
        Assert.Equal((WantedTargetState.Started, energy - errand.n_WANTEDAP), (First.State, Player.GetStamina()));
        AssertRefused(new WantedStartReq { Slot = 2, CharacterIDs = [4, 5] });
        AssertRefused(new ReceiveWantedReq { Slot = 1 });
        Assert.False(WantedSystem.IsAnybodyBack);

        WallClock.Set(WallClock.UtcNow.AddSeconds(errand.n_WANTEDTIME + 1));
        Assert.Equal(WantedTargetState.Finished, First.State);
        Assert.True(WantedSystem.IsAnybodyBack);
        (List<NetRewardInfo> found, WantedSuccessType success) = Ask<(List<NetRewardInfo>, WantedSuccessType)>(done => Wanted.ReqReceiveWanted(1, false, (rewards, luck) => done((rewards, luck))));
        Assert.Equal(Errands.Rewards(errand).Select(r => (r.Item, r.Amount * (2 + (int)success) / 2)), found.Select(r => (r.RewardID, r.Amount)));
        Assert.True(Guild.GuildInfoCache!.Score > 0);
        Assert.Empty(Wanted.DepartedCharacterCacheList);
        Assert.False(WantedSystem.IsAnybodyBack);
        AssertRefused(new ReceiveWantedReq { Slot = 1 });
        AssertRefused(new RefreshWantedSlotReq { Slot = 1 });

        // Others come in the place of those on which nobody went, too; chance may repeat them for a day.
        int[] before = Offered();
        for (int day = 0; day < 5 && Offered().SequenceEqual(before); day++)
        {
            WallClock.Set(WallClock.UtcNow.AddDays(1));
            Login();
            Do(done => Wanted.ReqRetrieveWantedInfo(done));
        }
        Assert.Equal(WantedTargetState.Normal, First.State);
        Assert.NotEqual(before, Offered());

        // Prizes fetched a day later don't cost that day's errand.
        Do(done => Wanted.ReqWantedStart(1, [1, 2, 3, 4], null, done));
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Login();
        Assert.NotEmpty(Ask<List<NetRewardInfo>>(done => Wanted.ReqReceiveWanted(1, false, (rewards, _) => done(rewards))));
        Assert.Equal(WantedTargetState.Normal, First.State);

        static int[] Offered() => [.. Wanted.WantedTargetInfoCacheList.Skip(1).Select(e => e.WantedAttrData.n_ID)];
    }

    [Fact]
    public void A_crew_sent_by_a_clock_that_was_ahead_is_home_as_soon_as_any_other()
    {
        FoundGuild(0, 0);
        for (int hero = 2; hero <= 5; hero++) Give(RewardType.Character, hero);
        DateTime right = WallClock.UtcNow;
        WallClock.Set(right.AddYears(1));
        Login();
        Do(done => Wanted.ReqRetrieveWantedInfo(done));
        Do(done => Wanted.ReqWantedStart(1, [1, 2, 3, 4], null, done));
        WallClock.Set(right);
        Login();
        WallClock.Set(right.AddSeconds(First.WantedAttrData.n_WANTEDTIME + 5));
        Assert.NotEmpty(Ask(new ReceiveWantedReq { Slot = 1 }).RewardEntities!.RewardList);
    }

    /// <summary>A player with coppers to give, before the door of a guild that a neighbour leads.</summary>
    private void ComeToSpareLids()
    {
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
        Give(RewardType.Item, VarnoConst.ITEMID_MONEY, 200_000);
    }

    [Fact]
    public void A_neighbour_who_leads_builds_and_lights_when_there_is_enough()
    {
        ComeToSpareLids();
        Ask(new GuildJoinGuildReq { GuildID = SpareLids });
        NetGuildInfo before = Ask(new GuildGetGuildInfoReq()).GuildInfo!, after = Ask(new GuildZuquakDonateReq { MoneyCount = 133_060 }).GuildInfo!;
        Assert.Equal((before.Rank + 1, before.PowerTower + 1), (after.Rank, after.PowerTower));
        Assert.All(Ask(new GuildGetPowerPillarInfoReq()).PillarInfo, fire => Assert.NotEqual(0, fire.OreID));
        // They burn down, and are lit again every day.
        WallClock.Set(WallClock.UtcNow.AddDays(3));
        Login();
        Assert.True(Ask(new GuildGetGuildInfoReq()).GuildInfo!.PowerTower > after.PowerTower);
        Assert.Contains(Ask(new GuildGetPowerPillarInfoReq()).PillarInfo, fire => fire.OreID != 0);
    }

    [Fact]
    public void A_neighbour_who_leads_saves_what_comes_little_by_little_for_the_next_rank()
    {
        ComeToSpareLids();
        Ask(new GuildJoinGuildReq { GuildID = SpareLids });
        Servers.Enrich(GameServerService.Instance.ServiceToken, 0, 400);
        for (int day = 0; day < 20; day++)
        {
            Ask(new GuildZuquakDonateReq { MoneyCount = 2_000 });
            WallClock.Set(WallClock.UtcNow.AddDays(1));
            Login();
        }
        Assert.Equal(2, Ask(new GuildGetGuildInfoReq()).GuildInfo!.Rank);
    }

    /// <summary>On this day some like to give before the hour in which they come.</summary>
    [Fact]
    public void Neighbours_give_nothing_before_they_have_come()
    {
        WallClock.Set(new(2026, 12, 30, 12, 0, 0));
        FoundGuild(0, 0);
        WallClock.Set(WallClock.UtcNow.AddDays(3));
        Login();
        List<NetGuildLog> diary = Ask(new GuildGetLogReq()).GuildLog, gifts = diary.FindAll(line => line.LogType == (sbyte)GuildLogType.GuildLogMoney);
        Assert.NotEmpty(gifts);
        Assert.All(gifts, gift => Assert.Contains(diary, line => line.LogType == (sbyte)GuildLogType.GuildLogAdd && line.PlayerID == gift.PlayerID && line.LogTime <= gift.LogTime));
    }

    /// <summary>They had all come to the first one, and stayed there. It is a Monday: nobody leaves during the siege.</summary>
    [Fact]
    public void Neighbours_come_to_a_players_next_guild_too()
    {
        WallClock.Set(new(2027, 1, 4, 12, 0, 0));
        FoundGuild(0, 0);
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Login();
        Assert.NotEqual("", Ask(new GuildLeaveGuildReq()).NewLeaderID);
        WallClock.Set(WallClock.UtcNow.AddHours(VarnoConst.GUILD_INVITE_TIME));
        Ask(new GuildCreateGuildReq { GuildName = "Looser Bricks" });
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Assert.True(Ask(new GuildGetGuildInfoReq()).MemberInfo.Count > 1);
    }

    [Fact]
    public void Whoever_gives_sees_what_a_neighbour_who_leads_does_with_it()
    {
        ComeToSpareLids();
        Guild.ReqJoinGuild(SpareLids, 0, "");
        Until(() => Guild.GuildSetting is { GuildRank: 1 });
        bool hasRisen = false;
        Guild.OnGuildRisenEvent.Add(() => hasRisen = true);
        Guild.ReqZuquakDonate(133_060);
        Until(() => hasRisen);
        Assert.Equal((2, 2), (Guild.GuildInfoCache!.Rank, Guild.GuildSetting!.GuildRank));
        Until(() => PowerTowerSystem.Instance.Burning.Count > 0);
        // The game has been left open meanwhile: it knows the new fires, too.
        WallClock.Set(WallClock.UtcNow.AddDays(3));
        Assert.Empty(PowerTowerSystem.Instance.Burning);
        Login();
        Until(() => PowerTowerSystem.Instance.Burning.Count > 0);
    }

    [Fact]
    public void A_gift_fills_the_guilds_funds_alone_and_never_beyond_what_they_hold()
    {
        FoundGuild(0, 0);
        // How much a guild may hold is only known once the game has begun.
        Servers.Enrich(GameServerService.Instance.ServiceToken, VarnoConst.GUILD_MONEY_MAX - 100_000, 0);
        Give(RewardType.Item, VarnoConst.ITEMID_MONEY, 500_000);
        int held = PlayerHelper.Instance.GetCoppers();
        Guild.ReqDonate(70_000);
        Until(() => Guild.GuildInfoCache!.Money == VarnoConst.GUILD_MONEY_MAX - 30_000);
        Assert.True(Guild.GuildInfoCache is { ZuquakMoney: 0, Score: > 0 });
        Guild.ReqDonate(300_000);
        Until(() => Guild.GuildInfoCache!.Money == VarnoConst.GUILD_MONEY_MAX);
        Assert.Equal(held - 100_000, PlayerHelper.Instance.GetCoppers());
    }

    [Fact]
    public void Whoever_comes_back_on_the_same_day_has_given_what_he_gave_before()
    {
        ComeToSpareLids();
        Ask(new GuildJoinGuildReq { GuildID = SpareLids });
        Ask(new GuildZuquakDonateReq { MoneyCount = 50_000 });
        Ask(new GuildLeaveGuildReq());
        WallClock.Set(WallClock.UtcNow.AddHours(VarnoConst.GUILD_INVITE_TIME));
        Ask(new GuildJoinGuildReq { GuildID = SpareLids });
        Assert.Equal(60_000, Given(10_000));
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Login();
        Assert.Equal(Save.CurrentPlayerID, Ask(new GuildRetrieveZuquakBoxGachaRecordReq()).MVPPlayerID);
        Assert.Equal(10, Given(10));

        static int Given(int more)
        {
            Ask(new GuildZuquakDonateReq { MoneyCount = more });
            return Ask(new GuildGetGuildInfoReq()).MemberInfo.Find(member => member.MemberId == Save.CurrentPlayerID)!.ZuquakMoney;
        }
    }

    [Fact]
    public void The_donation_box_is_opened_each_day_also_after_a_clock_that_was_ahead()
    {
        FoundGuild(0, 0);
        Give(RewardType.Item, VarnoConst.ITEMID_MONEY, 500_000);
        DateTime right = WallClock.UtcNow;
        foreach (int day in new[] { 5, 0 })
        {
            WallClock.Set(right.AddDays(day));
            Login();
        }
        List<NetGuildLog> diary = Ask(new GuildGetLogReq()).GuildLog;
        Assert.All(diary, line => Assert.InRange(line.LogTime, 0, TemUtility.DateToUnixTime(WallClock.UtcNow)));
        Ask(new GuildZuquakDonateReq { MoneyCount = 300_000 });
        WallClock.Set(right.AddDays(1));
        Login();
        Assert.InRange(Ask(new GuildRetrieveZuquakBoxGachaRecordReq()).ZuquakMoneyRecord, 300_000, int.MaxValue);
        diary = Ask(new GuildGetLogReq()).GuildLog;
        Assert.Equal(diary.Count, diary.DistinctBy(line => (line.LogType, line.PlayerID, line.LogTime)).Count());
    }

    [Fact]
    public void The_donation_box_is_opened_when_the_day_ends()
    {
        FoundGuild(0, 0);
        Give(RewardType.Item, VarnoConst.ITEMID_MONEY, 500_000);
        Guild.ReqZuquakDonate(300_000);
        Until(() => Guild.GuildInfoCache!.ZuquakMoney == 300_000);
        Do(done => Guild.ReqCheckGuildState(done));
        Assert.False(Guild.HasZuquakReward);

        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Do(done => Guild.ReqCheckGuildState(done));
        Assert.True(Guild.HasZuquakReward);
        // Whoever comes a day later sees the box that holds his find, not the poorer one after it.
        Ask(new GuildZuquakDonateReq { MoneyCount = 10 });
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Login();
        Assert.True(Ask(new GuildRetrieveZuquakBoxGachaRecordReq()).ZuquakMoneyRecord >= 300_000);
        List<NetRewardInfo>? found = null;
        Guild.OnGetZuquakRewardEvent.Add((_, rewards) => found = rewards);
        Guild.ReqReceiveZuquakReward();
        Until(() => found is not null);
        Assert.Single(found!);
        AssertRefused(new GuildReceiveZuquakRewardReq());
        Assert.True(Ask(new GuildRetrieveZuquakBoxGachaRecordReq()).ZuquakMoneyRecord < 300_000);
        Do(done => Guild.ReqCheckGuildState(done));
        Assert.False(Guild.HasZuquakReward);
    }
}
