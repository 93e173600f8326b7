using Varno.Game.Heroes;
using Varno.Screens.Recruiting;
using Varno.Screens.Shop;

namespace Varno.Screens.Tests;

public class ShopPageTests : ScreenFixture
{
    private const int FirstKiln = 1, FreeToday = 201, Broom = 10102, CeladonShard = 20102;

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
}
