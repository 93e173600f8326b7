namespace Varno.Game.Shop;

/// <summary>The shop, with a tab for crystals and one for goods.</summary>
public interface IShopScreen
{
    int DefaultSubIdx { set; }
    void Setup(int tab, int subType);
    /// <summary>Turns an open shop to another tab.</summary>
    void GoShop(int tab);
}

/// <summary>The way to more crystals, for whoever has too few.</summary>
public static class ShopLink
{
    private const int CrystalTab = 0, FirstSubType = 1;

    /// <summary>Opens the shop at its crystals, or turns the open one to them, and hands it over.</summary>
    public static void ShowCrystals(Action<VarnoUIBase> shown)
    {
        if (UIManager.Instance.GetUI<VarnoUIBase>(UINames.UI_ShopTop) is { } open)
        {
            ((IShopScreen)open).GoShop(CrystalTab);
            shown(open);
            return;
        }
        UIManager.Instance.LoadUI<VarnoUIBase>(UINames.UI_ShopTop, shop =>
        {
            VarnoUIBase.PlayUISE(SystemSE.PAGE);
            ((IShopScreen)shop).Setup(CrystalTab, FirstSubType);
            shown(shop);
        });
    }
}
