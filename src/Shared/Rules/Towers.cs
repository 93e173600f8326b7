using System.Globalization;

namespace Varno.Shared;

/// <summary>The Hot Stairs: who guards a floor, what cleared floors bring, and how tired heroes get there.</summary>
public static class Towers
{
    /// <summary>Whoever is as tired as this has to rest.</summary>
    public const int Exhausted = 3;

    /// <summary>The rows of a floor's bosses.</summary>
    public static IEnumerable<int> Bosses(STAGE_TABLE floor) =>
        floor.w_BOSS_INTRO.Split(',').Select(id => int.TryParse(id, NumberStyles.Integer, CultureInfo.InvariantCulture, out int boss) ? boss : 0).Where(boss => boss > 0);

    /// <summary>The group by which texts know a foe: on the stairs everybody has the number from elsewhere, with 90000 added.</summary>
    public static int Namesake(MOB_TABLE foe) => foe.n_GROUP % 10000;

    /// <summary>The hot stones that come every day: those of the highest cleared floor in each of the first two columns.</summary>
    public static int DailyStones(Belongings of) => of.StageRows.Values
        .Where(floor => floor.n_TYPE == (int)StageType.Tower && floor.n_DIFFICULTY <= 2 && of.Stage(floor.n_ID) is not null)
        .GroupBy(floor => floor.n_DIFFICULTY).Sum(column => column.Max(floor => floor.n_GET_REWARD));

    /// <summary>From 0, fresh, to <see cref="Exhausted"/>. Constants are asked for by their names.</summary>
    public static int Tiredness(int fatigue, Func<string, int> constant) => Enumerable.Range(1, Exhausted).Count(range => fatigue > constant($"FATIGUE_RANGE_{range}"));

    /// <summary>What a tired hero has left of a value.</summary>
    public static int Weaken(int value, int fatigue, Func<string, int> constant) =>
        Tiredness(fatigue, constant) is < Exhausted and var range ? (int)Math.Round(constant($"FATIGUE_POWER_{range + 1}") / 100d * value) : value;
}
