using Varno.Game.Events;
using Varno.Game.Heroes;
using Varno.Game.Shop;
using Varno.Screens.Items;
using Varno.Screens.Recruiting;
using Varno.Screens.Shop;

namespace Varno.Screens.Tests;

public class ShopPageTests : ScreenFixture
{
    private const int FirstKiln = 1, FreeToday = 201, Broom = 10102, CeladonShard = 20102, BurntSoup = 71002;

    [Fact]
    public void Who_shops_on_into_a_new_day_finds_full_shelves_and_a_free_opening()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_MONEY, 5000);
        Ask(new GachaReq { GachaEventID = FirstKiln });
        Ask(new GachaReq { GachaEventID = FreeToday });
        Ask(new PurchaseItemReq { ShopItemID = Broom, Count = (short)Data.SHOP_TABLE_DICT[Broom].n_LIMIT });
        GachaUI kiln = Open<GachaUI>("UI_Gacha", page => page.Setup(null));
        ShopTopUI shop = Open<ShopTopUI>("UI_ShopTop", page => page.Setup());
        Until(() => SoldOut() == 1);
        Assert.DoesNotContain("KILN_FREE", Buttons());

        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Ask(new RetrieveMailListReq());
        Until(() => SoldOut() == 0 && Buttons().Contains("KILN_FREE"));

        int SoldOut() => shop.SceneObject.GetAllBelow<ShopItemUnit>().Count(cell => cell.Transform.FindDeep("soldOut")!.SceneObject.IsOn);
        string[] Buttons() => [.. kiln.SceneObject.GetAllBelow<Text>(includeOff: true).Select(text => text.Key)];
    }

    /// <summary>To the server it would be something that this game's tables don't know, and the game would have to begin anew.</summary>
    [Fact]
    public void Whoever_says_yes_when_an_offer_is_over_only_hears_so()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 1000);
        SHOP_TABLE offer = ExtendDataHelper.Instance.GetShopTableByOpening(VarnoGameManager.Instance.ServerUnixTimeNowUTC).First(row => row.n_COIN_ID == VarnoConst.ITEMID_FREE_JEWEL && !TableTexts.IsNone(row.s_END_TIME));
        ShopBuyUI question = Open<ShopBuyUI>("UI_ShopBuy", window => window.Setup(offer));
        WallClock.Set(TableTexts.Date(offer.s_END_TIME).AddDays(1));
        Until(() => GameServerService.Instance.DayChange, 60);
        int crystals = PlayerHelper.Instance.GetTotalJewel();
        question.OnClickBuy();
        Gone(question);
        Frames(60);
        Assert.Equal((crystals, false), (PlayerHelper.Instance.GetTotalJewel(), UI.IsOpen(CommonUI.Urgent)));
    }

    [Fact]
    public void Shards_tell_how_many_mend_a_hero_and_then_how_many_make_a_star()
    {
        int shard = Data.SHOP_TABLE_DICT[CeladonShard].n_PRODUCT_ID;
        Assert.True(StarHelper.Instance.GetUnlockDataByItem(Data.ITEM_TABLE_DICT[shard], out StarHelper.UnlockData hero));
        Give(RewardType.Item, shard, 12);
        Assert.Equal((true, $"12/{hero.Count}"), Told());
        Give(RewardType.Character, hero.Id);
        Assert.Equal((false, $"12/{StarHelper.Instance.GetCostByStarTable(hero.StarType, hero.Id, 0)}"), Told());

        (bool IsLocked, string Progress) Told()
        {
            ShopBuyUI window = Open<ShopBuyUI>("UI_ShopBuy", buy => buy.Setup(Data.SHOP_TABLE_DICT[CeladonShard]));
            (bool, string) told = (Part<Transform>(window, "lockMark").SceneObject.IsOn, Part<Text>(window, "textStar").Value);
            window.OnClickCloseBtn();
            Gone(window);
            return told;
        }
    }

    [Fact]
    public void What_ends_with_the_month_tells_before_it_is_paid_how_much_of_that_is_left()
    {
        SHOP_TABLE plate = Data.SHOP_TABLE_DICT.Values.Single(row => row.n_PRODUCT_TYPE == (int)RewardType.Service && Data.SERVICE_TABLE_DICT[row.n_PRODUCT_ID].n_DURATION == 0);
        ShopBuyUI window = Open<ShopBuyUI>("UI_ShopBuy", buy => buy.Setup(plate));
        Assert.Equal(VarnoGameUtility.GetRemainTimeText(VarnoGameManager.Instance.GetNextMonth()), Part<Text>(window, "textOwned").Value);
    }

    /// <summary>Before that nobody finds the presents, and the month may end meanwhile.</summary>
    [Fact]
    public void The_second_row_of_the_months_presents_is_sold_once_there_is_a_first_one()
    {
        Assert.False(IsSold());
        Reach(VarnoConst.OPENRANK_MONTHLY_ACTIVE);
        Assert.True(IsSold());

        bool IsSold()
        {
            ShopTopUI shop = Open<ShopTopUI>("UI_ShopTop", page => page.Setup(ShopTab.Crystals, 1));
            Until(() => shop.SceneObject.GetBelow<ShopItemUnit>() is not null);
            bool isSold = shop.SceneObject.GetAllBelow<Text>().Any(text => text.Value == Texts.GetStr("SERVICE_NAME_3"));
            shop.OnClickCloseBtn();
            Gone(shop);
            return isSold;
        }
    }

    [Fact]
    public void A_card_is_sold_as_a_card_and_lies_in_the_album_at_once()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 1000);
        SHOP_TABLE row = Data.SHOP_TABLE_DICT[BurntSoup];
        Assert.Equal(VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.CARDTEXT_TABLE_DICT, "CARD_NAME_2"), Tables.GetItemName(row.n_PRODUCT_ID));
        Assert.Equal(Texts.GetStr("SHOP_OWNED", 0), Owned());
        Ask(new PurchaseItemReq { ShopItemID = BurntSoup, Count = 1 });
        Assert.Equal(Texts.GetStr("SHOP_OWNED", 1), Owned());

        string Owned()
        {
            ShopBuyUI window = Open<ShopBuyUI>("UI_ShopBuy", buy => buy.Setup(row));
            string told = Part<Text>(window, "textOwned").Value;
            window.OnClickCloseBtn();
            Gone(window);
            return told;
        }
    }

    [Fact]
    public void What_operators_sell_comes_out_after_other_goods_of_theirs()
    {
        const int First = 990001, Second = 990002, Glaze = 600004;
        foreach ((int id, int before) in new[] { (First, 0), (Second, First) })
            Net.dicShopEx[id] = new() { netShopExInfo = new() { n_ID = id, n_MAIN_TYPE = 1, n_SUB_TYPE = 1, n_PRODUCT_TYPE = 1, n_PRODUCT_ID = Glaze, n_PRODUCT_MOUNT = 1, n_COIN_ID = 1, n_LIMIT = 1, n_PRE = before } };
        ExtendDataHelper.Instance.Reset();
        Assert.Equal(1, Glazes());
        Net.dicShop[First] = new() { netShopRecord = new() { ShopID = First, Count = 1 } };
        Assert.Equal(2, Glazes());

        int Glazes()
        {
            ShopTopUI shop = Open<ShopTopUI>("UI_ShopTop", page => page.Setup());
            Until(() => shop.SceneObject.GetBelow<ShopItemUnit>() is not null);
            int found = shop.SceneObject.GetAllBelow<ShopItemUnit>().Count(cell => cell.Transform.FindDeep("textName")!.SceneObject.Get<Text>()!.Value == Tables.GetItemName(Glaze));
            shop.OnClickCloseBtn();
            Gone(shop);
            return found;
        }
    }

    [Fact]
    public void What_is_no_longer_on_sale_has_left_the_shelf_after_a_purchase()
    {
        const int Offer = 990001;
        Net.dicShopEx[Offer] = new() { netShopExInfo = new() { n_ID = Offer, n_MAIN_TYPE = 1, n_SUB_TYPE = 1, n_PRODUCT_TYPE = 1, n_PRODUCT_ID = 600004, n_PRODUCT_MOUNT = 1, n_COIN_ID = 1 } };
        ExtendDataHelper.Instance.Reset();
        ShopTopUI shop = Open<ShopTopUI>("UI_ShopTop", page => page.Setup());
        LoopScroll shelf = Part<LoopScroll>(shop, "scrollRect");
        Until(() => shelf.Total > 0);
        int before = shelf.Total;
        SHOP_TABLE offer = ExtendDataHelper.Instance.SHOP_TABLE_DICT[Offer];
        (offer.s_BEGIN_TIME, offer.s_END_TIME) = ("2001-01-01 05:00:00", "2001-01-02 05:00:00");
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_SHOP);
        Assert.Equal(before - 1, shelf.Total);
    }

    [Fact]
    public void Shards_of_a_hero_who_was_mended_on_a_page_above_lie_on_the_shelf()
    {
        const int Shards = 2;
        ShopTopUI shop = Open<ShopTopUI>("UI_ShopTop", page => page.Setup(ShopTab.Goods, Shards));
        LoopScroll shelf = Part<LoopScroll>(shop, "scrollRect");
        Until(() => shelf.Total > 0);
        int before = shelf.Total;
        VarnoUIBase crew = Open<VarnoUIBase>(HeroScreens.Crew.Layout, page => page.Setup());
        Assert.True(StarHelper.Instance.GetUnlockDataByItem(Data.ITEM_TABLE_DICT[Data.SHOP_TABLE_DICT[CeladonShard].n_PRODUCT_ID], out StarHelper.UnlockData hero));
        Give(RewardType.Character, hero.Id);
        crew.OnClickCloseBtn();
        Gone(crew);
        Assert.Equal(before + 1, shelf.Total);
    }

    [Fact]
    public void Whoever_is_led_to_the_exchange_by_a_missing_shard_finds_it_before_all_others()
    {
        const int Exchange = 2;
        SHOP_TABLE last = ExtendDataHelper.Instance.SHOP_TABLE_DICT.Values.Where(row => row is { n_MAIN_TYPE: Exchange, n_SUB_TYPE: 1 }).MaxBy(row => row.n_SORT)!;
        Open<ItemHowToGetUI>("UI_ItemHowToGet", ways => ways.Setup(Data.ITEM_TABLE_DICT[last.n_PRODUCT_ID], 30));
        ShopTopUI shop = Open<ShopTopUI>("UI_ShopTop", page => { page.DefaultSubIdx = Exchange; page.Setup(); });
        Until(() => shop.SceneObject.GetBelow<ShopItemUnit>() is not null);
        Assert.Equal(Tables.GetItemName(last.n_PRODUCT_ID), Part<Text>(shop, "textName").Value);
    }

    /// <summary>Otherwise the next strokes would buy what lies beside it, for crystals.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void Whoever_is_led_to_goods_begins_on_them_unless_they_are_sold_out(short bought, bool onSheet)
    {
        Give(RewardType.Item, VarnoConst.ITEMID_MONEY, 5000);
        if (bought > 0) Ask(new PurchaseItemReq { ShopItemID = Broom, Count = bought });
        Open<ItemHowToGetUI>("UI_ItemHowToGet", ways => ways.Setup(Data.ITEM_TABLE_DICT[Data.SHOP_TABLE_DICT[Broom].n_PRODUCT_ID], 30));
        ShopTopUI shop = Open<ShopTopUI>("UI_ShopTop", page => page.Setup());
        Until(() => shop.SceneObject.GetBelow<ShopItemUnit>() is not null);
        Assert.Equal(onSheet, shop.LedTo is Toggle { IsOn: true });
    }
}
