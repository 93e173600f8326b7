using Varno.Game.Events;

namespace Varno.Game.Tests;

/// <summary>The boss rush between client and server: the best time counts, and everybody who has won adds to it.</summary>
public sealed class RushTests : ServedGame
{
    private const int Banner = 5, Room = 11001, Stage = 110011, Doorbell = 14, FirstPrize = 1100101;

    private static NetBREventInfo? Record => Net.dicBossRushInfo.GetValueOrDefault(Room)?.netBRInfo;

    private static void Win(int seconds)
    {
        Ask<string>(done => Net.StageStartReq(Stage, "", 0, done));
        Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = Stage, Result = (sbyte)StageResult.Win, Star = 7, Duration = seconds * 1000 }, done));
    }

    [Fact]
    public void The_best_time_counts_and_whoever_has_won_adds_to_it()
    {
        WallClock.Set(new(2026, 12, 22, 12, 0, 0));
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[19].n_TOTAL_RANKEXP);
        AssertRefused(new StageStartReq { StageID = Stage });            // it opens on Wednesday, and so does its banner
        Assert.DoesNotContain(ExtendDataHelper.Instance.GetBannerListByOpening(), banner => banner.n_ID == Banner);
        WallClock.Set(new(2026, 12, 23, 12, 0, 0));
        Login();
        Assert.Contains(ExtendDataHelper.Instance.GetBannerListByOpening(), banner => banner.n_ID == Banner);
        int energy = Player.GetStamina();
        Win(100);
        Assert.Equal((100_000, 3, 2000 * 103 / 100, energy), (Record!.ClearTime, Record.TotalBonus, Record.Score, Player.GetStamina()));
        Give(RewardType.Character, Doorbell);
        Ask(new CharacterStandbyReq { CharacterId = Doorbell });
        Win(150);
        Assert.Equal((100_000, 4, 2000 * 104 / 100), (Record!.ClearTime, Record.TotalBonus, Record.Score));
        Assert.Equal(200_000, Ask(new RetrievePersonnelEventRankingReq { EventID = Room }).EventRanking!.Score);
        Ask<List<NetRewardInfo>>(done => VarnoGameManager.Instance.ReceiveMissionRewardReq([FirstPrize], done));
        AssertRefused(new ReceiveMissionRewardReq { MissionIDList = [FirstPrize] });

        // Whoever comes back finds the record, until the next week.
        Login();
        Assert.Equal(100_000, Record!.ClearTime);
        WallClock.Set(new(2026, 12, 28, 12, 0, 0));
        Login();
        Assert.Null(Record);
        // The place, and the prizes that nobody fetched.
        NetMailInfo[] letters = [.. Ask(new RetrieveMailListReq()).MailList.Where(m => m.About == "EVENT_RUSH")];
        Assert.Single(letters, letter => letter.Place > 0);
        int next = Data.MISSION_TABLE_DICT[FirstPrize + 1].n_ITEMCOUNT_1;
        Assert.Contains(letters, letter => letter is { Place: 0, AttachmentID1: var item, AttachmentAmount1: var amount } && item == VarnoConst.ITEMID_FREE_JEWEL && amount >= next);
    }

    [Fact]
    public void Each_week_another_stage_is_open()
    {
        Start();
        int[] rooms = [.. Data.STAGE_TABLE_DICT.Values.Where(s => s.n_TYPE == (int)StageType.BossRush).OrderBy(s => s.n_SUB).Select(s => s.n_ID)];
        Assert.Equal(Stage, rooms[0]);
        for (int week = 0; week <= rooms.Length; week++)
        {
            WallClock.Set(new DateTime(2026, 12, 23, 12, 0, 0).AddDays(7 * week));
            Login();
            Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, week == 0 ? Data.EXP_TABLE_DICT[19].n_TOTAL_RANKEXP : 1);
            int open = rooms[week % rooms.Length];
            foreach (int other in rooms.Where(room => room != open)) AssertRefused(new StageStartReq { StageID = other });
            Ask(new StageStartReq { StageID = open });
            Ask(new StageEndReq { StageID = open, Result = 1, Star = 7, Duration = 100_000 });
            Assert.Equal(200_000, Ask(new RetrievePersonnelEventRankingReq { EventID = Room }).EventRanking!.Score);
        }
    }

    [Fact]
    public void Neighbours_leave_the_first_place_to_whoever_wins_in_a_minute()
    {
        Start();
        Login();
        for (int week = 0; week < 50; week++)
        {
            WallClock.Set(new DateTime(2027, 1, 3, 20, 59, 0).AddDays(7 * week));
            Login();
            Assert.InRange(Ask(new RetrieveEventRankingReq { EventID = Room, StartRanking = 1, StopRanking = 1 }).EventRankingList[0].Score, 120_000, 240_000);
        }
    }
}
