using System.Globalization;

namespace Varno.Content.Tests;

/// <summary>What each skill does on slow and on fast devices.</summary>
public sealed class PaceMeasure : HeroLawFixture
{
    private static readonly int[] Rates = [30, 60, 144];
    private static readonly float[][] Foes = [[1.6f], [1.2f, 1.8f, 2.4f, 3, 3.6f], [6], [5, 5.6f, 6.2f, 6.8f, 7.4f]];

    [Fact(Explicit = true)]
    public void Paces()
    {
        foreach ((CHARACTER_TABLE hero, int slot, SKILL_TABLE skill, _) in EachSkill(inAllSorts: true, wants: row => Measured.IsWanted(row.s_NAME) && Measured.IsMine()))
        {
            int[] damage = [.. Rates.Select(rate => Foes.Sum(ahead => Use(slot, new([.. ahead.Select(x => new Vector2(x, 0))]) { IsWhole = true, Rate = rate }).Hits.Sum(hit => hit.Damage)))];
            Measured.Row("paces", [skill.n_ID, hero.s_NAME, .. damage.Cast<object>(), Off(damage[0]), Off(damage[2])]);

            string Off(int other) => damage[1] == other ? "" : damage[1] == 0 ? "only so" : (100f * other / damage[1] - 100).ToString("+0;-0;0", CultureInfo.InvariantCulture);
        }
    }
}
