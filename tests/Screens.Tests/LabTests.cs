using Varno.Game.Research;
using Varno.Screens.Research;

namespace Varno.Screens.Tests;

/// <summary>What a click in the Lab takes, and what it doesn't.</summary>
public class LabTests : ScreenFixture
{
    private const int Cloth = 101, Wire = 102, Clay = 200003, Lids = 200002, Tea = 3;

    private static (int, int, int, int) Purse => (Player.GetCoppers(), Player.GetTotalJewel(), Player.GetItemValue(Clay), Net.researchInfo.dicResearch.Values.Count(t => t.ResearchID != 0));

    private ResearchUI OpenLab(LabPage page)
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[3].n_TOTAL_RANKEXP);
        return Open<ResearchUI>("UI_Research", lab => lab.Setup(page, 1));
    }

    private static ResearchCell Row(ResearchUI lab, int test)
    {
        ResearchCell? found = null;
        Until(() => (found = lab.SceneObject.GetAllBelow<ResearchCell>().FirstOrDefault(c => c.Test == test)) is not null);
        return found!;
    }

    [Fact]
    public void A_test_begins_only_with_what_it_takes_and_on_a_free_table()
    {
        ResearchUI lab = OpenLab(LabPage.Normal);
        var before = Purse;
        Row(lab, Cloth).OnClickRetrieveBtn();
        Shown<VarnoUIBase>("UI_ItemInfo").OnClickCloseBtn();
        Until(() => !UI.IsOpen(new ScreenId("UI_ItemInfo")));
        Assert.Equal(before, Purse);

        Give(RewardType.Item, Clay, 5);
        Give(RewardType.Item, Lids, 3);
        Row(lab, Cloth).OnClickRetrieveBtn();
        Until(() => Purse.Item4 == 1);
        Assert.Equal((before.Item1 - 200, before.Item2, 0, 1), Purse);

        before = Purse;
        Row(lab, Wire).OnClickRetrieveBtn();                // the only table is in use
        Frames(30);
        Assert.Equal(before, Purse);
        Assert.Null(ResearchHelper.Instance.GetResearchInfo(Wire));

        // It is claimed for nothing once its time is over; until then the player is asked first.
        lab.Collect(Cloth);
        Shown<CommonConsumeMsgUI>("UI_CommonConsumeMsg").OnClickCloseBtn();
        Until(() => !UI.IsOpen(CommonConsumeMsgUI.Id));
        Assert.Equal(before, Purse);
        WallClock.Set(WallClock.UtcNow.AddSeconds(1801));
        lab.Collect(Cloth);
        Until(() => Purse.Item4 == 0);
        Assert.Equal(before.Item2, Player.GetTotalJewel());
    }

    /// <summary>One more stroke would begin the list's first test.</summary>
    [Fact]
    public void Arrows_stay_with_a_test_whose_end_was_paid_for()
    {
        Give(RewardType.Item, Lids, 3);
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 100);
        ResearchUI lab = OpenLab(LabPage.Normal);
        ResearchCell wire = Row(lab, Wire);
        wire.OnClickRetrieveBtn();
        Until(() => Purse.Item4 == 1);
        lab.LedTo = Named("fastBtn");
        lab.Collect(Wire);
        CommonConsumeMsgUI price = Shown<CommonConsumeMsgUI>("UI_CommonConsumeMsg");
        Frames(60);
        Click(Part<Button>(price, "YesBtn"));
        Until(() => Purse.Item4 == 0);
        Assert.Same(Named("startBtn"), lab.LedTo);

        Button Named(string name) => wire.SceneObject.GetAllBelow<Button>().Single(button => button.SceneObject.Name == name);
    }

    [Fact]
    public void What_a_festivals_test_has_made_is_there_when_the_festival_is_over()
    {
        const int festival = 1001, test = 1001;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[3].n_TOTAL_RANKEXP);
        Give(RewardType.Item, Clay, 5);
        ResearchUI lab = Open<ResearchUI>("UI_Research", page => page.Setup(LabPage.Event, festival));
        Row(lab, test).OnClickRetrieveBtn();
        Until(() => Purse.Item4 == 1);
        lab.OnClickCloseBtn();
        Until(() => !UI.IsOpen(new ScreenId("UI_Research")));
        WallClock.Set(new(2026, 12, 29, 12, 0, 0, DateTimeKind.Utc));
        Row(Open<ResearchUI>("UI_Research", page => page.Setup(LabPage.Event, festival)), test);
    }

    [Fact]
    public void Tea_stays_where_it_is_while_there_is_too_much_energy()
    {
        ResearchUI lab = OpenLab(LabPage.Free);
        Give(RewardType.Item, VarnoConst.ITEMID_AP, VarnoConst.MAX_AP - 10 - Player.GetStamina());
        int energy = Player.GetStamina();
        FreeResearchCell tea = lab.SceneObject.GetAllBelow<FreeResearchCell>().ElementAt(Tea - 1);
        tea.OnClickRetrieveBtn();
        Frames(30);
        Assert.Equal(energy, Player.GetStamina());
        Assert.Empty(Net.researchInfo.listFreeResearch);
    }

    [Fact]
    public void What_a_service_adds_to_the_tea_doesnt_make_it_too_much()
    {
        const int StrongTea = 40104;
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 5000);
        Ask(new PurchaseItemReq { ShopItemID = StrongTea, Count = 1 });
        ResearchUI lab = OpenLab(LabPage.Free);
        int tea = Data.RESEARCH_TABLE_DICT[Tea].n_GET_AP;
        Give(RewardType.Item, VarnoConst.ITEMID_AP, VarnoConst.MAX_AP - tea - Player.GetStamina());
        lab.SceneObject.GetAllBelow<FreeResearchCell>().ElementAt(Tea - 1).OnClickRetrieveBtn();
        Until(() => Player.GetStamina() > VarnoConst.MAX_AP);
    }
}
