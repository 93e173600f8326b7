using Varno.Game.Shop;

namespace Varno.Screens.Shop;

/// <summary>The shop.</summary>
public class ShopTopUI : VarnoUIBase, IShopScreen
{
    public enum ShopSelectTab { directproduct, item_shop }
    public enum ShopSubType { sub_1 = 1 }

    public int DefaultSubIdx { get; set; }

    public void Setup(ShopSelectTab tab, ShopSubType subType) => Later.Call();
    public void GoShop(ShopSelectTab tab) => Later.Call();
    void IShopScreen.Setup(int tab, int subType) => Setup((ShopSelectTab)tab, (ShopSubType)subType);
    void IShopScreen.GoShop(int tab) => GoShop((ShopSelectTab)tab);
}
