namespace Varno.Battle.Tests;

public class ButtonDisplayTests : PadFixture
{
    private sealed class Hero : VarnoCharacter;

    private readonly Hero _hero = new SceneObject("hero").Add<Hero>();
    private static readonly Color Red = new(1, 0.45f, 0.4f);

    private static Text Count => Button(ButtonId.SKILL0).Transform.FindDeep("BulletText")!.SceneObject.Get<Text>()!;
    private static Text Seconds => Button(ButtonId.SKILL0).Transform.FindDeep("MaskText")!.SceneObject.Get<Text>()!;
    private static float Cover => Button(ButtonId.SKILL0).Transform.FindDeep("Mask")!.SceneObject.Get<Image>()!.FillAmount;

    private void Show(WeaponStruct slot, VirtualButtonId id = VirtualButtonId.SKILL0) => Button(ButtonId.SKILL0).UpdateValue(id, slot, _hero, new());

    private static WeaponStruct Slot(MagazineType type, float left, float since, int reload = 2000, int pause = 100, int cost = 1)
    {
        var row = new SKILL_TABLE { n_MAGAZINE_TYPE = (int)type, n_MAGAZINE = 10, n_RELOAD = reload, n_FIRE_SPEED = pause, n_USE_COST = cost };
        var slot = new WeaponStruct { BulletData = row, FastBulletDatas = [row], MagazineRemain = left, WeaponData = new() { n_TYPE = (int)WeaponType.Buster } };
        slot.LastUseTimer.SetTime(since);
        return slot;
    }

    [Theory]
    [InlineData(250, 300, 100, "2/3", false, 0.8333f)]
    [InlineData(50, 300, 100, "0/3", true, 0.1667f)]
    [InlineData(300, 300, 100, "3/3", false, 1)]
    [InlineData(100, 150, 100, "", false, 1)]
    [InlineData(80, 150, 100, "", false, 0.5333f)]
    [InlineData(60, 100, 100, "", false, 0.6f)]
    [InlineData(0, 0, 100, "", false, 0)]
    public void A_gauge_tells_how_often_it_pays(int now, int max, int cost, string count, bool red, float part)
    {
        (_hero.selfBuffManager.nMeasureNow, _hero.selfBuffManager.nMeasureMax) = (now, max);
        Show(Slot(MagazineType.MEASURE, 0, 0, cost: cost));
        Assert.Equal((count, ""), (Count.Value, Seconds.Value));
        if (count.Length > 0) Assert.Equal(red ? Red : Color.White, Count.Color);
        Assert.Equal(1 - part, Cover, 3);
    }

    [Fact]
    public void A_magazine_counts_down_and_reloads()
    {
        Show(Slot(MagazineType.NORMAL, 7, 50));
        Assert.Equal(("7/10", "", 0f), (Count.Value, Seconds.Value, Cover));
        Show(Slot(MagazineType.NORMAL, 7, 150, pause: 600));
        Assert.Equal(("0.5", 0.75f), (Seconds.Value, Cover));
        Show(Slot(MagazineType.NORMAL, 7, 150, pause: 599));
        Assert.Equal("", Seconds.Value);
        Show(Slot(MagazineType.NORMAL, 0, 500));
        Assert.Equal(("0/10", Red, "1.5", 0.75f), (Count.Value, Count.Color, Seconds.Value, Cover));

        WeaponStruct hot = Slot(MagazineType.ENERGY, 2.5f, 500);
        hot.ForceLock = true;
        Show(hot);
        Assert.Equal(("0", Red, "1.5"), (Count.Value, Count.Color, Seconds.Value));
        hot.ForceLock = false;
        Show(hot);
        Assert.Equal(("2.5", ""), (Count.Value, Seconds.Value));
        Assert.NotEqual(Red, Count.Color);
    }

    [Fact]
    public void Only_the_buttons_of_a_ban_are_covered()
    {
        SceneObject ban = Button(ButtonId.SKILL0).Transform.FindDeep("BanMask")!.SceneObject;
        _hero.LockSkill = true;
        Show(Slot(MagazineType.NORMAL, 5, 0), VirtualButtonId.SELECT);
        Assert.False(ban.IsOn);
        Show(Slot(MagazineType.NORMAL, 5, 0));
        Assert.True(ban.IsOn);
        Button(ButtonId.SKILL0).AllowUpdate = _hero.LockSkill = false;
        Show(Slot(MagazineType.NORMAL, 5, 0));
        Assert.True(ban.IsOn);
    }
}
