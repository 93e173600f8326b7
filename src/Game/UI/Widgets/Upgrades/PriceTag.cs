namespace Varno.Game;

/// <summary>Says what goes, or asks how much of it: nobody presses anything in its window by one stroke too many.</summary>
public interface IPrice;

/// <summary>What something costs, red where the player has too little. A press tells how much is missing, and where it comes from.</summary>
public sealed class PriceTag : Component, IPrice
{
    [Bound] private Text textPrice = null!;

    private int _item;
    private long _price;

    /// <param name="text">Stands there in place of the price.</param>
    /// <returns>Whether the player can pay it.</returns>
    public bool Show(int item, long price, string? text = null)
    {
        (_item, _price) = (item, price);
        bool isEnough = price <= Player.GetSpendableValue(item);
        (textPrice.Value, textPrice.Color) = (text ?? price.Grouped(), isEnough ? Theme.Color("porcelain") : CommonIconBase.Short);
        return isEnough;
    }

    public void OnPrice()
    {
        if (Tables.GetItem(_item, out ITEM_TABLE? item)) UI.Open(ItemScreens.Sources, sources => sources.Setup(item, (int)Math.Clamp(_price, 0, int.MaxValue)));
    }
}
