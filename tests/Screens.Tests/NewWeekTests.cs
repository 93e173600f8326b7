using Varno.Game.Events;
using Varno.Game.Heroes;
using Varno.Game.Missions;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Screens.Challenges;
using Varno.Screens.Events;
using Varno.Screens.Missions;
using Varno.Screens.Rooms;
using Varno.Screens.Stages;
using Varno.Screens.Title;

namespace Varno.Screens.Tests;

/// <summary>Somebody who looks at an event while its week ends, from Saturday to Monday.</summary>
public sealed class NewWeekTests() : ScreenFixture(day: 4)
{
    private const int Garden = 15201;

    private static string Read(VarnoUIBase page, string name) => Part<Text>(page, name).Value;

    [Fact]
    public void Open_pages_show_the_new_week()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
        EventStageMain festivals = Open<EventStageMain>("UI_EventStage", ui => ui.Setup(Garden));
        Assert.Equal("Open Garden", Read(festivals, "textEvent"));
        Ask(new RaidBossStartReq { StageID = 130011 });
        Ask(new RaidBossEndReq { StageID = 130011, Result = 1, Score = 5000 });
        WorldBossEventUI hill = Open<WorldBossEventUI>(EventScreens.WalkingHill.Layout, ui => ui.Setup());
        Until(() => Read(hill, "TextContributionNum") == "5,000");
        hill.OnClickReward();
        Until(() => UI.Find(WorldBossRewardUI.Id) is { } window && Read(window, "m_scoreRankText") == "5,000");
        VarnoBattleServerManager.Instance.CurrentChallengeTab = 2;
        ChallengeUI challenges = Open<ChallengeUI>("UI_BossChallenge", ui => ui.Setup());
        Until(() => Read(challenges, "StageNameText").Length > 0);
        string course = Read(challenges, "StageNameText");

        // Nobody touches anything: the course's time runs out.
        WallClock.Set(new(2026, 12, 28, 12, 0, 0));
        Until(() => Read(challenges, "StageNameText") != course);
        Until(() => Read(hill, "TextContributionNum") == "0");
        Assert.Equal("0", Read(UI.Find(WorldBossRewardUI.Id)!, "m_scoreRankText"));
        Until(() => Read(festivals, "textEvent") is not ("" or "Open Garden"));
        Assert.DoesNotContain(Said, line => line.StartsWith("error", StringComparison.Ordinal));
    }

    [Fact]
    public void Nobody_sets_out_on_a_course_when_he_would_arrive_in_the_next_week()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
        VarnoBattleServerManager.Instance.CurrentChallengeTab = 2;
        ChallengeUI challenges = Open<ChallengeUI>("UI_BossChallenge", ui => ui.Setup());
        Until(() => Read(challenges, "StageNameText").Length > 0);
        challenges.SceneObject.GetAllBelow<CandlePage>().Single().OnClickSpeedGoCheck();
        GoCheckUI check = Shown<GoCheckUI>("UI_GoCheck");
        WallClock.Set(DateTimeOffset.FromUnixTimeSeconds(VarnoGameManager.Instance.GetNextWeek() - 30).UtcDateTime);
        check.OnGoBattle();
        Assert.Equal(Texts.GetStr("EVENT_OUTDATE"), Read(Shown<CommonUI>("UI_CommonMsg"), "textDesc"));
    }

    [Fact]
    public void Whoever_sweeps_a_garden_that_has_just_closed_is_told_so()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
        // The day goes on for some hours after the festival.
        WallClock.Set(new(2026, 12, 27, 23, 59, 0));
        Login();
        Clear(152011);
        Give(RewardType.Item, VarnoConst.ITEMID_SWEEP, 1);
        SweepDialog sweep = Open<SweepDialog>(SweepDialog.Id.Layout, window => window.Setup(Data.STAGE_TABLE_DICT[152011], null));
        WallClock.Set(new(2026, 12, 28, 0, 1, 0));
        sweep.OnClickOkBtn();
        Assert.Equal(Texts.GetStr("EVENT_OUTDATE"), Read(Shown<CommonUI>("UI_CommonMsg"), "textDesc"));
    }

    [Fact]
    public void A_festival_that_begins_in_the_afternoon_comes_to_the_open_page()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
        WallClock.Set(new(2027, 1, 1, 16, 59, 50));
        Ask(new RetrieveTAStageInfoReq());
        EventStageMain festivals = Open<EventStageMain>("UI_EventStage", ui => ui.Setup(0));
        Assert.False(HasGarden());
        Until(HasGarden, 30);

        bool HasGarden() => festivals.SceneObject.GetAllBelow<Text>().Any(text => text.Value == "Open Garden");
    }

    [Fact]
    public void Whoever_looks_at_the_tasks_of_a_day_is_led_into_the_next_one()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
        Open<MissionUI>("UI_Mission", page => page.Setup());
        WallClock.Set(new(2026, 12, 28, 12, 0, 0));
        Until(() => UI.Find(MissionScreens.Tasks) is null, 60);
        Assert.DoesNotContain(Said, line => line.StartsWith("error", StringComparison.Ordinal));
    }

    [Fact]
    public void The_weekend_ends_in_an_open_stage_window_and_on_the_page_of_shared_stages()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
        SceneObject shared = Part<Transform>(Open<VarnoUIBase>("UI_CoopStageSelectUI", page => page.Setup()), "BonusBtn").SceneObject;
        ChallengePopupUI stage = Open<ChallengePopupUI>(StageScreens.Stage.Layout, window => window.Setup(Data.STAGE_TABLE_DICT[111]));
        SceneObject bonus = Part<Transform>(stage, "BonusBtn").SceneObject;
        string coppers = Read(stage, "textAmountZ");
        Assert.True(bonus.IsOn && shared.IsOn);
        WallClock.Set(new(2026, 12, 28, 12, 0, 0));
        Ask(new RetrieveTAStageInfoReq());
        Until(() => !bonus.IsOn && !shared.IsOn);
        Assert.NotEqual(coppers, Read(stage, "textAmountZ"));
    }

    [Fact]
    public void Whoever_is_in_a_town_that_closed_over_night_comes_to_the_title()
    {
        foreach (GameServerZoneInfo town in ServerConfig.Instance.ServerSetting!.Game.SelectMany(game => game.Zone)) town.Status = 3;
        WallClock.Set(new(2026, 12, 28, 12, 0, 0));
        Ask(new RetrieveTAStageInfoReq());
        Shown<CommonUI>(CommonUI.Urgent.Layout).OnClickYes();
        Until(() => UIManager.Instance.LastUI is TitleNewUI);
    }

    [Fact]
    public void Fronts_that_have_closed_are_asked_about_once()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
        WallClock.Set(new(2026, 12, 26, 20, 0, 0));
        TotalWarUI fronts = Open<TotalWarUI>(EventScreens.ThreeFronts.Layout, ui => ui.Setup());
        Until(() => Read(fronts, "EventTimeText") == Texts.GetStr("EVENT_OUTDATE"));
        Frames(60);
        int asked = GameServerService.Instance.SeqID;
        Frames(300);
        Assert.Equal(asked, GameServerService.Instance.SeqID);
    }

    [Fact]
    public void Whoever_has_gone_on_from_the_mail_box_is_not_called_home_from_there()
    {
        VarnoUIBase box = Open<VarnoUIBase>("UI_MailSelect", page => page.Setup());
        VarnoUIBase crew = Open<VarnoUIBase>(HeroScreens.Crew.Layout, page => page.Setup());
        WallClock.Set(new(2026, 12, 28, 12, 0, 0));
        Until(() => GameServerService.Instance.DayChange);
        Frames(120);
        Assert.True(EngineObject.Exists(crew));
        crew.OnClickCloseBtn();
        Until(() => !EngineObject.Exists(box), 60);
    }

    [Fact]
    public void Whoever_looks_for_a_room_learns_that_the_new_day_pays_again()
    {
        const int Shared = 50011;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
        foreach (NetStageInfo cleared in Servers.LeadTo(GameServerService.Instance.ServiceToken, Shared)) Net.dicStage.Value(cleared.StageID).netStageInfo = cleared;
        Net.dicStage.Value(Shared).netStageInfo = new() { StageID = Shared, ClearCount = 2 };
        RoomSelectUI rooms = Open<RoomSelectUI>("UI_RoomSelect", page => page.Setup([Data.STAGE_TABLE_DICT[Shared]], 0));
        string paid = Read(rooms, "textRewardCount");
        Net.dicStage.Remove(Shared);
        WallClock.Set(new(2026, 12, 28, 12, 0, 0));
        Until(() => Read(rooms, "textRewardCount") != paid, 60);
    }
}
