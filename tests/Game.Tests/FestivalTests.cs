using System.Globalization;
using Varno.Game.Events;
using Varno.Game.Missions;
using Varno.Game.Stages;

namespace Varno.Game.Tests;

/// <summary>The festivals between client and server: when they are on, what is found there, and what that brings.</summary>
public sealed class FestivalTests : ServedGame
{
    private const int Garden = 15201, Gate = 152011, Wheel = 152012, Bulb = 310002, Concert = 15101, ConcertTasks = 15151, GardenTasks = 15251, Booth = 151011, Token = 310001, Doorbell = 14;

    private static int Held(int item) => Player.GetItemValue(item);
    private static int Found(int festival) => MissionHelper.Instance.GetMissionCounter(festival);

    private static StageEndRes Play(int stage, int ratio = 1)
    {
        Ask<string>(done => Net.StageStartReq(stage, "", 0, done, ratio));
        return Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = stage, Result = (sbyte)StageResult.Win, Star = 7 }, done));
    }

    private void StartOn(DateTime time)
    {
        WallClock.Set(time);
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[19].n_TOTAL_RANKEXP);
    }

    /// <summary>Also for somebody who comes only at weekends, and not for whoever can't go there yet.</summary>
    [Fact]
    public void The_garden_has_a_present_on_each_of_its_days_beside_the_ordinary_one()
    {
        const int Presents = 15231, Ordinary = 9001, Key = 300003;
        WallClock.Set(new(2026, 12, 19, 12, 0, 0));
        Start();
        Login();
        Assert.Equal((0, 1, 0), (Found(Presents), Found(Ordinary), Held(Bulb)));
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[19].n_TOTAL_RANKEXP);
        foreach ((int day, int given, int bulbs, int keys) in new[] { (20, 1, 10, 0), (26, 1, 20, 0), (27, 2, 20, 1) })
        {
            WallClock.Set(new(2026, 12, day, 12, 0, 0));
            Login();
            Assert.Equal((given, bulbs, keys), (Found(Presents), Held(Bulb), Held(Key)));
        }
        Assert.Equal(4, Found(Ordinary));
    }

    /// <summary>The last week of a month brings Gold Leaf, and each weekend halves what Rematch takes. A service and an ore add to what everybody gets.</summary>
    [Fact]
    public void What_drops_everywhere_and_what_makes_stages_cheaper_or_pay_more_counts_on_both_sides()
    {
        const int Leaf = 200004, Drop = 16404, Rask = 10111, Street = 121, Purse = 40106;
        StartOn(new(2026, 12, 26, 12, 0, 0));
        EVENT_TABLE drop = ExtendDataHelper.Instance.EVENT_TABLE_DICT[Drop];
        Assert.Equal((Leaf, true), (drop.n_DROP_ITEM, Tables.IsOpeningDate(drop.s_BEGIN_TIME, drop.s_END_TIME, VarnoGameManager.Instance.ServerUnixTimeNowUTC)));
        foreach (int stage in new[] { Street, 131 }) Play(stage);
        STAGE_TABLE rematch = Data.STAGE_TABLE_DICT[Rask];
        int before = Me.ActionPoint;
        Play(Rask);
        Assert.Equal((StageEntry.FullCost(rematch) + 1) / 2, StageHelper.Instance.Cost(rematch));
        Assert.Equal(before - StageHelper.Instance.Cost(rematch), Me.ActionPoint);

        // Sweeps count as clears, and the week's limit holds.
        Give(RewardType.Item, VarnoConst.ITEMID_AP, 1500);
        for (int i = 0; i < 2; i++) Ask(new StageSweepReq { StageID = Street, SweepCount = 100 });
        Assert.Equal((drop.n_LIMIT, drop.n_LIMIT), (Found(Drop), Held(Leaf)));

        int usual = Play(Street).DisplayMoney;
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 1000);
        Ask(new PurchaseItemReq { ShopItemID = Purse, Count = 1 });
        Assert.Equal(usual + Data.STAGE_TABLE_DICT[Street].n_GET_MONEY / 5, Play(Street).DisplayMoney);
        WallClock.Set(new(2027, 1, 2, 12, 0, 0));
        Login();
        Assert.Equal(0, Found(Drop));
    }

    /// <summary>Each year has a row of its own, and all have the same stages.</summary>
    [Theory]
    [InlineData(15501, "2027-07-10")]
    [InlineData(15901, "2027-11-24")]
    public void A_yearly_feast_counts_anew_each_time_and_sends_what_nobody_has_fetched(int first, string begins)
    {
        const int Tasks = 50, Coppers = 1, ForCoins = 3000, ForClears = 3000;
        (int second, int stage, DateTime begin) = (first + 1, 10 * first + 1, DateTime.Parse(begins, CultureInfo.InvariantCulture));
        StartOn(begin.AddDays(2.5));
        for (int i = 0; i < 5; i++) Play(stage);
        Assert.InRange(Found(first), 15 + 4 * 5, 15 + 4 * 7);
        Assert.Equal((5, 0), (Found(first + Tasks), Found(second + Tasks)));
        WallClock.Set(begin.AddDays(22.5));
        Login();
        AssertRefused(new StageStartReq { StageID = stage });
        Assert.DoesNotContain(Ask(new RetrieveMailListReq()).MailList, IsPresent);
        for (int day = 29; day <= 30; day++)
        {
            WallClock.Set(begin.AddDays(day + 0.5));
            Login();
            Assert.Single(Ask(new RetrieveMailListReq()).MailList, IsPresent);
        }
        WallClock.Set(begin.AddYears(1).AddDays(2.5));
        Login();
        Play(stage);
        Assert.Equal((0, true), (Found(first), Found(second) > 0));

        static bool IsPresent(NetMailInfo mail) => mail is { AttachmentID1: Coppers, AttachmentAmount1: ForCoins + ForClears };
    }

    [Fact]
    public void The_garden_opens_each_weekend_and_pays_its_ranking_on_monday()
    {
        StartOn(new(2026, 12, 22, 12, 0, 0));
        AssertRefused(new StageStartReq { StageID = Gate });
        // The client knows the next weekend, and the one after it once that is over.
        Assert.Equal("2026-12-25 17:00:00", ExtendDataHelper.Instance.EVENT_TABLE_DICT[Garden].s_BEGIN_TIME);
        WallClock.Set(new(2026, 12, 26, 12, 0, 0));
        Login();
        AssertRefused(new StageStartReq { StageID = Wheel });             // one step after the other
        int present = Held(Bulb);
        Play(Gate);
        Play(Gate, ratio: 3);
        Assert.Equal(Held(Bulb) - present, Found(Garden));                // what was given counts for no ranking
        Assert.InRange(Found(Garden), 15 + 3 * 5, 15 + 3 * 7);
        Assert.Equal((2, 0), (Found(GardenTasks), Found(ConcertTasks)));  // each festival has tasks of its own

        // The neighbours have found as much as half the weekend lets them.
        List<EventRankingInfo> top = Ask(new RetrieveEventRankingReq { EventID = Garden, StartRanking = 1, StopRanking = 50 }).EventRankingList;
        EventRankingInfo own = Ask(new RetrievePersonnelEventRankingReq { EventID = Garden }).EventRanking!;
        Assert.Equal([.. Enumerable.Range(1, 37)], top.Select(p => p.Ranking));
        Assert.Equal(top.Select(p => p.Score), top.Select(p => p.Score).OrderDescending());
        Assert.Equal((own.PlayerID, own.Score), (top[own.Ranking - 1].PlayerID, Found(Garden)));
        Assert.InRange(own.Ranking, 2, 36);

        WallClock.Set(new(2026, 12, 28, 12, 0, 0));
        Login();
        AssertRefused(new StageStartReq { StageID = Gate });
        Assert.Equal((0, 0, "2027-01-01 17:00:00"), (Found(Garden), Found(GardenTasks), ExtendDataHelper.Instance.EVENT_TABLE_DICT[Garden].s_BEGIN_TIME));
        NetMailInfo letter = Assert.Single(Ask(new RetrieveMailListReq()).MailList, m => m is { TitleID: 2, Place: > 0 });
        Assert.Equal(VarnoConst.ITEMID_FREE_JEWEL, letter.AttachmentID1);
    }

    [Fact]
    public void Guests_of_honour_find_more_and_presents_are_given_once_a_month()
    {
        StartOn(new(2026, 12, 22, 12, 0, 0));
        Play(Booth);
        int before = Held(Token);
        Give(RewardType.Character, Doorbell);
        Ask(new CharacterStandbyReq { CharacterId = Doorbell });
        Play(Booth);
        Assert.InRange(Held(Token) - before, 6, 9);                       // half as much again as 4 to 6
        List<int> steps = [.. Data.MISSION_TABLE_DICT.Values.Where(m => m.n_TYPE == (int)MissionType.EventScoreReward && m.n_SUB_TYPE == Concert).Select(m => m.n_ID)];
        Ask<List<NetRewardInfo>>(done => VarnoGameManager.Instance.ReceiveMissionRewardReq(steps, done));
        Assert.Equal(steps[..1], steps.Where(MissionHelper.Instance.CheckMissionRewardRetrieved));
        AssertRefused(new ReceiveMissionRewardReq { MissionIDList = steps });

        WallClock.Set(new(2027, 1, 2, 12, 0, 0));
        Login();
        Assert.Equal(0, Found(Concert));
        Assert.DoesNotContain(steps, MissionHelper.Instance.CheckMissionRewardRetrieved);
        Assert.True(Held(Token) > 0);
    }

    [Fact]
    public void A_box_gives_each_prize_as_often_as_it_holds_it()
    {
        StartOn(new(2026, 12, 22, 12, 0, 0));
        Give(RewardType.Item, Token, 100);
        BOXGACHACONTENT_TABLE[] prizes = [.. Data.BOXGACHACONTENT_TABLE_DICT.Values.Where(p => p.n_GROUP == 1)];
        int all = prizes.Sum(p => p.n_TOTAL);
        AssertRefused(new BoxGachaReq { EventID = Concert, CurrentBoxGachaID = 102, Count = 1 });
        AssertRefused(new BoxGachaReq { EventID = Concert, CurrentBoxGachaID = 101, Count = all + 1 });
        AssertRefused(new ResetBoxGachaStatusReq { EventID = Concert });
        Ask(new BoxGachaReq { EventID = Concert, CurrentBoxGachaID = 101, Count = all });
        Assert.Equal(100 - all, Held(Token));
        Assert.Equal(prizes.ToDictionary(p => p.n_ID, p => p.n_TOTAL), Ask(new RetrieveBoxGachaRecordReq { EventID = Concert, CurrentBoxGachaID = 101 }).BoxGachaRecordList.ToDictionary(r => r.GachaID, r => r.Count));
        Assert.Equal(102, Ask(new ResetBoxGachaStatusReq { EventID = Concert }).BoxGachaStatus!.CurrentBoxGachaID);
        Assert.NotEmpty(Ask(new RetrieveBoxGachaRecordReq { EventID = Concert, CurrentBoxGachaID = 101 }).BoxGachaRecordList);
        Ask(new BoxGachaReq { EventID = Concert, CurrentBoxGachaID = 102, Count = 1 });
    }

    [Fact]
    public void The_second_box_holds_a_chip_and_its_parts_for_whoever_has_it()
    {
        StartOn(new(2026, 12, 22, 12, 0, 0));
        DISC_TABLE chip = Data.DISC_TABLE_DICT[Data.BOXGACHACONTENT_TABLE_DICT.Values.Single(p => p.n_GROUP == 2 && p.n_REWARD_TYPE == (int)RewardType.Chip).n_REWARD_ID];
        Give(RewardType.Chip, chip.n_ID);
        Assert.Equal((true, 0), (Net.dicChip.ContainsKey(chip.n_ID), Held(chip.n_UNLOCK_ID)));
        Give(RewardType.Chip, chip.n_ID);
        Assert.Equal(chip.n_UNLOCK_COUNT, Held(chip.n_UNLOCK_ID));
    }

    [Fact]
    public async Task Whoever_finds_all_glazes_stands_in_one_ranking()
    {
        const int Glazes = 15401;
        StartOn(new(2026, 12, 22, 12, 0, 0));
        using BareClient rival = await BareClient.LogIn("rival");
        int number = 1;
        await rival.Ask<CreatePlayerRes>(number++, new CreatePlayerReq { Nickname = "Rival" });
        foreach (int glaze in new[] { 600001, 600002, 600003, 600004 }) Servers.Give(rival.Token, RewardType.Item, glaze, 30);
        foreach ((int mixture, List<int> counts) in new (int, List<int>)[] { (1, [3, 3, 3, 3]), (2, [5, 0, 0, 0]), (3, [0, 4, 2, 0]), (4, [1, 0, 0, 3]), (5, [2, 2, 0, 1]) })
            Assert.NotNull((await rival.Ask<ComposeLaboEventRes>(number++, new ComposeLaboEventReq { LaboEventItemType = mixture, LaboEventItemCountList = counts })).Answer);
        Assert.Equal(rival.PlayerId, Ask(new GetLaboEventRankingReq { LaboEventID = Glazes, RankingStart = 1, RankingStop = 10 }).EventRankingList[0].PlayerID);
    }

    [Fact]
    public void The_best_glazes_are_found_once_a_month_and_timed()
    {
        StartOn(new(2026, 12, 22, 12, 0, 0));
        foreach (int glaze in new[] { 600001, 600002, 600003, 600004 }) Give(RewardType.Item, glaze, 30);
        AssertRefused(new ComposeLaboEventReq { LaboEventItemType = 1, LaboEventItemCountList = [5, 0, 0, 0] });        // that isn't what fits
        AssertRefused(new ComposeLaboEventReq { LaboEventItemType = 2, LaboEventItemCountList = [5, 0, 0] });
        AssertRefused(new ComposeLaboEventReq { LaboEventItemType = 12, LaboEventItemCountList = [31, 0, 0, 0] });      // more than there is
        Assert.Equal(30, Held(600001));
        Assert.Equal(Data.LABOEVENT_TABLE_DICT[2].n_ITEM, Mix(2, 5, 0, 0, 0));
        Assert.Equal(Data.LABOEVENT_TABLE_DICT[2].n_REPLACEITEM, Mix(2, 5, 0, 0, 0));
        Assert.Equal(20, Held(600001));
        Assert.Null(Ask(new GetPersonnelLaboEventRankingReq()).EventRanking);
        WallClock.Set(WallClock.UtcNow.AddHours(1));
        Mix(1, 3, 3, 3, 3);
        Mix(3, 0, 4, 2, 0);
        Mix(4, 1, 0, 0, 3);
        Mix(5, 2, 2, 0, 1);
        Assert.InRange(Ask(new GetPersonnelLaboEventRankingReq()).EventRanking!.Score, 3600, 3700);

        WallClock.Set(new(2027, 1, 2, 12, 0, 0));
        Login();
        Assert.Null(Ask(new GetPersonnelLaboEventRankingReq()).EventRanking);
        Assert.Equal(200, Assert.Single(Ask(new RetrieveMailListReq()).MailList, m => m.TitleID == 2).AttachmentAmount1);
        Assert.Equal(Data.LABOEVENT_TABLE_DICT[2].n_ITEM, Mix(2, 5, 0, 0, 0));

        static int Mix(int mixture, params List<int> counts) => Ask(new ComposeLaboEventReq { LaboEventItemType = mixture, LaboEventItemCountList = counts }).RewardEntities!.RewardList[0].RewardID;
    }
}
