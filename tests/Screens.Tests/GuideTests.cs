using Varno.Screens.Guide;

namespace Varno.Screens.Tests;

public class GuideTests : ScreenFixture
{
    [Theory]
    [InlineData(1001, 1000, "SS", 1)]
    [InlineData(1000, 1000, "S", 1)]
    [InlineData(85, 100, "S", .85f)]
    [InlineData(84, 100, "A", .84f)]
    [InlineData(70, 100, "A", .7f)]
    [InlineData(50, 100, "B", .5f)]
    [InlineData(49, 100, "C", .49f)]
    [InlineData(5, 0, "SS", 1)]
    [InlineData(0, 0, "C", 0)]
    public void Grades_begin_at_their_limits(int power, int wanted, string grade, float part) =>
        Assert.Equal((grade, part), (GuideGrade.Of(power, wanted).Name, GuideGrade.Part(power, wanted)));

    [Fact]
    public void It_lists_what_the_level_allows_and_leads_there()
    {
        Me.SubWeaponID = 0;
        Me.Exp = Data.EXP_TABLE_DICT[9].n_TOTAL_RANKEXP - 1;
        GuideUI guide = Open<GuideUI>("UI_Guide", ui => ui.Setup(GuideUI.GuideType.POWER));
        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 8], guide.Shown.Select(e => e.Row.n_ID));
        Assert.Equal([true, true, true, true, false, false, true, true], guide.Shown.Select(e => e.IsOpen));
        Assert.Equal((1800, 0), (guide.Shown[0].Wanted, guide.Shown[2].Wanted));
        // There is a way from the main weapon, none from a second one that nobody holds.
        Assert.Equal([true, true, false, false, false, false, true, true], guide.Shown.Select(e => e.Go is not null));
        string words = LocalizationManager.Instance.GetStr("BPGUIDE_RANK_C");
        Until(() => Part<Text>(guide, "textDialog").Value == words);

        guide.OnClickTab((int)GuideUI.GuideType.OBTAIN);
        Assert.Equal([101], guide.Shown.Select(e => e.Row.n_ID));
        Part<Toggle>(guide, "kind", (int)GuideUI.ToggleType.EQUIP - 1).IsOn = true;
        Assert.Equal([109, 112], guide.Shown.Select(e => e.Row.n_ID));

        // Whoever comes back from there goes on where he was. Has he outgrown the table meanwhile, he is compared with its last row.
        guide.SetCanvas(false);
        Me.Exp = int.MaxValue;
        guide.SetCanvas(true);
        Assert.All(guide.Shown, e => Assert.Equal((int)GuideUI.ToggleType.EQUIP, e.Row.n_TYPE));
        guide.OnClickTab((int)GuideUI.GuideType.POWER);
        Assert.Equal(Data.BPGUIDE_TABLE_DICT.Values.Last().n_WEAPON_LVUP, guide.Shown.Single(static e => e.Row.n_ID == 1).Wanted);
        guide.OnClickCloseBtn();
        Gone(guide);
    }

    [Fact]
    public void Where_nothing_can_be_found_yet_it_says_from_which_level_on()
    {
        Me.Exp = 0;
        GuideUI guide = Open<GuideUI>("UI_Guide", ui => ui.Setup(GuideUI.GuideType.OBTAIN));
        Assert.Equal("", Part<Text>(guide, "textOpens").Value);
        Part<Toggle>(guide, "kind", (int)GuideUI.ToggleType.EQUIP - 1).IsOn = true;
        Assert.Equal(LocalizationManager.Instance.GetStr("GUIDE_OPEN_RANK", 7), Part<Text>(guide, "textOpens").Value);
    }
}
