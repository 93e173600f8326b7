namespace Varno.Screens.Items;

/// <summary>Tells all about one item, hero, weapon or card.</summary>
public class ItemInfoUI : VarnoUIBase
{
    public bool CanShowHow2Get { get; set; } = true;

    public void Setup(ITEM_TABLE item, NetItemInfo? netItem, int requestCount) => Later.Call();
    public void Setup(CARD_TABLE card, ITEM_TABLE item) => Later.Call();
    public void Setup(CHARACTER_TABLE character) => Later.Call();
    public void Setup(WEAPON_TABLE weapon) => Later.Call();
}
