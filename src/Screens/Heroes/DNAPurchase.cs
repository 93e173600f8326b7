using Varno.Game.Shop;

namespace Varno.Screens.Heroes;

/// <summary>A recipe wants more seasoning than there is: the player grinds shards, or looks into the shop.</summary>
public sealed class DNAPurchase : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_DNAPurchase");

    private const int RecipePage = 8;

    public void OnClickConvert() => GoTo(closed => UI.Open(DNAConvert.Id, closed: closed));
    public void OnClickShop() => GoTo(closed => UI.Open(ShopScreens.Shop, shop =>
    {
        shop.DefaultSubIdx = RecipePage;
        shop.Setup(ShopTab.Goods, 1);
    }, closed));

    /// <summary>Whoever asked hears of the end of what comes in its place.</summary>
    private void GoTo(Action<Callback?> open)
    {
        Callback? closed = closeCB;
        (closeCB, CloseSE) = (null, SystemSE.NONE);
        OnClickCloseBtn();
        open(closed);
    }
}
