namespace Varno.Battle.Tests;

public class InfoBarTests : FighterFixture
{
    internal static SceneObject Read()
    {
        string folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Varno.slnx"))) folder = Path.GetDirectoryName(folder)!;
        Layouts.Add("ObjInfoBar.layout", File.ReadAllText(Path.Combine(folder, "assets/templates/prefab/ObjInfoBar.layout")));
        return Layouts.Find("ObjInfoBar")!;
    }

    private static ObjInfoBar Hang(StageObjBase fighter)
    {
        ObjInfoBar bar = Read().Copy(fighter.Transform).Get<ObjInfoBar>()!;
        bar.InitBuff(new(0, 2, 0));
        fighter.HurtActions += bar.HurtCB;
        fighter.selfBuffManager.UpdateBuffBar += bar.UpdateBuffCB;
        return bar;
    }

    private static void Set(StageObjBase fighter, int hp)
    {
        fighter.Hp = hp;
        fighter.UpdateHurtAction();
    }

    [Fact]
    public void A_foes_bar_shows_from_the_first_hit_until_he_falls()
    {
        Dummy foe = Make<Dummy>("foe");
        ObjInfoBar bar = Hang(foe);
        Canvas canvas = bar.SceneObject.Get<Canvas>()!;
        HealthBar health = bar.SceneObject.GetBelow<HealthBar>(includeOff: true)!;
        bar.SetEnemyBar(1000, 1000);
        Assert.False(canvas.ComponentEnabled);

        Set(foe, 900);
        Assert.True(canvas.ComponentEnabled);
        Frames(12);
        VarnoGameManager.Instance.IsGamePause = true;
        Frames(60);
        VarnoGameManager.Instance.IsGamePause = false;
        Assert.Equal((0.9f, 1f), health.Shown);
        Frames(30);
        Assert.Equal((0.9f, 0.9f), health.Shown);
        Set(foe, 1000);
        Frames(5);
        Assert.InRange(health.Shown.Front, 0.91f, 0.99f);
        Frames(15);
        Assert.Equal((1f, 1f), health.Shown);

        VarnoPlayerLocalData.Instance.SaveData.Setting.HpVisible = 0;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_SETTING);
        Assert.False(canvas.ComponentEnabled);
        Set(foe, 0);
        Frames(2);
        Assert.Equal((false, false), (foe.CheckHurtAction(), EngineObject.Exists(bar)));
    }

    private sealed class InLine : EnemyControllerBase
    {
        public bool Waits = true;
        public override bool HidesHealth => Waits;
    }

    [Fact]
    public void Who_stands_in_line_shows_what_he_has_taken_when_he_leaves_it()
    {
        InLine foe = Make<InLine>("foe");
        ObjInfoBar bar = Hang(foe);
        bar.SetEnemyBar(1000, 1000);
        foe.MaxHp = 1000;
        Set(foe, 900);
        Assert.False(bar.SceneObject.Get<Canvas>()!.ComponentEnabled);
        foe.Waits = false;
        foe.UpdateHurtAction();
        Assert.True(bar.SceneObject.Get<Canvas>()!.ComponentEnabled);
    }

    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(700, 1200)]
    public void A_bar_takes_the_same_part_of_every_windows_width(int width, int height)
    {
        (int before, int above) = (Screen.Width, Screen.Height);
        Screen.SetSize(width, height);
        try
        {
            ObjInfoBar bar = Hang(Make<Dummy>("foe"));
            float seen = 2 * StageHelper.Instance.fCameraHHalf * width / height;
            Assert.Equal(140 / 1920f, bar.SceneObject.Rect!.Rect.Width * bar.Transform.LocalScale.X / seen, 3);
        }
        finally
        {
            Screen.SetSize(before, above);
        }
    }

    [Fact]
    public void Names_of_players_who_stand_together_can_be_read_one_above_the_other()
    {
        ObjInfoBar[] bars = [.. new[] { "own", "Dorothea", "Frank", "Elif" }.Select((name, i) =>
        {
            ObjInfoBar bar = Hang(Make<Dummy>(name));
            bar.SetPlayBar(100, 100, name, 1, i == 0 ? 1 : 2);
            var player = new SceneObject(name) { IsOn = false }.Add<VarnoNetCharacter>();
            (player.objInfoBar, player.IsLocalPlayer) = (bar, i == 0);
            // The own hero came last.
            Fight.Now.Players.Insert(Math.Max(0, i - 1), player);
            return bar;
        })];
        bars[3].Transform.Parent!.Position += Vector3.UnitX * 5;
        float home = bars[3].Transform.Position.Y;
        Frames(60);
        float row = 50 * bars[0].Transform.LocalScale.Y;
        float[] rows = [.. bars.Select(bar => bar.Transform.Position.Y)];
        Assert.Equal((home, home), (rows[0], rows[3]));
        Assert.True(rows[1] > rows[0] + row && rows[2] > rows[1] + row, string.Join(' ', rows));

        bars[1].Transform.Parent!.Position -= Vector3.UnitX * 5;
        Frames(60);
        Assert.Equal(rows[1], bars[2].Transform.Position.Y, 3);
    }

    [Fact]
    public void A_foe_who_comes_again_has_his_bar_as_high_as_the_first_time()
    {
        PoolManager.Instance.CreatePoolBaseLocal(Read().Copy().Get<ObjInfoBar>()!, "ObjInfoBar", 1);
        DummyFoe foe = Make<DummyFoe>("foe");
        SceneObject hat = new("hat");
        hat.Add<TileRenderer>();
        hat.Transform.SetParent(foe.Transform);
        hat.Transform.LocalPosition = new(0, 3, 0);
        float first = Height();
        Assert.InRange(first, 3, 5);
        foe.SceneObject.IsOn = false;
        Assert.Equal(first, Height());

        float Height() => StageResManager.CreateInfoBar(foe.Transform, null, true)!.Transform.LocalPosition.Y;
    }

    [Fact]
    public void A_shell_and_a_gauge_hang_one_below_the_other()
    {
        Dummy hero = Make<Dummy>("hero");
        ObjInfoBar bar = Hang(hero);
        bar.SetPlayBar(1000, 1000, "Tomas", 7, 2);
        hero.selfBuffManager.nMeasureMax = 5;
        bar.UpdateBuffCB(hero.selfBuffManager);
        float alone = Part("angerbg").AnchoredPosition.Y;
        Buff(1, PerBuffManager.BUFF_TYPE.BUFF_ENERGY_SHIELD, 30);
        hero.selfBuffManager.AddBuff(1, 100, 0, 0);
        bar.UpdateBuffCB(hero.selfBuffManager);
        Assert.Equal((true, true), (Part("spbg").SceneObject.IsOn, Part("spbg").AnchoredPosition.Y - Part("spbg").Rect.Height >= Part("angerbg").AnchoredPosition.Y));
        Assert.True(Part("angerbg").AnchoredPosition.Y < alone);

        RectTransform Part(string name) => bar.Transform.FindDeep(name)!.SceneObject.Rect!;
    }

    [Fact]
    public void Buffs_stand_in_rows_of_four_without_gaps()
    {
        Dummy hero = Make<Dummy>("hero");
        ObjInfoBar bar = Hang(hero);
        bar.SetPlayBar(1000, 1000, "Tomas", 7, 2);
        for (int id = 1; id <= 7; id++)
        {
            Buff(id, PerBuffManager.BUFF_TYPE.BUFF_ADD_ATK_DMG);
            Buffs[id].s_ICON = id == 3 ? "null" : "icon_SKILL_001_00" + id;
            hero.selfBuffManager.AddBuff(id, 0, 0, 0);
        }
        bar.UpdateBuffCB(hero.selfBuffManager);
        var places = bar.SceneObject.GetAllBelow<BuffIcon>().Select(i => i.SceneObject.Rect!.AnchoredPosition).ToArray();
        Assert.Equal([new(0, 0), new(55, 0), new(110, 0), new(165, 0), new(0, -55), new(55, -55)], places);
        hero.selfBuffManager.ClearBuff();
        bar.UpdateBuffCB(hero.selfBuffManager);
        Assert.Empty(bar.SceneObject.GetAllBelow<BuffIcon>());
    }
}
