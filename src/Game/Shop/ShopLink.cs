namespace Varno.Game.Shop;

/// <summary>Where more crystals come from, for whoever has too few.</summary>
public static class ShopLink
{
    /// <param name="price">What the player wants to pay; he is told how much of it is missing.</param>
    /// <param name="closed">Runs when he comes back.</param>
    public static void ShowCrystals(int price = 0, Callback? closed = null)
    {
        if (Tables.GetItem(VarnoConst.ITEMID_FREE_JEWEL, out ITEM_TABLE? crystals)) UI.Open(ItemScreens.Sources, sources => sources.Setup(crystals, price), closed);
    }
}
