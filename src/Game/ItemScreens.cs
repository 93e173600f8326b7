namespace Varno.Game;

public static class ItemScreens
{
    public static readonly ScreenId<IItemBoxScreen> Box = new("UI_ItemBox");
    public static readonly ScreenId<IItemInfoScreen> Info = new("UI_ItemInfo");
    public static readonly ScreenId<IItemSourceScreen> Sources = new("UI_ItemHowToGet");
}

/// <summary>The player's things, opened at one kind.</summary>
public interface IItemBoxScreen { void Setup(ItemType first); }

/// <summary>Tells all about one item, hero, weapon or card.</summary>
public interface IItemInfoScreen
{
    /// <summary>Whether it also tells where to get it.</summary>
    bool CanShowHow2Get { set; }
    /// <summary>With the player's record of it, the item can also be used and sold. The count is what the player is after; 0 for none.</summary>
    void Setup(ITEM_TABLE item, NetItemInfo? netItem, int requestCount);
    void Setup(EQUIP_TABLE gear);
    void Setup(CARD_TABLE card, ITEM_TABLE item);
    void Setup(CHARACTER_TABLE character);
    void Setup(WEAPON_TABLE weapon);
    void Setup(DISC_TABLE chip);
}

/// <summary>Tells where an item can be had.</summary>
public interface IItemSourceScreen
{
    /// <summary>What the player is after; null when nobody said.</summary>
    WantedItem? Target { get; }
    /// <summary>Where an item can be had; the count is what the player is after, less than 1 for none.</summary>
    void Setup(ITEM_TABLE item, int requestCount);
    /// <summary>Where an event's item drops.</summary>
    void Setup(List<EVENT_TABLE> events);
}

/// <summary>An item, and how many of it the player is after.</summary>
public sealed record WantedItem(int ItemId, int Count)
{
    /// <summary>How many the player still lacks; 0 or less when there are enough.</summary>
    public int Missing => Count - Player.GetSpendableValue(ItemId);
}
