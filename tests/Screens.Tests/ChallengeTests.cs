/*
 * Plays the boss challenge screen as a player would, and checks the arithmetic of run times
 * without any screen. The screen tests go through Enter, which logs in and opens the stairs tab;
 * then they call click handlers and read back what the page, the managers and the network data
 * hold. The chosen tab and the clock are shared state that outlives a single screen, so they are
 * set before whatever reads them.
 */
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Screens.Challenges;
using Varno.Screens.Stages;

namespace Varno.Screens.Tests;

[Trait("takes", "10 s")]
public class ChallengeTests : ScreenFixture
{
    private const int First = 60011, Second = 60021, Third = 60031, TurtleFloor = Third;

    /// <summary>
    /// Setup takes no tab, so CurrentChallengeTab has to be 1 before the screen opens. A screen
    /// without a StairsPage gives null here, which fails in the caller.
    /// </summary>
    private StairsPage Enter()
    {
        Servers.Give(GameServerService.Instance.ServiceToken, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
        Login();
        VarnoBattleServerManager.Instance.CurrentChallengeTab = 1;
        return Open<ChallengeUI>("UI_BossChallenge", ui => ui.Setup()).SceneObject.GetBelow<StairsPage>()!;
    }

    [Fact]
    public void The_lowest_floor_that_is_new_waits_and_a_tired_hero_has_to_stay()
    {
        StairsPage stairs = Enter();
        Assert.Equal(First, stairs.Chosen!.n_ID);
        Assert.Equal(stairs.Floors.Count, stairs.Floors.Select(static floor => floor.n_SUB).Distinct().Count());
        Clear(First, Second);
        stairs.Open();
        Assert.Equal(Third, stairs.Chosen!.n_ID);
        // Both floors were cleared, yet DailyStones must equal the second one's reward alone, not
        // the sum of the two.
        Assert.Equal(Data.STAGE_TABLE_DICT[Second].n_GET_REWARD, StageHelper.Instance.DailyStones);

        // Too little energy changes nothing about it.
        Net.playerInfo.netPlayerInfo!.ActionPoint = 0;
        stairs.Open();
        Assert.Equal(TurtleFloor, stairs.Chosen!.n_ID);
        stairs.OnClickGoCheck();
        Shown<CommonUI>("UI_CommonMsg").OnClickCloseBtn();

        // Energy is back at 50, so the fatigue, one point above FATIGUE_RANGE_3, is what holds the
        // hero now: the check page does open, and OnGoBattle ends in a tip.
        Me.ActionPoint = 50;
        Net.dicCharacter[Me.StandbyChara].netInfo!.FatiguedValue = VarnoConst.FATIGUE_RANGE_3 + 1;
        stairs.OnClickGoCheck();
        GoCheckUI check = Shown<GoCheckUI>("UI_GoCheck");
        check.OnGoBattle();
        Assert.Equal(Texts.GetStr("FATIGUE_OVER"), Shown<VarnoUIBase>("UI_Tip").SceneObject.GetBelow<Text>()!.Value);
    }

    [Fact]
    public void Every_boss_of_a_floor_shows_what_he_has_left()
    {
        int bars = Enter().SceneObject.GetAllBelow<Gauge>(true).Count(bar => bar.SceneObject.Name == "BossHPImage");
        // If the page had 3 gauges, a tower row with 4 bosses would fail, as one of them would
        // have no bar.
        Assert.All(Data.STAGE_TABLE_DICT.Values.Where(stage => stage.n_TYPE == (int)StageType.Tower), floor => Assert.InRange(Towers.Bosses(floor).Count(), 0, bars));
    }

    [Fact]
    public void Whoever_looks_at_a_floor_above_still_does_when_a_new_day_begins()
    {
        StairsPage stairs = Enter();
        stairs.SceneObject.GetAllBelow<TowerFloorUnit>().First().OnClickUnit();
        int chosen = stairs.Chosen!.n_ID;
        Assert.NotEqual(First, chosen);
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Until(() => GameServerService.Instance.DayChange);
        Frames(2);
        Assert.Equal(chosen, stairs.Chosen!.n_ID);
    }

    /// <summary>“Go there” leads from Rematch to the stairs, and back.</summary>
    [Fact]
    public void Whoever_has_looked_at_the_stairs_from_Rematch_comes_back_there_from_his_next_boss()
    {
        Enter();
        ChallengeUI rematch = (ChallengeUI)UIManager.Instance.LastUI!;
        rematch.OnTab(0);
        VarnoBattleServerManager.Instance.CurrentChallengeTab = 1;
        ChallengeUI stairs = Open<ChallengeUI>("UI_BossChallenge", ui => ui.Setup());
        Frames(30);
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Until(() => GameServerService.Instance.DayChange);
        Frames(2);
        stairs.OnClickCloseBtn();
        Gone(stairs);
        // The screen below was left at tab 0 and the one above ran at 1, so closing must bring the
        // shared number back, even after a change of day.
        Assert.Equal(0, VarnoBattleServerManager.Instance.CurrentChallengeTab);
        Assert.DoesNotContain(Said, static line => line.StartsWith("error", StringComparison.Ordinal));
    }

    [Fact]
    public void The_Candle_Run_promises_more_in_the_week_that_pays_more()
    {
        foreach ((DateTime day, bool isRich) in new[] { (new DateTime(2026, 12, 30, 12, 0, 0), true), (new DateTime(2027, 1, 4, 12, 0, 0), false) })
        {
            WallClock.Set(day);
            Enter();
            // Enter has set tab 1, so the candle page may be off: it is looked up with includeOff
            // and opened by hand.
            VarnoBattleServerManager.Instance.CurrentChallengeTab = 2;
            CandlePage page = UIManager.Instance.LastUI!.SceneObject.GetBelow<CandlePage>(includeOff: true)!;
            page.Open();
            Assert.Equal(isRich, Part<Transform>(UIManager.Instance.LastUI!, "BtnRewardEventImage").SceneObject.IsOn);
            UIManager.Instance.LastUI!.OnClickCloseBtn();
        }
    }
}

public class CandleTimeTests
{
    [Theory]
    [InlineData(0, "", 0)]                       // said in words, of which there are none without the game
    [InlineData(int.MaxValue, "", 3)]
    [InlineData(999, "00:00.999", 0)]
    [InlineData(45000, "00:45.000", 0)]
    [InlineData(60001, "01:00.001", 2)]
    [InlineData(83456, "01:23.456", 3)]
    public void Times_are_written_and_ranked_to_the_thousandth(int time, string text, int rank)
    {
        Assert.Equal(text, CandlePage.Format(time));
        // The limits are in seconds, the time in thousandths. 60001 is above 45 and 60 but not 80,
        // so its rank is 2; 45000 lies exactly on the first limit and stays at 0.
        Assert.Equal(rank, CandlePage.RankOf(time, new() { n_CLEAR_VALUE1 = 45, n_CLEAR_VALUE2 = 60, n_CLEAR_VALUE3 = 80 }));
    }
}
