using Varno.Game.Missions;
using Varno.Game.Stages;

namespace Varno.Game.Tests;

/// <summary>What a player's days bring, between client and server and by the game's own tables.</summary>
public sealed class MissionDayTests : ServedGame
{
    private const int Cleared = 1001, Beaten = 1002, LoginDays = 9001, Coppers = 1;

    private static MissionHelper Missions => MissionHelper.Instance;
    private static int Held(int item) => PlayerHelper.Instance.GetItemValue(item);

    private static void NextDay()
    {
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Login();
    }

    private static StageEndRes Play(int stage, StageResult result = StageResult.Win, StageClearStar stars = StageClearStar.FullStar, short beaten = 0)
    {
        Ask<string>(done => Net.StageStartReq(stage, "", 0, done));
        var end = new StageEndReq { StageID = stage, Result = (sbyte)result, Star = (sbyte)stars, KillCount = beaten };
        return Ask<StageEndRes>(done => Net.StageEndReq(end, done));
    }

    private static List<int> Ready(MissionType type) => Missions.GetMissionCouldBeRetrievedListIncludePredict(type, 0, out _);
    private static List<NetRewardInfo> Claim(params List<int> ids) => Ask<List<NetRewardInfo>>(done => VarnoGameManager.Instance.ReceiveMissionRewardReq(ids, done));

    /// <summary>Each of these tasks has a counter that only what it means moves.</summary>
    [Fact]
    public void Tasks_without_an_end_count_days_stages_keys_and_crystals()
    {
        const int Osk = 161, WithKey = 204, Key = 300003, Blades = 3021, Again = 3023, FoundKeys = 3028, Days = 3031, Crystals = 3033, Kiln = 3034, Keys = 3035;
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[19].n_TOTAL_RANKEXP);
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 500);
        foreach (int stage in new[] { 121, 131, 141, 151, Osk }) Play(stage);
        Play(Osk, StageResult.Lose);
        Give(RewardType.Item, Key, 1);
        Ask(new GachaReq { GachaEventID = WithKey });
        Ask(new ChargeEnergyReq { ChargeType = (sbyte)ChargeType.Gold });
        NextDay();
        Assert.Equal((2, 5, 1, 1, 1, 1, Data.BUYSTEP_TABLE_DICT[(int)BuyStepType.BuyGold].n_STEP1_COST), (Missions.GetMissionCounter(Days), Missions.GetMissionCounter(Blades), Missions.GetMissionCounter(Again), Missions.GetMissionCounter(FoundKeys),
            Missions.GetMissionCounter(Keys), Missions.GetMissionCounter(Kiln), Missions.GetMissionCounter(Crystals)));
    }

    [Fact]
    public void A_days_missions_count_pay_once_and_begin_anew()
    {
        Start();
        Login();
        Assert.Empty(Ready(MissionType.Daily));

        Play(121, beaten: 30);
        Play(121, StageResult.Lose, beaten: 25);
        Until(() => Missions.GetMissionCounter(Beaten) == 55);
        Assert.Equal(1, Missions.GetMissionCounter(Cleared));
        Assert.Equal([10001, 10002], Ready(MissionType.Daily));
        Assert.True(Missions.DisplayHint && Missions.HasMissionToRetrieve(MissionType.Daily, 0) && Missions.DisplayDailySuggest);
        Assert.False(Missions.HasMissionToRetrieve(MissionCondition.ActivityReached));

        // Both give 20 points, which are enough for the first two milestones.
        int coppers = Held(Coppers);
        Assert.Contains(Claim(10001, 10002), r => r is { RewardID: Coppers, Amount: 500 });
        Assert.Equal((coppers + 500, 40), (Held(Coppers), Missions.GetActivityValue(MissionType.Daily)));
        Assert.Empty(Ready(MissionType.Daily));
        Assert.True(Missions.HasMissionToRetrieve(MissionCondition.ActivityReached));
        Claim(10101, 10102, 10103);
        Assert.Equal([1, 1, 0], new[] { 10101, 10102, 10103 }.Select(id => Missions.GetMissionNetInfo(id)?.Received ?? 0));
        Assert.False(Missions.HasMissionToRetrieve(MissionCondition.ActivityReached));

        coppers = Held(Coppers);
        AssertRefused(new ReceiveMissionRewardReq { MissionIDList = [10001] });
        Assert.Equal(coppers, Held(Coppers));

        NextDay();
        Assert.Equal((0, 0, 0), (Missions.GetMissionCounter(Cleared), Missions.GetMissionCounter(Beaten), Missions.GetActivityValue(MissionType.Daily)));
        Play(121);
        Until(() => Missions.GetMissionCounter(Cleared) == 1);
        Assert.Equal([10001], Ready(MissionType.Daily));
    }

    [Fact]
    public void What_was_done_and_not_fetched_comes_by_mail_once()
    {
        const int Gold = 6, Cloths = 100001, Day = 1, Month = 6;
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[VarnoConst.OPENRANK_DAILY_MISSION].n_TOTAL_RANKEXP);
        Play(121, beaten: 50);
        NextDay();
        Assert.Equal([(Coppers, 500), (VarnoConst.ITEMID_PLAYER_EXP, 40), (Cloths, 1)], Letters(Day));
        for (int day = 0; day < 2; day++)
        {
            for (int i = 0; i < 3; i++) Play(121, beaten: 20);
            Until(() => Ready(MissionType.Daily).Count == 3);
            Claim(10001, 10002, 10003);
            NextDay();
        }
        Assert.Contains((Coppers, 1000), Letters(Day));                     // milestones
        Assert.Empty(Letters(Month));
        WallClock.Set(WallClock.UtcNow.AddDays(31));
        Login();
        Assert.Equal([(Coppers, 3000), (Gold, 50)], Letters(Month));
        WallClock.Set(WallClock.UtcNow.AddDays(31));
        Login();
        Assert.Empty(Letters(Month).Concat(Letters(Day)));

        // What is in the letters that have come since the last look.
        List<(int, int)> Letters(int text)
        {
            List<NetMailInfo> mails = Ask(new RetrieveMailListReq()).MailList.FindAll(mail => mail.TitleID == text);
            if (mails.Count > 0) Ask(new RetrieveMailItemReq { MailIDList = [.. mails.Select(mail => mail.MailID)] });
            return [.. mails.SelectMany(MailHelper.Attachments).Select(thing => (thing.RewardID, thing.Amount))];
        }
    }

    [Fact]
    public void Points_of_a_day_count_for_the_month_and_its_second_plate_must_be_bought()
    {
        const int Plate = 40103, First = 60001, Second = 60011;
        Start();
        Login();
        for (int day = 1; day <= 3; day++)
        {
            Play(121, beaten: 50);
            Play(121);
            Play(121);
            Until(() => Ready(MissionType.Daily).Count == 3);
            Claim(10001, 10002, 10003);
            Assert.Equal(60 * day, Missions.CurrentMonthlyActivityValue);
            NextDay();
        }
        AssertRefused(new ReceiveMissionRewardReq { MissionIDList = [Second] });
        Assert.NotEmpty(Claim(First));
        Give(RewardType.Item, 2, 1000);
        Ask<PurchaseItemRes>(done => Net.Send(new PurchaseItemReq { ShopItemID = Plate, Count = 1 }, done));
        Assert.True(Missions.CurrentMonthlyActivityPaid);
        Assert.NotEmpty(Claim(Second));
        // The shop tells no more days than the month has left.
        Assert.Equal(VarnoGameManager.Instance.GetNextMonth() - 1, Net.dicService[Data.SHOP_TABLE_DICT[Plate].n_PRODUCT_ID].netServiceInfo!.ExpireTime);
        WallClock.Set(WallClock.UtcNow.AddDays(31));
        Login();
        Assert.Equal((0, false), (Missions.CurrentMonthlyActivityValue, Missions.CurrentMonthlyActivityPaid));
    }

    [Fact]
    public void Every_day_of_the_week_has_its_present()
    {
        Start();
        Login();
        List<MISSION_TABLE> presents = Missions.GetMissionByTypeAndSubType(MissionType.LoginBouns, 0);
        Assert.Equal(7, presents.Count);
        for (int day = 1; day <= 8; day++)
        {
            Assert.Equal(day, Missions.GetMissionCounter(LoginDays));
            MISSION_TABLE next = presents[day % 7];
            int before = Held(next.n_ITEMID_1);
            NextDay();
            Assert.Equal(before + next.n_ITEMCOUNT_1, Held(next.n_ITEMID_1));
            Login();
            Assert.Equal(before + next.n_ITEMCOUNT_1, Held(next.n_ITEMID_1));
        }
        // They come by themselves and can't be asked for.
        AssertRefused(new ReceiveMissionRewardReq { MissionIDList = [presents[0].n_ID] });
    }

    [Fact]
    public void A_cleared_stage_opens_the_next_and_its_stars_add_up()
    {
        Start();
        Login();
        StageHelper stages = StageHelper.Instance;
        Assert.Equal(StageHelper.StageJoinCondition.PRE, Obstacle(131));
        // Both forms of a stage have one name.
        Assert.NotEqual(stages.Needs(Data.STAGE_TABLE_DICT[131]), stages.Needs(Data.STAGE_TABLE_DICT[132]));
        stages.DisplayConditionInfo(Data.STAGE_TABLE_DICT[131], StageHelper.StageJoinCondition.PRE, null);
        Until(() => UI.IsOpen(TipUI.Id));
        stages.DisplayConditionInfo(Data.STAGE_TABLE_DICT[131], StageHelper.StageJoinCondition.AP, null);
        Until(() => UI.IsOpen(CommonUI.Id));
        Play(121, StageResult.Lose);
        Assert.Equal(StageHelper.StageJoinCondition.PRE, Obstacle(131));
        Play(121, stars: StageClearStar.First);
        Assert.Equal(StageHelper.StageJoinCondition.NONE, Obstacle(131));
        Play(121, stars: StageClearStar.Third);
        Assert.Equal(2, stages.GetStarAmount(Net.dicStage[121].netStageInfo!.Star));

        // The first stage has three stars, so these make six.
        const int SixStars = 20011;
        Assert.Equal((5, 6), (Missions.GetMissionProgressCount(SixStars), Missions.GetMissionProgressTotalCount(SixStars)));
        Assert.False(Missions.CheckMissionCompleted(SixStars));
        Play(121, stars: StageClearStar.Second);
        Assert.True(Missions.CheckMissionCompleted(SixStars));
        Assert.Contains(Claim(SixStars), r => r.Amount == 30);

        StageHelper.StageJoinCondition Obstacle(int stage)
        {
            stages.IsStageConditionOK(Data.STAGE_TABLE_DICT[stage], out StageHelper.StageJoinCondition condition, 1);
            return condition;
        }
    }
}
