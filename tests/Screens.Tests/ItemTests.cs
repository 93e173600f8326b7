using Varno.Game.Home;
using Varno.Screens.Gear;
using Varno.Screens.Items;
using Varno.Screens.Rewards;

namespace Varno.Screens.Tests;

public class ItemTests : ScreenFixture
{
    private const int Cloth = 100001, Parcel = 500002, Meal = 500001, Crystals = 2, Coppers = 1;

    private static NetItemInfo Held(int item) => Net.dicItem[item].netItemInfo!;

    [Fact]
    public void Items_are_sold_as_chosen()
    {
        Give(RewardType.Item, Cloth, 7);
        ITEM_TABLE cloth = Data.ITEM_TABLE_DICT[Cloth];
        (int held, int coppers) = (Player.GetItemValue(Cloth), Player.GetItemValue(Coppers));
        ItemInfoUI info = Open<ItemInfoUI>("UI_ItemInfo", ui => ui.Setup(cloth, Held(Cloth), 0));
        Assert.Equal((true, false), (Part<Button>(info, "btnSell").IsWorking, Part<Button>(info, "btnUse").IsWorking));
        info.OnClickSold();
        ItemSellUI shop = Shown<ItemSellUI>("UI_ItemSell");
        shop.OnClickSold();                                     // nothing is chosen yet
        Frames(10);
        Assert.Equal(held, Player.GetItemValue(Cloth));
        List<string> heard = [];
        Sounds.Began = (cue, _) => heard.Add(cue.Name);
        Part<Slider>(shop, "slider").Value = 2;
        Frames(2);
        Assert.Single(heard);
        Sounds.Began = null;
        shop.OnClickSold();
        Until(() => Player.GetItemValue(Cloth) == held - 2);
        Assert.Equal(coppers + 2 * cloth.n_SELL_COUNT, Player.GetItemValue(Coppers));

        AssertRefused(new ItemSellReq { ItemID = Cloth, Amount = held });
        AssertRefused(new ItemSellReq { ItemID = Cloth, Amount = -1 });
        AssertRefused(new ItemSellReq { ItemID = Crystals, Amount = 1 });
        Login();
        Assert.Equal(held - 2, Player.GetItemValue(Cloth));
    }

    [Fact]
    public void It_says_how_many_there_are_also_of_what_nobody_buys()
    {
        Give(RewardType.Item, Parcel, 3);
        Assert.Equal(-1, Data.ITEM_TABLE_DICT[Parcel].n_SELL_ID);
        ItemInfoUI info = Open<ItemInfoUI>("UI_ItemInfo", ui => ui.Setup(Data.ITEM_TABLE_DICT[Parcel], Held(Parcel), 0));
        Assert.Contains(info.SceneObject.GetAllBelow<Text>(), text => text.Value == "×3");
    }

    [Fact]
    public void Parcels_are_opened_until_none_is_left()
    {
        Give(RewardType.Item, Meal, 1);
        Assert.False(HintHelper.Instance.HasParcel);            // a meal is for later
        Give(RewardType.Item, Parcel, 3);
        Assert.True(HintHelper.Instance.HasParcel);
        int crystals = Player.GetItemValue(Crystals);
        ItemUseUI window = Open<ItemUseUI>("UI_ItemUse", ui => ui.Setup(Data.ITEM_TABLE_DICT[Parcel], Held(Parcel), 0));
        window.OnClickUse();
        Gone(window);
        Assert.Equal((0, crystals + 300, false), (Player.GetItemValue(Parcel), Player.GetItemValue(Crystals), HintHelper.Instance.HasParcel));
        Shown<VarnoUIBase>("UI_RewardPopup");
        AssertRefused(new ItemUseReq { ItemID = Parcel, Amount = 1 });
        AssertRefused(new ItemUseReq { ItemID = Cloth, Amount = 1 });
    }

    [Fact]
    public void Parcels_with_more_energy_than_a_player_can_hold_stay_closed()
    {
        Give(RewardType.Item, Meal, 10 - Player.GetItemValue(Meal));
        Give(RewardType.Item, VarnoConst.ITEMID_AP, VarnoConst.MAX_AP - 120 - Player.GetStamina());
        ItemUseUI window = Open<ItemUseUI>("UI_ItemUse", ui => ui.Setup(Data.ITEM_TABLE_DICT[Meal], Held(Meal), 0));
        // As many are chosen as there is room for, however many he has.
        AssertRefused(new ItemUseReq { ItemID = Meal, Amount = 3 });
        window.OnClickUse();
        Until(() => Player.GetItemValue(Meal) == 8);
        Assert.Equal(VarnoConst.MAX_AP, Player.GetStamina());
        Frames(60);
        window.OnClickUse();
        Shown<TipUI>("UI_Tip");
        Assert.Equal(8, Player.GetItemValue(Meal));

        // Whoever has too much already still opens those without any.
        Give(RewardType.Item, VarnoConst.ITEMID_AP, 50);
        Give(RewardType.Item, Parcel, 1);
        Open<ItemUseUI>("UI_ItemUse", ui => ui.Setup(Data.ITEM_TABLE_DICT[Parcel], Held(Parcel), 0)).OnClickUse();
        Until(() => Player.GetItemValue(Parcel) == 0);
    }

    [Theory]
    [InlineData(1, 0, 0, 0, 1, true)]
    [InlineData(1, 0, 0, 0, 2, false)]                          // the player's level is too low
    [InlineData(1, 999, 0, 1, 1, false)]                        // a story stage that doesn't exist
    [InlineData(3, 0, 0, 0, 1, false)]                          // the feature itself opens later
    [InlineData(6, 1, 1, 0, 1, true)]
    public void A_way_opens_with_what_it_leads_to(int kind, int x, int y, int z, int level, bool open) =>
        Assert.Equal(open, ItemHowToGetUI.IsSystemOpen(new() { n_UILINK = kind, n_VALUE_X = x, n_VALUE_Y = y, n_VALUE_Z = z, n_RANK = level }));

    [Fact]
    public void Gear_tells_about_itself_and_its_list_stays_where_the_player_left_it()
    {
        EQUIP_TABLE helmet = Data.EQUIP_TABLE_DICT.Values.First();
        ItemDetails.Show(new NetRewardInfo { RewardType = (sbyte)RewardType.Equipment, RewardID = helmet.n_ID, Amount = 1 });
        ItemInfoUI info = Shown<ItemInfoUI>("UI_ItemInfo");
        Assert.Equal(VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.EQUIPTEXT_TABLE_DICT, helmet.w_NAME), Part<Text>(info, "textItemName").Value);
        info.OnClickCloseBtn();
        Gone(info);

        for (int id = 1001; id <= 1120; id++) Net.dicEquip[id] = new() { netEquipmentInfo = new() { EquipmentID = id, EquipItemID = helmet.n_ID } };
        ItemBoxUI box = Open<ItemBoxUI>("UI_ItemBox", ui => ui.Setup(ItemType.Currency));
        LoopScroll list = Part<LoopScroll>(box, "scrollRect");
        list.Refill(60);
        Frames(5);
        int first = list.ItemStart;
        Assert.InRange(first, 40, 60);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_PLAYER_BOX);
        Frames(5);
        Assert.Equal(first, list.ItemStart);
        box.OnTab((int)ItemType.Consumption - 1);
        Assert.Equal(0, list.ItemStart);
    }

    [Fact]
    public void A_place_of_the_rack_opens_with_a_sound_of_its_own_and_what_it_tells_fades_in()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[20].n_TOTAL_RANKEXP);
        foreach (int item in new[] { 210004, 200003, Coppers }) Give(RewardType.Item, item, 9000);
        BackupSystemUI rack = Open<BackupSystemUI>("UI_BackupSystem", ui => ui.Setup());
        CanvasGroup told = Part<CanvasGroup>(rack, "ChangeInfoRoot");
        rack.SceneObject.GetAllBelow<EquipBackupCell>().ElementAt(1).OnClickBtn();
        Assert.Equal(0, told.Alpha);
        Until(() => told.Alpha == 1);
        rack.SceneObject.GetAllBelow<EquipBackupCell>().First().OnClickBtn();
        foreach (SystemSE sound in new[] { SystemSE.UNLOCK, SystemSE.UPGRADE })
        {
            int level = Net.dicBenchWeaponInfo.GetValueOrDefault(1)?.netBenchInfo?.Level ?? 0;
            rack.OnUpgradeBenchSlot();
            Until(() => Net.dicBenchWeaponInfo.GetValueOrDefault(1)?.netBenchInfo?.Level == level + 1);
            Assert.Equal(sound, AudioManager.Instance.LastSystemSE.Cue);
        }
    }

    [Fact]
    public void Whoever_strikes_once_more_after_opening_a_place_of_the_rack_does_not_pay_for_its_next_level()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[40].n_TOTAL_RANKEXP);
        foreach (int item in new[] { 210004, 200003, Coppers }) Give(RewardType.Item, item, 9000);
        BackupSystemUI rack = Open<BackupSystemUI>("UI_BackupSystem", ui => ui.Setup());
        Frames(60);
        rack.LedTo = Part<Button>(rack, "UnLockBtn");
        foreach (string key in new[] { "Down", "Enter", "Enter" })
        {
            Keyboard.Feed(key, true);
            Frames(2);
            Keyboard.Feed(key, false);
            Frames(60);
        }
        Assert.Equal(1, (int)Net.dicBenchWeaponInfo[1].netBenchInfo!.Level);
    }

    [Fact]
    public void Tiri_looks_at_a_new_piece_before_she_says_something_and_then_nothing_to_an_empty_room()
    {
        const int Apron = 1;
        CueSheet voice = Sounds.FindSheet(AudioManager.NAVI_MENU)!;
        foreach (bool stays in new[] { true, false })
        {
            List<string> heard = [];
            EquipGetPopup popup = Open<EquipGetPopup>(EquipGetPopup.Id.Layout, ui => ui.Setup(new() { EquipItemID = Apron }));
            Sounds.Began = (cue, _) => heard.Add(cue.Name);
            if (!stays) popup.OnClickCloseBtn();
            Frames(60);
            Assert.Equal(stays, heard.Exists(name => Enumerable.Range(16, 7).Any(line => voice.TryGetCue(line, out CueData said) && said.Name == name)));
            Sounds.Began = null;
            if (stays) popup.OnClickCloseBtn();
            Gone(popup);
        }
    }

    [Theory]
    [InlineData(RewardType.Item, Cloth), InlineData(RewardType.Weapon, 1), InlineData(RewardType.Character, 1), InlineData(RewardType.Equipment, 1), InlineData(RewardType.Chip, 1)]
    public void Whatever_a_prize_is_it_says_what_it_does(RewardType type, int id)
    {
        ItemDetails.Show(new NetRewardInfo { RewardType = (sbyte)type, RewardID = id, Amount = 1 });
        ItemInfoUI info = Shown<ItemInfoUI>("UI_ItemInfo");
        Assert.True(Part<Text>(info, "textItemName").Value.Length > 0 && Part<Text>(info, "textItemTip").Value.Length > 0);
        info.OnClickCloseBtn();
        Gone(info);
    }

    [Fact]
    public void A_screen_answers_again_after_the_last_celebration()
    {
        ItemInfoUI info = Open<ItemInfoUI>("UI_ItemInfo", ui => ui.Setup(Data.ITEM_TABLE_DICT[Cloth], null, 0));
        int ended = 0;
        info.Celebrate(default, Improvement.Star, () => ended++);
        Frames(20);
        info.Celebrate(default, ended: () => ended++);
        Until(() => ended == 1);
        info.OnClickCloseBtn();
        Assert.True(info.IsLock && UI.IsOpen(ItemScreens.Info));
        Until(() => ended == 2);
        info.OnClickCloseBtn();
        Gone(info);
    }

    [Fact]
    public void A_page_hides_home_even_while_something_on_it_celebrates()
    {
        VarnoUIBase home = UI.Find(new ScreenId<VarnoUIBase>("UI_Hometop"))!, page = Open<VarnoUIBase>("UI_ItemBox", ui => ui.Setup());
        page.Celebrate(default, Improvement.Star);
        VarnoUIBase window = Open<ItemInfoUI>("UI_ItemInfo", ui => ui.Setup(Data.ITEM_TABLE_DICT[Cloth], null, 0));
        Assert.True(page is { IsLock: true, IsVisible: true } && !home.IsVisible);
        window.OnClickCloseBtn();
        Gone(window);
        Assert.False(home.IsVisible);
    }
}
