namespace Varno.Game;

/// <summary>Tells about an item, or about the card that an item is.</summary>
public interface IItemInfoScreen
{
    /// <summary>Whether it also tells where to get it.</summary>
    bool CanShowHow2Get { set; }
    void Setup(ITEM_TABLE item, NetItemInfo? netItem, int requestCount);
    void Setup(CARD_TABLE card, ITEM_TABLE item);
}

/// <summary>Tells about a stage and begins it.</summary>
public interface IChallengeScreen { void Setup(STAGE_TABLE stage); }
