namespace Varno.Game.Shop;

public static class ShopScreens
{
    public static readonly ScreenId<IShopScreen> Shop = new("UI_ShopTop");
    public static readonly ScreenId<IRefillScreen> Refill = new("UI_ChargeStamina");
    public static readonly ScreenId<IKilnScreen> Kiln = new("UI_Gacha");
    /// <summary>The kiln opens, and then shows who has come out.</summary>
    public static readonly ScreenId KilnOpens = new("UI_GachaScene"), KilnResult = new("UI_GachaResult");
    public static readonly ScreenId Prizes = new("UI_PrizeTop");
}

/// <summary>The tabs of the shop.</summary>
public enum ShopTab { Crystals, Goods }

public interface IShopScreen
{
    int DefaultSubIdx { set; }
    void Setup(ShopTab tab, int subType);
}

/// <summary>Refills energy, plays and the like for crystals. Plays belong to a stage.</summary>
public interface IRefillScreen { void Setup(ChargeType type, int stageID); }

/// <summary>The kiln openings.</summary>
public interface IKilnScreen
{
    /// <summary>Fetches what there is to open, and calls back.</summary>
    void Setup(Callback? loaded);
    /// <summary>Opens at one group of them.</summary>
    void SetupByGachaGroupId(int groupId);
}
