namespace Varno.Content.Tests;

/// <summary>Small foes and Wardens aren't as large as heroes: skills meet them all the same, also in one's arms, with few pictures, and on a step.</summary>
[Trait("takes", "20 s")]
public sealed class SkillSizeTests : HeroLawFixture
{
    private const int Slow = 20;
    private const float Far = 1, Higher = 0.4f;
    private static readonly Vector2 Low = new(1, 0.8f), Tall = new(2, 3.4f), Ahead = new(4, 0), Margin = new(0.5f, 0);
    private static readonly float[] Aways = [0.3f, 1.5f, 3, 5], Steps = [0.5f, 1];

    /// <summary>These run along the street, and end at a step.</summary>
    private static readonly HashSet<int> EndAtSteps = [10301, 10711, 11111, 12701, 14011, 14601, 15001, 17001, 18301, 18501, 19111, 19811, 20401, 21001, 22211];

    /// <summary>These come down on people, like bad weather or soot.</summary>
    private static readonly HashSet<int> FromAbove = [15711, 19001];

    [Fact]
    public void Skills_meet_foes_of_every_size()
    {
        List<string> faults = [];
        foreach ((_, int slot, SKILL_TABLE skill, string name) in EachSkill())
        {
            foreach (float away in Aways)
            {
                Vector2 at = new(away, 0);
                // Whoever meets the smaller one needn't show that he meets the other. Where a skill ends, size counts.
                if (!Use(slot, new(at) { Size = Low, Rate = Slow }).HasHit && Use(slot, new(at)).HasHit && Use(slot, new(at + Margin)).HasHit)
                    faults.Add($"{name}: misses a small foe at {away}{(Use(slot, new(at) { Size = Low }).HasHit ? $" with {Slow} pictures a second" : "")}");
            }
            Done usual = Use(slot, new(Ahead));
            if (!usual.HasHit || usual.Carried.X < Far) continue;
            Done tall = Use(slot, new(Ahead) { Size = Tall });
            if (!tall.HasHit || tall.Carried.Y > usual.Carried.Y + Higher && !FromAbove.Contains(skill.n_ID)) faults.Add($"{name}: takes off at a Warden, {tall.Carried.Y:0.0} high");
            foreach (float step in Steps)
                if (!EndAtSteps.Contains(skill.n_ID) && !Use(slot, new(Ahead) { Step = step }).HasHit) faults.Add($"{name}: takes him to somebody ahead, but not onto a step of {step}");
        }
        Faults.None(faults);
    }
}
