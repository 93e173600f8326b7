using System.Numerics;

namespace Varno.Shared;

/// <summary>What errands wish for in a crew, and what it is worth to meet their wishes.</summary>
public static class Errands
{
    public const int MostMembers = 4;

    /// <summary>What a wish asks for; the two numbers beside it mean something else for each.</summary>
    public enum Wish
    {
        None,
        /// <summary>So many heroes (Y) with X stars or more.</summary>
        Stars,
        /// <summary>X stars in all.</summary>
        StarsTogether,
        /// <summary>Hero Y with X stars or more.</summary>
        Hero,
        /// <summary>X heroes or more.</summary>
        Heroes,
    }

    /// <summary>The first must be met, the others may be.</summary>
    public static (Wish Kind, int X, int Y)[] WishesOf(WANTED_TABLE errand) =>
    [
        ((Wish)errand.n_BASIS_EFFECT, errand.n_EFFECT_X, errand.n_EFFECT_Y), ((Wish)errand.n_EXTRA_1, errand.n_EXTRAX_1, errand.n_EXTRAY_1),
        ((Wish)errand.n_EXTRA_2, errand.n_EXTRAX_2, errand.n_EXTRAY_2), ((Wish)errand.n_EXTRA_3, errand.n_EXTRAX_3, errand.n_EXTRAY_3),
    ];

    public static WantedConditionFlag Met(WANTED_TABLE errand, IReadOnlyCollection<(int Hero, int Stars)> crew)
    {
        var met = WantedConditionFlag.None;
        (Wish Kind, int X, int Y)[] wishes = WishesOf(errand);
        for (int i = 0; i < wishes.Length; i++)
        {
            (Wish kind, int x, int y) = wishes[i];
            bool isMet = kind switch
            {
                Wish.Stars => crew.Count(m => m.Stars >= x) >= y,
                Wish.StarsTogether => crew.Sum(m => m.Stars) >= x,
                Wish.Hero => crew.Any(m => m.Hero == y && m.Stars >= x),
                Wish.Heroes => crew.Count >= x,
                _ => false,
            };
            if (isMet) met |= (WantedConditionFlag)(1 << i);
        }
        return met;
    }

    /// <summary>Percent for success, great success and perfection. Nothing is certain, and nothing goes without the first wish.</summary>
    public static int[] Chances(WANTED_SUCCESS_TABLE row, WantedConditionFlag met) => !met.HasFlag(WantedConditionFlag.BasicCondition) ? [0, 0, 0] : BitOperations.PopCount((uint)met) switch
    {
        1 => [row.n_GUILD_WANTED_RATE_1, row.n_GUILD_WANTED_RATE_2, row.n_GUILD_WANTED_RATE_3],
        2 => [row.n_GUILD_WANTED_RATE_4, row.n_GUILD_WANTED_RATE_5, row.n_GUILD_WANTED_RATE_6],
        3 => [row.n_GUILD_WANTED_RATE_7, row.n_GUILD_WANTED_RATE_8, row.n_GUILD_WANTED_RATE_9],
        _ => [row.n_GUILD_WANTED_RATE_10, row.n_GUILD_WANTED_RATE_11, row.n_GUILD_WANTED_RATE_12],
    };

    public static IEnumerable<(int Item, int Amount)> Rewards(WANTED_TABLE errand) =>
        new[] { (errand.n_REWRD_1, errand.n_NUMBER_1), (errand.n_REWRD_2, errand.n_NUMBER_2), (errand.n_REWRD_3, errand.n_NUMBER_3) }.Where(static r => r.Item2 > 0);

    /// <summary>Crystals for which a crew comes back at once: so many for each stretch of time that has begun.</summary>
    public static int PriceOfHaste(int secondsLeft, int stretch, int crystals) => (secondsLeft + stretch - 1) / stretch * crystals;

    /// <summary>
    /// Finds who should go: the crew that meets the first wish and then as many others as can be, without the better heroes if others do, and without more of them than it takes.
    /// </summary>
    public static List<int>? Recommend(WANTED_TABLE errand, IEnumerable<(int Hero, int Stars)> home)
    {
        int[] named = [.. WishesOf(errand).Where(w => w.Kind == Wish.Hero).Select(w => w.Y)];
        // Heroes with equal stars are equally good, unless the errand asks for one by name.
        (int Hero, int Stars)[] pool = [.. home.GroupBy(h => h.Stars).SelectMany(same => same.OrderBy(h => h.Hero).Where((h, i) => i < MostMembers || named.Contains(h.Hero)))];
        (List<int> Crew, (int, int, int, int) Worth)? best = null;
        Try([], 0);
        return best?.Crew;

        void Try(List<(int Hero, int Stars)> crew, int next)
        {
            WantedConditionFlag met = Met(errand, crew);
            if (crew.Count > 0 && met.HasFlag(WantedConditionFlag.BasicCondition))
            {
                var worth = (BitOperations.PopCount((uint)met), -crew.Max(m => m.Stars), -crew.Count, -crew.Sum(m => m.Stars));
                if (best is null || worth.CompareTo(best.Value.Worth) > 0) best = ([.. crew.Select(m => m.Hero)], worth);
            }
            if (crew.Count == MostMembers) return;
            for (int i = next; i < pool.Length; i++)
            {
                crew.Add(pool[i]);
                Try(crew, i + 1);
                crew.RemoveAt(crew.Count - 1);
            }
        }
    }
}
