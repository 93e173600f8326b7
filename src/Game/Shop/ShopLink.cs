namespace Varno.Game.Shop;

/// <summary>The way to more crystals, for whoever has too few.</summary>
public static class ShopLink
{
    private const int FirstSubType = 1;

    /// <summary>Opens the shop at its crystals, or turns the open one to them.</summary>
    /// <param name="leadsHome">Whether the player may go home from there.</param>
    /// <param name="closed">Runs when the shop closes, unless it was open before.</param>
    public static void ShowCrystals(bool leadsHome = true, Callback? closed = null)
    {
        if (UI.Find(ShopScreens.Shop) is { } open)
        {
            open.GoShop(ShopTab.Crystals);
            return;
        }
        VarnoUIBase.PlayUISE(SystemSE.PAGE);
        UI.Open(ShopScreens.Shop, shop =>
        {
            shop.EnableBackToHometop = leadsHome;
            shop.Setup(ShopTab.Crystals, FirstSubType);
        }, closed);
    }
}
