namespace Varno.Battle.Tests;

public class SignalTests : HudFixture
{
    private int _heard;

    private void Warn(int kind) => GenericEventManager.Instance.NotifyEvent<int, NotifyCallBack?>(EventManager.ID.STAGE_EVENT_WARING, kind, new NotifyCallBack { cb = () => _heard++ });

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(2, true)]       // the stage is won meanwhile
    public void A_warning_holds_its_script_until_it_has_flown_by(int kind, bool isWon)
    {
        Warn(kind);
        _hud.IsPlayClearBgm = isWon;
        Frames(60);
        // "Caution" may only mean: run.
        Assert.Equal((true, 0, kind == 2), (Part("warning").IsOn, _heard, Part("battle").IsOn));
        Frames(90);
        Assert.Equal((false, 1), (Part("warning").IsOn, _heard));
    }

    [Fact]
    public void Nobody_is_called_to_fight_while_the_last_boss_falls()
    {
        Hero boss = Make<Hero>("boss");
        foreach (bool comesBack in new[] { false, true })
        {
            _hud.InitBar(boss, 1, 100, 100, "", comesBack);
            Assert.True(Part("battle").IsOn);
            boss.Hp = 0;
            boss.UpdateHurtAction();
            Frames();
            Assert.False(Part("battle").IsOn);
        }
    }

    /// <summary>Nobody has beaten the Walking Hill when the time is over.</summary>
    [Theory]
    [InlineData(StageType.Scenario, "won")]
    [InlineData(StageType.Event, "won-festival")]
    [InlineData(StageType.BossChallenge, "won-challenge")]
    [InlineData(StageType.RaidBoss, "won-over")]
    public void A_stage_closes_as_it_was_won(StageType type, string picture)
    {
        bool isOver = false;
        _hud.NowStageTable = new() { n_ID = 1, n_TYPE = (int)type };
        _hud.ShowTBRangeBar(0, 10);
        _hud.CheckStartStageClear(() => isOver = true);
        Frames(30);
        // There is no way left to measure.
        Assert.Equal((true, false), (Part("closing").IsOn, Part("upward").IsOnInHierarchy));
        Assert.Equal(Theme.Picture("scenes/" + picture), Part("picture").Get<Image>()!.Sprite);
        Frames(90);
        Assert.Equal((false, true), (Part("closing").IsOn, isOver));
    }

    [Fact]
    public void A_second_warning_lets_the_first_script_go_on()
    {
        Warn(2);
        Frames(10);
        Warn(1);
        Assert.Equal((true, 1), (Part("warning").IsOn, _heard));
        Frames(150);
        Assert.Equal((false, 2), (Part("warning").IsOn, _heard));
    }

    [Theory]
    [InlineData(1920, 1080, 700, 700, -300)]
    [InlineData(2880, 1080, 700, 700, -300)]        // between stick and buttons
    [InlineData(1920, 1440, 700, 700, -480)]
    public void A_picture_keeps_its_distance_to_the_lower_edge_until_its_script_closes_it(int width, int height, int at, int x, int y)
    {
        Layouts.Add("Arrow.layout", "<screen w='100' h='100'/>");
        Screen.SetSize(width, height);
        bool goesOn = false;
        _hud.ShowArt(new() { sMsg = "Arrow", fTime = 2.5f, nParam1 = at, nParam2 = -300 }, () => goesOn = true);
        Until(() => goesOn);
        Vector3 place = Part("Arrow2").Transform.LocalPosition;
        Assert.Equal((x, y), ((int)place.X, (int)place.Y));
        _hud.CloseArt("Arrow", 1);
        _hud.CloseArt("Arrow", 2);
        Frames();
        Assert.Null(_hud.Transform.FindDeep("Arrow2"));
    }
}
