using Varno.Game.Shop;
using Varno.Screens.Shop;

namespace Varno.Screens.Tests;

public class RefillTests : ScreenFixture
{
    private static void Buy(ChargeStaminaUI shop)
    {
        int bought = Bought();
        shop.OnClickBuy();
        shop.OnClickBuy();                                  // a second tap buys nothing more
        Until(() => Bought() > bought);
        Frames(30);
        Assert.Equal(bought + 1, Bought());
    }

    private static int Bought() => Net.dicCharge.GetValueOrDefault((int)ChargeType.ActionPoint)?.netChargeInfo?.Count ?? 0;

    [Fact]
    public void Energy_gets_dearer_with_each_purchase_of_a_day()
    {
        BUYSTEP_TABLE prices = Data.BUYSTEP_TABLE_DICT[(int)BuyStepType.BuyActionPoint];
        ChargeStaminaUI shop = Open<ChargeStaminaUI>("UI_ChargeStamina", ui => ui.Setup(ChargeType.ActionPoint, 0));
        int energy = Player.GetStamina(), crystals = Player.GetTotalJewel();
        for (int i = 0; i < prices.n_STEP1; i++) Buy(shop);
        Buy(shop);
        int spent = prices.n_STEP1 * prices.n_STEP1_COST + prices.n_STEP2_COST;
        Assert.Equal((energy + (prices.n_STEP1 + 1) * prices.n_BUY_COUNT, crystals - spent), (Player.GetStamina(), Player.GetTotalJewel()));

        // What can't be paid is refused here, and by the server too.
        while (Player.GetTotalJewel() >= prices.n_STEP2_COST) Buy(shop);
        (int held, int left, int count) = (Player.GetStamina(), Player.GetTotalJewel(), Bought());
        shop.OnClickBuy();
        Until(() => UI.IsOpen(ItemScreens.Sources) && !UI.IsOpen(ShopScreens.Refill));
        AssertRefused(new ChargeEnergyReq { ChargeType = (sbyte)ChargeType.ActionPoint });
        Login();
        Assert.Equal((held, left, count), (Player.GetStamina(), Player.GetTotalJewel(), Bought()));

        // The next day begins with the first price.
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Login();
        Assert.Equal(0, shop.GetUsedCount(ChargeType.ActionPoint, 0));
    }

    /// <summary>The window stays open, with the next price. Who clicks calmly wants that, too.</summary>
    [Theory]
    [InlineData(15, 1)]
    [InlineData(40, 3)]
    public void Whoever_clicks_on_and_on_buys_once(int apart, int bought)
    {
        const int Time = 3 * 40;
        ChargeStaminaUI shop = Open<ChargeStaminaUI>("UI_ChargeStamina", ui => ui.Setup(ChargeType.ActionPoint, 0));
        Frames(40);
        Vector2 at = UiInput.PlaceOf(Part<Button>(shop, "BuyBtn"))!.Value;
        for (int frame = 0; frame < Time; frame++)
        {
            Pointers.Feed(0, at, frame % apart < 4);
            Frames();
        }
        Assert.Equal(bought, Bought());
    }

    [Theory]
    [InlineData(0, 50, 10)]
    [InlineData(1, 50, 10)]
    [InlineData(2, 100, 10)]
    [InlineData(9, 150, 10)]
    [InlineData(10, 0, 0)]
    public void A_price_holds_for_its_step(int bought, int cost, int amount)
    {
        var prices = new BUYSTEP_TABLE { n_BUY_COUNT = 10, n_STEP1 = 2, n_STEP1_COST = 50, n_STEP2 = 3, n_STEP2_COST = 100, n_STEP3 = 5, n_STEP3_COST = 150 };
        Assert.Equal((cost, amount), Refills.Next(prices, bought));
        Assert.Equal(10, Refills.Allowed(prices));
    }

    [Fact]
    public void A_window_that_stays_open_into_a_new_day_asks_the_first_price_again()
    {
        BUYSTEP_TABLE prices = Data.BUYSTEP_TABLE_DICT[(int)BuyStepType.BuyActionPoint];
        ChargeStaminaUI shop = Open<ChargeStaminaUI>("UI_ChargeStamina", ui => ui.Setup(ChargeType.ActionPoint, 0));
        for (int i = 0; i < prices.n_STEP1; i++) Buy(shop);
        Text price = Part<Transform>(shop, "jewelItemIcon").SceneObject.GetBelow<Text>()!;
        Assert.Equal(prices.n_STEP2_COST.Grouped(), price.Value);
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Until(() => price.Value == prices.n_STEP1_COST.Grouped());
    }
}
