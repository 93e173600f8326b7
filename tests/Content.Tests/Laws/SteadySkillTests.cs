namespace Varno.Content.Tests;

/// <summary>A skill does the same whatever its hero holds meanwhile, and on fast and slow devices.</summary>
[Trait("takes", "40 s")]
public sealed class SteadySkillTests : HeroLawFixture
{
    private const int Slow = 30, Fast = 144, Few = 4;
    private static readonly Vector2[] Row = [new(1.6f, 0), new(4, 0), new(7, 0)];

    /// <summary>By a skill's row: why it may do something else each time.</summary>
    private static readonly Dictionary<int, string> Chance = new()
    {
        [12111] = "one of three things lies in the drawer", [13101] = "his gun rests while he is in", [15601] = "the stamp has three opinions", [15911] = "one of three guests comes", [21001] = "it loses small eggs and large ones", [21011] = "so it does here",
        [18701] = "the ink pad has two opinions", [22501] = "ten balls fly in all directions", [22511] = "the fires of his frenzy keep their beat from one to the next",
    };

    [Fact]
    public void Keys_that_were_down_before_and_the_pace_of_pictures_change_nothing()
    {
        List<string> faults = [];
        foreach ((_, int slot, SKILL_TABLE skill, string name) in EachSkill().Where(each => !Chance.ContainsKey(each.Skill.n_ID)))
        {
            Done plain = Use(slot, new(Row) { IsWhole = true });
            foreach (string[] keys in (string[][])[["A"], ["A", "S", "Up"]])
                Compare(Use(slot, new(Row) { IsWhole = true, Held = keys }), $"while {string.Join(", ", keys)} are held");
            foreach (int rate in (int[])[Slow, Fast])
                if (Told(Use(slot, new(Row) { IsWhole = true, Rate = rate })) is var told && told != Told(plain)) faults.Add($"{name}: {told} instead of {Told(plain)} with {rate} pictures a second");

            void Compare(Done done, string when)
            {
                if (plain.Rows.Except(done.Rows).ToArray() is { Length: > 0 } idle) faults.Add($"{name}: {string.Join(", ", idle)} hits nobody {when}");
                else if (plain.Hits.Length - done.Hits.Length > Math.Max(1, plain.Hits.Length / Few)) faults.Add($"{name}: {done.Hits.Length} hits instead of {plain.Hits.Length} {when}");
            }

            foreach (float away in (float[])[1.5f, 3, 5.5f])
                if (Use(slot, new(new Vector2(away, 0)) { Rate = Slow }).HasHit is var hits && hits != Use(slot, new(new Vector2(away, 0)) { Rate = Fast }).HasHit)
                    faults.Add($"{name}: only hits somebody at {away} with {(hits ? Slow : Fast)} pictures a second");
        }
        Faults.None(faults);
    }

    /// <summary>What hit, and what it took. Two that hit at the same moment may do so in either order.</summary>
    private static string Told(Done done) => string.Join(" ", done.Hits.Select(hit => $"{hit.Row}:{hit.Damage}").Order(StringComparer.Ordinal));
}
