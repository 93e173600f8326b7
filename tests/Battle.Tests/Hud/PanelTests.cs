namespace Varno.Battle.Tests;

public class PanelTests : HudFixture
{
    private static Hero Come(string player)
    {
        Hero hero = Make<Hero>(player);
        (hero.sPlayerID, hero.sPlayerName) = (player, player);
        return hero;
    }

    private string Names() => string.Join(' ', _hud.SceneObject.GetAllBelow<HeroSlot>().Select(s => s.Transform.FindDeep("nameText")!.SceneObject.Get<Text>()!.Value));

    [Fact]
    public void The_local_player_stands_first_and_the_others_close_up()
    {
        Hero ann = Come("ann"), bo = Come("bo"), me = Come("me");
        foreach (Hero hero in new[] { ann, bo, me }) _hud.AddVarnoCharacter(hero);
        Assert.Equal("me ann bo", Names());
        Hero again = Come("ann");
        _hud.AddVarnoCharacter(again);
        Assert.Equal(("me ann bo", false, true), (Names(), ann.CheckHurtAction(), again.CheckHurtAction()));
        _hud.RemoveVarnoCharacter(again);
        Assert.Equal("me bo", Names());

        HealthBar health = _hud.SceneObject.GetBelow<HealthBar>()!;
        me.Hp = 1;
        me.UpdateHurtAction();
        Assert.True(health.Transform.FindDeep("front")!.SceneObject.IsOn);
        me.Hp = 0;
        me.UpdateHurtAction();
        Assert.False(health.Transform.FindDeep("front")!.SceneObject.IsOn);
    }

    [Theory]
    [InlineData(180, 0, "3:00")]
    [InlineData(180, 170, "0:10")]
    [InlineData(3700, 0, "61:40")]
    [InlineData(0, 0, "")]
    [InlineData(90, 24.75f, "0:24.75", StageType.TimeAttack)]
    public void The_clock_shows_what_is_left_and_in_a_race_what_has_passed(int limit, float used, string shown, StageType kind = StageType.Scenario)
    {
        StageHelper.Instance.nLastStageID = 1;
        Data.STAGE_TABLE_DICT[1] = new() { n_ID = 1, n_TIME = limit, n_TYPE = (int)kind };
        _hud.ShowStageCountDownTime(used);
        SceneObject panel = _hud.Transform.FindDeep("panel")!.SceneObject;
        Assert.Equal((shown.Length > 0, shown), (panel.IsOn, panel.Transform.FindDeep("time")!.SceneObject.Get<Text>()!.Value));
        SceneObject danger = _hud.Transform.FindDeep("danger")!.SceneObject;
        Assert.Equal(shown == "0:10", danger.IsOn);
        _hud.SwitchStageCountDownTime(false);
        Assert.False(danger.IsOn);
        _hud.AddStageTimerTime(30);
        Assert.Equal(limit > 0 ? limit - used + 30 : 0, _hud.fCountDownTimerValue);
    }

    [Fact]
    public void The_way_of_the_hero_never_shrinks_and_lines_fade()
    {
        Hero me = Come("me");
        Fight.Now.Players.Add(me);
        _hud.ShowLRRangeBar(100, 0);
        Image bar = _hud.Transform.FindDeep("acrossBar")!.SceneObject.Get<Image>()!;
        foreach ((float x, float shown) in new[] { (70f, 0.3f), (90, 0.3f), (120, 0.3f), (1, 0.99f), (-5, 1), (50, 1) })
        {
            me.Transform.Position = new(x, 0, 0);
            Frames();
            Assert.Equal(shown, bar.FillAmount, 3);
        }
        _hud.ShowTimeHintMsg("HINT", 1, 2, 5);
        CanvasGroup line = _hud.Transform.FindDeep("timedLine")!.SceneObject.Get<CanvasGroup>()!;
        Frames(170);
        Assert.Equal(1, line.Alpha);
        Frames(70);
        Assert.InRange(line.Alpha, 0.4f, 0.6f);
        Frames(65);
        Assert.False(line.SceneObject.IsOn);
    }

    [Fact]
    public void Fights_stop_only_while_they_run_and_the_very_first_one_cant_be_left()
    {
        (StageRun.Current, StageHelper.Instance.nLastStageID) = (new(), 1);
        Data.STAGE_TABLE_DICT[1] = new() { n_ID = 1, n_TYPE = (int)StageType.Scenario };
        SceneObject option = _hud.Transform.FindDeep("OptionBtn")!.SceneObject, fallen = _hud.Transform.FindDeep("fallen")!.SceneObject;
        _hud.SwitchOptionBtn(true, 0);
        Assert.False(option.IsOn);                                        // the hero is still coming in
        _hud.SwitchOptionBtn(true, 2);
        Assert.True(option.IsOn);
        VarnoConst.FREE_CONTINUE_RANK = 10;
        _hud.ShowContinueSelect();
        Assert.Equal((false, true), (option.IsOn, fallen.IsOn));
        Assert.Equal((true, false), (Button("RiseBtn").Interactable, Button("LeaveBtn").Interactable));
        _hud.CloseContinueUI();
        Assert.Equal((true, false), (option.IsOn, fallen.IsOn));

        // Later it costs something. Whoever lacks that finds the way home without a pointer, but not with the key that he has just hammered.
        (VarnoConst.FREE_CONTINUE_RANK, Net.dicStage[1]) = (0, new());
        _hud.ShowContinueSelect();
        Assert.Null(_hud.GoesOn);
        Frames(90);
        Assert.Same(Button("LeaveBtn"), _hud.GoesOn);
        _hud.CloseContinueUI();
        Assert.Null(_hud.GoesOn);

        // Some kinds give no second chance.
        Data.STAGE_TABLE_DICT[1].n_TYPE = (int)StageType.Tower;
        _hud.ShowContinueSelect();
        Assert.Equal((false, true), (Button("RiseBtn").SceneObject.IsOn, Button("LeaveBtn").Interactable));
        Assert.Equal(StageResult.Lose, StageHelper.Instance.eLastStageResult);

        Button Button(string name) => fallen.Transform.FindDeep(name)!.SceneObject.Get<Button>()!;
    }

    [Fact]
    public void A_pause_lets_nothing_be_heard_that_was_silenced()
    {
        Setting own = VarnoPlayerLocalData.Instance.SaveData.Setting;
        (own.BgmMute, own.BgmVol) = (true, 0.5f);
        BattleSettingUI pause = Open<BattleSettingUI>("UI_BattleSetting");
        Frames();
        Slider music = pause.Transform.FindDeep("sliderBgm")!.SceneObject.Get<Slider>()!;
        Assert.Equal((true, 0.5f, 0f), (own.BgmMute, own.BgmVol, music.Value));
        music.Value = 0.3f;
        Assert.Equal((false, 0.3f), (own.BgmMute, own.BgmVol));
    }
}
