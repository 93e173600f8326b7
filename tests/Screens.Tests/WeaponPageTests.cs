using Varno.Game.Weapons;
using Varno.Screens.Heroes;
using Varno.Screens.Weapons;

namespace Varno.Screens.Tests;

/// <summary>What is pressed on the pages of a weapon is what happens, and no more of it is paid than it takes.</summary>
public class WeaponPageTests : ScreenFixture
{
    private const int Coppers = 1, Practice = 7, BestCloth = 100003;

    private static void Press(Component control)
    {
        foreach (IPointerClick heard in control.SceneObject.GetAll<Component>().OfType<IPointerClick>()) heard.OnPointerClick(new(0, default, default, default, null));
    }

    [Fact]
    public void Practice_trains_what_was_pressed_last()
    {
        int weapon = Me.MainWeaponID;
        foreach ((int item, int amount) in new[] { (VarnoConst.ITEMID_PLAYER_EXP, 100_000), (BestCloth, 10), (Coppers, 100_000), (Practice, 1000) }) Give(RewardType.Item, item, amount);
        Ask(new WeaponAddExpReq { WeaponID = weapon, ItemConsumptionList = [new() { ItemID = BestCloth, Amount = 10 }] });
        Ask(new WeaponExpertTransferReq { WeaponID = weapon, TransferAmount = 1000 });
        WeaponInfoUI page = Open<WeaponInfoUI>("UI_WEAPONINFO", ui => ui.Setup(weapon, WeaponPage.Expert));
        Toggle[] kinds = [.. Enumerable.Range(0, 5).Select(kind => Part<Toggle>(page, "kinds", kind))];
        foreach (int kind in new[] { 1, 4, 0 })
        {
            Press(kinds[kind]);
            Assert.Equal(kinds[kind], Assert.Single(kinds, other => other.IsOn));
        }
        page.SceneObject.GetBelow<WeaponExpertPage>()!.OnUpgradeTypeGo();
        Until(() => Net.dicWeapon[weapon].netExpertInfos!.Sum(kind => kind.ExpertLevel) > 0);
        Assert.Equal(1, Net.dicWeapon[weapon].netExpertInfos!.Single(kind => kind.ExpertLevel > 0).ExpertType);
        // What waits for the weapon's next levels is no longer marked, the rest is.
        Ask(new WeaponExpertUpReq { WeaponID = weapon, ExpertType = 1, UpgradeIDList = [2, 3] });
        Press(kinds[1]);
        Assert.Equal([false, true, true, true, true], kinds.Select((_, kind) => Part<Image>(page, "marks", kind).SceneObject.IsOn));
    }

    [Fact]
    public void The_last_level_is_reached_with_what_it_takes_and_then_nothing_more_is_fed()
    {
        EXP_TABLE last = Data.EXP_TABLE_DICT.Values.Last();
        int weapon = Me.MainWeaponID, needed = (last.n_TOTAL_WEAPONEXP - last.n_WEAPONEXP + 1999) / 2000;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, last.n_TOTAL_RANKEXP - last.n_RANKEXP);
        Give(RewardType.Item, BestCloth, 2000);
        WeaponInfoUI page = Open<WeaponInfoUI>("UI_WEAPONINFO", ui => ui.Setup(weapon, WeaponPage.Level));
        FeedingPanel feeding = page.SceneObject.GetBelow<FeedingPanel>()!;
        AmountChooser levels = feeding.SceneObject.GetBelow<AmountChooser>()!;
        ExpItemSlot best = feeding.SceneObject.GetAllBelow<ExpItemSlot>().Single(slot => slot.Item?.n_ID == BestCloth);
        levels.OnMost();
        Assert.Equal((needed, 100.Percent()), (best.Used, Part<Text>(page, "explabel").Value));

        // What is changed by hand counts for the next press.
        best.OnUnuse();
        Assert.Equal(0, levels.Amount);
        levels.OnMost();
        Assert.Equal(needed, best.Used);

        // However long it is held, one window says that it is enough.
        ButtonHoldingHelper more = Part<ButtonHoldingHelper>(page, "AddBtn", 2);
        more.OnPointerDown(new(0, default, default, default, null));
        Frames(150);
        CommonUI enough = Shown<CommonUI>("UI_CommonMsg");
        enough.OnClickYes();
        Gone(enough);
        Assert.Equal((false, needed), (UI.IsOpen(CommonUI.Id), best.Used));

        feeding.OnUpgradeGo();
        Until(() => Net.dicWeapon[weapon].netInfo!.Exp > 0);
        Assert.Equal(2000 - needed, Player.GetItemValue(BestCloth));
        Until(() => Part<Text>(page, "limit").Value == Texts.GetStr("SKILL_AT_TOP"));
    }

    [Fact]
    public void Only_a_new_skill_is_celebrated()
    {
        const int Barrel = 5;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, 100_000);
        Give(RewardType.Weapon, Barrel);
        Give(RewardType.Item, VarnoConst.ARMSSKILL_UNLOCK_ITEM, 5);
        Ask(new PullWeaponLiRKSkillReq { WeaponID = Barrel, UseSpecialItem = 1 });
        WeaponSkillPage page = Open<WeaponInfoUI>("UI_WEAPONINFO", ui => ui.Setup(Barrel, WeaponPage.Skills)).SceneObject.GetBelow<WeaponSkillPage>()!;
        page.Choose(WeaponGrowth.SkillSlots);
        List<string> heard = [];
        Sounds.Began = (cue, _) => heard.Add(cue.Name);
        foreach (bool takes in new[] { false, true })
        {
            Ask(new PullWeaponLiRKSkillReq { WeaponID = Barrel, UseSpecialItem = 1 });
            page.OnSpecial();
            SkillChoiceUI choice = Shown<SkillChoiceUI>("UI_SkillChoice");
            // Whoever closes it first finds both again, and pays no more.
            int left = Player.GetItemValue(VarnoConst.ARMSSKILL_UNLOCK_ITEM);
            choice.OnClickCloseBtn();
            Gone(choice);
            page.OnGo();
            choice = Shown<SkillChoiceUI>("UI_SkillChoice");
            Assert.Equal(left, Player.GetItemValue(VarnoConst.ARMSSKILL_UNLOCK_ITEM));
            heard.Clear();
            if (takes) choice.OnTake();
            else choice.OnKeep();
            Until(() => Net.dicWeapon[Barrel].netLirkSkillInfo!.PulledSkillID == 0);
            Frames(10);
            Assert.Equal(takes, heard.Contains("sys_glow02"));
        }
    }
}
