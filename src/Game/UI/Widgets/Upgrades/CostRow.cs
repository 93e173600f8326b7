namespace Varno.Game;

/// <summary>What a step costs: up to five materials and coppers, red where the player has too few. A click on either tells where to get it.</summary>
public sealed class CostRow : Component, IPrice
{
    [Bound] private CommonIconBase[] materials = [];
    [Bound] private SceneObject[] places = [];
    [Bound] private PriceTag money = null!;

    /// <summary>Whether the player can pay.</summary>
    public bool IsEnough { get; private set; }

    /// <summary>Shows a recipe's price; tells whether the player can pay it. Without a recipe there is nothing to pay with.</summary>
    public bool Show(int recipe)
    {
        MATERIAL_TABLE? row = Data.MATERIAL_TABLE_DICT.GetValueOrDefault(recipe);
        Show(row is null ? [] : Recipes.Materials(row), row?.n_MONEY ?? 0);
        return IsEnough &= row is not null;
    }

    /// <summary>The same for a price that stands in no recipe.</summary>
    public bool Show(IEnumerable<(int Item, int Amount)> price, int coppers = 0)
    {
        int shown = 0;
        IsEnough = money.Show(VarnoConst.ITEMID_MONEY, coppers);
        foreach ((int item, int need) in price.Take(materials.Length))
        {
            CommonIconBase icon = materials[shown];
            places[shown++].IsOn = true;
            int have = Player.GetSpendableValue(item);
            icon.SetupItem(item, item, id => ItemDetails.ShowNeeded(id, need), have >= need);
            icon.SetAmount(need, have);
            IsEnough &= have >= need;
        }
        while (shown < materials.Length) places[shown++].IsOn = false;
        money.SceneObject.IsOn = coppers > 0;
        return IsEnough;
    }
}
