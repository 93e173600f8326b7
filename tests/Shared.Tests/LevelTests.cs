/*
 * Checks the lookups that turn experience into levels and ranks, the cap that an owner puts on an
 * item, the recovery of energy over time, and the list of materials in a recipe. The level tests
 * share one small table keyed by level, whose totals are 0, 100, 300 and 600. Recovery and Recipes
 * don't use it.
 */
namespace Varno.Shared.Tests;

public class LevelTests
{
    // Level 0 is nothing; then 100, 200 and 300 points each, for everything that has levels.
    private static readonly Dictionary<int, EXP_TABLE> Table =
        new[] { Level(0, 0, 0), Level(1, 100, 100), Level(2, 200, 300), Level(3, 300, 600) }.ToDictionary(l => l.n_ID);

    /// <summary>
    /// step is what this level takes by itself and total the sum up to its end. Cards get only the
    /// total.
    /// </summary>
    private static EXP_TABLE Level(int id, int step, int total) => new()
    {
        n_ID = id, n_RANKEXP = step, n_TOTAL_RANKEXP = total, n_WEAPONEXP = step, n_TOTAL_WEAPONEXP = total, n_DISCEXP = step, n_TOTAL_DISCEXP = total,
        n_TOTAL_CARDEXP = total,
    };

    /// <summary>
    /// A level ends just before its total: level 1 holds 0 to 99, level 2 holds 100 to 299. Outside
    /// the table a player gets the first or last level, while weapons and chips get null.
    /// </summary>
    [Theory]
    [InlineData(-5, 0, null)]
    [InlineData(0, 1, 1)]
    [InlineData(99, 1, 1)]
    [InlineData(100, 2, 2)]
    [InlineData(599, 3, 3)]
    [InlineData(600, 3, null)]
    public void Experience_reaches_a_level(int exp, int player, int? item)
    {
        Assert.Equal(player, Levels.OfPlayer(Table, exp)?.n_ID);
        Assert.Equal((item, item), (Levels.OfWeapon(Table, exp)?.n_ID, Levels.OfChip(Table, exp)?.n_ID));
    }

    /// <summary>
    /// Counts the rows whose total is reached: 300 reaches 0, 100 and 300, so the rank is 3.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(300, 3)]
    [InlineData(9999, 4)]
    public void Ranks_count_what_is_passed(int exp, int rank)
    {
        Assert.Equal((rank, rank, rank), (Levels.WeaponRank(Table, exp), Levels.ChipRank(Table, exp), Levels.CardRank(Table, exp)));
        // A table may as well begin at level 1.
        var fromOne = Table.Where(l => l.Key > 0).ToDictionary();
        // Without the row for level 0, experience of 0 and 300 must still give ranks 1 and 3; 9999
        // stops at 3, the number of rows left.
        Assert.Equal(Math.Min(rank, 3), Levels.WeaponRank(fromOne, exp));
    }

    /// <summary>
    /// The item asks for level 3. An owner with 50 points is at level 1 and pulls it down to 1, but
    /// one with 0 points sets no bound.
    /// </summary>
    [Theory]
    [InlineData(0, 3)]
    [InlineData(50, 1)]
    [InlineData(100, 2)]
    [InlineData(5000, 3)]
    public void An_item_stays_below_its_owner(int ownerExp, int level) => Assert.Equal(level, Levels.Allowed(Table, ownerExp, Table[3]).n_ID);

    /// <summary>
    /// One point takes 300 seconds. After 1799 seconds five points are due and the clock moves to
    /// 1500, so the other 299 seconds still count. At or over the limit the clock moves to now, and
    /// a start in the future changes nothing.
    /// </summary>
    [Theory]
    [InlineData(10, 0, 1799, 15, 1500)]
    [InlineData(10, 0, 999999, 50, 999999)]
    [InlineData(60, 0, 1799, 60, 1799)]
    [InlineData(10, 5000, 1799, 10, 5000)]
    public void Energy_comes_back(int points, long since, long now, int total, long next) =>
        Assert.Equal((total, next), Recovery.At(now, points, since, limit: 50, minutesPerPoint: 5));

    [Fact]
    public void A_recipe_names_what_is_missing_first()
    {
        // Material 2 has no amount and slot 3 is empty; both are skipped, and slot 4 must still be
        // found behind the gap.
        var recipe = new MATERIAL_TABLE { n_MATERIAL_1 = 7, n_MATERIAL_MOUNT1 = 2, n_MATERIAL_2 = 8, n_MATERIAL_4 = 9, n_MATERIAL_MOUNT4 = 1 };
        Assert.Equal([(7, 2), (9, 1)], Recipes.Materials(recipe));
        // With two of material 7 in stock the first one lacking is 9; 0 means that nothing is
        // missing.
        Assert.Equal((9, 0), (Recipes.FirstMissing(recipe, id => id == 7 ? 2 : 0), Recipes.FirstMissing(recipe, _ => 2)));
    }
}
