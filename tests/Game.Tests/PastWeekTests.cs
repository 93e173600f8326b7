namespace Varno.Game.Tests;

/// <summary>Two players in the weekly events: places are paid as they were in the end, whoever comes back first.</summary>
public sealed class PastWeekTests : ServedGame
{
    private const int Stairs = 130011, Yard = 170011, Room = 110011, WeeklyGoods = 10108, FreeOpening = 201;
    private int _number;

    private static int Prize(MissionType kind, int place) =>
        Data.MISSION_TABLE_DICT.Values.Single(m => m.n_TYPE == (int)kind && m.n_CONDITION_Y <= place && m.n_CONDITION_Z >= place && m.n_ITEMID_1 == VarnoConst.ITEMID_FREE_JEWEL).n_ITEMCOUNT_1;

    [Fact]
    public async Task Nobody_takes_their_fights_out_of_the_old_week()
    {
        WallClock.Set(new(2026, 12, 23, 12, 0, 0));
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
        using BareClient rival = await BareClient.LogIn("rival");
        await rival.Ask<CreatePlayerRes>(_number++, new CreatePlayerReq { Nickname = "Rival" });
        Servers.Give(rival.Token, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);

        // The rival is ahead everywhere.
        Ask(new RaidBossStartReq { StageID = Stairs });
        Ask(new RaidBossEndReq { StageID = Stairs, Result = 1, Score = 9_000_000 });
        Ask(new StageStartReq { StageID = Yard });
        Ask(new TotalWarEndReq { StageID = Yard, Result = 1, Score = 5_000_000, Duration = 100_000 });
        Ask(new StageStartReq { StageID = Room });
        Ask(new StageEndReq { StageID = Room, Result = 1, Star = 7, Duration = 2000 });
        await Rival(new RaidBossStartReq { StageID = Stairs });
        await Rival(new RaidBossEndReq { StageID = Stairs, Result = 1, Score = 10_000_000 });
        await Rival(new StageStartReq { StageID = Yard });
        await Rival(new TotalWarEndReq { StageID = Yard, Result = 1, Score = 6_000_000, Duration = 100_000 });
        await Rival(new StageStartReq { StageID = Room });
        await Rival(new StageEndReq { StageID = Room, Result = 1, Star = 7, Duration = 1000 });

        // He is there again on Monday, and plays on; the other one takes some weeks.
        foreach (DateTime day in new DateTime[] { new(2026, 12, 28, 12, 0, 0), new(2027, 1, 4, 12, 0, 0) })
        {
            WallClock.Set(day);
            await Rival(new RaidBossStartReq { StageID = Stairs });
            await Rival(new RaidBossEndReq { StageID = Stairs, Result = 1, Score = 1 });
        }
        Login();
        int[] letters = [.. Ask(new RetrieveMailListReq()).MailList.Where(m => m.TitleID == 2).Select(m => m.AttachmentAmount1)];
        foreach (MissionType kind in new[] { MissionType.RaidBossRanking, MissionType.TotalWarRanking, MissionType.BossRushReward }) Assert.Contains(Prize(kind, 2), letters);

        async Task Rival(VarnoGameRequest request) => Assert.Equal(Code.SYSTEM_NONE, (await rival.Ask<AnyAnswer>(_number++, request)).Refusal);
    }

    [Fact]
    public void A_monday_that_is_lived_twice_is_one_day_of_the_same_week()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "the time zone is the machine's");
        string? before = Environment.GetEnvironmentVariable("TZ");
        try
        {
            TableHelperTests.SetZone("Asia/Tokyo");
            WallClock.Set(new(2026, 12, 28, 3, 0, 0));
            Start();
            Login();
            Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
            int course = Ask(new RetrieveTAStageInfoReq()).StageID;
            Ask(new RaidBossStartReq { StageID = Stairs });
            Ask(new RaidBossEndReq { StageID = Stairs, Result = 1, Score = 9_000_000 });
            Ask(new StageStartReq { StageID = course });
            Ask(new StageEndReq { StageID = course, Result = 1, Star = 7, Duration = 42000 });
            Give(RewardType.Item, VarnoConst.ITEMID_MONEY, 100_000);
            var ofTheWeek = new PurchaseItemReq { ShopItemID = WeeklyGoods, Count = (short)Data.SHOP_TABLE_DICT[WeeklyGoods].n_LIMIT };
            var ofTheDay = new GachaReq { GachaEventID = FreeOpening };
            Ask(ofTheWeek);
            Ask(ofTheDay);

            // Over the ocean it is noon of the same Monday.
            TableHelperTests.SetZone("America/Los_Angeles");
            WallClock.Set(new(2026, 12, 28, 20, 0, 0));
            RestartServers();
            Login();
            Assert.Equal((-8, 9_000_000, 42000), (Tables.ServerTimeZone, Ask(new RetrieveRaidBossInfoReq()).RBPlayerInfo!.Score, Ask(new RetrieveTAStageInfoReq()).GroupRecordList[0].NormalDuration));
            Assert.DoesNotContain(Ask(new RetrieveMailListReq()).MailList, letter => letter.TitleID == 2);
            AssertRefused(ofTheWeek);
            AssertRefused(ofTheDay);
        }
        finally { TableHelperTests.SetZone(before); }
    }

    private sealed class AnyAnswer : VarnoGameResponse;
}
