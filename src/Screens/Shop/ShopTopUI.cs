namespace Varno.Screens;

/// <summary>The shop.</summary>
public class ShopTopUI : VarnoUIBase
{
    public enum ShopSelectTab { directproduct, item_shop }
    public enum ShopSubType { sub_1 = 1 }

    public void Setup(ShopSelectTab tab, ShopSubType subType) => Later.Call();
}
