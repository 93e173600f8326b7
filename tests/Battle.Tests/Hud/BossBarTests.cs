namespace Varno.Battle.Tests;

public class BossBarTests : HudFixture
{
    private BossBar[] Bars => _hud.SceneObject.GetAllBelow<BossBar>();

    private static void Set(StageObjBase boss, int hp)
    {
        boss.Hp = hp;
        boss.UpdateHurtAction();
    }

    [Fact]
    public void A_bar_fills_up_and_then_goes_down_layer_by_layer()
    {
        Dummy boss = Make<Dummy>("boss", 3000);
        int full = 0;
        _hud.InitBar(boss, 3, 3000, 3000, "icon", true);
        _hud.FullBossBarHP(100, 0, () => full++);
        Frames(60);
        Assert.Equal((0, 1), (full, Bars[0].Shown.Below));
        Frames(65);
        Assert.Equal((1, (2, 1f)), (full, Bars[0].Shown));
        foreach ((int hp, int below, float part) in new[] { (2500, 2, 0.5f), (1900, 1, 0.9f), (1000, 0, 1), (1, 0, 0.001f) })
        {
            Set(boss, hp);
            Frames();
            Assert.Equal((below, part), Bars[0].Shown);
        }
        Set(boss, 0);
        Assert.Equal((0, false), (Bars.Length, boss.CheckHurtAction()));
    }

    [Fact]
    public void Under_steady_fire_one_sees_what_the_last_second_has_done()
    {
        Dummy boss = Make<Dummy>("boss", 1000);
        _hud.InitBar(boss, 1, 1000, 1000, "icon", true);
        _hud.FullBossBarHP(100, 0, () => { });
        Frames(125);
        HealthBar health = Bars[0].SceneObject.GetBelow<HealthBar>()!;
        for (int hp = 990; hp > 700; hp -= 10)
        {
            Set(boss, hp);
            Frames(2);
        }
        Assert.Equal((0.71f, 1f), health.Shown);
        Frames(20);
        Set(boss, 700);
        Frames(3);
        Assert.InRange(health.Shown.Trail, 0.72f, 0.95f);
        Frames(40);
        Assert.Equal((0.7f, 0.7f), health.Shown);
    }

    [Fact]
    public void The_last_hits_shorten_the_bar_too()
    {
        Dummy boss = Make<Dummy>("boss", 1000);
        _hud.InitBar(boss, 1, 1000, 1000, "icon", true);
        _hud.FullBossBarHP(100, 0, () => { });
        Frames(125);
        Image front = Bars[0].SceneObject.GetAllBelow<Image>().Single(static image => image.SceneObject.Name == "front");
        float last = front.RectTransform.Rect.Width;
        foreach (int hp in new[] { 100, 80, 60, 40 })
        {
            Set(boss, hp);
            Frames();
            Assert.InRange(front.RectTransform.Rect.Width, 1, last - 5);
            last = front.RectTransform.Rect.Width;
        }
    }

    [Fact]
    public void Bars_close_up_and_nobody_waits_for_a_boss_who_has_fallen()
    {
        Dummy first = Make<Dummy>("a"), second = Make<Dummy>("b");
        foreach (Dummy boss in new[] { first, second }) _hud.InitBar(boss, 1, 1000, 1000, "icon", true);
        float top = Bars[0].SceneObject.Rect!.AnchoredPosition.Y, next = Bars[1].SceneObject.Rect!.AnchoredPosition.Y;
        Assert.True(next < top);
        int full = 0;
        _hud.FullBossBarHP(100, 0, () => full++);
        Frames(5);
        Set(first, 0);
        Assert.Equal(top, Assert.Single(Bars).SceneObject.Rect!.AnchoredPosition.Y);
        Set(second, 0);
        Frames(2);
        Assert.Equal(1, full);
        _hud.FullBossBarHP(100, 0, () => full++);
        Assert.Equal(2, full);
    }

    [Fact]
    public void The_empty_bar_of_somebody_who_lies_there_goes_when_the_next_one_comes()
    {
        Dummy first = Make<Dummy>("a"), second = Make<Dummy>("b");
        _hud.InitBar(first, 1, 1000, 1000, "icon", false);
        float top = Bars[0].SceneObject.Rect!.AnchoredPosition.Y;
        Set(first, 0);
        Assert.Equal((first, 0f), (Assert.Single(Bars).Boss, Bars[0].Shown.Part));
        _hud.InitBar(second, 1, 1000, 1000, "icon", true);
        Assert.Equal((second, top), (Assert.Single(Bars).Boss, Bars[0].SceneObject.Rect!.AnchoredPosition.Y));
    }

    [Fact]
    public void The_bar_of_somebody_who_joins_the_fight_fills_by_itself()
    {
        _hud.InitBar(Make<Dummy>("helper", 1000), 1, 1000, 1000, "icon", true);
        Frames(125);
        Assert.Equal(1, Bars[0].Shown.Part);
    }

    [Fact]
    public void A_boss_whom_everybody_fights_is_healed_and_counts_what_he_lost()
    {
        _hud.NowStageTable = new() { n_TYPE = (int)StageType.RaidBoss };
        Dummy boss = Make<Dummy>("boss");
        _hud.InitBar(boss, 1, 1000, 1000, "icon", true);
        boss.Hp = 300;
        Frames(70);
        Assert.Equal((1000, 700, 0), (boss.Hp, boss.HealHp, Bars.Length));
    }
}
