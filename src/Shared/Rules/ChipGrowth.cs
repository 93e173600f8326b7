namespace Varno.Shared;

/// <summary>How chips grow, and what can be taken out of them again.</summary>
public static class ChipGrowth
{
    /// <summary>What is taken out, as a sum of bits.</summary>
    [Flags]
    public enum Part { None = 0, Experience = 1, Stars = 2, Analysis = 4, All = 7 }

    /// <summary>The recipe of the analysis that follows so many, or 0.</summary>
    public static int Analysis(DISC_TABLE chip, int done) => done switch
    {
        0 => chip.n_ANALYSE_1, 1 => chip.n_ANALYSE_2, 2 => chip.n_ANALYSE_3, 3 => chip.n_ANALYSE_4, 4 => chip.n_ANALYSE_5, _ => 0,
    };

    /// <summary>What taking parts of a chip's growth out gives back: solder, the parts of each star and all materials of the analysis, but no coppers.</summary>
    /// <param name="solder">The item that comes back for its experience.</param>
    public static Dictionary<int, int> TakeOut(Part parts, DISC_TABLE row, NetChipInfo chip, Dictionary<int, STAR_TABLE> stars, Dictionary<int, MATERIAL_TABLE> recipes, ITEM_TABLE? solder)
    {
        Dictionary<int, int> items = [];
        if (parts.HasFlag(Part.Experience) && chip.Exp > 0 && solder is { f_VALUE_X: >= 1 }) Add((solder.n_ID, (int)Math.Ceiling(chip.Exp / (double)(int)solder.f_VALUE_X)));
        if (parts.HasFlag(Part.Stars))
            foreach (STAR_TABLE star in stars.Values.Where(s => s.n_TYPE == (int)StarTableType.BossWafer && s.n_MAINID == row.n_ID && s.n_STAR < chip.Star))
                foreach ((int Item, int Amount) part in Paid(star.n_MATERIAL).Take(1)) Add(part);
        if (parts.HasFlag(Part.Analysis))
            for (int done = 0; done < chip.Analyse; done++)
                foreach ((int Item, int Amount) part in Paid(Analysis(row, done))) Add(part);
        return items;

        void Add((int Item, int Amount) back) => items[back.Item] = items.GetValueOrDefault(back.Item) + back.Amount;
        IEnumerable<(int Item, int Amount)> Paid(int recipe) => recipes.TryGetValue(recipe, out MATERIAL_TABLE? price) ? Recipes.Materials(price) : [];
    }
}
