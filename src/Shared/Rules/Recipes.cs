namespace Varno.Shared;

/// <summary>What a recipe takes.</summary>
public static class Recipes
{
    /// <summary>The items and their amounts, without the empty places.</summary>
    public static IEnumerable<(int Item, int Amount)> Materials(MATERIAL_TABLE recipe)
    {
        if (recipe is { n_MATERIAL_1: not 0, n_MATERIAL_MOUNT1: not 0 }) yield return (recipe.n_MATERIAL_1, recipe.n_MATERIAL_MOUNT1);
        if (recipe is { n_MATERIAL_2: not 0, n_MATERIAL_MOUNT2: not 0 }) yield return (recipe.n_MATERIAL_2, recipe.n_MATERIAL_MOUNT2);
        if (recipe is { n_MATERIAL_3: not 0, n_MATERIAL_MOUNT3: not 0 }) yield return (recipe.n_MATERIAL_3, recipe.n_MATERIAL_MOUNT3);
        if (recipe is { n_MATERIAL_4: not 0, n_MATERIAL_MOUNT4: not 0 }) yield return (recipe.n_MATERIAL_4, recipe.n_MATERIAL_MOUNT4);
        if (recipe is { n_MATERIAL_5: not 0, n_MATERIAL_MOUNT5: not 0 }) yield return (recipe.n_MATERIAL_5, recipe.n_MATERIAL_MOUNT5);
    }

    /// <summary>The first item of which too few are held, or 0.</summary>
    public static int FirstMissing(MATERIAL_TABLE recipe, Func<int, int> held)
    {
        return Lacks(held, recipe.n_MATERIAL_1, recipe.n_MATERIAL_MOUNT1) ? recipe.n_MATERIAL_1 : Lacks(held, recipe.n_MATERIAL_2, recipe.n_MATERIAL_MOUNT2) ? recipe.n_MATERIAL_2
            : Lacks(held, recipe.n_MATERIAL_3, recipe.n_MATERIAL_MOUNT3) ? recipe.n_MATERIAL_3 : Lacks(held, recipe.n_MATERIAL_4, recipe.n_MATERIAL_MOUNT4) ? recipe.n_MATERIAL_4
            : Lacks(held, recipe.n_MATERIAL_5, recipe.n_MATERIAL_MOUNT5) ? recipe.n_MATERIAL_5 : 0;
        static bool Lacks(Func<int, int> held, int item, int amount) => item != 0 && amount != 0 && held(item) < amount;
    }
}
