using Varno.Screens.Shop;

namespace Varno.Screens.Tests;

public class DoubleClickTests : ScreenFixture
{
    private const int Coppers = 1, Goods = 10104;

    private static int Bought() => Net.dicShop.GetValueOrDefault(Goods)?.netShopRecord?.Count ?? 0;

    [Fact]
    public void Whoever_clicks_twice_buys_once_however_long_something_loads()
    {
        Give(RewardType.Item, Coppers, 100_000);
        foreach (int loading in new[] { 0, 4, 7, 20 })
        {
            int before = Bought();
            ShopBuyUI window = Open<ShopBuyUI>("UI_ShopBuy", ui => ui.Setup(Data.SHOP_TABLE_DICT[Goods]));
            Frames(30);
            RectTransform button = Part<Button>(window, "buyBtn").SceneObject.Rect!;
            Vector2 at = UiSpace.ToScreen(button.ToWorld(new(button.Rect.Center, 0)));
            UIManager.Instance.UpdateLoadingBlock(loading > 0);
            for (int frame = 0; frame < 120; frame++)
            {
                if (frame == loading) UIManager.Instance.UpdateLoadingBlock(false);
                Pointers.Feed(0, at, frame is < 3 or >= 14 and < 17);
                Frames();
            }
            Assert.Equal(before + 1, Bought());
            foreach (VarnoUIBase open in new[] { UIManager.Instance.LastUI!, window })
            {
                open.OnClickCloseBtn();
                Gone(open);
                Frames(20);
            }
        }
    }
}
