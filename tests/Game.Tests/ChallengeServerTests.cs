using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Game.Tests;

/// <summary>The Hot Stairs and the Candle Run, between client and server.</summary>
public sealed class ChallengeServerTests : ServedGame
{
    private const int TurtleFloor = 60031, First = 60011, Turtle = 91081;
    private const StageResult Win = StageResult.Win, Lose = StageResult.Lose;

    private static bool IsLetIn(int stage) => Ask<bool>(done => Net.StageStartReq(stage, "", 0, null, completed: done));
    private static StageEndRes End(int stage, StageResult result, int duration = 1000, params List<NetTowerBossInfo> bosses) =>
        Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = stage, Result = (sbyte)result, Star = 1, Duration = duration, TowerBossInfoList = bosses }, done));

    private void Begin(int floor = TurtleFloor, int level = 29)
    {
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level].n_TOTAL_RANKEXP);
        Servers.LeadTo(GameServerService.Instance.ServiceToken, floor);
        Login();
    }

    [Fact]
    public void Bosses_keep_their_wounds_and_heroes_need_a_night()
    {
        Begin();
        STAGE_TABLE floor = Data.STAGE_TABLE_DICT[TurtleFloor];
        MOB_TABLE turtle = Data.MOB_TABLE_DICT[Turtle];
        VarnoBattleServerManager battle = VarnoBattleServerManager.Instance;
        int full = battle.PowerCorrection(1000);
        // A lost try, one that tells of a boss in better health, and one that leaves him nothing.
        foreach ((int told, int left) in new[] { (5000, 5000), (turtle.n_HP, 5000), (0, 1) })
        {
            Assert.True(IsLetIn(TurtleFloor));
            End(TurtleFloor, Lose, 1000, new NetTowerBossInfo { TowerStageID = TurtleFloor, TowerBossID = Turtle, DeductedHP = told });
            Assert.Equal(left, VarnoBattleServerManager.GetTowerBossHP(TurtleFloor, turtle));
        }
        Login();
        Assert.Equal(1, VarnoBattleServerManager.GetTowerBossHP(TurtleFloor, turtle));
        battle.SetCurrentTowerInfo(floor);
        Assert.Equal((1000, 800, 1), (full, battle.PowerCorrection(1000), battle.FindTowerBossHP(Turtle)));

        Assert.True(IsLetIn(TurtleFloor));
        End(TurtleFloor, Win);
        battle.SetCurrentTowerInfo(floor);
        Assert.Null(battle.FindTowerBossHP(Turtle));
        Assert.False(IsLetIn(First));

        // A night later he is fresh, and the stones of the highest floor have come.
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Login();
        Assert.True(IsLetIn(First));
        int crystals = Player.GetTotalJewel();
        Assert.Equal(floor.n_GET_REWARD, Player.GetItemValue(VarnoConst.TOWER_DAILY_REWARD_DUMMY));
        Ask(new TransferBackupItemReq());
        Assert.Equal((0, crystals + floor.n_GET_REWARD), (Player.GetItemValue(VarnoConst.TOWER_DAILY_REWARD_DUMMY), Player.GetTotalJewel()));
        // They come every day, also while he is away, or the clock's battery is empty.
        DateTime later = WallClock.UtcNow.AddDays(6);
        foreach (DateTime time in new[] { new DateTime(1970, 1, 2, 12, 0, 0), later })
        {
            WallClock.Set(time);
            Login();
        }
        Assert.Equal(6 * floor.n_GET_REWARD, Player.GetItemValue(VarnoConst.TOWER_DAILY_REWARD_DUMMY));
    }

    [Fact]
    public void Of_several_wardens_on_a_floor_nobody_falls_in_a_breath()
    {
        Start();
        foreach (STAGE_TABLE floor in Data.STAGE_TABLE_DICT.Values.Where(s => s.n_TYPE == (int)StageType.Tower && Towers.Bosses(s).Count() > 2))
        {
            MOB_TABLE[] wardens = [.. Towers.Bosses(floor).Select(id => Data.MOB_TABLE_DICT[id])];
            Assert.All(wardens, warden => Assert.True(warden.n_HP > 0.45f * wardens.Max(other => other.n_HP), $"{warden.n_ID} on {floor.n_ID}"));
        }
    }

    /// <summary>But somebody always has to be beaten there.</summary>
    [Fact]
    public void Whoever_was_beaten_on_a_floor_with_several_bosses_stays_away()
    {
        const int floor = 60231;
        Begin(floor, level: 60);
        MOB_TABLE[] bosses = [.. Towers.Bosses(Data.STAGE_TABLE_DICT[floor]).Select(id => Data.MOB_TABLE_DICT[id])];
        foreach ((int[] told, int[] left) in new (int[], int[])[] { ([0, 700, 800], [0, 700, 800]), ([0, 0, 0], [1, 0, 0]) })
        {
            Assert.True(IsLetIn(floor));
            End(floor, Lose, 1000, [.. bosses.Select((boss, i) => new NetTowerBossInfo { TowerStageID = floor, TowerBossID = boss.n_ID, DeductedHP = told[i] })]);
            Assert.Equal(left, bosses.Select(boss => VarnoBattleServerManager.GetTowerBossHP(floor, boss)));
        }
    }

    [Fact]
    public void On_the_even_course_everybody_is_as_strong_as_the_others()
    {
        Start();
        StageHelper stages = StageHelper.Instance;
        foreach (STAGE_TABLE course in Data.STAGE_TABLE_DICT.Values.Where(s => s is { n_TYPE: (int)StageType.TimeAttack, n_DIFFICULTY: 2 }))
        {
            stages.nLastStageRuleID_Status = course.n_STAGE_RULE;
            Assert.All(Enum.GetValues<StageHelper.STAGE_RULE_STATUS>(), value => Assert.Equal(stages.StatusCorrection(1, value), stages.StatusCorrection(100_000, value)));
        }
    }

    /// <summary>Two players read the same places, and whoever rises meanwhile keeps his.</summary>
    /// <summary>Eight run together. Whoever is in a group sees all of it, and the same places as the others, whatever levels they have or gain.</summary>
    [Fact]
    public async Task Runners_of_a_group_see_the_same_places()
    {
        const int Others = 9, Together = 8;
        Begin();
        int course = Ask(new RetrieveTAStageInfoReq()).StageID;
        Assert.True(IsLetIn(course));
        End(course, Win, 42000);
        var rivals = new List<BareClient>();
        for (int i = 0; i < Others; i++)
        {
            BareClient rival = await BareClient.LogIn($"rival {i}");
            rivals.Add(rival);
            await rival.Ask<CreatePlayerRes>(1, new CreatePlayerReq { Nickname = $"Rival {i}" });
            Servers.Give(rival.Token, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[49 - i].n_TOTAL_RANKEXP);
            Assert.NotNull((await rival.Ask<StageStartRes>(2, new StageStartReq { StageID = course })).Answer);
            await rival.Ask<StageEndRes>(3, new StageEndReq { StageID = course, Result = (sbyte)Win, Duration = 41000 + 500 * i });
            if (i is 0 or Together - 2 or Others - 1) await AssertAlike(10 + 2 * i);
        }
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[39].n_TOTAL_RANKEXP);
        Servers.Give(rivals[^1].Token, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[39].n_TOTAL_RANKEXP);
        await AssertAlike(100);
        rivals.ForEach(rival => rival.Dispose());

        async Task AssertAlike(int request)
        {
            var seen = new Dictionary<string, string> { [GameServerService.Instance.PlayerIdentify] = Places(Ask(new RetrieveTAStageInfoReq())) };
            foreach (BareClient rival in rivals) seen[rival.PlayerId] = Places((await rival.Ask<RetrieveTAStageInfoRes>(request, new RetrieveTAStageInfoReq())).Answer!);
            Assert.Equal((seen.Count + Together - 1) / Together, seen.Values.Distinct().Count());
            Assert.All(seen, one => Assert.Equal((Together, true), (one.Value.Split(' ').Length, one.Value.Contains(one.Key + ':', StringComparison.Ordinal))));
        }

        static string Places(RetrieveTAStageInfoRes told) => string.Join(' ', told.GroupRecordList.OrderBy(one => one.PlayerID, StringComparer.Ordinal).Select(one => $"{one.PlayerID}:{one.NormalRank}"));
    }

    [Fact]
    public void The_best_time_of_the_week_counts_on_this_weeks_course()
    {
        // No neighbour is so fast on any course.
        const int fastest = 15000;
        Begin();
        RetrieveTAStageInfoRes before = Ask(new RetrieveTAStageInfoReq());
        int course = before.StageID;
        Assert.Equal(int.MaxValue, Own(before).NormalDuration);
        int other = Data.STAGE_TABLE_DICT.Values.First(s => s.n_TYPE == (int)StageType.TimeAttack && s.n_SUB != Data.STAGE_TABLE_DICT[course].n_SUB).n_ID;
        foreach ((int run, StageResult result, int time) in new[] { (course, Win, 50000), (course, Win, fastest), (course, Win, 60000), (course, Lose, 1000), (other, Win, 1000) })
        {
            Assert.True(IsLetIn(run));
            End(run, result, time);
        }
        NetTAStageInfo own = Own(Ask(new RetrieveTAStageInfoReq()));
        Assert.Equal((fastest, int.MaxValue, 0), (own.NormalDuration, own.ChallengeDuration, own.ChallengeRank));
        Assert.True(own.NormalRank > 0);

        // A week later the first place is paid, and everybody begins again on another course.
        WallClock.Set(WallClock.UtcNow.AddDays(7));
        Login();
        RetrieveTAStageInfoRes next = Ask(new RetrieveTAStageInfoReq());
        Assert.NotEqual(course, next.StageID);
        Assert.Equal(int.MaxValue, Own(next).NormalDuration);
        AssertPaid(MissionType.TAStageRanking);

        // The week that ends within the first days of a month pays more.
        Assert.True(IsLetIn(next.StageID));
        End(next.StageID, Win, fastest);
        WallClock.Set(WallClock.UtcNow.AddDays(7));
        Login();
        AssertPaid(MissionType.TAStageRankingUpgrade);

        static void AssertPaid(MissionType kind)
        {
            MISSION_TABLE first = Data.MISSION_TABLE_DICT.Values.First(m => m.n_TYPE == (int)kind && m is { n_SUB_TYPE: 1, n_CONDITION_Y: 1 });
            Assert.Contains(Ask(new RetrieveMailListReq()).MailList, letter => (letter.AttachmentID1, letter.AttachmentAmount1) == (first.n_ITEMID_1, first.n_ITEMCOUNT_1) && letter.About.EndsWith("CANDLE_OWN", StringComparison.Ordinal));
        }
        static NetTAStageInfo Own(RetrieveTAStageInfoRes res) => res.GroupRecordList.Single(r => r.PlayerID == GameServerService.Instance.PlayerIdentify);
    }
}
