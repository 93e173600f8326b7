using Varno.Game.Stages;
using Varno.Screens.Challenges;
using Varno.Screens.Rewards;
using Varno.Screens.Stages;

namespace Varno.Screens.Tests;

public class RematchTests : ScreenFixture
{
    private const int Turtle = 10111, Osk = 10121, Admiral = 10131, Lent = 10192;

    [Fact]
    public void Marked_bosses_are_swept_at_once_as_often_as_the_day_allows()
    {
        // The turtle has one try left, Osk three, and the admiral hasn't given all his stars.
        Servers.Give(GameServerService.Instance.ServiceToken, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[15].n_TOTAL_RANKEXP);
        Servers.LeadTo(GameServerService.Instance.ServiceToken, 10151);
        Clear(Turtle, Turtle, Osk);
        Clear(Admiral, stars: 3);
        Save.HashBossSweepSelection = [Turtle, 4711];
        BossChallengeSweepUI sweep = Open<BossChallengeSweepUI>("UI_BossChallengeSweep", ui => ui.Setup());
        BossChallengeUnit[] bosses = sweep.SceneObject.GetAllBelow<BossChallengeUnit>();
        Assert.Equal([Turtle], Save.HashBossSweepSelection);
        Assert.Equal("12", Part<Text>(sweep, "requiredAP").Value);

        bosses[2].OnClickUnit();
        Shown<VarnoUIBase>("UI_Tip").OnClickCloseBtn();
        Assert.Equal([Turtle], Save.HashBossSweepSelection);

        int energy = Player.GetStamina();
        sweep.OnClickSweepBtn();
        sweep.OnClickCloseBtn();                                // not before all have answered
        RewardPopupUI rewards = Shown<RewardPopupUI>("UI_RewardPopup");
        Assert.Equal(energy - 12, Player.GetStamina());
        Assert.Equal(3, Net.dicStage[Turtle].netStageInfo!.ClearCount);
        Assert.True(EngineObject.Exists(sweep));
        Assert.False(Part<Button>(sweep, "sweepBtn").Interactable);
        Assert.Equal("0/3", Part<Text>(sweep, "sweepCount").Value);
        rewards.OnClickCloseBtn();

        // Whoever waits here for the new day can go on.
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Ask(new RetrieveTAStageInfoReq());
        Until(() => Part<Button>(sweep, "sweepBtn").Interactable);
    }

    [Fact]
    public void A_sweep_begins_where_somebody_can_be_swept()
    {
        Login();
        STAGE_TABLE[] bosses = [.. Tables.GetListStageByType(StageType.BossChallenge)];
        foreach (int beaten in new[] { 17, 42 }) Net.dicStage[bosses[beaten].n_ID] = new() { netStageInfo = new() { StageID = bosses[beaten].n_ID, Star = 7 } };
        foreach ((int looked, int shown) in new[] { (6, 3), (5, 6) })
        {
            Save.Setting.BossChallengePage = looked;
            BossChallengeSweepUI sweep = Open<BossChallengeSweepUI>("UI_BossChallengeSweep", ui => ui.Setup());
            Assert.Equal(Texts.GetStr("REMATCH_PHASE", shown), Part<Text>(sweep, "textPhase").Value);
            sweep.OnClickCloseBtn();
            Gone(sweep);
        }
    }

    /// <summary>He would be the sixth to arrive, long after the arrows have begun.</summary>
    [Fact]
    public void Arrows_begin_at_whoever_was_fought_last()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
        StageHelper.Instance.nLastStageID = Tables.GetListStageByType(StageType.BossChallenge)[5].n_ID;
        Pointers.Lead(default);
        ChallengeUI hub = Open<ChallengeUI>("UI_BossChallenge", ui => ui.Setup());
        Frames(120);
        Assert.Same(hub.SceneObject.GetAllBelow<BossChallengeUnit>()[5], hub.LedTo?.SceneObject.GetAbove<BossChallengeUnit>());
    }

    [Fact]
    public void Every_boss_has_his_own_name_above_his_health() =>
        Assert.Empty(Data.MOB_TABLE_DICT.Values.Where(foe => Tables.IsBoss(foe) && !Texts.GetStr(Tables.BossNameKey(foe)).Contains(foe.s_NAME.Split(' ', ',')[0], StringComparison.Ordinal)).Select(foe => $"{foe.n_ID} {foe.s_NAME}"));

    [Fact]
    public void Each_three_presents_make_room_for_the_next_ones()
    {
        Servers.Give(GameServerService.Instance.ServiceToken, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
        Login();
        foreach (STAGE_TABLE boss in Tables.GetListStageByType(StageType.BossChallenge).Take(9)) Net.dicStage[boss.n_ID] = new() { netStageInfo = new() { StageID = boss.n_ID, Star = 7 } };
        ChallengeUI hub = Open<ChallengeUI>("UI_BossChallenge", ui => ui.Setup());
        Assert.Equal("24/24", Part<Text>(hub, "conditionValueNow").Value);
        foreach (int present in new[] { 20101, 20102, 20103 }) Net.dicMission[present] = new() { netMissionInfo = new() { MissionID = present, Received = 1 } };
        hub.OnTab(1);
        hub.OnTab(0);
        Assert.Equal("27/96", Part<Text>(hub, "conditionValueNow").Value);
    }

    [Fact]
    public void A_stage_that_lets_nobody_in_lends_no_hero()
    {
        Servers.Give(GameServerService.Instance.ServiceToken, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[15].n_TOTAL_RANKEXP);
        Servers.LeadTo(GameServerService.Instance.ServiceToken, Lent);
        Clear(Lent, Lent, Lent);
        Login();
        Net.dicStage.Remove(Lent);                              // the game thinks that there are tries left
        ChallengePopupUI stage = Open<ChallengePopupUI>(StageScreens.Stage.Layout, window => window.Setup(Data.STAGE_TABLE_DICT[Lent]));
        stage.OnClickGoCheck();
        Shown<CommonUI>(CommonUI.Id.Layout).OnClickYes();
        Until(() => UI.IsOpen(CommonUI.Urgent));
        Assert.Equal(Net.playerInfo.netPlayerInfo!.StandbyChara, StageHelper.Instance.GetStageCharacterStruct().StandbyChara);
    }

    [Fact]
    public void Nobody_is_heard_arriving_on_a_page_that_the_player_has_left()
    {
        Servers.Give(GameServerService.Instance.ServiceToken, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[29].n_TOTAL_RANKEXP);
        Login();
        ChallengeUI hub = Open<ChallengeUI>("UI_BossChallenge", ui => ui.Setup());
        hub.OnTab(0);
        hub.OnTab(1);
        for (int frame = 0; frame < 60; frame++)
        {
            Frames(1);
            Assert.NotEqual((SystemSE.CURSOR, GameTime.Frame), AudioManager.Instance.LastSystemSE);
        }
    }

    [Fact]
    public void What_a_new_level_opens_is_open_on_the_page_below()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[VarnoConst.OPENRANK_TOWER - 2].n_TOTAL_RANKEXP);
        ChallengeUI hub = Open<ChallengeUI>("UI_BossChallenge", ui => ui.Setup());
        SceneObject closed = Part<Transform>(hub, "LockBtn", 1).SceneObject;
        Assert.True(closed.IsOn);
        Reach(VarnoConst.OPENRANK_TOWER);
        Until(() => !closed.IsOn, 5);
    }

    [Fact]
    public void Tries_that_were_used_on_a_page_above_are_gone_from_an_open_stage()
    {
        Servers.Give(GameServerService.Instance.ServiceToken, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[15].n_TOTAL_RANKEXP);
        Servers.LeadTo(GameServerService.Instance.ServiceToken, 10151);
        Clear(Turtle);
        ChallengePopupUI stage = Open<ChallengePopupUI>(StageScreens.Stage.Layout, window => window.Setup(Data.STAGE_TABLE_DICT[Turtle]));
        Assert.Equal("2/3", Part<Text>(stage, "textCount").Value);
        VarnoUIBase page = Open<VarnoUIBase>("UI_MailSelect", ui => ui.Setup());
        Ask(new StageSweepReq { StageID = Turtle, SweepCount = 2 });
        page.OnClickCloseBtn();
        Gone(page);
        Assert.Equal("0/3", Part<Text>(stage, "textCount").Value);
        // Nothing is left for the button that sweeps several at once.
        Assert.False(Part<Button>(stage, "SweepManyBtn").SceneObject.IsOn);
    }
}
